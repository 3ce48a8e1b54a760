import type { ColumnContext } from '../../weldlog/columns/weldColumn.ts';
import { type Pasted, pasteCells, type WeldBlock } from '../../weldlog/edits/pasteCells.ts';
import type { WeldLogProject } from '../../weldlog/record/project.ts';
import { tanksOf } from '../../weldlog/tankViews.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { completeEntered } from './enteredWelds.ts';

/**
 * Pastes cells into the log. On a tank the numbers come first: they name the seams, and what those say of their welds may be
 * written over by the other cells.
 */
export function pasteWelds(project: WeldLogProject, block: WeldBlock, context: ColumnContext): Pasted {
  const no = block.columns.indexOf('weldNo');
  if (no === -1 || tanksOf(project).length === 0) return pasteCells(project, block, context);
  return pasteCells(project, block, context, (grown, ids) => {
    const lines = block.lines.map((line) => line.slice(no, no + 1));
    const numbers = { ...block, ids, grows: false, lines, columns: ['weldNo'] };
    const numbered = pasteCells(grown, numbers, context).project;
    return { ...numbered, welds: completeEntered(syncTankLinks(numbered, grown), grown).welds };
  });
}
