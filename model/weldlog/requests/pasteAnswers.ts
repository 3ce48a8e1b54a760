// Pastes a block of cells from the NDT company's own list into the rows of a request, as if each text was typed there.
import { fold, normKey, withoutLeadingZeros } from '#model/search.ts';
import { parseMethods, parseTri, parseVerdict } from '../columns/cellParsers.ts';
import type { CellBlock, Pasted } from '../edits/pasteCells.ts';
import { isSameNo, regionKey, weldNoKey } from '../keys.ts';
import { type NdtRequestItem, NOT_DONE_REASONS } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import { NDT_METHODS, type NdtResult } from '../record/weld.ts';
import { answeredRows, filmShown } from '../status/openRows.ts';
import { weldsById, weldsNumbered } from '../status/projectIndex.ts';
import { isOpenFor, isRejectInDoubt, type RowEntries, updateRequestItems } from './answers.ts';
import { REASON_LABEL } from './requestTexts.ts';

/** The texts of a line by their columns. */
type Line = ReadonlyMap<string, string>;

export function pasteAnswers(
  project: WeldLogProject,
  requestId: string,
  { lines, ids, columns }: CellBlock,
  resultDate: string,
): Pasted {
  const rowsIn = (now: WeldLogProject, filmOf?: typeof filmShown) =>
    now.requests.filter(({ id }) => id === requestId).flatMap((request) => answeredRows(now, request, filmOf));
  const rows = rowsIn(project);
  const told = lines.map(
    (line): Line =>
      new Map(line.flatMap((text, at) => (isBlank(text) ? [] : [[columns[at] ?? `beside ${at}`, text.trim()]]))),
  );
  const meant = rowsMeant(project, rows, told, ids);
  /** A row has one answer: of several lines a reject. */
  const answers = new Map<string, Line>();
  for (const { id } of rows) {
    const own = told.filter((_, at) => meant[at] === id);
    const line = own.find((one) => READ.result(one.get('result') ?? '') === 'reject') ?? own[0];
    if (line) answers.set(id, line);
  }
  // Once a row says that it was done, it shows the film that was taken since.
  const done = [...answers].filter(([, line]) => READ.done(line.get('done') ?? '') === 'yes');
  const asDone = updateRequestItems(project, requestId, new Map(done.map(([id]) => [id, { done: 'yes' }])));
  for (const item of rowsIn(asDone, filmShown)) {
    const line = answers.get(item.id);
    if (line && isOfOther(asDone, item, line)) answers.delete(item.id);
  }

  let next = project;
  for (const column of columns.filter(isAnswer)) {
    const entries: RowEntries = new Map(
      rowsIn(next).flatMap((item) => {
        const value = READ[column](answers.get(item.id)?.get(column) ?? '');
        // A result says that the examination was done.
        const isFirst = column === 'result' && item.done === '';
        if (!value || value === item[column] || !(isFirst || isOpenFor(item, column))) return [];
        return [[item.id, { ...(isFirst && { done: 'yes' }), [column]: value }]];
      }),
    );
    next = updateRequestItems(next, requestId, entries, resultDate);
  }

  const shown = new Map(rowsIn(next).map((item) => [item.id, item]));
  const isShown = (item: NdtRequestItem | undefined, column: string, text: string) =>
    item && (isAnswer(column) ? READ[column](text) === item[column] : column === 'weld' || column === 'line');
  const left = told.flatMap((line, at) => {
    const item = shown.get(meant[at] ?? '');
    const lost = [...line].filter(([column, text]) => !isShown(item, column, text));
    // Beside another film a line is left out as a whole.
    const isTyped = item && answers.get(item.id) === line;
    return (isTyped || lost.length === 0 ? lost : [...line]).map(([, text]) => ({ line: at + 1, text }));
  });
  return { project: next, taken: told.reduce((sum, { size }) => sum + size, -left.length), left };
}

/** Lists write a dash where there is nothing. */
const isBlank = (text: string): boolean => /^[\s–—-]*$/.test(text);

/** The row of each line, by its id: where a list names its welds the only one that is meant, else that on which the line falls. */
function rowsMeant(
  project: WeldLogProject,
  rows: readonly NdtRequestItem[],
  lines: readonly Line[],
  ids: readonly string[],
): (string | undefined)[] {
  const isList = lines.some((line) => line.has('weld'));
  // Of merged cells only the first has their text.
  let [weldNo, of] = ['', ''];
  return lines.map((line, at) => {
    weldNo = line.get('weld') ?? weldNo;
    of = line.get('line') ?? of;
    // Spreadsheets make 1 of 001.
    const isExact = weldsNumbered(project, weldNo).length > 0;
    const keyOf = (no: string) => (isExact ? weldNoKey(no) : withoutLeadingZeros(weldNoKey(no)));
    const text = line.get('method');
    const method = text && READ.method(text);
    const [row, other] = rows.filter((item) => {
      const weld = weldsById(project).get(item.weldId);
      if (isList ? !weldNo || !weld || keyOf(weld.weldNo) !== keyOf(weldNo) : item.id !== ids[at]) return false;
      if (of && weld?.line && normKey(weld.line) !== normKey(of)) return false;
      return !text || method === item.method || (method && !isList && isOpenFor(item, 'method'));
    });
    return other ? undefined : row?.id;
  });
}

/**
 * Whether a line may be about another film than its row: one after the repair, or one that the log has already. What was found is
 * only repeated and completed, or corrected under the number of its report.
 */
function isOfOther(project: WeldLogProject, item: NdtRequestItem, line: Line): boolean {
  const verdict = READ.result(line.get('result') ?? '');
  const [reportNo, location] = [line.get('reportNo'), line.get('location')];
  if (isRejectInDoubt(project, item, { result: verdict, reportNo })) return true;
  const { weldId, method, cycle, known = [], result } = item;
  if (result !== '') {
    const isElsewhere = location && item.location && regionKey(location) !== regionKey(item.location);
    if (isElsewhere || READ.done(line.get('done') ?? '') === 'no') return true;
    if (isSameNo(item.reportNo, reportNo)) return false;
    if (item.reportNo && (reportNo || (verdict && verdict !== result))) return true;
  }
  const isKnown = (one: NdtResult) =>
    one.method === method &&
    one.result === verdict &&
    isSameNo(one.reportNo, reportNo) &&
    (one.requestItemId || one.cycle < cycle || known.includes(one.id));
  return Boolean(weldsById(project).get(weldId)?.ndt.some(isKnown));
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
