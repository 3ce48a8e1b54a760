import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { askAboutRejects } from './askAboutRejects.ts';
import { TEXTS } from './texts.ts';

/** Whether the state of the welds' repairs may be edited so. The user is asked before repairs go, or a reported reject. */
export async function mayEditRepairs(
  welds: readonly WeldRecord[],
  edit: (weld: WeldRecord) => WeldRecord,
): Promise<boolean> {
  const poorer = welds.filter((weld) => edit(weld).repairs.length < weld.repairs.length);
  const [first] = poorer;
  if (!first) return (await askAboutRejects(welds, edit)) ?? true;
  const { title, ok, welds: several } = textsNow(TEXTS).repairs;
  const weldNo = poorer.length === 1 ? first.weldNo : several({ count: poorer.length });
  const count = poorer.reduce((sum, weld) => sum + weld.repairs.length - edit(weld).repairs.length, 0);
  return confirm({ title: title({ weldNo, count }), ok, danger: true });
}
