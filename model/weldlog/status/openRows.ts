// What requests still ask of a weld. The log, the requests and the figures of a day mean the same rows.
import { changed } from '#model/change.ts';
import type { NdtRequest, NdtRequestItem } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtResult, WeldRecord } from '../record/weld.ts';
import { type RequestRow, requestRowsOf, weldsById } from './projectIndex.ts';
import { isCutOut, isReported } from './weldStatus.ts';

/** What a weld has of films when somebody asks for one: that is another one. */
export const filmsBefore = ({ ndt }: WeldRecord): string[] =>
  ndt.flatMap((one) => (one.result !== 'pending' || isReported(one) ? one.id : []));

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
}

/** What was found last for the rows of a weld. The status of every weld asks for it, again and again. */
const known = new WeakMap<readonly RequestRow[], { weld: WeldRecord; waiting: readonly Waiting[] }>();

function waitingRowsOf(project: Pick<WeldLogProject, 'requests'>, weld: WeldRecord): readonly Waiting[] {
  const rows = requestRowsOf(project, weld.id);
  if (rows.length === 0) return [];
  const last = known.get(rows);
  if (last?.weld === weld) return last.waiting;
  const waiting = waitingIn(rows, weld);
  known.set(rows, { weld, waiting });
  return waiting;
}

/**
 * The rows without a verdict of their own. What was carried over waits in its newest row, and is done with any of them. A verdict
 * that was entered in the log answers one row; of earlier versions' rows, all of its method.
 */
function waitingIn(rows: readonly RequestRow[], weld: WeldRecord): readonly Waiting[] {
  const unanswered = rows.filter(({ item }) => item.done !== 'yes' || item.result === '');
  if (unanswered.length === 0) return []; // so with most welds
  const carriedFrom = new Map(rows.map(({ item }) => [item.id, item.carriedFrom]));
  const carried = new Set(carriedFrom.values());
  const used = new Set<string>();
  const waiting = unanswered.filter(({ item }) => !carried.has(item.id));
  return waiting.map(({ request, item }) => {
    const earlier = new Set<string>();
    for (let id = item.carriedFrom; id && !earlier.has(id); id = carriedFrom.get(id)) earlier.add(id);
    // Who asks for another film means none that was taken before.
    const isAgain = weld.ndt.some(
      (one) => one.method === item.method && one.cycle >= item.cycle && item.known?.includes(one.id),
    );
    const isSince = ({ date }: NdtResult) => !isAgain || !date || date >= request.date;
    const isFree = (one: NdtResult) =>
      one.requestItemId ? earlier.has(one.requestItemId) : !used.has(one.id) && isSince(one);
    const isOnce = item.known && item.done !== 'no'; // what was not done is done with any film since
    const answer = weld.ndt.find((one) => mayAnswer(one, item) && (!isOnce || isFree(one)));
    if (answer && isOnce) used.add(answer.id);
    return { request, item, answer };
  });
}

export const openRowsOf = (project: Pick<WeldLogProject, 'requests'>, weld: WeldRecord): readonly RequestRow[] =>
  isCutOut(weld) ? [] : waitingRowsOf(project, weld).filter(({ answer }) => !answer);

/** What was entered in the log in place of a row's answer. Of several films a reject counts, unless it answers another row. */
export function answerInLog(project: WeldLogProject, item: NdtRequestItem): NdtResult | undefined {
  const weld = item.done === 'no' ? undefined : weldsById(project).get(item.weldId);
  const waiting = weld ? waitingRowsOf(project, weld) : [];
  const answer = waiting.find((row) => row.item === item)?.answer;
  if (!answer || answer.result === 'reject') return answer;
  const others = new Set(waiting.map((row) => row.answer));
  const isBeside = (one: NdtResult) => one.cycle === answer.cycle && !one.requestItemId && !others.has(one);
  return weld?.ndt.find((one) => one.result === 'reject' && isBeside(one) && mayAnswer(one, item)) ?? answer;
}

/** The rows of a request. Where the result was entered in the log, they say it, too. */
export const answeredRows = (project: WeldLogProject, { items }: NdtRequest): readonly NdtRequestItem[] =>
  items.map((item) => {
    const answer = answerInLog(project, item);
    if (!answer || answer.result === 'pending') return item;
    const { result, reportNo, defects, location } = answer;
    return changed(item, {
      ...{ done: 'yes', result, reportNo: item.reportNo || reportNo },
      ...{ defects: item.defects || defects, location: item.location || location },
    });
  });
