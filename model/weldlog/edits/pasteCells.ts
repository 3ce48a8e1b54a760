// Pastes a block of cells from a spreadsheet into the log.
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { type CellBlock, type PasteCounts, pastedCells } from './pastedCells.ts';
import { editWelds } from './projectEdits.ts';
import { nextWeld } from './weldList.ts';

export interface WeldBlock extends CellBlock {
  /** Lines that find no weld make new ones. */
  grows: boolean;
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

export interface Pasted extends PasteCounts {
  project: WeldLogProject;
}

export function pasteCells(
  project: WeldLogProject,
  { grows, areWelders, ...block }: WeldBlock,
  context: ColumnContext,
): Pasted {
  const { counts, writeLine, writeInto } = pastedCells<WeldRecord>(block, (weld, key, text) => {
    // A repair is asked about before it goes, or cuts a weld out.
    const column = key === 'repair' ? undefined : COLUMN_BY_KEY.get(key);
    if (!column?.set || isRuled(column, weld, context)) return undefined;
    if (text !== '' && !(column.editor === 'welders' ? areWelders(text) : isRead(column, text, context)))
      return undefined;
    const written = column.set(weld, text, context);
    return text !== '' && (column.get(written, context) ?? '') === '' ? undefined : written;
  });
  let next = editWelds(project, block.ids, writeInto);
  // Where nothing is pasted, each new weld is like the one before it.
  for (const line of grows ? block.lines.slice(block.ids.length) : [])
    next = { ...next, welds: [...next.welds, writeLine(nextWeld(next), line)] };
  return { project: next, ...counts };
}

/** The rules of its tank say what is examined. */
const isRuled = ({ key }: WeldColumn, weld: WeldRecord, { reqOf }: ColumnContext): boolean =>
  (key === 'ndtRequired' || key === 'ndtPercent') && reqOf(weld) !== undefined;

/** Of a text that is not read, something else would be written: millimetres as inches, or an open result over a reject. */
function isRead({ key, editor, options }: WeldColumn, text: string, { unit }: ColumnContext): boolean {
  if (key === 'ndtPercent') return isPercentInput(text);
  if (editor === 'number') return isSizeInput(text, key === 'diameter' ? unit : 'mm');
  if (editor === 'methods') return isMethodsInput(text);
  return options !== verdictChoices || parseVerdict(text) !== '';
}
