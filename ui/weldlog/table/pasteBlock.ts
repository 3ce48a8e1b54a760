import { NOTHING_PASTED } from '#model/pasteCounts.ts';
import { uid } from '#model/uid.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { type Pasted, pasteCells, type WeldBlock } from '#model/weldlog/edits/pasteCells.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tellPasted } from '#ui/feedback/tellPasted.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { askAboutRejects } from '../weld/askAboutRejects.ts';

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

/** Answers a list of welds, with its header: that is no block to type, but to import. */
export async function pasteWelds(project: WeldLogProject, block: WeldBlock): Promise<WeldBlock['lines'] | undefined> {
  const { pastedList } = await import('#model/import/weldlog/pastedList.ts');
  const contextOf = (now: WeldLogProject) => makeCtx(now, currentLanguage());
  const list = pastedList(project, block, contextOf(project));
  if (!list) pasteBlock(project.id, (now) => pasteCells(now, block, contextOf(now)));
  return list;
}
