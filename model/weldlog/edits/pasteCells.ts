// Pastes a block of cells from a spreadsheet into the log: from one cell to the right and down.
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { editWelds } from './projectEdits.ts';
import { nextWeld } from './weldList.ts';

export interface CellBlock {
  /** The texts of the cells, line by line. */
  lines: readonly (readonly string[])[];
  /** The welds that the lines fall on. */
  ids: readonly string[];
  /** The keys of the columns, the first of them under the first cell. */
  columns: readonly string[];
  /** Lines that find no weld make new ones. */
  grows: boolean;
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

interface Pasted {
  project: WeldLogProject;
  /** How many cells were written. */
  taken: number;
  /** How many texts can't be written, or not read as what their column holds. Their cells keep what they had. */
  left: number;
}

export function pasteCells(
  project: WeldLogProject,
  { lines, ids, columns, grows, areWelders }: CellBlock,
  context: ColumnContext,
): Pasted {
  let taken = 0;
  let left = lines.flat().filter((text) => text.trim() !== '').length;
  function write(weld: WeldRecord, key: string | undefined, text: string): WeldRecord {
    // A repair is asked about before it goes, or cuts a weld out.
    const column = key === undefined || key === 'repair' ? undefined : COLUMN_BY_KEY.get(key);
    if (!column?.set || isRuled(column, weld, context)) return weld;
    if (text !== '' && !(column.editor === 'welders' ? areWelders(text) : isRead(column, text, context))) return weld;
    const written = column.set(weld, text, context);
    if (text !== '' && (column.get(written, context) ?? '') === '') return weld;
    taken++;
    if (text !== '') left--;
    return written;
  }
  const writeLine = (weld: WeldRecord, line: readonly string[] = []) =>
    line.reduce((one, text, at) => write(one, columns[at], text.trim()), weld);

  const lineOf = new Map(ids.map((id, at) => [id, lines[at]]));
  let next = editWelds(project, ids, (weld) => writeLine(weld, lineOf.get(weld.id)));
  // Where nothing is pasted, each new weld is like the one before it.
  for (const line of grows ? lines.slice(ids.length) : [])
    next = { ...next, welds: [...next.welds, writeLine(nextWeld(next), line)] };
  return { project: next, taken, left };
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
