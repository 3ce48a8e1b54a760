// Pastes a block of cells from a spreadsheet into the log.
import type { PasteCounts } from '#model/pasteCounts.ts';
import { normKey } from '#model/search.ts';
import { parseDate } from '#model/typedDay.ts';
import { uid } from '#model/uid.ts';
import {
  isMethodsInput,
  isPercentInput,
  isSizeInput,
  parseMethods,
  parseRepairState,
  parseVerdict,
} from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { NdtMethod, WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { isCutOut, openRejects } from '../status/weldStatus.ts';
import { withoutDashes } from './listTexts.ts';
import { type CellBlock, pastedCells } from './pastedCells.ts';
import { editWelds } from './projectEdits.ts';
import { isOutdated, MEMBERS, METHODS, type Member, type Told, withExam, withOwnFilm } from './toldFilm.ts';
import { nextWelds } from './weldList.ts';

export interface WeldBlock extends CellBlock {
  /** Lines that find no weld make new ones. */
  grows: boolean;
  /** The ids of welds that the log gets for some of the lines. */
  added?: readonly string[];
  /** Whether a text names welders. Any other could be a person's name. */
  areWelders(text: string): boolean;
}

export interface Pasted extends PasteCounts {
  project: WeldLogProject;
}

/** `place` may complete the new welds, given with their ids, before anything is written into them. */
export function pasteCells(
  project: WeldLogProject,
  cells: WeldBlock,
  context: ColumnContext,
  place = (grown: WeldLogProject, _ids: readonly string[]) => grown,
): Pasted {
  const width = cells.lines.reduce((most, line) => Math.max(most, line.length), 0);
  const isNdt = (key: string) => COLUMN_BY_KEY.get(key)?.group === 'ndt';
  const block = { ...cells, lines: withoutDashes(cells, isNdt), columns: cells.columns.slice(0, width) };
  const writeCell = cellWriter(block, context);
  const below = block.grows ? block.lines.slice(block.ids.length).map(() => uid('w')) : [];
  const ids = [...block.ids, ...below];
  const fresh = [...(block.added ?? []).filter((id) => !weldsById(project).has(id)), ...below];
  const added = nextWelds(project, fresh.length).map((weld, at) => ({ ...weld, id: fresh[at] ?? weld.id }));
  const grown = added.length > 0 ? { ...project, welds: [...project.welds, ...added] } : project;
  const linesOf = Map.groupBy(block.lines, (_, at) => ids[at]);
  const ofWeld = block.columns.map((key) => /^(?:id|weld|material|heat)$/.test(COLUMN_BY_KEY.get(key)?.group ?? ''));
  /** How many lines up to this one tell the same of a film. With another heat or welder it is one film, told twice. */
  const equalUpTo = (line: readonly string[], lines: readonly (readonly string[])[], film: NdtMethod) => {
    const told = lines
      .slice(0, lines.indexOf(line) + 1)
      .map((one) => JSON.stringify([toldIn(one, film, block), one.filter((_, at) => ofWeld[at])]));
    return told.filter((one) => one === told.at(-1)).length;
  };
  /**
   * A blank takes nothing away that was found out or asked for, or that another line tells, nor any line of a weld what another
   * one has rejected. What was found out about a weld that is cut out is history.
   */
  const write: typeof writeCell = (weld, key, text, line) => {
    const isFinding = isNdt(key);
    const isFirst = ids.indexOf(weld.id) === block.lines.indexOf(line);
    if (text === '' && (isFinding || !isFirst)) return weld;
    const next = writeCell(weld, key, text, line);
    const film = isFirst || isCutOut(weld) ? undefined : filmOf(key, block);
    if (next && film && context.reqOf(weld))
      return withOwnFilm(weld, film, toldIn(line, film, block), equalUpTo(line, linesOf.get(weld.id) ?? [], film));
    if (next === weld || !next) return next;
    return (isFinding && isCutOut(weld)) || !(isFirst || keepsRejects(weld, next)) ? undefined : next;
  };
  const { counts, writeLine } = pastedCells<WeldRecord>(block, (weld, key, text, line) => {
    const next = write(weld, key, text, line);
    return next && acceptsRepair(weld, next, line[block.columns.indexOf('repair')]) ? undefined : next;
  });
  /** Where a text can't be read, the value of the weld before would pass for it. */
  const emptied = (weld: WeldRecord, line: readonly string[]) =>
    block.columns.reduce((before, key, at) => (line[at]?.trim() && writeCell(before, key, '', line)) || before, weld);
  const next = editWelds(place(grown, ids), ids, (weld) => {
    const lines = linesOf.get(weld.id) ?? [];
    const begun = fresh.includes(weld.id) ? lines.reduce(emptied, weld) : weld;
    return lines.reduce(writeLine, begun);
  });
  return { project: next, ...counts() };
}

/** With what they tell: another defect is that of another film. */
const keepsRejects = (weld: WeldRecord, next: WeldRecord): boolean =>
  weld.ndt.every(
    ({ id, result, defects }) =>
      result !== 'reject' ||
      next.ndt.some((one) => one.id === id && one.result === 'reject' && (!defects || one.defects === defects)),
  );

/** Whether a line accepts what was rejected after a repair that the log doesn't have yet: that corrects no reject. */
function acceptsRepair(weld: WeldRecord, next: WeldRecord, text = ''): boolean {
  const state = text.trim() ? parseRepairState(text) : undefined;
  if (state === undefined || state === 'none' || state === 'required') return false;
  const rejected = new Set(openRejects(weld).map(({ method }) => method));
  const known = new Map(weld.ndt.map(({ id, result }) => [id, result]));
  return next.ndt.some(
    ({ id, method, result }) => result === 'accept' && known.get(id) !== 'accept' && rejected.has(method),
  );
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
    const told = parseMethods(line[block.columns.indexOf('ndtRequired')] ?? '');
    const isPart = told.length > 0 && requiredOf(weld, context).some((method) => !told.includes(method));
    if (key === 'ndtRequired' && isPart && parseVerdict(line[block.columns.indexOf('ndtResult')] ?? '')) return weld;
    if (key === 'ndtResult' && isPart) return withResultOf(told, weld, text, context);
    const film = filmOf(key, block);
    if (film) return text === '' ? weld : withExam(weld, film, toldIn(line, film, block), true);
    const verdict = column.options === verdictChoices ? parseVerdict(text) : '';
    const films = key === 'ndtResult' ? METHODS.map((method) => toldIn(line, method, block).result) : [];
    if (verdict === 'reject' && films.includes('reject')) return weld;
    if (verdict === 'accept' && films.some(Boolean) && isOutdated(weld, 'ndt', true)) return weld;
    const written = column.set(weld, text, context);
    // After a repair the same verdict may be that of another film, or the column has come back as it was.
    const shown = parseVerdict(`${column.get(weld, context)}`);
    const isOld =
      isOlder(weld, line[block.columns.indexOf('repair')]) ||
      (block.columns.includes('weldNo') && isOutdone(weld, key, verdict, shown));
    if (verdict && written !== weld && (verdict === shown || isOld)) return undefined;
    return text !== '' && (column.get(written, context) ?? '') === '' ? undefined : written;
  };

/** Whether a line knows nothing of the last repair yet: it was copied out of the log before that. */
function isOlder({ repairs }: WeldRecord, text = ''): boolean {
  const count = /\bR(\d+)\b/.exec(text)?.[1];
  const state = text.trim() ? parseRepairState(text) : undefined;
  return repairs.length > 0 && (count ? Number(count) < repairs.length : state === 'none' || state === 'required');
}

/**
 * A list that names its welds may be older than what the log knows: who still waits for a verdict takes none back, and without a
 * report nobody knows whether a reject is another one than that which was repaired.
 */
function isOutdone({ ndt, repairs }: WeldRecord, key: string, verdict: string, shown: string): boolean {
  if (verdict === 'pending') return shown !== '';
  const isMeant = (method: NdtMethod) =>
    key === 'ndtResult' ? method !== 'VT' : key === 'vt' ? method === 'VT' : key === `${method}.result`;
  return (
    verdict === 'reject' && repairs.length > 0 && ndt.some((one) => one.result === 'reject' && isMeant(one.method))
  );
}

const requiredOf = (weld: WeldRecord, { reqOf }: ColumnContext) => reqOf(weld)?.methods ?? weld.ndtRequired;

/** A method beside a result is that of the result. A reject is that of the first one. */
const withResultOf = (told: readonly NdtMethod[], weld: WeldRecord, text: string, context: ColumnContext) =>
  (parseVerdict(text) === 'reject' ? told.slice(0, 1) : told).reduce(
    (next, method) => COLUMN_BY_KEY.get(`${method}.result`)?.set?.(next, text, context) ?? next,
    weld,
  );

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
