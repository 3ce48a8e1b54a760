// Pastes a block of cells from a spreadsheet into the log, each text as if it was typed where it falls.
import { changed, edited } from '#model/change.ts';
import type { LeftText, PasteCounts } from '#model/pasteCounts.ts';
import { parseDate } from '#model/typedDay.ts';
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { isCutOut } from '../status/weldStatus.ts';
import { OWN } from './weldList.ts';

export interface WeldBlock {
  /** The texts of the cells, line by line. */
  lines: readonly (readonly string[])[];
  /** The ids of the records on which the lines fall. */
  ids: readonly string[];
  /** The keys of the columns, the first of them under the first cell. */
  columns: readonly string[];
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

export interface Pasted extends PasteCounts {
  project: WeldLogProject;
}

/** Instead of the weld with a text: `unread` where the column holds no such thing, `closed` where nobody can type it there. */
type Refused = 'unread' | 'closed';

/**
 * Where the first line has a text that its column can't hold, it is a heading, or the cells begin elsewhere: nothing is taken,
 * as each text would fall on another weld or column than its own.
 */
export function pasteCells(project: WeldLogProject, block: WeldBlock, context: ColumnContext): Pasted {
  const { lines, ids, columns } = block;
  const written = new Map<string, WeldRecord>();
  const left: LeftText[] = [];
  const strange: LeftText[] = [];
  let taken = 0;
  for (const [at, line] of lines.entries()) {
    const before = weldsById(project).get(ids[at] ?? '');
    let weld = before;
    const isNews = (key: string) =>
      before !== undefined &&
      line.some((cell, place) => isAlike(columns[place], key) && !shows(before, columns[place], cell));
    for (const [place, cell] of line.entries()) {
      const [key = '', text] = [columns[place], cell.trim()];
      const next = weld && isNews(key) ? typed(weld, key, text) : (weld ?? 'closed');
      if (typeof next !== 'string') {
        taken++;
        weld = next;
      } else if (text !== '') {
        left.push({ line: at + 1, text });
        if (at === 0 && next === 'unread') strange.push({ line: 1, text });
      }
    }
    if (weld) written.set(weld.id, weld);
  }
  if (strange.length > 0) return { project, taken: 0, left: strange };

  function shows(weld: WeldRecord, key = '', cell = ''): boolean {
    const column = COLUMN_BY_KEY.get(key);
    return column !== undefined && isShown(column, weld, cell.trim(), context);
  }

  function typed(weld: WeldRecord, key: string, text: string): WeldRecord | Refused {
    const column = COLUMN_BY_KEY.get(key);
    // A repair is asked about before it goes, or cuts a weld out.
    if (!column?.set || key === 'repair') return 'closed';
    if (isFinding(column) && isNone(text)) return weld;
    const isHistory = column.group === 'ndt' && isCutOut(weld);
    const isRuled = (key === 'ndtRequired' || key === 'ndtPercent') && context.reqOf(weld) !== undefined;
    const isRead = column.editor === 'welders' ? block.areWelders(text) : canRead(column, text, context);
    if (isHistory || isRuled) return 'closed';
    if (text !== '' && !isRead) return isNone(text) ? 'closed' : 'unread';
    const next = column.set(weld, text, context);
    if (text === '' || (column.get(next, context) ?? '') !== '') return next;
    return column.editor === 'select' ? 'unread' : 'closed';
  }

  const welds = edited(project.welds, (weld) => written.get(weld.id) ?? weld);
  return { project: changed(project, { welds }), taken, left };
}

/** All that a line says of a method is about one film: it is the one that is there, or another. */
const isAlike = (key = '', other: string): boolean =>
  key === other || (key.includes('.') && key.split('.')[0] === other.split('.')[0]);

/** Nothing, or the dash that lists write there. */
const isNone = (text: string): boolean => /^\s*[-–—]*\s*$/.test(text);

const isVerdict = (column: WeldColumn | undefined): boolean => column?.options === verdictChoices;

/** Whether the cell of a weld says the same. */
function isShown(column: WeldColumn, weld: WeldRecord, text: string, context: ColumnContext): boolean {
  const shown = `${column.get(weld, context) ?? ''}`;
  if (isVerdict(column) && parseVerdict(text)) return parseVerdict(text) === parseVerdict(shown);
  if (text === '' || shown === '') return text === shown;
  if (column.type === 'date') return parseDate(text) === shown;
  // Spreadsheets make 1 of 001.
  return text === shown || (column.key === 'weldNo' && /^[1-9]\d*$/.test(text) && text === shown.replace(/^0+/, ''));
}

/** What was found out about a weld: a blank takes nothing of it away. */
const isFinding = ({ key, group }: WeldColumn): boolean =>
  group === 'ndt' || group === 'repair' || OWN.some((member) => member === key);

/**
 * Whether the column can read the text. Otherwise something else would be written: millimetres as inches, or an open
 * result over a reject.
 */
function canRead(column: WeldColumn, text: string, { unit }: ColumnContext): boolean {
  const { key, editor } = column;
  if (key === 'ndtPercent') return isPercentInput(text);
  if (editor === 'number') return isSizeInput(text, key === 'diameter' ? unit : 'mm');
  if (editor === 'methods') return isMethodsInput(text);
  if (editor === 'date') return parseDate(text) !== '';
  return !isVerdict(column) || parseVerdict(text) !== '';
}
