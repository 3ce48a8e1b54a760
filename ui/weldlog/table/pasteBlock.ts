import { dayStamp } from '../../../model/days.ts';
import { pasteWelds as pasted } from '../../../model/tank/defaults/pasteWelds.ts';
import { uid } from '../../../model/uid.ts';
import { makeCtx } from '../../../model/weldlog/columns/weldColumn.ts';
import type { Pasted, WeldBlock } from '../../../model/weldlog/edits/pasteCells.ts';
import type { PasteCounts } from '../../../model/weldlog/edits/pastedCells.ts';
import type { WeldLogProject } from '../../../model/weldlog/record/project.ts';
import { showToast } from '../../feedback/toast.ts';
import { useWeldLog } from '../../records/weldLogStore.ts';
import { currentLanguage } from '../../text/language.ts';
import { textsNow } from '../../text/texts.ts';
import { TEXTS } from './texts.ts';

/** A longer list is taken in by the import, which shows first what it will do. */
const MOST = 500;

/** So many of the texts that were left out are named, each with so many characters. */
const [NAMED, SHOWN] = [3, 30];

/** Takes cells of a spreadsheet as one undo step, and tells what became of them. */
export function pasteBlock(projectId: string, paste: (project: WeldLogProject) => Pasted): void {
  const text = textsNow(TEXTS).paste;
  let told: PasteCounts = { taken: 0, left: [] };
  function take(now: WeldLogProject): WeldLogProject {
    const { project, ...counts } = paste(now);
    told = counts;
    return counts.taken > 0 ? project : now;
  }
  const isTaken = useWeldLog.getState().mutateProject(projectId, take, undefined, uid('paste'));
  if (told.taken === 0) showToast(text.none, true);
  else if (isTaken) showToast(told.left.length > 0 ? someLeft(told) : text.done(told));
}

/** Who pastes a long list has to find what is missing. */
function someLeft({ taken, left }: PasteCounts): string {
  const text = textsNow(TEXTS).paste;
  const named = left.slice(0, NAMED).map((one) => text.left({ ...one, text: one.text.slice(0, SHOWN) }));
  const which = [...named, ...(left.length > NAMED ? ['…'] : [])].join(', ');
  return text.some({ taken, left: left.length, which });
}

export function pasteWelds({ id }: WeldLogProject, block: WeldBlock): void {
  if (block.lines.length > MOST) showToast(textsNow(TEXTS).paste.long({ most: MOST }), true);
  else pasteBlock(id, (now) => pasted(now, block, { ...makeCtx(now, currentLanguage()), today: dayStamp() }));
}
