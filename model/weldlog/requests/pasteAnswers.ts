// Pastes a block of cells from the NDT company's own list into the rows of a request.
import { fold } from '#model/search.ts';
import { parseMethods, parseTri, parseVerdict } from '../columns/cellParsers.ts';
import type { Pasted } from '../edits/pasteCells.ts';
import { type CellBlock, pastedCells } from '../edits/pastedCells.ts';
import { reportKey, weldNoKey } from '../keys.ts';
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

/** The weld that a list names by its number, and by its line where that is told: many lines begin with the same numbers. */
function weldOf(welds: readonly WeldRecord[], weldNo: string, line = ''): WeldRecord | undefined {
  const numbered = weldNoKey(weldNo) === '' ? [] : welds.filter((one) => weldNoKey(one.weldNo) === weldNoKey(weldNo));
  const there = numbered.filter((one) => weldNoKey(one.line) === weldNoKey(line));
  return there[0] ?? (numbered.length === 1 || line === '' ? numbered[0] : undefined);
}

/**
 * Where a list names its welds, each line answers the row of its own, by its method if it tells that. A row holds one result: of
 * several lines a reject. Others have no place.
 */
function byWeld(
  block: CellBlock,
  rows: readonly NdtRequestItem[],
  weldIn: (item: NdtRequestItem) => WeldRecord | undefined,
): CellBlock {
  const cell = (line: readonly string[], column: string) => line[block.columns.indexOf(column)]?.trim() ?? '';
  const welds = [...new Set(rows.flatMap((item) => weldIn(item) ?? []))];
  const rowOf = (line: readonly string[], at: number) => {
    const method = READ.method(cell(line, 'method'));
    if (cell(line, 'method') && !method) return undefined;
    const own = rows.find(({ id }) => id === block.ids[at]);
    if (cell(line, 'weld') === '') return own;
    const weld = weldOf(welds, cell(line, 'weld'), cell(line, 'line'));
    const ofWeld = rows.filter((item) => item.weldId === weld?.id && (!method || item.method === method));
    const item = ofWeld.length === 1 ? ofWeld[0] : ofWeld.find((one) => one === own);
    return item && weld && !isKnown(weld, item, cell(line, 'result'), cell(line, 'reportNo')) ? item : undefined;
  };
  const isReject = (line: readonly string[]) => READ.result(cell(line, 'result')) === 'reject';
  const rowBy = new Map(
    Array.from(Map.groupBy(block.lines, rowOf), ([row, lines]) => [lines.find(isReject) ?? lines[0], row]),
  );
  return { ...block, ids: block.lines.map((line) => rowBy.get(line)?.id ?? '') };
}

/** Whether a line tells of a film that the weld had before the row was asked for. */
const isKnown = ({ ndt }: WeldRecord, { method, cycle, known }: NdtRequestItem, result: string, reportNo: string) =>
  reportNo !== '' &&
  ndt.some(
    (one) =>
      (known?.includes(one.id) ?? one.cycle < cycle) &&
      one.method === method &&
      one.result === READ.result(result) &&
      reportKey(one.reportNo) === reportKey(reportNo),
  );

function write(item: NdtRequestItem, column: string, text: string): NdtRequestItem | undefined {
  if (!isAnswer(column)) return undefined;
  const value = text && READ[column](text);
  if (value === undefined) return undefined;
  if (value === '' && column === 'method') return item;
  // A result says that the examination was done.
  const isFirst = column === 'result' && value !== '' && item.done === '';
  if (!isFirst && !isOpenFor(item, column)) return undefined;
  return answered(item, { ...(isFirst && { done: 'yes' }), [column]: value });
}

const asIs = (text: string) => text;

/** What can be entered, and how a text is read. */
const READ = {
  method(text: string) {
    const [method, other] = parseMethods(text);
    return other ? undefined : (method ?? NDT_METHODS.find((one) => one === text.toUpperCase()));
  },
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
