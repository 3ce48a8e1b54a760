// What is asked for only now is shown by no film that was there before.
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { ownKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import { setStates } from '../marks/markState.ts';
import type { MarkRole, PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { filmExaminations, ownersOf } from '../marks/weldFilms.ts';
import { filmsOf, type OpenMark } from '../plan/markPlaces.ts';
import { hasResult, isAfterWelding, isAhead, retypedResult, weldsThere } from '../plan/markResults.ts';
import { unplacedFilm } from '../plan/takenFilms.ts';
import { onDemand } from '../plan/tankRules.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { hasLeft, junctionMark } from './junctionFilms.ts';

/** What was on the tank before the change. */
export interface FilmsBefore {
  /** The ids of the films. */
  known: () => ReadonlySet<string>;
  /** The ids of the rejects whose days the change has told or corrected. */
  redatedRejects: () => ReadonlySet<string>;
  /** The ids of the films beside rejects: all that the rules asked for then was taken. */
  beside: () => ReadonlySet<string>;
  /** The junctions for whose films the rules asked, by the keys of their marks. */
  asked: () => ReadonlyMap<string, OpenMark>;
  /** The junctions for whose films they ask only since the change. */
  askedSince: () => readonly OpenMark[];
  /** The ids of the rows of requests. */
  rows: () => ReadonlySet<string>;
  /** Whether the change has corrected a thickness, the diameter or the standard. */
  isCorrected: boolean;
}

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
 * across a junction, unless that was asked for and surely welded before and has lost no film of its own. Nor is it where another one
 * was rejected. It gets a place of its own, and so do all others of its weld that lie on no mark.
 */
export function withEarlierFilms(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  plan: Pick<RulePlan, 'marks' | 'asked'>,
  { known, redatedRejects, beside, asked, askedSince }: FilmsBefore,
): TankDefinition {
  function isMeant({ key, pos }: PlannedMark): boolean {
    const before = asked().get(key);
    return before !== undefined && (before.pos === 0) === (pos === 0) && !hasLeft(tank, key); // the same end of the seam
  }
  /** What was entered after a reject may turn out to lie beside it once that has its right day. */
  function isAfterRedated({ parent, seam, resultId = '' }: PlannedMark): boolean {
    const { resultId: reject = '' } = plan.marks.find(({ key }) => key === parent) ?? {};
    return redatedRejects().has(reject) && [reject, resultId].every((id) => hasResult(links.bySeam.get(seam), id));
  }
  function isEarlier(mark: PlannedMark): boolean {
    const { key, resultId, result, junction, role } = mark;
    if (!result || !isFilm(mark)) return false;
    const { taken, resultId: chosen } = markEntry(tank, key);
    if (taken?.result === resultId || chosen === resultId || !known().has(result.id)) return false;
    if (isAfterRedated(mark)) return false;
    const own = taken && retypedResult(links, mark, taken);
    if (own?.result === 'reject') return true;
    if (!junction) return role !== undefined && !isAnywhere(mark);
    return own !== undefined || !isAfterWelding(links, mark, result.id) || !isMeant(mark) || beside().has(result.id);
  }
  const earlier = plan.marks.filter(isEarlier);
  // Once the other weld is logged, nobody can tell any more that these films were there first.
  const ahead = onDemand(() => askedSince().flatMap((mark) => (isAhead(links, mark) ? weldsThere(links, mark) : [])));
  // The film of a whole seam has a place only if that is stored.
  const isPlaced = (mark: PlannedMark) => isFilm(mark) || markEntry(tank, mark.key).resultId !== undefined;
  const others = [...plan.marks, ...plan.asked].filter((mark) => isPlaced(mark) && !earlier.includes(mark));
  const owners = ownersOf(others);
  const isLoose = ({ id }: NdtResult) => !owners.has(id) && known().has(id);
  const films: TakenFilm[] = [];
  for (const [key, weld] of links.bySeam) {
    if (!weld.ndt.some(isLoose)) continue;
    const segment = segmentByKey(layout).get(key);
    const seam = seamByKey(layout).get(segment?.seam ?? key);
    const isAsked = earlier.some(({ resultId = '' }) => hasResult(weld, resultId)) || ahead().includes(weld);
    if (!seam || !isAsked) continue;
    for (const { first } of filmExaminations(weld, owners)) {
      if (!isLoose(first)) continue;
      const there = [...filmsOf(others), ...films].filter((one) => one.seam === seam.key);
      const film = unplacedFilm(seam, segment, first, there);
      // Once the days are corrected it may turn out that the junction was welded by then.
      const at = earlier.find((mark) => mark.junction && mark.resultId === first.id && isMeant(mark));
      films.push(at && !isAfterWelding(links, at, first.id) ? { ...film, was: junctionMark(at) } : film);
    }
  }
  return setStates(
    tank,
    films.map((taken) => [ownKey(taken.seam, taken), { taken }]),
  );
}
