// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film. One that was
// taken keeps its place and its result, too.
import { changed, edited } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf, weldsOfTank } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { generationOf, ownKey } from '../marks/extraKeys.ts';
import { isFilm, isFilmMethod } from '../marks/films.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import { knownPos, type PlannedMark } from '../marks/plannedMark.ts';
import { orderedMarks } from '../marks/storedMarks.ts';
import { codeOfFilm, numberOf } from '../plan/filmNumbers.ts';
import { MOVED, posOf } from '../plan/markPlaces.ts';
import { hasResult, retypedResult, weldShown } from '../plan/markResults.ts';
import { filmOn, placeTaken } from '../plan/takenFilms.ts';
import { keepRules, onDemand, tankRulesOf } from '../plan/tankRules.ts';
import { keepWholeSeams } from '../plan/wholeSeams.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { FormerMark, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { withAskedFilms } from './askedFilms.ts';
import { withCorrectedResults } from './correctedResults.ts';
import { type FilmsBefore, withEarlierFilms } from './earlierFilms.ts';
import { withAnswers } from './filmAnswers.ts';
import { withFilmsMoved } from './filmMoves.ts';
import { junctionMeant, junctionsAsked, withFilmsAcross } from './junctionFilms.ts';
import { withLowerEnds } from './lowerEnds.ts';
import { withNamedFilms } from './namedFilms.ts';
import { withFormerMarks, withProvenMarks } from './provenMarks.ts';
import { redatedResults, withDaysTold } from './toldDays.ts';

/**
 * The project with the numbers and places of its films stored: the very same one when they all are. From the project before the
 * change follows which films were there already when others are asked for.
 */
export function syncFilmIds(project: WeldLogProject, before: WeldLogProject = project): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => {
    const [welds, old] = [weldsOfTank(project, tank), weldsById(before)];
    const whole = withWholeSeamsKept(tank, before, project);
    const told = project === before ? whole : withCorrectedResults(whole, welds, old);
    keepLinks(told, tank);
    const dated = project === before ? told : withDaysTold(project, told, old);
    keepLinks(dated, tank);
    const named = withNamedFilms(project, dated, before);
    keepLinks(named, tank);
    const moved = withFilmsMoved(project, withAnswers(project, named));
    const known = filmsBefore(before, project, tank);
    const back = known.isCorrected ? withFormerMarks(moved, tankRulesOf(project, moved)) : moved;
    keepLinks(back, moved);
    return withFilmsAsked(project, back, known);
  });
  return next === tanks ? project : withTanks(project, next);
}

function withWholeSeamsKept(tank: TankDefinition, before: WeldLogProject, project: WeldLogProject): TankDefinition {
  const old = before === project ? undefined : tankById(before, tank.id);
  return old && hasOtherRules(tank, old) ? keepWholeSeams(tank, layoutOf(tank), old, tankRulesOf(before, old)) : tank;
}

/** Whether a thickness, the diameter or the standard is another one: then the rules ask for other films. */
const hasOtherRules = (tank: TankDefinition, old: TankDefinition): boolean =>
  old.courses.length === tank.courses.length &&
  (old.courses !== tank.courses || old.diameter !== tank.diameter || old.standard !== tank.standard);

function filmsBefore(before: WeldLogProject, project: WeldLogProject, tank: TankDefinition): FilmsBefore {
  const old = before === project ? undefined : tankById(before, tank.id);
  const results = () => (old ? [...linksOf(before, old).bySeam.values()].flatMap(({ ndt }) => ndt) : []);
  const redated = onDemand(() => redatedResults(weldsOfTank(project, tank), weldsById(before)));
  const beside = onDemand(() => {
    const isBeside = (key: string) => generationOf(key) > 0;
    return new Set(
      old ? markEntries(old).flatMap(([key, { taken }]) => (taken && isBeside(key) ? taken.result : [])) : [],
    );
  });
  const asked = onDemand(() => (old ? junctionsAsked(before, old) : new Map()));
  const isCorrected = old !== undefined && hasOtherRules(tank, old);
  return {
    isCorrected,
    known: onDemand(() => {
      const isKnown = ({ id, method }: NdtResult) => isFilmMethod(method) && (!redated().has(id) || beside().has(id));
      return new Set(results().flatMap((one) => (isKnown(one) ? one.id : [])));
    }),
    beside,
    redatedRejects: onDemand(() => {
      const isRedated = ({ id, result }: NdtResult) => result === 'reject' && redated().has(id);
      return new Set(results().flatMap((one) => (isRedated(one) ? one.id : [])));
    }),
    asked,
    rows: onDemand(() => new Set(before.requests.flatMap(({ items }) => items.map(({ id }) => id)))),
    askedSince: onDemand(() => {
      // With a new course they get other keys.
      const isComparable = old?.courses.length === tank.courses.length;
      return isComparable ? [...junctionsAsked(project, tank).values()].filter(({ key }) => !asked().has(key)) : [];
    }),
  };
}

const MOST_PLANS = 6;

/** What was asked for stays: others may make way for it, and come free for the next row. */
function withFilmsAsked(
  project: WeldLogProject,
  tank: TankDefinition,
  before: FilmsBefore,
  plans = MOST_PLANS,
): TankDefinition {
  const numbered = withFilms(project, tank, before);
  const asked = plans === 1 ? numbered : withAskedFilms(project, withAnswers(project, numbered), before);
  if (asked === numbered) return numbered;
  keepLinks(asked, tank);
  return withFilmsAsked(project, asked, before, plans - 1);
}

/** Where a film was taken, others make way, or fewer are asked for: then the plan is made anew, until it stays. */
function withFilms(
  project: WeldLogProject,
  tank: TankDefinition,
  before: FilmsBefore,
  plans = MOST_PLANS,
): TankDefinition {
  const { plan, layout, links } = tankRulesOf(project, tank);
  const across = plans === 1 ? tank : withFilmsAcross(project, tank, links, plan);
  const lower = plans === 1 || across !== tank ? across : withLowerEnds(tank, layout, links, plan, before);
  const earlier = plans === 1 || lower !== tank ? lower : withEarlierFilms(tank, layout, links, plan, before);
  const proven = plans === 1 || earlier !== tank ? earlier : withProvenMarks(tank, layout, links, plan.marks);
  if (proven !== tank) {
    keepLinks(proven, tank);
    return withFilms(project, proven, before, plans - 1);
  }
  // The film that a request asks for may be that of another mark, until it is taken.
  const asked = plan.asked.filter(({ result, covered }) => result || !covered);
  const films = [...plan.marks, ...asked].filter((mark) => isFilm(mark) && mark.filmNo !== undefined);
  const junctions = onDemand(() => junctionsAsked(project, tank));
  const taken = films.map((mark) => newlyTaken(project, tank, mark, junctions));
  const listed = new Set([...plan.marks, ...plan.asked].map(({ key }) => key));
  const answered = [...orderedMarks(tank.seamData).keys()].filter(
    (key) => markEntry(tank, key).film && !listed.has(key),
  );
  const next = setStates(tank, [
    // By the film of another mark.
    ...answered.map((key): StateChange => [key, { film: undefined }]),
    ...givenAway(tank, films).map((key): StateChange => [key, { taken: undefined }]),
    // On scans nothing is written.
    ...films.map(
      (mark, at): StateChange => [
        mark.key,
        { ...(mark.method === 'RT' && numberOf(mark)), ...(taken[at] && { taken: taken[at] }) },
      ],
    ),
    ...displaced(tank, links, films),
  ]);
  if (plans === 1 || !taken.some(Boolean)) {
    keepRules(project, tank, next);
    return next;
  }
  keepLinks(next, tank);
  return withFilms(project, next, before, plans - 1);
}

/** The marks of which a user has given the film to another one. */
function givenAway(tank: TankDefinition, films: readonly PlannedMark[]): readonly string[] {
  const owners = new Map(films.flatMap(({ key, resultId }) => (resultId ? [[resultId, key]] : [])));
  return markEntries(tank).flatMap(([key, { taken }]) =>
    taken && (owners.get(taken.result) ?? key) !== key ? [key] : [],
  );
}

/** While a film has another method or cycle, the next one may get its mark, but not what is written on it. */
function displaced(tank: TankDefinition, links: TankLinks, films: readonly PlannedMark[]): StateChange[] {
  return films.flatMap((mark): StateChange[] => {
    const { film, taken } = markEntry(tank, mark.key);
    if (!taken || !mark.resultId || mark.resultId === taken.result || !retypedResult(links, mark, taken)) return [];
    return [
      [mark.key, { film: undefined }],
      [ownKey(taken.seam, taken), { film, taken }],
    ];
  });
}

/** The film of a mark that has got its result, unless all of that is known. */
function newlyTaken(
  project: WeldLogProject,
  tank: TankDefinition,
  mark: PlannedMark,
  junctions: () => ReturnType<typeof junctionsAsked>,
): TakenFilm | undefined {
  const { key, method, result, again, seam, film, filmId, source, role } = mark;
  if (!result) return undefined;
  const { layout, links } = tankRulesOf(project, tank);
  const { taken } = markEntry(tank, key);
  const before = taken?.result === result.id ? taken : undefined;
  const asked = before ?? (taken?.result === '' ? taken : undefined);
  const rows = asked || !source.row ? asked?.rows : [source.row];
  const place = placeTaken(mark, (segment) => hasResult(links.bySeam.get(segment), result.id));
  // Its seam may be drawn shorter for a while.
  const whole = before?.seam === seam ? seamByKey(layout).get(seam) : undefined;
  const isThere = before && whole && filmOn(whole, before).pos === place.pos;
  const isUnasked = !role && knownPos(mark) === undefined;
  const meant = isUnasked && !before ? junctionMeant(tank, links, junctions(), result.id) : undefined;
  // Once it shows a place for which a rule asks, it is no film of a junction any more that it has not shown.
  const isOfRule = role && before?.was?.junction && before.was.across === undefined;
  const was = isOfRule || isMovedOff(layout, mark, before?.was) ? undefined : (before?.was ?? meant);
  const next = changed<TakenFilm>(
    { result: result.id, cycle: result.cycle, ...place },
    {
      ...{ film, again, was, rows, mark: asked?.mark, twin: before?.twin, deleted: before?.deleted },
      ...(isThere && { pos: before.pos }),
      ...(place.junction && { across: before?.across || weldShown(links, mark, result.id) }),
      ...(method === 'RT' && filmId && { code: codeOfFilm(filmId) }),
    },
  );
  return deepEqual(next, taken) ? undefined : next;
}

/** Whether a user has said that the film lies elsewhere than at the junction to which it would go back. */
function isMovedOff(layout: TankLayout, mark: PlannedMark, was?: FormerMark): boolean {
  if (!mark.moved || mark.role || !was?.junction) return false;
  const at = was.seam === mark.seam ? was.pos : seamByKey(layout).get(was.seam)?.pts[0]?.x;
  return at === undefined || Math.abs(posOf(mark) - at) > MOVED;
}
