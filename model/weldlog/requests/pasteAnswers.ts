// Pastes a block of cells from the NDT company's own list into the rows of a request.
import { fold } from '#model/search.ts';
import { parseTri, parseVerdict } from '../columns/cellParsers.ts';
import { type Pasted, weldOf } from '../edits/pasteCells.ts';
import { type CellBlock, pastedCells } from '../edits/pastedCells.ts';
import { weldNoKey } from '../keys.ts';
import { type NdtRequestItem, NOT_DONE_REASONS } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import { NDT_METHODS, type WeldRecord } from '../record/weld.ts';
import { weldsById } from '../status/projectIndex.ts';
import { answered, isOpenFor, updateRequestItems } from './answers.ts';
import { REASON_LABEL } from './requestTexts.ts';

export function pasteAnswers(project: WeldLogProject, requestId: string, cells: CellBlock, resultDate: string): Pasted {
  const rows = project.requests.find(({ id }) => id === requestId)?.items ?? [];
  const weldIn = ({ weldId }: NdtRequestItem) => weldsById(project).get(weldId);
  const block = byWeld(cells, rows, weldIn);
  const { counts, writeInto } = pastedCells<NdtRequestItem>(block, (item, column, text) => {
    const shown = column === 'weld' ? weldIn(item)?.weldNo : column === 'line' ? weldIn(item)?.line : undefined;
    return shown !== undefined && weldNoKey(shown) === weldNoKey(text) ? item : write(item, column, text);
  });
  return { project: updateRequestItems(project, requestId, block.ids, writeInto, resultDate), ...counts() };
}

/** Where a list names its welds, each line answers the row of its own, by its method if it tells that. Others have no place. */
function byWeld(
  block: CellBlock,
  rows: readonly NdtRequestItem[],
  weldIn: (item: NdtRequestItem) => WeldRecord | undefined,
): CellBlock {
  const [no, of, by] = ['weld', 'line', 'method'].map((column) => block.columns.indexOf(column));
  const cell = (line: readonly string[], at = -1) => line[at]?.trim() ?? '';
  if (block.lines.every((line) => cell(line, no) === '')) return block;
  const welds = [...new Set(rows.flatMap((item) => weldIn(item) ?? []))];
  const lines = block.lines.map((line) => {
    const weld = weldOf(welds, cell(line, no), cell(line, of));
    const ofWeld = rows.filter(({ weldId }) => weldId === weld?.id);
    const method = READ.method(cell(line, by));
    return { line, id: (method ? ofWeld.find((item) => item.method === method) : ofWeld[0])?.id };
  });
  const own = lines.flatMap(({ line, id }) => (id === undefined ? [] : [{ line, id }]));
  const others = lines.filter(({ id }) => id === undefined);
  return { ...block, lines: [...own, ...others].map(({ line }) => line), ids: own.map(({ id }) => id) };
}

function write(item: NdtRequestItem, column: string, text: string): NdtRequestItem | undefined {
  if (!isAnswer(column)) return undefined;
  const value = text && READ[column](text);
  if (value === undefined) return undefined;
  // A result says that the examination was done.
  const isFirst = column === 'result' && value !== '' && item.done === '';
  if (!isFirst && !isOpenFor(item, column)) return undefined;
  return answered(item, { ...(isFirst && { done: 'yes' }), [column]: value });
}

const asIs = (text: string) => text;

/** What can be entered, and how a text is read. */
const READ = {
  method: (text: string) => NDT_METHODS.find((method) => method === text.toUpperCase()),
  done: (text: string) => parseTri(text) || undefined,
  result(text: string) {
    const verdict = parseVerdict(text);
    return verdict === 'accept' || verdict === 'reject' ? verdict : undefined;
  },
  reportNo: asIs,
  defects: asIs,
  location: asIs,
  reason: (text: string) =>
    NOT_DONE_REASONS.find((reason) => Object.values(REASON_LABEL[reason]).some((label) => fold(label) === fold(text))),
  reasonNote: asIs,
  resultNote: asIs,
} satisfies Partial<Record<keyof NdtRequestItem, (text: string) => string | undefined>>;

const isAnswer = (column: string): column is keyof typeof READ => Object.hasOwn(READ, column);
