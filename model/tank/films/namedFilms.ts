// A result may say of which film it tells, as the film list does: "V1-02/2", and after a repair "V1-02/2-R1".
import { changed } from '#model/change.ts';
import { regionKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { weldsOfTank } from '../links/linksOf.ts';
import { ownKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import { linkRetest, setState } from '../marks/markState.ts';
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

const NUMBER = /^(.+)\/(\d+)$/;

/** The tank with the new results at the films that they name. */
export function withNamedFilms(project: WeldLogProject, tank: TankDefinition, before: WeldLogProject): TankDefinition {
  const films = newlyNamed(project, tank, before);
  if (films.length === 0) return tank;
  const rules = tankRulesOf(project, tank);
  return films.reduce((next, [weld, film]) => withNamed(rules, next, weld, film), tank);
}

function newlyNamed(project: WeldLogProject, tank: TankDefinition, before: WeldLogProject) {
  const known = weldsById(before);
  const isNew = ({ id }: WeldRecord, film: NdtResult) => !known.get(id)?.ndt.some((one) => one.id === film.id);
  const named = weldsOfTank(project, tank).flatMap((weld) =>
    known.get(weld.id) === weld
      ? []
      : weld.ndt
          .filter((one) => one.method === 'RT' && NUMBER.test(regionKey(one.location)) && isNew(weld, one))
          .map((one) => [weld, one] as const),
  );
  if (named.length === 0) return named;
  const taken = new Set(
    markEntries(tank).flatMap(([, { taken: one }]) => [one?.result, one?.twin, ...(one?.again ?? [])]),
  );
  return named.filter(([, { id }]) => !taken.has(id));
}

/**
 * A film that has its result already keeps that: what was taken there once more, without a repair, lies beside it as a film of its
 * own. So does one of which nobody knows the place, and one of a junction that it can't have shown.
 */
function withNamed(rules: TankRules, tank: TankDefinition, weld: WeldRecord, film: NdtResult): TankDefinition {
  const { plan, layout, links } = rules;
  const { id: result, cycle } = film;
  const name = regionKey(film.location);
  const marks = [...plan.marks, ...plan.asked].filter(isFilm);
  const mark = marks.find((one) => regionKey(one.filmId ?? `${codeAsked(layout, one)}/${one.filmNo}`) === name);
  // Where it was taken more than once, it may be another of these films that was rejected.
  const there = [...(mark ? [mark] : []), ...marks.filter((one) => regionKey(one.result?.location) === name)];
  const repaired = there.find((one) => isRetestOf(one, film, weld.ndt));
  if (repaired) return linkRetest(tank, repaired.key, result);
  if (!mark) return withUnknown(rules, tank, weld, film);

  const { taken, resultId = '' } = markEntry(tank, mark.key);
  const placeOf = (one: PlannedMark) => placeTaken(one, (segment) => hasResult(links.bySeam.get(segment), result));
  const isFree = !(taken && isFilmOf(links, mark, taken)) && !resultAt(links, mark, resultId);
  if (isFree && !isAhead(links, mark) && !isOlder(links, mark, film)) {
    const rows = taken?.rows ?? (mark.source.row ? [mark.source.row] : undefined);
    const next = changed<TakenFilm>({ result, cycle, ...placeOf(mark) }, { rows });
    return setState(tank, mark.key, { ...numberOf(mark), taken: next });
  }
  const { proposed: _, ...moved } = mark;
  const own = changed<TakenFilm>(
    { result, cycle, ...placeOf(moved) },
    isFree ? { junction: undefined, seg: undefined, was: junctionMark(mark) } : {},
  );
  return setState(tank, ownKey(own.seam, own), { taken: own });
}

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
  if (!seam || regionKey((segment ?? seam).code) !== code) return tank;
  const films = markEntries(tank).flatMap(([, { taken }]) => (taken?.seam === seam.key ? taken : []));
  const there = [...filmsOf(plan.marks.filter((mark) => mark.seam === seam.key)), ...films];
  const taken = unplacedFilm(seam, segment, film, there);
  return setState(tank, ownKey(seam.key, taken), { film: Number(no), taken });
}
