import { NOTHING_PASTED } from '#model/pasteCounts.ts';
import { uid } from '#model/uid.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { pasteCells, type WeldBlock } from '#model/weldlog/edits/pasteCells.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tellPasted } from '#ui/feedback/tellPasted.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { askAboutRejects } from '../weld/askAboutRejects.ts';

const pasted = (project: WeldLogProject, block: WeldBlock) =>
  pasteCells(project, block, makeCtx(project, currentLanguage()));

/** Takes cells of a spreadsheet as one undo step, and tells what became of them. Before a reject goes, the user is asked. */
export function pasteBlock(projectId: string, block: WeldBlock): void {
  const project = activeProject(useWeldLog.getState());
  const next = project && weldsById(pasted(project, block).project);
  const asked = project && askAboutRejects(project.welds, ({ id }) => next?.get(id));
  if (asked) void asked.then((isMeant) => isMeant && takeBlock(projectId, block));
  else takeBlock(projectId, block);
}

function takeBlock(projectId: string, block: WeldBlock): void {
  let told = NOTHING_PASTED;
  let isLeftOut = false;
  function take(now: WeldLogProject): WeldLogProject {
    const { project, ...counts } = pasted(now, block);
    told = counts;
    isLeftOut = project === now && counts.left.length > 0;
    return project;
  }
  const isTaken = useWeldLog.getState().mutateProject(projectId, take, undefined, uid('paste'));
  if (isTaken || told.taken === 0 || isLeftOut) tellPasted(told);
}
