import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { isReported } from '#model/weldlog/status/weldStatus.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { mayCutOut } from './mayCutOut.ts';
import { TEXTS } from './texts.ts';

/**
 * Whether the state of the welds' repairs may be edited so. The user is asked before repairs go, or their examinations, and
 * before a reported reject waits for its film again: "Yok" may have been meant for "not repaired yet".
 */
export async function mayEditRepairs(
  welds: readonly WeldRecord[],
  edit: (weld: WeldRecord) => WeldRecord,
): Promise<boolean> {
  const poorer = welds.flatMap((weld) => {
    const next = edit(weld);
    const repairs = weld.repairs.length - next.repairs.length;
    const left = new Map(next.ndt.map(({ id, result }) => [id, result]));
    const reported = weld.ndt.filter(isReported);
    const isDeleted = reported.some(({ id }) => !left.has(id));
    const isReopened = reported.some(({ id, result }) => result === 'reject' && left.get(id) === 'pending');
    return repairs > 0 || isDeleted || isReopened ? { weld, repairs, isDeleted, isReopened } : [];
  });
  const [first] = poorer;
  if (first) {
    const { removal, examinations, rejects, welds: several } = textsNow(TEXTS).repairs;
    const weldNo = poorer.length === 1 ? first.weld.weldNo : several({ count: poorer.length });
    const count = poorer.reduce((sum, { repairs }) => sum + repairs, 0);
    const { title, ok } = count > 0 ? removal : poorer.some(({ isDeleted }) => isDeleted) ? examinations : rejects;
    const text = title !== rejects.title && poorer.some(({ isReopened }) => isReopened) ? rejects.text : undefined;
    if (!(await confirm({ title: title({ weldNo, count }), text, ok, danger: true }))) return false;
  }
  return mayCutOut(welds, edit);
}
