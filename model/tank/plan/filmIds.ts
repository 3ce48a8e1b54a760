// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film. One that was
// taken keeps its place and its result, too.
import { changed, edited } from '../../change.ts';
import { deepEqual } from '../../deepEqual.ts';
import type { WeldLogProject } from '../../weldlog/record/project.ts';
import { tanksOf, withTanks } from '../../weldlog/tankViews.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf } from '../links/linksOf.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { numberField } from './filmNumbers.ts';
import { placed, posOf } from './markPlaces.ts';
import { isFromBefore } from './markResults.ts';
import { keptDraft, ownKey } from './takenFilms.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/** The project with the numbers and places of its films stored: the very same one when they all are. */
export function syncFilmIds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withFilms(project, withOldFilms(project, tank)));
  return next === tanks ? project : withTanks(project, next);
}

/**
 * A junction is radiographed anew when one of its seams is welded later. The film from before stays one of the vertical seam,
 * with its number.
 */
function withOldFilms(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { markState = {} } = tank;
  const layout = layoutOf(tank);
  const links = linksOf(project, tank);
  const old = Object.keys(markState).flatMap((key) => {
    const { film, taken } = markEntry(tank, key);
    if (!taken?.junction || !seamByKey(layout).has(taken.seam)) return [];
    const isOld = isFromBefore(links, placed(tank, layout, keptDraft(tank, key, taken)), taken);
    return isOld ? [{ key, film, taken }] : [];
  });
  if (old.length === 0) return tank;
  const next = editEntries<MarkStateEntry>(
    markState,
    old.flatMap(({ key, film, taken }) => [
      [key, { film: undefined, taken: undefined }] as const,
      [ownKey(taken.seam, taken), { film, taken: changed(taken, { junction: undefined }) }] as const,
    ]),
  );
  const aside = { ...tank, markState: next };
  keepLayout(aside, tank);
  keepLinks(aside, tank);
  return aside;
}

const MOST_PLANS = 4;

/** Where a film was taken, others make way, or fewer are asked for: then the plan is made anew, until it stays. */
function withFilms(project: WeldLogProject, tank: TankDefinition, plans = MOST_PLANS): TankDefinition {
  const { markState = {} } = tank;
  const films = tankRulesOf(project, tank)
    .plan.marks.filter((mark) => isFilm(mark) && mark.filmNo !== undefined)
    .map((mark) => ({ mark, taken: newlyTaken(tank, mark) }));
  const entries = editEntries<MarkStateEntry>(
    markState,
    films.map(({ mark, taken }) => [
      mark.key,
      // On scans nothing is written.
      { ...(mark.method === 'RT' && { [numberField(mark)]: mark.filmNo }), ...(taken && { taken }) },
    ]),
  );
  const next = entries === markState ? tank : { ...tank, markState: entries };
  if (plans === 1 || !films.some(({ taken }) => taken)) {
    keepRules(project, tank, next);
    return next;
  }
  keepLayout(next, tank);
  keepLinks(next, tank);
  return withFilms(project, next, plans - 1);
}

/** The film of a mark that has got its result, unless all of that is known. */
function newlyTaken(tank: TankDefinition, { key, method, result, again, seam, pos, junction, proposed }: PlannedMark) {
  if (!result) return undefined;
  const place = proposed ?? { pos, junction };
  const taken: TakenFilm = { result: result.id, cycle: result.cycle, seam, pos: posOf(place) };
  if (place.junction) taken.junction = true;
  if (method !== 'RT') taken.method = method;
  if (again) taken.again = again;
  return deepEqual(taken, markEntry(tank, key).taken) ? undefined : taken;
}
