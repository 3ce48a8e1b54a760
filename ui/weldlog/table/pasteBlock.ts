import { dayStamp } from '../../../model/days.ts';
import { uid } from '../../../model/uid.ts';
import { makeCtx } from '../../../model/weldlog/columns/weldColumn.ts';
import { type CellBlock, pasteCells } from '../../../model/weldlog/edits/pasteCells.ts';
import type { WeldLogProject } from '../../../model/weldlog/record/project.ts';
import { showToast } from '../../feedback/toast.ts';
import { useWeldLog } from '../../records/weldLogStore.ts';
import { currentLanguage } from '../../text/language.ts';
import { textsNow } from '../../text/texts.ts';
import { TEXTS } from './texts.ts';

/** A longer list is taken in by the import, which shows first what it will do. */
const MOST = 500;

/** Takes cells of a spreadsheet as one undo step, and tells what became of them. */
export function pasteBlock({ id }: WeldLogProject, block: CellBlock): void {
  const text = textsNow(TEXTS).paste;
  if (block.lines.length > MOST) {
    showToast(text.long({ most: MOST }), true);
    return;
  }
  let told = { taken: 0, left: 0 };
  function take(now: WeldLogProject): WeldLogProject {
    const context = { ...makeCtx(now, currentLanguage()), today: dayStamp() };
    const { project, ...counts } = pasteCells(now, block, context);
    told = counts;
    return counts.taken > 0 ? project : now;
  }
  const isTaken = useWeldLog.getState().mutateProject(id, take, undefined, uid('paste'));
  if (told.taken === 0) showToast(text.none, true);
  else if (isTaken) showToast(told.left > 0 ? text.some(told) : text.done(told));
}
