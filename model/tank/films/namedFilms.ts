// A result may say of which film it tells, as the film list does: "V1-02/2", and after a repair "V1-02/2-R1".
import { changed } from '#model/change.ts';
import { regionKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { requestRowsOf, weldsById } from '#model/weldlog/status/projectIndex.ts';
import { keepLinks, weldsOfTank } from '../links/linksOf.ts';
import { generationOf, ownKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import { linkMarkResult, linkRetest, NO_FILM, setState } from '../marks/markState.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { codeAsked, numberOf } from '../plan/filmNumbers.ts';
import { filmsOf } from '../plan/markPlaces.ts';
import { hasResult, isAhead, isFilmOf, isOlder, resultAt } from '../plan/markResults.ts';
import { isRetestOf } from '../plan/retests.ts';
import { placeTaken, unplacedFilm } from '../plan/takenFilms.ts';
import { type TankRules, tankRulesOf } from '../plan/tankRules.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { wholeSeam } from '../record/keys.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { junctionMark } from './junctionFilms.ts';

const NUMBER = /^(.+)\/(\d+|%100)$/;

/** The tank with the new results at the films that they name. */
export function withNamedFilms(project: WeldLogProject, tank: TankDefinition, before: WeldLogProject): TankDefinition {
  const named = newlyNamed(project, tank, before);
  if (named.length === 0) return tank;
  const freed = withoutGuessed(tank, named);
  keepLinks(freed, tank);
  const taken = new Set(
    markEntries(freed).flatMap(([, { taken: one }]) => [one?.result, one?.twin, ...(one?.again ?? [])]),
  );
  const films = named.filter(([, { id }]) => !taken.has(id));
  if (films.length === 0) return freed;
  const rules = tankRulesOf(project, freed);
  return films.reduce((next, [weld, film]) => withNamed(project, rules, next, weld, film), freed);
}

/**
 * A film of which somebody tells the place only now leaves the one where it was counted so far. One that was only counted at the
 * place that is told changes places with it.
 */
function withoutGuessed(tank: TankDefinition, named: ReturnType<typeof newlyNamed>): TankDefinition {
  const unsaid = new Set(named.flatMap(([{ ndt }]) => ndt.flatMap(({ id, location }) => (location ? [] : id))));
  return named.reduce((next, [, { id, location }]) => {
    const films = markEntries(next).flatMap(([key, { film, jfilm, resultId, taken }]) =>
      taken && !resultId && !taken.twin ? { key, taken, name: regionKey(`${taken.code}/${film ?? jfilm}`) } : [],
    );
    const place = regionKey(location);
    const counted = films.find(({ taken }) => taken.result === id);
    if (!counted || counted.name === place) return next;
    const { key, taken } = counted;
    const there = films.find(({ taken: { result }, name }) => name === place && unsaid.has(result));
    if (there) return linkMarkResult(next, there.key, id);
    if (key === ownKey(taken.seam, taken)) return setState(next, key, NO_FILM);
    return setState(next, key, { taken: taken.rows && changed(taken, { result: '', cycle: 0 }) });
  }, tank);
}

/** The films whose numbers were told since. */
function newlyNamed(project: WeldLogProject, tank: TankDefinition, before: WeldLogProject) {
  const known = weldsById(before);
  const isNew = ({ id }: WeldRecord, film: NdtResult) => {
    const old = known.get(id)?.ndt.find((one) => one.id === film.id);
    return !old || (film.cycle === 0 && !old.location);
  };
  return weldsOfTank(project, tank).flatMap((weld) =>
    known.get(weld.id) === weld
      ? []
      : weld.ndt
          .filter((one) => one.method === 'RT' && NUMBER.test(regionKey(one.location)) && isNew(weld, one))
          .map((one) => [weld, one] as const),
  );
}

/**
 * A film that has its result already keeps that: what was taken there once more, without a repair, lies beside it as a film of its
 * own. So does one of which nobody knows the place, and one of a junction that it can't have shown.
 */
function withNamed(
  project: WeldLogProject,
  rules: TankRules,
  tank: TankDefinition,
  weld: WeldRecord,
  film: NdtResult,
): TankDefinition {
  const { plan, layout, links } = rules;
  const { id: result, cycle } = film;
  const name = regionKey(film.location);
  const whole = plan.marks.find(
    (one) => one.method === 'RT' && one.extent === 'full' && regionKey(`${codeAsked(layout, one)}/%100`) === name,
  );
  if (whole) return (whole.resultId ?? result) !== result ? tank : setState(tank, whole.key, { resultId: result });
  const marks = [...plan.marks, ...plan.asked].filter((one) => isFilm(one) && isListed(tank, one));
  const mark = marks.find((one) => regionKey(one.filmId ?? `${codeAsked(layout, one)}/${one.filmNo}`) === name);
  // Where it was taken more than once, it may be another of these films that was rejected.
  const there = [...(mark ? [mark] : []), ...marks.filter((one) => regionKey(one.result?.location) === name)];
  const repaired = there.find((one) => isRetestOf(one, film, weld));
  if (repaired) return linkRetest(tank, repaired.key, result);
  if (!mark) return isAwaited(project, tank, weld) ? tank : withUnknown(rules, tank, weld, film);

  const { taken, resultId = '' } = markEntry(tank, mark.key);
  const placeOf = (one: PlannedMark) => placeTaken(one, (segment) => hasResult(links.bySeam.get(segment), result));
  const isFree = !(taken && isFilmOf(links, mark, taken)) && !resultAt(links, mark, resultId);
  const canShow = !isAhead(links, mark) && !isOlder(links, mark, film);
  if (isFree && canShow) {
    const rows = taken?.rows ?? (mark.source.row ? [mark.source.row] : undefined);
    const next = changed<TakenFilm>({ result, cycle, ...placeOf(mark) }, { rows });
    return setState(tank, mark.key, { ...numberOf(mark), taken: next });
  }
  const { proposed: _, ...moved } = mark;
  const own = changed<TakenFilm>(
    { result, cycle, ...placeOf(moved) },
    canShow ? {} : { junction: undefined, seg: undefined, was: junctionMark(mark) },
  );
  return setState(tank, ownKey(own.seam, own), { taken: own });
}

/** What requests and rejects ask for is on no list before it has its number: the new films themselves may have led to it. */
const isListed = (tank: TankDefinition, { key, source }: PlannedMark): boolean =>
  markEntry(tank, key).film !== undefined || (generationOf(key) === 0 && source.kind !== 'request');

/** Whether a request asks for one of the films of the weld: the answer finds that by itself. */
const isAwaited = (project: WeldLogProject, tank: TankDefinition, weld: WeldRecord): boolean =>
  markEntries(tank).some(
    ([, { taken }]) =>
      taken?.result === '' && requestRowsOf(project, weld.id).some(({ item }) => taken.rows?.includes(item.id)),
  );

/** Whoever has taken a film for which nobody has asked has given it the number, too. */
function withUnknown(
  { plan, layout, links }: TankRules,
  tank: TankDefinition,
  weld: WeldRecord,
  film: NdtResult,
): TankDefinition {
  const [, code, no] = NUMBER.exec(regionKey(film.location)) ?? [];
  const key = links.seamOfWeld.get(weld.id) ?? '';
  const seam = seamByKey(layout).get(wholeSeam(key));
  const segment = segmentByKey(layout).get(key);
  const isOnSeam = seam && regionKey((segment ?? seam).code) === code;
  const isAtJunction = [...(layout.junctionCodes?.values() ?? [])].some((one) => regionKey(one) === code);
  if (!seam || !Number(no) || !(isOnSeam || isAtJunction)) return tank;
  const films = markEntries(tank).flatMap(([, { taken }]) => (taken?.seam === seam.key ? taken : []));
  const there = [...filmsOf(plan.marks.filter((mark) => mark.seam === seam.key)), ...films];
  const taken = unplacedFilm(seam, segment, film, there);
  return setState(tank, ownKey(seam.key, taken), { ...(isOnSeam && { film: Number(no) }), taken });
}
