import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { isReported } from '#model/weldlog/status/weldResults.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { mayCutOut } from './mayCutOut.ts';
import { TEXTS } from './texts.ts';

/** Whether the state of the welds' repairs may be edited so. The user is asked before repairs go, or their examinations. */
export async function mayEditRepairs(
  welds: readonly WeldRecord[],
  edit: (weld: WeldRecord) => WeldRecord,
): Promise<boolean> {
  const poorer = welds.flatMap((weld) => {
    const next = edit(weld);
    const repairs = weld.repairs.length - next.repairs.length;
    const left = new Set(next.ndt.map(({ id }) => id));
    return repairs > 0 || weld.ndt.some((one) => isReported(one) && !left.has(one.id)) ? { weld, repairs } : [];
  });
  const [first] = poorer;
  if (first) {
    const { removal, examinations, welds: several } = textsNow(TEXTS).repairs;
    const weldNo = poorer.length === 1 ? first.weld.weldNo : several({ count: poorer.length });
    const count = poorer.reduce((sum, { repairs }) => sum + repairs, 0);
    const { title, ok } = count > 0 ? removal : examinations;
    if (!(await confirm({ title: title({ weldNo, count }), ok, danger: true }))) return false;
  }
  return mayCutOut(welds, edit);
}
