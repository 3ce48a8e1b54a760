// The examinations of a weld. Each film shows a place of its own; after a repair that place is looked at again. Everything
// else examines the whole weld at once.
import { oncePerVersion } from '#model/perRecord.ts';
import { regionKey } from '#model/weldlog/keys.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { currentCycle, firstLook, repairedIn, requiredMethods } from '#model/weldlog/status/weldStatus.ts';
import { isWeldedRec } from '../links/weldWork.ts';
import { isFilmMethod } from './films.ts';
import type { MarkStatus, PlannedMark, RulePlan } from './plannedMark.ts';

export interface Examination {
  first: NdtResult;
  /** What was found after repairs; the last one counts. */
  again: readonly NdtResult[];
}

/** What counts now. A reject stands until the next repair, in whatever order its cycle was reported. */
export function lastOf({ first, again }: Examination): NdtResult {
  const last = again.at(-1) ?? first;
  return again.findLast(({ cycle, result }) => cycle === last.cycle && result === 'reject') ?? last;
}

/** The first result of the film that a result is about: both by their ids. */
export type FilmOwners = ReadonlyMap<string, string>;

const NOBODY: FilmOwners = new Map();

const byCycle = (a: NdtResult, b: NdtResult) => a.cycle - b.cycle;

/**
 * The films of a weld, those from before its repairs first. A result after a repair is about a film that was rejected before
 * it, whatever it says: the one in whose region it lies, else one by the same method, else the first. When there is none left,
 * it is about a new place.
 */
export function filmExaminations(weld: WeldRecord, owners: FilmOwners = NOBODY): readonly Examination[] {
  const films: { first: NdtResult; again: NdtResult[] }[] = [];
  const results = weld.ndt.filter(({ method }) => isFilmMethod(method));
  // A corrected verdict stands at the end of the list, whatever it is about.
  for (const result of results.sort(byCycle)) {
    const owner = owners.get(result.id);
    const repaired = films.filter((film) =>
      owner === undefined
        ? isRepairOf(weld, result, lastOf(film))
        : film.first.id === owner && isAfterRepairs(weld, result, film),
    );
    const [film] = repaired.sort((a, b) => likeness(result, b) - likeness(result, a));
    if (film) film.again.push(result);
    else films.push({ first: result, again: [] });
  }
  return films;
}

function likeness({ method, location }: NdtResult, film: Examination): number {
  const region = regionKey(location);
  const isThere = region !== '' && [film.first, ...film.again].some((one) => regionKey(one.location) === region);
  return 2 * Number(isThere) + Number(lastOf(film).method === method);
}

/** In which cycle the rejects of a weld were repaired, by their ids. */
const repairsOf = oncePerVersion(
  (weld: WeldRecord): ReadonlyMap<string, number> =>
    new Map(weld.repairs.flatMap((_, at) => repairedIn(weld, at + 1).map(({ id }) => [id, at + 1] as const))),
);

/** Whether a reject was repaired by that cycle. */
export const isRepairedBy = (weld: WeldRecord, cycle: number, { id }: NdtResult): boolean =>
  (repairsOf(weld).get(id) ?? cycle + 1) <= cycle;

const isRepairOf = (weld: WeldRecord, { cycle, date }: NdtResult, last: NdtResult): boolean =>
  cycle > 0 && isRepairedBy(weld, cycle, last) && !(date && last.date && date < last.date);

/** The film that was found to show a repaired place may have moved to before the repair since, or the repair to another reject. */
const isAfterRepairs = (weld: WeldRecord, { cycle }: NdtResult, { first, again }: Examination): boolean =>
  first.cycle < cycle &&
  [first, ...again].every((one) => one.result !== 'reject' || one.cycle === cycle || isRepairedBy(weld, cycle, one));

/** A reject counts before anything else. What a repair asks for once more, VT always, counts only when it is done again. */
function examinationOf(weld: WeldRecord, method: string): Examination | undefined {
  const found = weld.ndt.filter((one) => one.method === method);
  const firstCycle = firstLook(weld, method as NdtMethod);
  const atFirst = found.filter(({ cycle }) => cycle === firstCycle);
  const first = (result: NdtResult['result']) => atFirst.find((one) => one.result === result);
  const known = first('reject') ?? first('accept') ?? found.findLast(({ cycle }) => cycle > firstCycle) ?? atFirst[0];
  if (!known) return undefined;
  const later = known.result === 'reject' ? found.filter(({ cycle }) => cycle > known.cycle).sort(byCycle) : [];
  const examination = { first: known, again: later };
  if (currentCycle(weld) === 0 || lastOf(examination).result !== 'accept') return examination;

  const latest = found.findLast(({ cycle }) => cycle === currentCycle(weld));
  const isAsked = latest?.result === 'reject' || requiredMethods(weld).some((one) => one === method);
  if (latest?.result === 'accept' || !isAsked) return examination;
  const verdict = found.findLast(({ result }) => result !== 'pending');
  const counts = verdict?.result === 'reject' ? verdict : latest;
  return counts && { first: counts, again: [] };
}

export type Standing = Exclude<MarkStatus, 'dismissed'>;

export function standingOf(weld: WeldRecord | undefined, examination: Examination | undefined): Standing {
  if (!isWeldedRec(weld)) return 'planned';
  if (!examination) return 'due';
  const { first, again } = examination;
  const { result } = lastOf(examination);
  if (result === 'accept') return first.result === 'reject' ? 'repaired' : 'accept';
  return result === 'pending' && again.length === 0 ? 'taken' : 'reject';
}

/** Whether what was rejected last is repaired, and nobody has said since how that came out. */
export function awaitsRetest(weld: WeldRecord, examination: Examination): boolean {
  const { id, result } = lastOf(examination);
  return result === 'pending' || (result === 'reject' && repairsOf(weld).has(id));
}

const WORST_FIRST: readonly Standing[] = ['reject', 'taken', 'repaired', 'accept'];

/** Films that show a weld along its length are judged together, by the worst of them. */
export function wholeExamination(
  weld: WeldRecord,
  method: string,
  films: () => readonly Examination[],
): Examination | undefined {
  if (!isFilmMethod(method)) return examinationOf(weld, method);
  const rank = (film: Examination) => WORST_FIRST.indexOf(standingOf(weld, film));
  return films()
    .filter(({ first }) => first.method === method)
    .sort((a, b) => rank(a) - rank(b))[0];
}

/**
 * By the ids of the welds the films that nobody has accepted yet, on whatever mark they lie or on none. As long as there is
 * one, its weld is not accepted either.
 */
export function openFilms(
  welds: Iterable<WeldRecord>,
  marks: readonly PlannedMark[],
): ReadonlyMap<string, readonly Examination[]> {
  const open = new Map<string, readonly Examination[]>();
  let owners: FilmOwners | undefined;
  for (const weld of welds) {
    if (weld.ndt.every(({ method, result }) => result === 'accept' || !isFilmMethod(method))) continue;
    owners ??= ownersOf(marks);
    const films = filmExaminations(weld, owners).filter((film) => lastOf(film).result !== 'accept');
    if (films.length > 0) open.set(weld.id, films);
  }
  return open;
}

/** The films that are to be taken again: what they had shown is repaired. */
export const repairedFilms = ({ open }: Pick<RulePlan, 'open'>, weld: WeldRecord): readonly Examination[] =>
  (open.get(weld.id) ?? []).filter((film) => lastOf(film).result === 'reject' && awaitsRetest(weld, film));

/** What belongs to a mark is about no other film. */
export function ownersOf(marks: Iterable<Pick<PlannedMark, 'resultId' | 'again' | 'twin'>>): FilmOwners {
  const owners = new Map<string, string>();
  for (const { resultId, again, twin } of marks) {
    if (resultId === undefined) continue;
    owners.set(resultId, resultId);
    if (twin !== undefined) owners.set(twin, resultId);
    for (const id of again ?? []) owners.set(id, resultId);
  }
  return owners;
}
