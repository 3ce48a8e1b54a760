// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film. One that was
// taken keeps its place and its result, too.
import { type Change, changed, edited } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf, weldsOfTank } from '../links/linksOf.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codeOfFilm, codeOn, nameJunction, numberField } from './filmNumbers.ts';
import { posOf } from './markPlaces.ts';
import { hasResult, isFromBefore } from './markResults.ts';
import { orderedMarks } from './storedMarks.ts';
import { cutKey, filmOn, isCutKey, ownKey, placedFilm } from './takenFilms.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/** The project with the numbers and places of its films stored: the very same one when they all are. */
export function syncFilmIds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => withFilms(project, withFilmsFromBefore(project, tank)));
  return next === tanks ? project : withTanks(project, next);
}

const MOST_PLANS = 4;

/** Where a film was taken, others make way, or fewer are asked for: then the plan is made anew, until it stays. */
function withFilms(project: WeldLogProject, tank: TankDefinition, plans = MOST_PLANS): TankDefinition {
  const { markState = {} } = tank;
  const { plan } = tankRulesOf(project, tank);
  // The film that a request asks for may be that of another mark, until it is taken.
  const asked = plan.asked.filter(({ result, covered }) => result || !covered);
  const films = [...plan.marks, ...asked].filter((mark) => isFilm(mark) && mark.filmNo !== undefined);
  const taken = films.map((mark) => newlyTaken(tank, mark));
  const isListed = (key: string) => [plan.marks, plan.asked].some((marks) => marks.some((mark) => mark.key === key));
  const answered = [...orderedMarks(tank.seamData).keys()].filter((key) => markEntry(tank, key).film && !isListed(key));
  const entries = editEntries<MarkStateEntry>(markState, [
    // On scans nothing is written.
    ...films.map((mark, at): [string, Change<MarkStateEntry>] => [
      mark.key,
      { ...(mark.method === 'RT' && { [numberField(mark)]: mark.filmNo }), ...(taken[at] && { taken: taken[at] }) },
    ]),
    // By the film of another mark.
    ...answered.map((key): [string, Change<MarkStateEntry>] => [key, { film: undefined }]),
  ]);
  const next = entries === markState ? tank : { ...tank, markState: entries };
  if (plans === 1 || !taken.some(Boolean)) {
    keepRules(project, tank, next);
    return next;
  }
  keepLayout(next, tank);
  keepLinks(next, tank);
  return withFilms(project, next, plans - 1);
}

/**
 * A junction is radiographed anew when one of its seams is welded later. The film from before stays one of the seam whose weld
 * has reported it, with its number, whether or not the rules still ask for one at that junction. What is written on the films
 * of a weld that was cut out is written on no film of the one in its place.
 */
function withFilmsFromBefore(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  const { markState = {} } = tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const isCutOut = ({ id, repairs }: WeldRecord) => repairs.some(({ cutOut }) => cutOut) && !links.seamOfWeld.has(id);
  const gone = new Set(
    weldsOfTank(project, tank)
      .filter(isCutOut)
      .flatMap(({ ndt }) => ndt.map(({ id }) => id)),
  );
  const changes: [key: string, change: Change<MarkStateEntry>][] = [];
  for (const key of Object.keys(markState)) {
    const entry = markEntry(tank, key);
    const { taken, resultId } = entry;
    const seam = taken && seamByKey(layout).get(taken.seam);
    const isGone = taken && gone.has(taken.result);
    if (!seam || (isGone ? isCutKey(key) : !taken.junction || resultId === taken.result)) continue;
    const mark = placedFilm(tank, layout, key, filmOn(seam, taken));
    if (!isGone && !isFromBefore(links, mark, taken)) continue;
    nameJunction(layout, seam, mark);
    const code = taken.code ?? codeOn(tank, layout, seam, mark);
    const isAcross = !isGone && mark.hSeam && !hasResult(links.bySeam.get(taken.seam), taken.result);
    const x = seam.pts[0]?.x ?? 0;
    const own = changed(taken, { junction: undefined, code, ...(isAcross && { seam: mark.hSeam, pos: x }) });
    const field = numberField(mark);
    changes.push([key, { [field]: undefined, taken: undefined }]);
    changes.push([isGone ? cutKey(own) : ownKey(own.seam, own), { film: entry[field], taken: own }]);
  }
  if (changes.length === 0) return tank;
  const next = { ...tank, markState: editEntries(markState, changes) };
  keepLayout(next, tank);
  keepLinks(next, tank);
  return next;
}

/** The film of a mark that has got its result, unless all of that is known. */
function newlyTaken(
  tank: TankDefinition,
  { key, method, result, again, seam, pos, junction, proposed, filmId }: PlannedMark,
) {
  if (!result) return undefined;
  const place = proposed ?? { pos, junction };
  const taken: TakenFilm = { result: result.id, cycle: result.cycle, seam, pos: posOf(place) };
  if (place.junction) taken.junction = true;
  if (method !== 'RT') taken.method = method;
  if (again) taken.again = again;
  if (method === 'RT' && filmId) taken.code = codeOfFilm(filmId);
  return deepEqual(taken, markEntry(tank, key).taken) ? undefined : taken;
}
