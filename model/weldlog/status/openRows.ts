// What requests still ask of a weld. The log, the requests and the figures of a day mean the same rows.
import { type Change, changed } from '#model/change.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { markEntries } from '#model/tank/record/entries.ts';
import type { TakenFilm } from '#model/tank/record/seamEntry.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { NdtRequest, NdtRequestItem } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtResult, RepairRecord, WeldRecord } from '../record/weld.ts';
import { tanksOf } from '../tankViews.ts';
import { type RequestRow, requestRowsOf, weldsById } from './projectIndex.ts';
import { isCutOut, isReported, repairedIn } from './weldStatus.ts';

/** The films that a weld has when somebody asks for another one: none of them answers that. */
export const filmsBefore = ({ ndt }: WeldRecord): string[] =>
  ndt.flatMap((one) => (one.result !== 'pending' || isReported(one) ? one.id : []));

/** The result that a row has brought. */
export const resultOfRow = ({ ndt }: WeldRecord, { id }: NdtRequestItem): NdtResult | undefined =>
  ndt.findLast(({ requestItemId }) => requestItemId === id);

/** Whether a verdict may be what the row has asked for, wherever it was entered. */
export const mayAnswer = (one: NdtResult, { id, method, cycle, known }: NdtRequestItem): boolean =>
  one.method === method &&
  one.cycle >= cycle &&
  one.result !== 'pending' &&
  one.requestItemId !== id &&
  !known?.includes(one.id);

interface Waiting extends RequestRow {
  /** What was entered in the log in place of the row. */
  answer: NdtResult | undefined;
  /** Its film was reported with the other weld of a junction. */
  isAcross?: true;
}

/** Where the asking for one film began: a row that was carried over repeats an earlier one. */
export function firstRow(rows: readonly RequestRow[], item: NdtRequestItem): NdtRequestItem {
  const chain = new Set([item]);
  let first = item;
  for (;;) {
    const before = rows.find((row) => row.item.id === first.carriedFrom)?.item;
    if (!before || chain.has(before)) return first;
    chain.add(before);
    first = before;
  }
}

/** The film for which a row asks. Two people may have carried over the same row. */
function filmAsked(rows: readonly RequestRow[], item: NdtRequestItem): string {
  const first = firstRow(rows, item);
  return first.carriedFrom || first.id;
}

/**
 * The weld may have been repaired while the row was open, for what other methods had found: then the row examines the repair.
 * A repair that its own method has called for came after it.
 */
export function examinedCycle({ repairs, ndt }: WeldRecord, { method, cycle }: NdtRequestItem): number {
  const isExamined = ({ cutOut }: RepairRecord, before: number) => {
    const rejects = ndt.filter((one) => one.cycle === before && one.result === 'reject');
    return !cutOut && rejects.length > 0 && rejects.every((one) => one.method !== method);
  };
  return Math.max(cycle, repairs.findLastIndex(isExamined) + 1);
}

/** The first films after a repair show what was rejected. They answer no row that had asked for another film before the reject. */
function isOfRepair(weld: WeldRecord, { cycle, known }: NdtRequestItem, film: NdtResult): boolean {
  if (film.cycle <= cycle) return false;
  const isAlike = ({ method }: NdtResult) => method === film.method;
  const rejects = repairedIn(weld, film.cycle).filter((one) => isAlike(one) && !known?.includes(one.id));
  return weld.ndt.filter((one) => isAlike(one) && one.cycle === film.cycle).indexOf(film) < rejects.length;
}

/** What was found last for the rows of a weld. The status of every weld asks for it, again and again. */
const known = new WeakMap<readonly RequestRow[], { weld: WeldRecord; taken: string; waiting: readonly Waiting[] }>();

function waitingRowsOf(project: InTanks, weld: WeldRecord): readonly Waiting[] {
  const rows = requestRowsOf(project, weld.id);
  if (rows.length === 0) return [];
  const across = rows.flatMap(({ item }) => (takenAcross(project, item) ? item.id : []));
  const stored = new Map(rows.flatMap(({ item }) => storedAnswer(project, weld, item)));
  const taken = [...across, ...[...stored].flatMap(([row, { id }]) => [row, id])].join();
  const last = known.get(rows);
  if (last?.weld === weld && last.taken === taken) return last.waiting;
  const waiting = waitingIn(rows, weld, across, stored);
  known.set(rows, { weld, taken, waiting });
  return waiting;
}

/**
 * The rows without a verdict of their own. What was carried over waits in its newest row, and is done with any of them. A verdict
 * that was entered in the log answers one row; of earlier versions' rows, all of its method. It answers none whose film was reported
 * across a junction.
 */
function waitingIn(
  rows: readonly RequestRow[],
  weld: WeldRecord,
  across: readonly string[],
  stored: ReadonlyMap<string, NdtResult>,
): readonly Waiting[] {
  const unanswered = rows.filter(({ item }) => item.done !== 'yes' || item.result === '');
  if (unanswered.length === 0) return []; // so with most welds
  const filmOf = new Map<string | undefined, string>(rows.map(({ item }) => [item.id, filmAsked(rows, item)]));
  const carried = new Set(rows.map(({ item }) => item.carriedFrom));
  const newest = new Map(rows.flatMap(({ item }) => (carried.has(item.id) ? [] : [[filmOf.get(item.id), item]])));
  const used = new Set([...stored.values()].map(({ id }) => id));
  const waiting = unanswered.filter(({ item }) => newest.get(filmOf.get(item.id)) === item);
  return waiting.map(({ request, item }) => {
    if (across.includes(item.id)) return { request, item, answer: undefined, isAcross: true };
    // Who asks for another film means none that was taken before.
    const isAgain = weld.ndt.some(
      (one) => one.method === item.method && one.cycle >= item.cycle && item.known?.includes(one.id),
    );
    const isSince = ({ date }: NdtResult) => !isAgain || !date || date >= request.date;
    const film = stored.get(item.id);
    if (film && isSince(film)) return { request, item, answer: film };
    const isFree = (one: NdtResult) =>
      one.requestItemId
        ? filmOf.get(one.requestItemId) === filmOf.get(item.id)
        : !used.has(one.id) && isSince(one) && !isOfRepair(weld, item, one);
    const isOnce = item.known && item.done !== 'no'; // what was not done is done with any film since
    const answer = weld.ndt.find((one) => mayAnswer(one, item) && (!isOnce || isFree(one)));
    if (answer && isOnce) used.add(answer.id);
    return { request, item, answer };
  });
}

/** By the ids of the rows the films that they have asked for on a tank. */
export const filmsAsked = oncePerVersion(
  (tank: TankDefinition): ReadonlyMap<string, TakenFilm> =>
    new Map(markEntries(tank).flatMap(([, { taken }]) => taken?.rows?.map((row) => [row, taken] as const) ?? [])),
);
const resultsById = oncePerVersion(
  (welds: readonly WeldRecord[]) => new Map(welds.flatMap(({ ndt }) => ndt.map((one) => [one.id, one] as const))),
);

/** The film of the weld that a tank has for the row. */
function storedAnswer(project: InTanks, { ndt }: WeldRecord, item: NdtRequestItem): [row: string, film: NdtResult][] {
  if (item.result !== '' || item.done === 'no') return [];
  const taken = tanksOf(project).flatMap((tank) => filmsAsked(tank).get(item.id) ?? [])[0];
  const film = taken?.result
    ? ndt.find(
        (one) => (one.id === taken.result || one.id === taken.twin) && !one.requestItemId && mayAnswer(one, item),
      )
    : undefined;
  return film ? [[item.id, film]] : [];
}

type InTanks = Pick<WeldLogProject, 'requests' | 'welds' | 'tanks' | 'tank'>;

/** The film of a junction is asked for on both of its welds, and reported with one: that answers the row of the other, too. */
export const filmAcross = (project: InTanks, item: NdtRequestItem): NdtResult | undefined =>
  item.done === 'no' ? undefined : takenAcross(project, item);

function takenAcross(project: InTanks, item: NdtRequestItem): NdtResult | undefined {
  if (item.result !== '') return undefined;
  const taken = tanksOf(project).flatMap((tank) => filmsAsked(tank).get(item.id) ?? [])[0];
  const weld = taken?.result ? weldsById(project).get(item.weldId) : undefined;
  const isOwn = ({ id }: NdtResult) => id === taken?.result || id === taken?.twin;
  if (!taken || !weld || resultOfRow(weld, item) || weld.ndt.some(isOwn)) return undefined;
  const film = resultsById(project.welds).get(taken.result);
  return film?.result === 'pending' ? undefined : film;
}

export const openRowsOf = (project: InTanks, weld: WeldRecord): readonly RequestRow[] =>
  isCutOut(weld) ? [] : waitingRowsOf(project, weld).filter(({ answer, isAcross }) => !answer && !isAcross);

/** What was entered in the log in place of a row's answer. A row that was not done says so, whatever was taken since. */
export const answerInLog = (project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined =>
  item.done === 'no' ? undefined : filmSince(project, item);

/** The films that were taken for rows of requests: what is taken later is about another place. */
const filmsTaken = oncePerVersion(
  (tank: TankDefinition): ReadonlySet<string> =>
    new Set([...filmsAsked(tank).values()].flatMap(({ result, twin = '' }) => [result, twin])),
);

/** Of several films a reject counts, unless it answers another row, or a tank knows which one was asked for. */
function filmSince(project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined {
  const weld = weldsById(project).get(item.weldId);
  const waiting = weld ? waitingRowsOf(project, weld) : [];
  const answer = waiting.find((row) => row.item === item)?.answer;
  const isTaken = answer && tanksOf(project).some((tank) => filmsTaken(tank).has(answer.id));
  if (!weld || !answer || isTaken || answer.result === 'reject') return answer;
  const others = new Set(waiting.map((row) => row.answer));
  const isBeside = (one: NdtResult) =>
    one.cycle === answer.cycle && !one.requestItemId && !others.has(one) && !isOfRepair(weld, item, one);
  return weld.ndt.find((one) => one.result === 'reject' && isBeside(one) && mayAnswer(one, item)) ?? answer;
}

/** What was carried over is answered where it waits. */
export function answerOfDay(project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined {
  const weld = weldsById(project).get(item.weldId);
  const isWaiting = weld && waitingRowsOf(project, weld).some((row) => row.item === item);
  return isWaiting ? (answerInLog(project, item) ?? filmAcross(project, item)) : undefined;
}

/** The other rows that ask for the same film. */
export function otherRowsOf(project: WeldLogProject, item: NdtRequestItem): readonly RequestRow[] {
  const rows = requestRowsOf(project, item.weldId);
  const film = filmAsked(rows, item);
  return rows.filter((row) => row.item !== item && filmAsked(rows, row.item) === film);
}

/**
 * The film that a row shows without an answer of its own. What was carried over is one film, in whichever of its rows it was
 * answered.
 */
export function filmShown(project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined {
  const answer = answerInLog(project, item);
  const weld = weldsById(project).get(item.weldId);
  if (answer || !weld || item.done === 'no' || item.result !== '') return answer;
  const found = otherRowsOf(project, item).flatMap(
    ({ item: other }) => resultOfRow(weld, other) ?? filmSince(project, other) ?? [],
  );
  return found.find((one) => mayAnswer(one, item) && one.cycle <= examinedCycle(weld, item));
}

/** What a row says of its film before the verdict, apart from what is left of an answer that was taken back. */
export const ownOf = ({ reportNo, resultNote, left }: NdtRequestItem): Change<NdtResult> => ({
  reportNo: left?.includes('reportNo') ? undefined : reportNo,
  note: left?.includes('resultNote') ? undefined : resultNote,
});

/** A film that was entered elsewhere, with what its row says beside it. */
export function completedBy(item: NdtRequestItem, film: NdtResult): NdtResult {
  const { reportNo, note } = ownOf(item);
  return changed(film, { reportNo: film.reportNo || reportNo, note: film.note || note });
}

/** The row with what its film says that was entered elsewhere. */
export function toldByFilm(item: NdtRequestItem, film: NdtResult): NdtRequestItem {
  const { result, defects, location } = film;
  if (result === 'pending') return item;
  const { reportNo, note } = completedBy(item, film);
  return changed(item, { done: 'yes', result, reportNo, defects, location, resultNote: note });
}

/** The film that a row tells of without an answer of its own, also one that was reported across a junction. */
export const filmTold = (project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined =>
  filmShown(project, item) ?? filmAcross(project, item);

/** The rows of a request. Where the result was entered elsewhere, they say it, too. */
export const answeredRows = (
  project: WeldLogProject,
  { items }: NdtRequest,
  filmOf = filmTold,
): readonly NdtRequestItem[] =>
  items.map((item) => {
    const film = filmOf(project, item);
    return film ? toldByFilm(item, film) : item;
  });
