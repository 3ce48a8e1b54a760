// Pastes a block of cells from the NDT company's own list into the rows of a request.
import { fold } from '#model/search.ts';
import { parseMethods, parseTri, parseVerdict } from '../columns/cellParsers.ts';
import { meantBy } from '../edits/byNumber.ts';
import { isBlank, unmerged, withoutDashes, withZeros } from '../edits/listTexts.ts';
import type { Pasted } from '../edits/pasteCells.ts';
import { type CellBlock, pastedCells } from '../edits/pastedCells.ts';
import { reportKey, weldNoKey } from '../keys.ts';
import { type NdtRequestItem, NOT_DONE_REASONS } from '../record/ndtRequest.ts';
import type { WeldLogProject } from '../record/project.ts';
import { NDT_METHODS, type NdtResult, type WeldRecord } from '../record/weld.ts';
import { answerInLog } from '../status/openRows.ts';
import { weldsById, weldsNumbered } from '../status/projectIndex.ts';
import { currentCycle } from '../status/weldStatus.ts';
import { tanksOf } from '../tankViews.ts';
import { answered, askedAnew, isOpenFor, updateRequestItems, withAnswerOfLog } from './answers.ts';
import { REASON_LABEL } from './requestTexts.ts';

export function pasteAnswers(project: WeldLogProject, requestId: string, cells: CellBlock, resultDate: string): Pasted {
  const rows = project.requests.find(({ id }) => id === requestId)?.items ?? [];
  const weldIn = ({ weldId }: NdtRequestItem) => weldsById(project).get(weldId);
  const block = byWeld(project, cells, rows);
  const { counts, writeInto } = pastedCells<NdtRequestItem>(block, (item, column, text) => {
    const shown = column === 'weld' ? weldIn(item)?.weldNo : column === 'line' ? weldIn(item)?.line : undefined;
    return shown !== undefined && weldNoKey(shown) === weldNoKey(text) ? item : write(item, column, text);
  });
  const toldOf = (item: NdtRequestItem) => {
    const line = block.lines[block.ids.indexOf(item.id)];
    const cell = (key: string) => line?.[block.columns.indexOf(key)]?.trim() ?? '';
    const isOfRow = READ.done(cell('done')) !== 'no' && (READ.method(cell('method')) ?? item.method) === item.method;
    return { verdict: READ.result(cell('result')), reportNo: cell('reportNo'), isOfRow };
  };
  const isOtherReport = (reportNo: string, film: NdtResult) =>
    Boolean(reportNo && film.reportNo) && reportKey(reportNo) !== reportKey(film.reportNo);
  /** Another report is another film, or another verdict where only one of them has a report: that may have come late. */
  const isNext = (item: NdtRequestItem, reject: NdtResult) => {
    const { verdict, reportNo } = toldOf(item);
    const isReport = reportNo && reject.reportNo;
    return Boolean(verdict && (isReport ? isOtherReport(reportNo, reject) : verdict !== 'reject'));
  };
  const asked = askedAnew(project, requestId, isNext);
  /** Another verdict than that of the log corrects it, as if it was typed, unless each has a report of its own. */
  const isCorrected = (item: NdtRequestItem) => {
    const { verdict, reportNo, isOfRow } = toldOf(item);
    const film = verdict && isOfRow && answerInLog(asked, item);
    return Boolean(film && film.result !== verdict && !isOtherReport(reportNo, film));
  };
  const corrected = asked.requests.find(({ id }) => id === requestId)?.items.filter(isCorrected) ?? [];
  const now = corrected.reduce((next, { id }) => withAnswerOfLog(next, requestId, id), asked);
  return { project: updateRequestItems(now, requestId, block.ids, writeInto, resultDate), ...counts() };
}

/**
 * Where a list names its welds, each line answers the row of its own, by its method if it tells that. A row holds one result: of
 * several lines a reject. Others have no place.
 */
function byWeld(project: WeldLogProject, cells: CellBlock, rows: readonly NdtRequestItem[]): CellBlock {
  const told = { ...cells, lines: withoutDashes(cells, isAnswer) };
  const written = { ...cells, lines: withZeros(project, told, 'weld') };
  const lines = unmerged(written, tanksOf(project).length > 0 ? ['weld'] : ['weld', 'line']);
  const block = { ...cells, lines };
  const cell = (line: readonly string[], column: string) => line[block.columns.indexOf(column)]?.trim() ?? '';
  const asked = new Set(rows.map(({ weldId }) => weldId));
  const known = new Set(project.welds.map(({ line }) => weldNoKey(line)));
  /** Other lists write the lines in ways of their own. */
  const namesLines = lines.some((line) => cell(line, 'line') && known.has(weldNoKey(cell(line, 'line'))));
  const rowOf = (line: readonly string[], at: number) => {
    if (line.every(isBlank)) return undefined;
    const method = READ.method(cell(line, 'method'));
    if (cell(line, 'method') && !method) return undefined;
    const own = rows.find(({ id }) => id === block.ids[at]);
    const here = weldsById(project).get(own?.weldId ?? '');
    const of = weldNoKey(cell(line, 'line'));
    if (cell(line, 'weld') === '') return of && known.has(of) && of !== weldNoKey(here?.line ?? '') ? undefined : own;
    const numbered = weldsNumbered(project, cell(line, 'weld')).filter(({ id }) => asked.has(id));
    const says = { line: cell(line, 'line'), spool: '' };
    const isSure = numbered.length > 1 || namesLines;
    const [weld, other] = isSure ? meantBy(says, numbered, here) : numbered;
    if (other) return undefined;
    const ofWeld = rows.filter((item) => item.weldId === weld?.id && (!method || item.method === method));
    const item = ofWeld.length === 1 ? ofWeld[0] : ofWeld.find((one) => one === own);
    return item && weld && !isKnown(weld, item, cell(line, 'result'), cell(line, 'reportNo')) ? item : undefined;
  };
  /** Several films that accept one weld show all of their places. */
  const withPlaces = (line: readonly string[], films: readonly (readonly string[])[]) => {
    const places = new Set(films.map((film) => cell(film, 'location')));
    return places.size < 2 || places.has('')
      ? line
      : line.with(block.columns.indexOf('location'), [...places].join(', '));
  };
  const isReject = (line: readonly string[]) => READ.result(cell(line, 'result')) === 'reject';
  const answers = new Map<readonly string[], readonly [line: readonly string[], rowId: string]>();
  for (const [row, own] of Map.groupBy(lines, rowOf)) {
    const line = own.find(isReject) ?? own[0];
    if (row && line) answers.set(line, [isReject(line) ? line : withPlaces(line, own), row.id]);
  }
  return {
    ...block,
    lines: lines.map((line) => answers.get(line)?.[0] ?? line),
    ids: lines.map((line) => answers.get(line)?.[1] ?? ''),
  };
}

/** Whether a line tells of a film that the weld had before the row was asked for, or a reject that was repaired since. */
const isKnown = (weld: WeldRecord, { id, method, cycle, known }: NdtRequestItem, result: string, reportNo: string) =>
  reportNo !== '' &&
  weld.ndt.some(
    (one) =>
      ((known?.includes(one.id) ?? one.cycle < cycle) ||
        ((one.requestItemId ?? id) === id && one.result === 'reject' && one.cycle < currentCycle(weld))) &&
      one.method === method &&
      one.result === READ.result(result) &&
      reportKey(one.reportNo) === reportKey(reportNo),
  );

function write(item: NdtRequestItem, column: string, text: string): NdtRequestItem | undefined {
  // A blank in somebody's list is no answer.
  if (text === '' || !isAnswer(column)) return undefined;
  const value = READ[column](text);
  if (value === undefined) return undefined;
  // A result says that the examination was done.
  const isFirst = column === 'result' && item.done === '';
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
