// Writes what a list says of an examination into the one that it means.
import { changed, changedIn } from '#model/change.ts';
import { uid } from '#model/uid.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import { upsertLatest } from '#model/weldlog/columns/methodColumns.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { currentCycle, latestResult } from '#model/weldlog/status/weldStatus.ts';

/** The methods with columns of their own. */
export const METHODS = NDT_METHODS.filter((method) => COLUMN_BY_KEY.has(`${method}.result`));
export const MEMBERS = ['result', 'reportNo', 'date', 'defects'] as const;
export type Member = (typeof MEMBERS)[number];
export type Told = Readonly<Partial<Record<Member, string>>>;

/** "YOK" or "N/R" under a report number or a defect tells of no examination. */
export const isExamined = ({ result, date, reportNo = '', defects = '' }: Told): boolean =>
  Boolean(result || date) || [reportNo, defects].some((text) => /[1-9]/.test(text) && !text.includes('%'));

const says = (exam: NdtResult, told: Told, member: Member) => (exam[member] ?? '') === told[member];

/** What is told and the examination doesn't say. An empty text takes nothing away. */
const newsIn = (told: Told, exam?: NdtResult): Partial<NdtResult> =>
  Object.fromEntries(
    MEMBERS.flatMap((member) => (told[member] && !(exam && says(exam, told, member)) ? [[member, told[member]]] : [])),
  );

/** Another film. One that is older than those that are there stands before them: the last one counts. */
function withNew(weld: WeldRecord, method: NdtMethod, cycle: number, told: Told): WeldRecord {
  if (!isExamined(told)) return weld;
  const { ndt } = weld;
  const isLater = (one: NdtResult) =>
    one.method === method && one.cycle === cycle && (one.date ?? '') > (told.date || '9');
  const later = ndt.findIndex(isLater);
  const exam: NdtResult = { id: uid('n'), method, cycle, result: 'pending', ...newsIn(told) };
  return { ...weld, ndt: ndt.toSpliced(later < 0 ? ndt.length : later, 0, exam) };
}

/**
 * The examination with the report number that is told, else the one with which most of the row agrees, in doubt the latest.
 * Another number is that of another film.
 */
function meantBy(told: Told, exams: readonly NdtResult[]): NdtResult | undefined {
  const numbered = exams.findLast((exam) => isSameNo(exam.reportNo, told.reportNo));
  if (numbered) return numbered;
  const agreed = (exam: NdtResult) => MEMBERS.filter((member) => told[member] && says(exam, told, member)).length;
  return exams
    .filter(({ reportNo }) => !told.reportNo || !reportNo)
    .reduce<NdtResult | undefined>((best, exam) => (best && agreed(best) > agreed(exam) ? best : exam), undefined);
}

/** What the log says already is no news. After a repair another verdict is that of the next film. */
export function withExam(weld: WeldRecord, method: NdtMethod, told: Told): WeldRecord {
  const exams = weld.ndt.filter((one) => one.method === method).sort((a, b) => a.cycle - b.cycle);
  const exam = meantBy(told, exams);
  if (!exam) return withNew(weld, method, currentCycle(weld), told);
  const news = newsIn(told, exam);
  if (Object.keys(news).length === 0) return weld;
  return exam === exams.at(-1) && news.result && !isSameNo(exam.reportNo, told.reportNo)
    ? upsertLatest(weld, method, news)
    : changed(weld, { ndt: changedIn(weld.ndt, exam.id, news) });
}

/** Into the examination of one cycle. There an empty text empties its member, and makes no examination. */
export function upsertCycle(weld: WeldRecord, method: NdtMethod, cycle: number, told: Told): WeldRecord {
  const exam = latestResult(weld, method, cycle);
  if (!exam) return withNew(weld, method, cycle, told);
  const emptied = MEMBERS.filter((member) => member !== 'result' && told[member] === '');
  const none = Object.fromEntries(emptied.map((member) => [member, undefined]));
  return changed(weld, { ndt: changedIn(weld.ndt, exam.id, { ...newsIn(told, exam), ...none }) });
}
