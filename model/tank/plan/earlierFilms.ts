// What is asked for only now is shown by no film that was there before.
import type { Change } from '#model/change.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { ownKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import type { MarkRole, PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { filmsOf as examinationsOf, ownersOf } from '../marks/weldFilms.ts';
import { segMidX } from '../numbering/segments.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { filmsOf, freePlace } from './markPlaces.ts';
import { hasResult, weldsUnder } from './markResults.ts';

/** The ids of the results that were on the tank before the change. */
export type KnownFilms = () => ReadonlySet<string>;

/** Where these films lie along their seam is for the inspector to say: one from before may be theirs. */
// biome-ignore format: one line is one standard
const ANYWHERE: readonly MarkRole[] = [
  'first3m', 'add30m', 'lowestRandom', 'h3m', 'h60m',
  'enPct', 'enWelder', 'enProcess',
];

/**
 * A film that was there already lies neither beside one that is rejected only now nor at any other place that is asked for now, nor
 * across a junction unless that was surely welded before. It gets a place of its own, and so do all others of its weld that lie on
 * no mark.
 */
export function withEarlierFilms(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  plan: Pick<RulePlan, 'marks' | 'asked'>,
  known: KnownFilms,
): TankDefinition {
  function isEarlier(mark: PlannedMark): boolean {
    const { key, resultId, result, junction, role } = mark;
    const { taken, resultId: chosen } = markEntry(tank, key);
    if (!result || !isFilm(mark) || taken?.result === resultId || chosen === resultId || !known().has(result.id))
      return false;
    if (!junction) return role !== undefined && !ANYWHERE.includes(role);
    const { date: day = '' } = result;
    return !weldsUnder(links, mark).every(({ ndt, date }) => date && (ndt.includes(result) ? date <= day : date < day));
  }
  const earlier = plan.marks.filter(isEarlier);
  if (earlier.length === 0) return tank;

  const others = [...plan.marks, ...plan.asked].filter((mark) => !earlier.includes(mark));
  const owners = ownersOf(others);
  const films: TakenFilm[] = [];
  for (const [key, weld] of links.bySeam) {
    const segment = segmentByKey(layout).get(key);
    const seam = seamByKey(layout).get(segment?.seam ?? key);
    if (!seam || !earlier.some(({ resultId = '' }) => hasResult(weld, resultId))) continue;
    for (const { first } of examinationsOf(weld, owners)) {
      const { id: result, cycle, method } = first;
      if (owners.has(result) || !known().has(result)) continue;
      const there = [...filmsOf(others), ...films].filter((one) => one.seam === seam.key);
      const pos = freePlace(seam, there, segment ? segMidX(segment) : seam.length / 2);
      films.push({ result, cycle, seam: seam.key, pos, unplaced: true, ...(method !== 'RT' && { method }) });
    }
  }
  const changes = films.map((taken): [string, Change<MarkStateEntry>] => [ownKey(taken.seam, taken), { taken }]);
  return { ...tank, markState: editEntries(tank.markState ?? {}, changes) };
}
