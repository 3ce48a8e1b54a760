// What is asked for only now is shown by no film that was there before.
import type { TankLinks } from '../links/tankLinks.ts';
import { ownKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import { setStates } from '../marks/markState.ts';
import type { MarkRole, PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { filmExaminations, ownersOf } from '../marks/weldFilms.ts';
import { filmsOf } from '../plan/markPlaces.ts';
import { hasResult, isAfterWelding, retypedResult } from '../plan/markResults.ts';
import { unplacedFilm } from '../plan/takenFilms.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

/** The ids of the results that were on the tank before the change. */
export type KnownFilms = () => ReadonlySet<string>;

/** Where these films lie along their seam is for the inspector to say: one from before may be theirs. */
// biome-ignore format: one line is one standard
const ANYWHERE: readonly MarkRole[] = [
  'first3m', 'add30m', 'lowestRandom', 'h3m', 'h60m',
  'enPct', 'enWelder', 'enProcess',
];
export const isAnywhere = ({ role }: Pick<PlannedMark, 'role'>): boolean =>
  role !== undefined && ANYWHERE.includes(role);

/**
 * A film that was there already lies neither beside one that is rejected only now nor at any other place that is asked for now, nor
 * across a junction, unless that was surely welded before and has lost no film of its own. Nor is it where another one was rejected.
 * It gets a place of its own, and so do all others of its weld that lie on no mark.
 */
export function withEarlierFilms(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  plan: Pick<RulePlan, 'marks' | 'asked'>,
  known: KnownFilms,
): TankDefinition {
  const hasLeft = (key: string) => markEntries(tank).some(([, { taken }]) => taken?.was?.key === key);
  function isEarlier(mark: PlannedMark): boolean {
    const { key, resultId, result, junction, role } = mark;
    if (!result || !isFilm(mark)) return false;
    const { taken, resultId: chosen } = markEntry(tank, key);
    if (taken?.result === resultId || chosen === resultId || !known().has(result.id)) return false;
    const own = taken && retypedResult(links, mark, taken);
    if (own?.result === 'reject') return true;
    if (!junction) return role !== undefined && !isAnywhere(mark);
    return own !== undefined || hasLeft(key) || !isAfterWelding(links, mark, result.id);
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
    for (const { first } of filmExaminations(weld, owners)) {
      if (owners.has(first.id) || !known().has(first.id)) continue;
      const there = [...filmsOf(others), ...films].filter((one) => one.seam === seam.key);
      films.push(unplacedFilm(seam, segment, first, there));
    }
  }
  return setStates(
    tank,
    films.map((taken) => [ownKey(taken.seam, taken), { taken }]),
  );
}
