import { parseRepairState } from '../columns/cellParsers.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldRecord } from '../record/weld.ts';
import { basicRepairState } from '../status/basicLog.ts';
import { isCutOut } from '../status/weldStatus.ts';

/**
 * One text for many welds at once. What was found out about those that are cut out by now is history, and a repair concerns only
 * those that are rejected or in repair.
 */
export function editMany({ key, group, set }: WeldColumn, typed: string, context: ColumnContext) {
  const isFinding = group === 'ndt' || group === 'repair';
  const state = key === 'repair' ? parseRepairState(typed) : undefined;
  const isRepaired = state === 'done' || state === 'ok';
  const isInRepair = (weld: WeldRecord) =>
    ['required', 'done'].includes(basicRepairState(weld, context.statusOf(weld)));
  return (weld: WeldRecord): WeldRecord =>
    (isFinding && isCutOut(weld)) || (isRepaired && !isInRepair(weld)) ? weld : (set?.(weld, typed, context) ?? weld);
}
