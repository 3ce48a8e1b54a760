// Pastes a block of cells from a spreadsheet into the log.
import type { PasteCounts } from '#model/pasteCounts.ts';
import { normKey } from '#model/search.ts';
import { parseDate } from '#model/typedDay.ts';
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import { weldNoKey } from '../keys.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { type CellBlock, pastedCells } from './pastedCells.ts';
import { editWelds } from './projectEdits.ts';
import { isOutdated, MEMBERS, METHODS, type Member, type Told, withExam } from './toldFilm.ts';
import { nextWelds } from './weldList.ts';

export interface WeldBlock extends CellBlock {
  /** Lines that find no weld make new ones. */
  grows: boolean;
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

export interface Pasted extends PasteCounts {
  project: WeldLogProject;
}

/** The weld that a list names by its number, and by its line where that is told: many lines begin with the same numbers. */
export function weldOf(welds: readonly WeldRecord[], weldNo: string, line = ''): WeldRecord | undefined {
  const numbered = weldNoKey(weldNo) === '' ? [] : welds.filter((one) => weldNoKey(one.weldNo) === weldNoKey(weldNo));
  const there = numbered.filter((one) => weldNoKey(one.line) === weldNoKey(line));
  return there[0] ?? (numbered.length === 1 || line === '' ? numbered[0] : undefined);
}

/**
 * Lines that were sorted in the sheet, or begin at a wrong row, name other welds than those on which they fall: each goes to its
 * own, or is a new one. Else a weld would get the number of another, and keep its films.
 */
export function byNumber(project: WeldLogProject, block: WeldBlock): WeldBlock {
  const { lines, ids, columns } = block;
  const [no, of] = [columns.indexOf('weldNo'), columns.indexOf('line')];
  if (no === -1 || lines.every((line) => line.length < 2)) return block;
  const here = ids.flatMap((id) => weldsById(project).get(id) ?? []);
  const isOpen = ({ ndt, repairs }: WeldRecord) => ndt.length + repairs.length === 0;
  const placed = lines.map((line, at) => {
    const own = at < ids.length ? here[at] : undefined;
    const [weldNo = '', name = ''] = [line[no], line[of]];
    if (!own || weldNo.trim() === '') return { line, id: own?.id };
    // Several may bear one number: the one on which the line falls is meant first.
    const [first, then] = name.trim() ? [project.welds, here] : [here, project.welds];
    const isOnLine = name.trim() === '' || weldNoKey(own.line) === weldNoKey(name);
    const isOwn = isOnLine && weldNoKey(own.weldNo) === weldNoKey(weldNo);
    const named = isOwn ? own : (weldOf(first, weldNo, name) ?? weldOf(then, weldNo, name));
    const isCorrected = isOpen(own) || normKey(own.weldNo) === normKey(weldNo); // W-1 was W1
    return { line, id: (named ?? (isCorrected ? own : undefined))?.id };
  });
  if (placed.every(({ id }, at) => id === ids[at])) return block;
  const own = placed.filter(({ id }, at) => id !== undefined && placed.findIndex((one) => one.id === id) === at);
  const others = placed.filter((one) => !own.includes(one));
  return { ...block, lines: [...own, ...others].map(({ line }) => line), ids: own.map(({ id = '' }) => id) };
}

/** `place` may complete the new welds, given with their ids, before anything is written into them. */
export function pasteCells(
  project: WeldLogProject,
  cells: WeldBlock,
  context: ColumnContext,
  place = (grown: WeldLogProject, _ids: readonly string[]) => grown,
): Pasted {
  const width = cells.lines.reduce((most, line) => Math.max(most, line.length), 0);
  const block = { ...cells, columns: cells.columns.slice(0, width) };
  const write = cellWriter(block, context);
  const known = new Set(block.ids);
  const added = nextWelds(project, block.grows ? Math.max(0, block.lines.length - block.ids.length) : 0);
  const grown = added.length > 0 ? { ...project, welds: [...project.welds, ...added] } : project;
  const ids = [...block.ids, ...added.map(({ id }) => id)];
  const { counts, writeLine } = pastedCells(block, write);
  const lineOf = new Map(ids.map((id, at) => [id, block.lines[at] ?? []]));
  /** Where a text can't be read, the value of the weld before would pass for it. */
  const emptied = (weld: WeldRecord, line: readonly string[]) =>
    block.columns.reduce((before, key, at) => (line[at]?.trim() && write(before, key, '', line)) || before, weld);
  const next = editWelds(place(grown, ids), ids, (weld) => {
    const line = lineOf.get(weld.id) ?? [];
    return writeLine(known.has(weld.id) ? weld : emptied(weld, line), line);
  });
  return { project: next, ...counts() };
}

/** The method of which the block brings more than this one column: together they tell of one film. */
function filmOf(key: string, { columns }: WeldBlock): NdtMethod | undefined {
  const method = METHODS.find((one) => key.startsWith(`${one}.`));
  return method && columns.filter((column) => column.startsWith(`${method}.`)).length > 1 ? method : undefined;
}

const READ: Readonly<Record<Member, (text: string) => string>> = {
  result: parseVerdict,
  reportNo: (text) => text,
  date: parseDate,
  defects: (text) => text,
};

const toldIn = (line: readonly string[], method: NdtMethod, { columns }: WeldBlock): Told =>
  Object.fromEntries(
    MEMBERS.flatMap((member) => {
      const value = READ[member](line[columns.indexOf(`${method}.${member}`)]?.trim() ?? '');
      return value ? [[member, value]] : [];
    }),
  );

/** Answers undefined where a cell can't take the text. */
const cellWriter =
  (block: WeldBlock, context: ColumnContext) =>
  (weld: WeldRecord, key: string, text: string, line: readonly string[]): WeldRecord | undefined => {
    if (key === 'unit') return isOfTank(weld, text, context) ? weld : undefined;
    // A repair is asked about before it goes, or cuts a weld out.
    const column = key === 'repair' ? undefined : COLUMN_BY_KEY.get(key);
    if (!column?.set || isRuled(column, weld, context)) return undefined;
    if (text !== '' && !(column.editor === 'welders' ? block.areWelders(text) : isRead(column, text, context)))
      return undefined;
    const film = filmOf(key, block);
    if (film) return text === '' ? weld : withExam(weld, film, toldIn(line, film, block), true);
    if (key === 'ndtResult' && METHODS.some((method) => toldIn(line, method, block).result))
      if (parseVerdict(text) === 'accept' && isOutdated(weld, 'ndt', true)) return weld;
    const written = column.set(weld, text, context);
    // After a repair the same verdict may be that of another film, or the column has come back as it was.
    const isAsShown = parseVerdict(text) === parseVerdict(`${column.get(weld, context)}`);
    if (column.options === verdictChoices && text !== '' && isAsShown && written !== weld) return undefined;
    return text !== '' && (column.get(written, context) ?? '') === '' ? undefined : written;
  };

/** The tank of a weld is not written here: whoever pastes has chosen it by the line. */
const isOfTank = (weld: WeldRecord, text: string, { unitOf }: ColumnContext): boolean =>
  text !== '' && normKey(text) === normKey(unitOf?.(weld) ?? '');

/** The rules of its tank say what is examined. */
const isRuled = ({ key }: WeldColumn, weld: WeldRecord, { reqOf }: ColumnContext): boolean =>
  (key === 'ndtRequired' || key === 'ndtPercent') && reqOf(weld) !== undefined;

/**
 * Whether the column can read the text. Otherwise something else would be written: millimetres as inches, or an open
 * result over a reject.
 */
function isRead({ key, editor, options }: WeldColumn, text: string, { unit }: ColumnContext): boolean {
  if (key === 'ndtPercent') return isPercentInput(text);
  if (editor === 'number') return isSizeInput(text, key === 'diameter' ? unit : 'mm');
  if (editor === 'methods') return isMethodsInput(text);
  if (editor === 'date') return parseDate(text) !== '';
  return options !== verdictChoices || parseVerdict(text) !== '';
}
