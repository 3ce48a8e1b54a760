// Pastes a block of cells from a spreadsheet into the log, each text as if it was typed where it falls.
import { changed, edited } from '#model/change.ts';
import type { LeftText, PasteCounts } from '#model/pasteCounts.ts';
import { parseDate } from '#model/typedDay.ts';
import { isSigned } from '../approval/approval.ts';
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { isCutOut } from '../status/weldStatus.ts';
import { followNumbers } from './followNumbers.ts';
import { METHODS } from './toldFilm.ts';
import { OWN } from './weldList.ts';

export interface CellBlock {
  /** The texts of the cells, line by line. */
  lines: readonly (readonly string[])[];
  /** The ids of the records on which the lines fall. */
  ids: readonly string[];
  /** The keys of the columns, the first of them under the first cell. */
  columns: readonly string[];
}

export interface WeldBlock extends CellBlock {
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

export interface Pasted extends PasteCounts {
  project: WeldLogProject;
}

export function pasteCells(project: WeldLogProject, block: WeldBlock, context: ColumnContext): Pasted {
  const { lines, ids, columns } = block;
  const written = new Map<string, WeldRecord>();
  const left: LeftText[] = [];
  let taken = 0;
  for (const [at, line] of lines.entries()) {
    const before = weldsById(project).get(ids[at] ?? '');
    let weld = before;
    const films = new Map(METHODS.map((method) => [method as string, before && filmTold(before, line, method)]));
    for (const place of [...line.keys()].sort((a, b) => turnOf(columns[a]) - turnOf(columns[b]))) {
      const text = line[place]?.trim() ?? '';
      const key = columns[place] ?? '';
      const film = films.get(key.split('.')[0] ?? '');
      const next = film === 'known' ? weld : film !== 'other' && before && weld && typed(weld, key, text, before);
      if (next) taken++;
      else if (text !== '') left.push({ line: at + 1, text });
      weld = next || weld;
    }
    if (weld) written.set(weld.id, weld);
  }

  /**
   * Whether the film of which a line tells, by its verdict and its number or day, is known already, or another one than the cells
   * show: that takes the place of none. The drawer and the import add it.
   */
  function filmTold(weld: WeldRecord, line: readonly string[], method: NdtMethod): 'known' | 'other' | undefined {
    const told = line.flatMap((text, at) => {
      const column = columns[at]?.startsWith(`${method}.`) && !isNone(text) && COLUMN_BY_KEY.get(columns[at]);
      return column ? { column, text: text.trim() } : [];
    });
    const verdict = parseVerdict(told.find(({ column }) => isVerdict(column))?.text ?? '');
    const names = told.filter(({ column }) => /reportNo|date/.test(column.key));
    if (names.length === 0 || verdict === '') return undefined;
    const films = weld.ndt.filter((one) => one.method === method);
    const isOf = (film: NdtResult) =>
      told.every(({ column, text }) => isShown(column, { ...weld, ndt: [film] }, text, context));
    if (films.some(isOf)) return 'known';
    const named = names.reduce((next, { column, text }) => typed(next, column.key, text, weld) ?? next, weld);
    const isAnother = ({ id, result, reportNo, date }: NdtResult) => {
      const next = named.ndt.find((one) => one.id === id);
      const isRenamed = (reportNo && next?.reportNo !== reportNo) || (date && next?.date !== date);
      const isCompleted = next?.reportNo !== reportNo || next?.date !== date;
      return result !== 'pending' && (isRenamed || (isCompleted && (reportNo || date) && verdict !== result));
    };
    return films.some(isAnother) ? 'other' : undefined;
  }

  /** Undefined where the cell can't take the text. `before` is the weld as its row shows it. */
  function typed(weld: WeldRecord, key: string, text: string, before: WeldRecord): WeldRecord | undefined {
    const column = COLUMN_BY_KEY.get(key);
    if (!column) return undefined;
    if (isShown(column, key.includes('.') ? weld : before, text, context)) return weld;
    // A repair is asked about before it goes, or cuts a weld out.
    if (!column.set || key === 'repair') return undefined;
    if (isFinding(column) && isNone(text)) return weld;
    const isHistory = column.group === 'ndt' && isCutOut(weld);
    const isRuled = (key === 'ndtRequired' || key === 'ndtPercent') && context.reqOf(weld) !== undefined;
    const isRead = column.editor === 'welders' ? block.areWelders(text) : canRead(column, text, context);
    if (isHistory || isRuled || (text !== '' && !isRead)) return undefined;
    const next = column.set(weld, text, context);
    return text !== '' && (column.get(next, context) ?? '') === '' ? undefined : next;
  }

  const welds = edited(project.welds, (weld) => written.get(weld.id) ?? weld);
  const followed = followNumbers(welds, project.welds, (weld) => !isSigned(weld));
  return { project: changed(project, { welds: followed }), taken, left };
}

/** Nothing, or the dash that lists write there. */
const isNone = (text: string): boolean => /^\s*[-–—]*\s*$/.test(text);

const isVerdict = (column: WeldColumn | undefined): boolean => column?.options === verdictChoices;

/** Whether the cell of a weld says the same. */
export function isShown(column: WeldColumn, weld: WeldRecord, text: string, context: ColumnContext): boolean {
  const shown = `${column.get(weld, context) ?? ''}`;
  if (isVerdict(column) && parseVerdict(text)) return parseVerdict(text) === parseVerdict(shown);
  if (text === '' || shown === '') return text === shown;
  if (column.type === 'date') return parseDate(text) === shown;
  // Spreadsheets make 1 of 001.
  return text === shown || (column.key === 'weldNo' && /^[1-9]\d*$/.test(text) && text === shown.replace(/^0+/, ''));
}

/** The number and day of a film come before its verdict, which may be that of a new one, and the verdict on the weld last. */
function turnOf(key = ''): number {
  if (!isVerdict(COLUMN_BY_KEY.get(key))) return 0;
  return key.includes('.') ? 1 : 2;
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
