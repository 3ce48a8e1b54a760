// What every store does alike with the drawings that it holds.
import { idQuery, matcherOf } from './idQuery.ts';
import type { DrawingFile, DrawingMeta, DrawingQuery, SaveInput } from './records.ts';

/** Whether a save is stored already, word for word: then its answer was lost, and nobody else was quicker. */
export const isStored = ({ title, tags, standard, vnl }: SaveInput, { meta, vnl: stored }: DrawingFile): boolean =>
  vnl === stored && title === meta.title && standard === meta.standard && `${tags}` === `${meta.tags}`;

/** Who has marked which drawings is known elsewhere. */
export function findDrawings(drawings: readonly DrawingMeta[], wanted: DrawingQuery): DrawingMeta[] {
  const { query = '', tags = [], standard, ownerId } = wanted;
  const asked = idQuery(query);
  const isNamed = matcherOf(query);
  return drawings.filter(
    (meta) =>
      !meta.deleted &&
      (!ownerId || meta.ownerId === ownerId || (asked?.exact && meta.id === asked.id)) &&
      (!standard || meta.standard === standard) &&
      tags.every((tag) => meta.tags.includes(tag)) &&
      isNamed(meta),
  );
}
