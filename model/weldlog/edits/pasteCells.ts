// A block of cells from a spreadsheet falls on the cells of the log from one on, to the right and down.
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext } from '../columns/weldColumn.ts';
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
}

interface Pasted {
  project: WeldLogProject;
  /** How many cells say now what was pasted. */
  taken: number;
  /** How many can't be written, or not read as what their column holds. They keep what they had. */
  left: number;
}

export function pasteCells(
  project: WeldLogProject,
  { lines, ids, columns, grows }: CellBlock,
  context: ColumnContext,
): Pasted {
  let taken = 0;
  function write(weld: WeldRecord, key: string | undefined, text: string): WeldRecord {
    // A repair is asked about before it goes, or cuts a weld out.
    const column = key === undefined || key === 'repair' ? undefined : COLUMN_BY_KEY.get(key);
    const written = column?.set?.(weld, text, context);
    if (!column || !written || (text !== '' && (column.get(written, context) ?? '') === '')) return weld;
    taken++;
    return written;
  }
  const writeLine = (weld: WeldRecord, line: readonly string[] = []) =>
    line.reduce((one, text, at) => write(one, columns[at], text.trim()), weld);

  const lineOf = new Map(ids.map((id, at) => [id, lines[at]]));
  let next = editWelds(project, ids, (weld) => writeLine(weld, lineOf.get(weld.id)));
  // Each is like the one before it where nothing was pasted.
  for (const line of grows ? lines.slice(ids.length) : [])
    next = { ...next, welds: [...next.welds, writeLine(nextWeld(next), line)] };
  return { project: next, taken, left: lines.flat().length - taken };
}
