// Pastes a block of cells from a spreadsheet into the log.
import type { PasteCounts } from '#model/pasteCounts.ts';
import { normKey } from '#model/search.ts';
import { isMethodsInput, isPercentInput, isSizeInput, parseVerdict } from '../columns/cellParsers.ts';
import { verdictChoices } from '../columns/columnKinds.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import type { ColumnContext, WeldColumn } from '../columns/weldColumn.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { type CellBlock, pastedCells } from './pastedCells.ts';
import { editWelds } from './projectEdits.ts';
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
    block.columns.reduce((before, key, at) => (line[at]?.trim() && write(before, key, '')) || before, weld);
  /** Once more the verdicts: the cells behind them may have begun another film, which has none yet. */
  const withVerdicts = (weld: WeldRecord, line: readonly string[]) =>
    block.columns.reduce(
      (next, key, at) => (isOfFilm(key, block) && line[at]?.trim() && write(next, key, line[at].trim())) || next,
      weld,
    );
  const next = editWelds(place(grown, ids), ids, (weld) => {
    const line = lineOf.get(weld.id) ?? [];
    return withVerdicts(writeLine(known.has(weld.id) ? weld : emptied(weld, line), line), line);
  });
  return { project: next, ...counts() };
}

/**
 * Whether the column has the verdicts of a method of which the block brings more columns. Then a verdict that stands there
 * already is that of the same film, unless a report number, say, tells of another one.
 */
const isOfFilm = (key: string, { columns }: WeldBlock): boolean =>
  key.endsWith('.result') && columns.some((other) => other !== key && other.startsWith(key.slice(0, -'result'.length)));

/** Answers undefined where a cell can't take the text. */
const cellWriter =
  (block: WeldBlock, context: ColumnContext) =>
  (weld: WeldRecord, key: string, text: string): WeldRecord | undefined => {
    if (key === 'unit') return isOfTank(weld, text, context) ? weld : undefined;
    // A repair is asked about before it goes, or cuts a weld out.
    const column = key === 'repair' ? undefined : COLUMN_BY_KEY.get(key);
    if (!column?.set || isRuled(column, weld, context)) return undefined;
    if (text !== '' && !(column.editor === 'welders' ? block.areWelders(text) : isRead(column, text, context)))
      return undefined;
    if (isOfFilm(key, block) && parseVerdict(text) === parseVerdict(`${column.get(weld, context)}`)) return weld;
    const written = column.set(weld, text, context);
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
  return options !== verdictChoices || parseVerdict(text) !== '';
}
