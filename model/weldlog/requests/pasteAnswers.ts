// Pastes a block of cells from the NDT company's own list into the rows of a request.
import { fold } from '#model/search.ts';
import { parseTri, parseVerdict } from '../columns/cellParsers.ts';
import type { Pasted } from '../edits/pasteCells.ts';
import { type CellBlock, pastedCells } from '../edits/pastedCells.ts';
import { type NdtRequestItem, NOT_DONE_REASONS } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import { NDT_METHODS } from '../record/weld.ts';
import { answered, isOpenFor, updateRequestItems } from './answers.ts';
import { REASON_LABEL } from './requestTexts.ts';

export function pasteAnswers(project: WeldLogProject, requestId: string, block: CellBlock, resultDate: string): Pasted {
  const { counts, writeInto } = pastedCells<NdtRequestItem>(block, write);
  return { project: updateRequestItems(project, requestId, block.ids, writeInto, resultDate), ...counts() };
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
