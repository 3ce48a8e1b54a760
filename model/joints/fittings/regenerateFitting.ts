// Changes the numbers of a fitting that stands in a drawing.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { isPart } from '#model/drawing/objects.ts';
import { rebuildInPlace } from '../rebuild.ts';
import { findBuild, type TagReader } from '../standingBuilds.ts';
import { deriveParams, type FittingKey, type FittingParams, isFittingKind } from './fittingParams.ts';
import { buildFitting } from './fittings.ts';

const tagOf: TagReader = (part) => part.fitting;

/**
 * Builds the fitting of the edited part anew, with all that follows from the changed numbers. It stands as before, and the
 * rest of its group stays. The result are the ids of its parts; none when the part belongs to no fitting.
 */
export function regenerateFitting(doc: DrawingDocument, partId: string, patch: FittingParams): string[] | undefined {
  const objects = plainObjects(doc);
  const part = objects.filter(isPart).find(({ id }) => id === partId);
  const tag = part?.group ? part.fitting : undefined;
  if (!part || !tag || !isFittingKind(tag.kind)) return undefined;
  const old = findBuild(objects, part, tagOf);
  if (!old) return undefined;
  const params = deriveParams(tag.kind, { ...tag.p, ...patch }, Object.keys(patch) as FittingKey[]);
  const rebuild = { before: buildFitting(tag.kind, tag.p), after: buildFitting(tag.kind, params) };
  const result = rebuildInPlace(objects, old, rebuild, tagOf);
  doc.objects = result.objects;
  return result.selectIds;
}
