// What is corrected of results in the log tells something of their films, too.
import { changed } from '#model/change.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { repairedRejects } from '#model/weldlog/status/weldStatus.ts';
import { ownKey, rootKey } from '../marks/extraKeys.ts';
import { isFilmMethod } from '../marks/films.ts';
import { NO_FILM, type StateChange, setStates, withoutRetests } from '../marks/markState.ts';
import { filmExaminations, ownersOf } from '../marks/weldFilms.ts';
import { hasResult } from '../plan/markResults.ts';
import { withoutAside } from '../plan/takenFilms.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

interface Correction {
  /** Undefined when it is new. */
  old: NdtResult | undefined;
  /** Undefined when it was deleted. */
  now: NdtResult | undefined;
  weld: WeldRecord;
}
/** By the ids of the results. */
type Corrections = ReadonlyMap<string, Correction>;

export function withCorrectedResults(
  tank: TankDefinition,
  welds: readonly WeldRecord[],
  before: ReadonlyMap<string, WeldRecord>,
): TankDefinition {
  const corrections = new Map<string, Correction>();
  for (const weld of tank.markState ? welds : []) {
    const old = before.get(weld.id)?.ndt;
    if (!old || old === weld.ndt) continue;
    const [was, is] = [old, weld.ndt].map((ndt) => new Map(ndt.map((one) => [one.id, one])));
    for (const id of new Set([...(was?.keys() ?? []), ...(is?.keys() ?? [])]))
      if (was?.get(id) !== is?.get(id)) corrections.set(id, { old: was?.get(id), now: is?.get(id), weld });
  }
  if (corrections.size === 0) return tank;
  const known = withoutMistaken(withoutDeleted(tank, welds, corrections), corrections);
  const left = withEnteredAgain(known, corrections);
  return withPlacesTold(withCyclesTold(left, corrections), corrections);
}

/** The place and the number of a film whose result is deleted stay with the film that was taken there after the repair. */
function withoutDeleted(tank: TankDefinition, welds: readonly WeldRecord[], corrections: Corrections): TankDefinition {
  const isDeleted = (id: string) => corrections.has(id) && !corrections.get(id)?.now;
  const films = markEntries(tank).flatMap(([key, { taken }]): [string, TakenFilm][] => {
    if (!taken?.again || !isDeleted(taken.result) || (taken.twin && !isDeleted(taken.twin))) return [];
    const left = welds.flatMap(({ ndt }) => ndt.filter(({ id }) => taken.again?.includes(id)));
    const [first, ...again] = left.sort((a, b) => a.cycle - b.cycle);
    if (!first) return [];
    const next = { result: first.id, cycle: first.cycle, twin: undefined, deleted: taken.result };
    return [[key, changed(taken, { ...next, again: again.length > 0 ? again.map(({ id }) => id) : undefined })]];
  });
  return withFilms(tank, films);
}

/** A result that gets another method before anything was found was never that of a film: its mark is open again. */
function withoutMistaken(tank: TankDefinition, corrections: Corrections): TankDefinition {
  const isMistaken = ({ old, now }: Correction) =>
    old?.result === 'pending' && !old.reportNo && isFilmMethod(old.method) && now && !isFilmMethod(now.method);
  const mistaken = new Set([...corrections].flatMap(([id, one]) => (isMistaken(one) ? id : [])));
  return setStates(
    tank,
    markEntries(tank).flatMap(([key, { taken }]): StateChange[] => {
      if (!taken || !mistaken.has(taken.result)) return [];
      return [[key, { taken: taken.rows && changed(taken, { result: '', cycle: 0 }) }]];
    }),
  );
}

/** A deleted reject gets its place back when it is entered again. The log, too, takes it for the one that was repaired. */
function withEnteredAgain(tank: TankDefinition, corrections: Corrections): TankDefinition {
  const entries = markEntries(tank);
  const films = entries.flatMap(([key, { taken }]): [string, TakenFilm][] => {
    if (!taken?.deleted) return [];
    const { now } =
      [...corrections.values()].find(
        ({ old, now: one, weld }) =>
          one?.result === 'reject' &&
          (!old || old.result === 'pending') &&
          one.cycle < taken.cycle &&
          isFilmMethod(one.method) &&
          hasResult(weld, taken.result) &&
          repairedRejects(weld).has(one),
      ) ?? {};
    const again = [taken.result, ...(taken.again ?? [])];
    return now ? [[key, changed(taken, { result: now.id, cycle: now.cycle, again, deleted: undefined })]] : [];
  });
  const back = new Set(films.map(([, { result }]) => result));
  const left = entries.filter(([, { taken }]) => taken && back.has(taken.result));
  return withFilms(
    setStates(
      tank,
      left.map(([key]) => [key, NO_FILM]),
    ),
    films,
  );
}

/** The marks with other films. The keys of those that nobody has asked for name their films. */
function withFilms(tank: TankDefinition, films: readonly (readonly [key: string, film: TakenFilm])[]): TankDefinition {
  if (films.length === 0) return tank;
  const keys = new Map<string, string>();
  const changes = films.map(([key, film]): StateChange => {
    const { taken, resultId } = markEntry(tank, key);
    if (taken) keys.set(ownKey(taken.seam, taken), ownKey(film.seam, film));
    return [key, { taken: film, ...(resultId && resultId === taken?.result && { resultId: film.result }) }];
  });
  const entries = Object.entries(setStates(tank, changes).markState ?? {}).map(([key, entry]) => {
    const root = rootKey(withoutAside(key));
    return [(keys.get(root) ?? root) + key.slice(root.length), entry];
  });
  return { ...tank, markState: Object.fromEntries(entries) };
}

/** A film that moves to the other side of a repair stays what it is, unless it shows by now what was repaired. */
function withCyclesTold(tank: TankDefinition, corrections: Corrections): TankDefinition {
  const films = markEntries(tank).flatMap(([key, { taken }]) => (taken?.result ? [{ key, taken }] : []));
  const hasMoved = ({ taken }: (typeof films)[number]) =>
    (corrections.get(taken.result)?.now?.cycle ?? taken.cycle) !== taken.cycle;
  const moved = films.filter(hasMoved);
  if (moved.length === 0) return tank;
  const others = films.filter((film) => !moved.includes(film));
  const owners = ownersOf(others.map(({ taken }) => ({ ...taken, resultId: taken.result })));
  return setStates(
    tank,
    moved.flatMap(({ key, taken }): StateChange[] => {
      const { now, weld } = corrections.get(taken.result) ?? {};
      const isFirst = now && weld && filmExaminations(weld, owners).some(({ first }) => first === now);
      return isFirst ? [[key, { taken: changed(taken, { cycle: now.cycle }) }]] : [];
    }),
  );
}

/** A film after a repair is found its place anew when somebody has said where it lies. */
function withPlacesTold(tank: TankDefinition, corrections: Corrections): TankDefinition {
  const told = [...corrections].filter(
    ([, { old, now }]) => old && now && now.cycle > 0 && now.location !== old.location,
  );
  return told.length === 0 ? tank : withoutRetests(tank, new Set(told.map(([id]) => id)));
}
