// Pastes a block of cells from a spreadsheet into the log, each text as if it was typed where it falls.
import { changed, edited } from '#model/change.ts';
import type { LeftText, PasteCounts } from '#model/pasteCounts.ts';
import { parseDate } from '#model/typedDay.ts';
import { isSigned } from '../approval/approval.ts';
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { filmOf, isAsked } from '../columns/methodColumns.ts';
import { type ColumnContext, isInDoubt, type WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { isCutOut } from '../status/weldStatus.ts';
import { followNumbers } from './followNumbers.ts';
import { MEMBERS, METHODS, type Told, withPastedFilm } from './toldFilm.ts';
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
    const films = new Map<string, boolean>(); // whether they are taken
    for (const method of METHODS) {
      const told = filmTold(line, columns, method);
      if (!weld || !told || isCutOut(weld)) continue;
      const shown = filmOf(weld, method, context);
      const next = withPastedFilm(weld, method, told, shown, isAsked(weld, method, context));
      films.set(method, next !== undefined);
      weld = next ?? weld;
    }
    for (const place of [...line.keys()].sort((a, b) => turnOf(columns[a]) - turnOf(columns[b]))) {
      const text = line[place]?.trim() ?? '';
      const key = columns[place] ?? '';
      const [method = ''] = key.split('.');
      const column = COLUMN_BY_KEY.get(key);
      const isRead = isNone(text) || (column && canRead(column, text, context));
      const next = films.has(method)
        ? isRead && films.get(method) && weld
        : before && weld && typed(weld, key, text, before);
      if (next) taken++;
      else if (text !== '') left.push({ line: at + 1, text });
      weld = next || weld;
    }
    if (weld) written.set(weld.id, weld);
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
    // A lone text that repeats what was found before the film that is awaited may have been copied from there.
    const isRepeated = key.includes('.') && isShown(column, weld, text, { ...context, showsLast: true });
    if (isHistory || isRuled || (text !== '' && !isRead) || isRepeated || isInDoubt(column, weld, text, context))
      return undefined;
    const next = column.set(weld, text, context);
    return text !== '' && (column.get(next, context) ?? '') === '' ? undefined : next;
  }

  const welds = edited(project.welds, (weld) => written.get(weld.id) ?? weld);
  const followed = followNumbers(welds, project.welds, (weld) => !isSigned(weld));
  return { project: changed(project, { welds: followed }), taken, left };
}

/** The film of which a line tells, if it says more than one thing of it: its verdict, its number, its day. */
function filmTold(line: readonly string[], columns: readonly string[], method: NdtMethod): Told | undefined {
  const read = { result: parseVerdict, date: parseDate, reportNo: String, defects: String };
  const told: Told = Object.fromEntries(
    MEMBERS.flatMap((member) => {
      const text = line[columns.indexOf(`${method}.${member}`)]?.trim() ?? '';
      const value = isNone(text) ? '' : read[member](text);
      return value ? [[member, value]] : [];
    }),
  );
  return [told.result, told.reportNo, told.date].filter(Boolean).length > 1 ? told : undefined;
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
