import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { editResult } from '#model/weldlog/status/weldResults.ts';
import { cycleOn } from '#model/weldlog/status/weldStatus.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/**
 * Whether a result belongs to the other side of a repair, now that its day lies there. `before` is the weld as it was when that day
 * was corrected.
 */
export async function askAboutDay(before: WeldRecord): Promise<void> {
  const project = activeProject(useWeldLog.getState());
  const weld = project?.welds.find(({ id }) => id === before.id); // an index of all would hold up the next frame
  const known = new Map(before.ndt.map((one) => [one.id, one]));
  const result = weld?.ndt.find(({ id, date, cycle }) => {
    const was = known.get(id);
    return date && was && was.date !== date && was.cycle === cycle;
  });
  if (!weld || !result) return;
  const { id, cycle } = result;
  const own = cycleOn(weld, result.date);
  if (own === cycle) return;
  const { title, ...question } = textsNow(TEXTS).day[own < cycle ? 'earlier' : 'later'];
  const about = { title: title({ cycle: Math.max(cycle, own) }), subject: weld.weldNo };
  if (await confirm({ ...question, ...about, unasked: true }))
    useWeldLog.getState().updateWeld(weld.id, (one) => editResult(one, id, { cycle: own }));
}
