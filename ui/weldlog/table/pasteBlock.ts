import { dayStamp } from '#model/days.ts';
import { NOTHING_PASTED } from '#model/pasteCounts.ts';
import { pasteWelds as pasted } from '#model/tank/defaults/pasteWelds.ts';
import { weldOnSeam } from '#model/tank/links/weldOnSeam.ts';
import { uid } from '#model/uid.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { byNumber } from '#model/weldlog/edits/byNumber.ts';
import type { Pasted, WeldBlock } from '#model/weldlog/edits/pasteCells.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tellPasted } from '#ui/feedback/tellPasted.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { askAboutRejects } from '../weld/askAboutRejects.ts';
import { TEXTS } from './texts.ts';

/** A longer list is taken in by the import, which shows first what it will do. */
const MOST = 500;

/** Takes cells of a spreadsheet as one undo step, and tells what became of them. Before a reject goes, the user is asked. */
export function pasteBlock(projectId: string, paste: (project: WeldLogProject) => Pasted): void {
  const project = activeProject(useWeldLog.getState());
  const next = project && weldsById(paste(project).project);
  const asked = project && askAboutRejects(project.welds, ({ id }) => next?.get(id));
  if (asked) void asked.then((isMeant) => isMeant && takeBlock(projectId, paste));
  else takeBlock(projectId, paste);
}

function takeBlock(projectId: string, paste: (project: WeldLogProject) => Pasted): void {
  let told = NOTHING_PASTED;
  let isLeftOut = false;
  function take(now: WeldLogProject): WeldLogProject {
    const { project, ...counts } = paste(now);
    told = counts;
    isLeftOut = project === now && counts.left.length > 0;
    return counts.taken > 0 ? project : now;
  }
  const isTaken = useWeldLog.getState().mutateProject(projectId, take, undefined, uid('paste'));
  if (isTaken || told.taken === 0 || isLeftOut) tellPasted(told);
}

export function pasteWelds({ id }: WeldLogProject, block: WeldBlock): void {
  if (block.lines.length > MOST) showToast(textsNow(TEXTS).paste.long({ most: MOST }), true);
  else
    pasteBlock(id, (now) =>
      pasted(now, byNumber(now, block, weldOnSeam), { ...makeCtx(now, currentLanguage()), today: dayStamp() }),
    );
}
