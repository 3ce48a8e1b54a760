// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film. One that was
// taken keeps its place and its result, too.
import { type Change, edited } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { keepLayout } from '../layout/layoutOf.ts';
import { keepLinks, linksOf, weldsOfTank } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { type KnownFilms, withEarlierFilms } from './earlierFilms.ts';
import { withFilmsMoved, withFilmsTold } from './filmMoves.ts';
import { codeOfFilm, numberOf } from './filmNumbers.ts';
import { posOf } from './markPlaces.ts';
import { hasResult, weldShown } from './markResults.ts';
import { orderedMarks } from './storedMarks.ts';
import { filmOn } from './takenFilms.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/**
 * The project with the numbers and places of its films stored: the very same one when they all are. From the project before the
 * change follows which films were there already when others are asked for.
 */
export function syncFilmIds(project: WeldLogProject, before: WeldLogProject = project): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => {
    const told = project === before ? tank : withFilmsTold(tank, weldsOfTank(project, tank), weldsById(before));
    keepLayout(told, tank);
    keepLinks(told, tank);
    return withFilms(project, withFilmsMoved(project, told), filmsKnown(before, project, tank));
  });
  return next === tanks ? project : withTanks(project, next);
}

function filmsKnown(before: WeldLogProject, project: WeldLogProject, { id }: TankDefinition): KnownFilms {
  let known: ReadonlySet<string> | undefined;
  return () => {
    const tank = before === project ? undefined : tankById(before, id);
    const welds = tank ? [...linksOf(before, tank).bySeam.values()] : [];
    known ??= new Set(welds.flatMap(({ ndt }) => ndt.map((one) => one.id)));
    return known;
  };
}

const MOST_PLANS = 4;

/** Where a film was taken, others make way, or fewer are asked for: then the plan is made anew, until it stays. */
function withFilms(
  project: WeldLogProject,
  tank: TankDefinition,
  known: KnownFilms,
  plans = MOST_PLANS,
): TankDefinition {
  const { markState = {} } = tank;
  const { plan, layout, links } = tankRulesOf(project, tank);
  const earlier = plans === 1 ? tank : withEarlierFilms(tank, layout, links, plan, known);
  if (earlier !== tank) {
    keepLayout(earlier, tank);
    keepLinks(earlier, tank);
    return withFilms(project, earlier, known, plans - 1);
  }
  // The film that a request asks for may be that of another mark, until it is taken.
  const asked = plan.asked.filter(({ result, covered }) => result || !covered);
  const films = [...plan.marks, ...asked].filter((mark) => isFilm(mark) && mark.filmNo !== undefined);
  const taken = films.map((mark) => newlyTaken(tank, layout, links, mark));
  const isListed = (key: string) => [plan.marks, plan.asked].some((marks) => marks.some((mark) => mark.key === key));
  const answered = [...orderedMarks(tank.seamData).keys()].filter((key) => markEntry(tank, key).film && !isListed(key));
  const entries = editEntries<MarkStateEntry>(markState, [
    // On scans nothing is written.
    ...films.map((mark, at): [string, Change<MarkStateEntry>] => [
      mark.key,
      { ...(mark.method === 'RT' && numberOf(mark)), ...(taken[at] && { taken: taken[at] }) },
    ]),
    // By the film of another mark.
    ...answered.map((key): [string, Change<MarkStateEntry>] => [key, { film: undefined }]),
    ...givenAway(tank, films).map((key): [string, Change<MarkStateEntry>] => [key, { taken: undefined }]),
  ]);
  const next = entries === markState ? tank : { ...tank, markState: entries };
  if (plans === 1 || !taken.some(Boolean)) {
    keepRules(project, tank, next);
    return next;
  }
  keepLayout(next, tank);
  keepLinks(next, tank);
  return withFilms(project, next, known, plans - 1);
}

/** The marks of which a user has given the film to another one. */
function givenAway(tank: TankDefinition, films: readonly PlannedMark[]): readonly string[] {
  const owners = new Map(films.flatMap(({ key, resultId }) => (resultId ? [[resultId, key]] : [])));
  const isGiven = (key: string) => {
    const { taken } = markEntry(tank, key);
    return taken !== undefined && (owners.get(taken.result) ?? key) !== key;
  };
  return Object.keys(tank.markState ?? {}).filter(isGiven);
}

/** The film of a mark that has got its result, unless all of that is known. */
function newlyTaken(tank: TankDefinition, layout: TankLayout, links: TankLinks, mark: PlannedMark) {
  const { key, method, result, again, seam, seg, unplaced, junction, proposed, filmId } = mark;
  if (!result) return undefined;
  const { taken: before } = markEntry(tank, key);
  const place = proposed ?? { pos: mark.pos, junction };
  // Its seam may be drawn shorter for a while.
  const there = before?.result === result.id && before.seam === seam ? seamByKey(layout).get(seam) : undefined;
  const isShownThere = there && before && filmOn(there, before).pos === posOf(place);
  const pos = isShownThere ? before.pos : posOf(place);
  const taken: TakenFilm = { result: result.id, cycle: result.cycle, seam, pos };
  if (unplaced) taken.unplaced = true;
  if (place.junction) taken.junction = true;
  const across = weldShown(links, mark, result.id) ?? (before?.result === result.id ? before.across : undefined);
  if (place.junction && across) taken.across = across;
  if (!place.junction && before?.result === result.id && before.was) taken.was = before.was;
  if (!place.junction && seg && hasResult(links.bySeam.get(seg), result.id)) taken.seg = seg;
  if (method !== 'RT') taken.method = method;
  if (again) taken.again = again;
  if (method === 'RT' && filmId) taken.code = codeOfFilm(filmId);
  return deepEqual(taken, before) ? undefined : taken;
}
