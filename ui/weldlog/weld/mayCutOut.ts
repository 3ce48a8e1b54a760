import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

const isAccepted = (weld: WeldRecord) => ['accepted', 'repairOk'].includes(weldStatus(weld));

/** Whether the welds may be edited so. The user is asked first where it cuts out any that was accepted. */
export async function mayCutOut(
  welds: readonly WeldRecord[],
  edit: (weld: WeldRecord) => WeldRecord,
): Promise<boolean> {
  const accepted = welds.filter((weld) => isAccepted(weld) && weldStatus(edit(weld)) === 'cutOut');
  const { one, several, ok } = textsNow(TEXTS).cutOut;
  const [first] = accepted;
  if (!first) return true;
  const title = accepted.length === 1 ? one({ weldNo: first.weldNo }) : several({ count: accepted.length });
  return confirm({ title, ok, danger: true });
}
