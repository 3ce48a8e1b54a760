// What requests still ask of a weld. The log, the requests and the figures of a day mean the same rows.
import type { NdtRequestItem } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtResult, WeldRecord } from '../record/weld.ts';
import { type RequestRow, requestRowsOf } from './projectIndex.ts';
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

/**
 * The rows without a verdict. What was carried over waits in its newest row, and is done with any of them. A verdict that was
 * entered in the log answers one row; of earlier versions' rows, all of its method.
 */
export function openRowsOf(project: Pick<WeldLogProject, 'requests'>, weld: WeldRecord): readonly RequestRow[] {
  const rows = requestRowsOf(project, weld.id);
  if (rows.length === 0 || isCutOut(weld)) return [];
  const carriedFrom = new Map(rows.map(({ item }) => [item.id, item.carriedFrom]));
  const carried = new Set(carriedFrom.values());
  const used = new Set<string>();
  return rows.filter(({ item }) => {
    if (carried.has(item.id) || (item.done === 'yes' && item.result !== '')) return false;
    const earlier = new Set<string>();
    for (let id = item.carriedFrom; id && !earlier.has(id); id = carriedFrom.get(id)) earlier.add(id);
    const isFree = (one: NdtResult) => (one.requestItemId ? earlier.has(one.requestItemId) : !used.has(one.id));
    const isOnce = item.known && item.done !== 'no'; // what was not done is done with any film since
    const answer = weld.ndt.find((one) => mayAnswer(one, item) && (!isOnce || isFree(one)));
    if (answer && isOnce) used.add(answer.id);
    return answer === undefined;
  });
}
