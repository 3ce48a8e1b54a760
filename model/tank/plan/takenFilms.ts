// Films that were taken. Their marks stay where they lie, whatever else is welded, corrected or asked for later.
import { changed } from '#model/change.ts';
import { clamp } from '#model/geometry/geometry.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isRecordKey } from '../marks/extraKeys.ts';
import { filmFor } from '../marks/films.ts';
import type { DraftMark, PlannedMark } from '../marks/plannedMark.ts';
import { orderedMarks } from '../marks/storedMarks.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment, TankLayout } from '../plates/tankLayout.ts';
import { markEntries } from '../record/entries.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { freePlace, type OpenMark, placed, posOf } from './markPlaces.ts';
import { isFilmOf } from './markResults.ts';

/** The films that were taken, by the keys of their marks, as long as their results are on the welds there, and those asked for. */
export function takenFilms(t: TankDefinition, layout: TankLayout, links: TankLinks): ReadonlyMap<string, TakenFilm> {
  const films = new Map<string, TakenFilm>();
  const entries = markEntries(t);
  // A user may have given the result to another mark since.
  const owners = new Map(entries.flatMap(([key, { resultId }]) => (resultId ? [[resultId, key]] : [])));
  for (const [key, { taken }] of entries) {
    const seam = taken && seamByKey(layout).get(taken.seam);
    if (!seam || (owners.get(taken.result) ?? key) !== key) continue;
    const film = filmOn(seam, taken);
    if (film.result === '') {
      films.set(key, film);
      continue;
    }
    if (!isFilmOf(links, placedFilm(t, layout, key, film), taken)) continue;
    owners.set(taken.result, key);
    films.set(key, film);
  }
  return films;
}

/** What is stored of the place where a film is asked for or was taken. A segment is named when the film is one of its weld. */
export function placeTaken(mark: PlannedMark, isWeldOf: (segment: string) => boolean) {
  const { seam, seg = '', unplaced, method, proposed = mark } = mark;
  const { junction } = proposed;
  return changed<Omit<TakenFilm, 'result' | 'cycle'>>(
    { seam, pos: posOf(proposed) },
    {
      ...{ unplaced, junction: junction || undefined },
      seg: seg && (junction || isWeldOf(seg)) ? seg : undefined,
      method: method === 'RT' ? undefined : method,
    },
  );
}

/** A film of a weld of which nobody has said where it was taken. */
export const unplacedFilm = (
  seam: LayoutSeam,
  segment: SeamSegment | undefined,
  { id: result, cycle, method }: NdtResult,
  others: readonly Pick<OpenMark, 'pos' | 'film'>[],
): TakenFilm => ({
  ...{ result, cycle, seam: seam.key, pos: freePlace(seam, segment, others), unplaced: true },
  ...(method !== 'RT' && { method }),
});

/** The height of a course may have been corrected: what lies across its upper end still does. */
export function filmOn({ kind, length }: LayoutSeam, taken: TakenFilm): TakenFilm {
  const isAtTop = taken.junction && kind === 'V' && taken.pos > 0;
  const pos = isAtTop ? length : clamp(taken.pos, 0, length);
  return pos === taken.pos ? taken : { ...taken, pos };
}

export const placedFilm = (t: TankDefinition, layout: TankLayout, key: string, film: TakenFilm): OpenMark =>
  placed(t, layout, keptDraft(t, key, film));

/** What the key of a mark ends with whose film or dismissal is put aside. */
export const ASIDE = ':cut';

/** The key of a film whose weld has left its seam: it was cut out, or taken off. */
export function asideKey(key: string, isFree: (key: string) => boolean): string {
  let aside = key + ASIDE;
  while (!isFree(aside)) aside += ASIDE;
  return aside;
}
export const isAside = (key: string): boolean => key.endsWith(ASIDE);
export const withoutAside = (key: string): string => key.replace(/(?::cut)+$/, '');

export const KEPT: MarkSource = { kind: 'rule', note: 'çekilmiş film yerinde kalır' };

/** The draft of a film that no rule asks for any more, or none has asked for. */
export const keptDraft = (
  t: TankDefinition,
  key: string,
  { result, seam, seg, pos, film = filmFor(t), unplaced, junction = false, method = 'RT' }: TakenFilm,
): DraftMark => {
  const asked = orderedMarks(t.seamData).get(key);
  return {
    ...{ key, method, extent: 'spot', auto: !asked, film, seam, pos, junction },
    ...(unplaced && { unplaced }),
    ...(seg && { weldAt: seg }),
    source: asked?.source ?? (result === '' ? { kind: 'request' } : isRecordKey(key) ? { kind: 'weld' } : KEPT),
  };
};
