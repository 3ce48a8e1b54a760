// A film that is older than the weld above its vertical seam shows the lower end: there it was due until the next course was up.
import { changed } from '#model/change.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { NO_FILM, type StateChange, setStates } from '../marks/markState.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { type OpenMark, posOf } from '../plan/markPlaces.ts';
import { hasResult, isAhead, isOfAnother, isOlder, resultAt, weldShown } from '../plan/markResults.ts';
import { isAside } from '../plan/takenFilms.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { SHELL_BOTTOM } from '../record/keys.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { FilmsBefore } from './earlierFilms.ts';
import { formerMark, hasBeside, markAt } from './filmMoves.ts';
import { looseFilms } from './junctionFilms.ts';

/** Some marks are of one end. The film goes to that of the lower one when it was ever asked for there. */
function keyBelow(tank: TankDefinition, key: string): string | undefined {
  const below = key.replace(/top$/, 'bot').replace(/Top$/, 'Bot');
  if (below === key) return key;
  const { film, jfilm, taken, dismissed } = markEntry(tank, below);
  return (film ?? jfilm) === undefined || taken || dismissed ? undefined : below;
}

/** Whether the film was there before both welds of the junction were. */
const isBefore = (links: TankLinks, mark: OpenMark, result: NdtResult): boolean =>
  isAhead(links, mark) || isOlder(links, mark, result);

/** The film at the lower end, unless it can't be of that either. */
function atLowerEnd(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  key: string,
  film: TakenFilm,
): TakenFilm | undefined {
  const mark = markAt(tank, layout, key, film);
  const result = mark && resultAt(links, mark, film.result);
  const isOfUpper = !mark?.hSeam || posOf(mark) === 0 || !result || !isBefore(links, mark, result);
  if (isOfUpper || isOfAnother(links, mark, film)) return undefined;
  const low = changed(film, { pos: 0, seg: undefined, across: undefined, was: formerMark(key, film) });
  const there = markAt(tank, layout, key, low);
  const isShown = markEntries(tank).some(
    ([one, { taken }]) => one !== key && taken?.junction && taken.seam === film.seam && taken.pos === 0,
  );
  const isAtBottom = there?.hSeam === SHELL_BOTTOM;
  return !there?.hSeam || isAtBottom || isShown || isAhead(links, there) || isOlder(links, there, result)
    ? undefined
    : low;
}

/** The films at the lower ends of their seams that have turned out to be older than the welds above. */
export function toLowerEnds(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  isRedated: (resultId: string) => boolean,
): StateChange[] {
  return markEntries(tank).flatMap(([key, { taken, film, jfilm, pos, resultId }]): StateChange[] => {
    if (!taken?.junction || !isRedated(taken.result) || !hasResult(links.bySeam.get(taken.seam), taken.result))
      return [];
    const isTold = taken.rows || pos !== undefined || resultId !== undefined;
    if (isTold || isAside(key) || hasBeside(tank, key)) return [];
    const low = atLowerEnd(tank, layout, links, key, taken);
    const below = low && keyBelow(tank, key);
    return below ? [[key, NO_FILM] as const, [below, { film, jfilm, taken: low }] as const] : [];
  });
}

/** Films that were due at a junction get those from before there was one at the upper end. */
export function withLowerEnds(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  plan: Pick<RulePlan, 'marks' | 'asked' | 'bySeam'>,
  { asked, known }: FilmsBefore,
): TankDefinition {
  const isDue = ({ key, junction, role, auto, moved, status, result }: PlannedMark) =>
    junction &&
    auto &&
    role &&
    !moved &&
    (status === 'due' || status === 'planned') &&
    !result &&
    !markEntry(tank, key).taken;
  const isAtLowerEnd = (mark: PlannedMark) => mark.junction && posOf(mark) === 0;
  const loose = looseFilms(tank, plan);
  for (const mark of plan.marks) {
    const { key, seam } = mark;
    const weld = links.bySeam.get(seam);
    if (!weld || !isDue(mark) || isAtLowerEnd(mark) || !weld.ndt.some((one) => isBefore(links, mark, one))) continue;
    const film = loose(weld).find((first) => isBefore(links, mark, first));
    const below = film && keyBelow(tank, key);
    const isTaken = plan.bySeam.get(seam)?.some(isAtLowerEnd);
    if (!below || isTaken || !asked().has(key)) continue;
    // One key stands for both ends: it doesn't tell at which of them a film was due when an older one was taken.
    if (below === key && known().has(film.id)) continue;
    const { id: result, cycle, method } = film;
    const taken = changed<TakenFilm>(
      { result, cycle, seam, pos: posOf(mark), junction: true },
      { across: weldShown(links, mark, result), method: method === 'RT' ? undefined : method },
    );
    const low = atLowerEnd(tank, layout, links, key, taken);
    if (low) return setStates(tank, [[below, { taken: low }]]);
  }
  return tank;
}
