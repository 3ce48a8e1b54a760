// What the columns of an examination say, written into the one that they mean: a repaired weld has several of a method.
import { changed } from '#model/change.ts';
import { normKey } from '#model/search.ts';
import { uid } from '#model/uid.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { setResult } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, latestResult } from '#model/weldlog/status/weldStatus.ts';
import type { RowValues } from '../adapter.ts';
import type { WelderCell } from './welderStamps.ts';

export type WeldValues = RowValues<WelderCell>;

/** The methods with columns of their own. */
export const METHODS = NDT_METHODS.filter((method) => COLUMN_BY_KEY.has(`${method}.result`));
const MEMBERS = ['result', 'reportNo', 'date', 'defects'] as const;
export type Member = (typeof MEMBERS)[number];
type Told = Readonly<Partial<Record<Member, string>>>;

/** What a row says in the columns "RT.result", "RT.reportNo" and so on. */
export const toldIn = (values: WeldValues, columns: string): Told =>
  Object.fromEntries(
    MEMBERS.flatMap((member) => {
      const value = values[`${columns}.${member}`];
      return value === undefined ? [] : [[member, String(value)]];
    }),
  );

const said = (exam: NdtResult | undefined, member: Member) => exam?.[member] ?? '';

/** Stamps and report numbers are written in many ways. */
const plain = (value: string | number) => normKey(String(value), { ignoreLeadingZeros: true });

/** What is told and the examination doesn't say. */
const newsIn = (told: Told, exam?: NdtResult): Partial<NdtResult> =>
  Object.fromEntries(
    MEMBERS.filter((member) => told[member] && said(exam, member) !== told[member]).map((member) => [
      member,
      told[member],
    ]),
  );

/** "Sonuç" beside the report of a single method is the result of that. */
export function withMethod(values: WeldValues): WeldValues {
  const { ndtResult, ...rest } = values;
  const told = METHODS.map((method) => [method, toldIn(values, method)] as const);
  const [only, other] = told.filter(([, { reportNo, date }]) => reportNo || date);
  if (!ndtResult || !only || other || told.some(([, { result }]) => result)) return values;
  return { ...rest, [`${only[0]}.result`]: ndtResult };
}

const WELDERS = ['welders', 'welderRoot', 'welderFill', 'welderCap'];
const VERDICTS = ['vt', 'ndtResult', 'hardnessVerdict', 'pmiVerdict'];

/** Other welders, or another verdict that is not that of another film. */
export function contradict(row: WeldValues, next: WeldValues): boolean {
  const [a, b] = [withMethod(row), withMethod(next)];
  const isOther = (key: string) => {
    const [one, other] = [a[key], b[key]].map((value = '') => plain(typeof value === 'object' ? value.list : value));
    return Boolean(one && other && one !== other);
  };
  return (
    [...WELDERS, ...VERDICTS].some(isOther) ||
    METHODS.some((method) => isOther(`${method}.result`) && ![`${method}.reportNo`, `${method}.date`].some(isOther))
  );
}

/** "YOK" or "N/R" under a report number or a defect tells of no examination. */
export const isExamined = ({ result, date, reportNo = '', defects = '' }: Told): boolean =>
  Boolean(result || date) || [reportNo, defects].some((text) => /[1-9]/.test(text) && !text.includes('%'));

/**
 * A row tells of the examination with its report number, or else of the one that agrees with most of it, in doubt of the
 * latest. What that says already is no news, and an empty cell takes nothing away.
 */
export function withExam(weld: WeldRecord, method: NdtMethod, told: Told): WeldRecord {
  const exams = weld.ndt.filter((one) => one.method === method).sort((a, b) => a.cycle - b.cycle);
  const agreed = (exam: NdtResult) =>
    MEMBERS.filter((member) => told[member] && said(exam, member) === told[member]).length +
    (isOther(exam, told, 'reportNo') ? 0 : MEMBERS.length);
  const meant = exams.reduce<NdtResult | undefined>(
    (best, exam) => (best && agreed(best) > agreed(exam) ? best : exam),
    undefined,
  );
  const news = newsIn(told, meant);
  if (Object.keys(news).length === 0) return weld;
  const cycle = currentCycle(weld);
  if (!meant) return upsertCycle(weld, method, cycle, told);

  const later = exams.find(({ date = '' }) => told.date && date > told.date);
  const isOpen = (latestResult(weld, method, cycle)?.result ?? 'pending') === 'pending';
  if (meant.cycle < cycle && isOpen && !later && isExamined(told) && isNext(meant, told))
    return upsertCycle(weld, method, cycle, told);
  if (isAnother(meant, told)) {
    const exam = { id: uid('n'), method, cycle: later?.cycle ?? cycle, result: 'pending' as const, ...newsIn(told) };
    return { ...weld, ndt: weld.ndt.toSpliced(later ? weld.ndt.indexOf(later) : weld.ndt.length, 0, exam) };
  }
  const next = changed(meant, news);
  // A verdict that was awaited is the last word.
  if (news.result && meant.result === 'pending')
    return { ...weld, ndt: [...weld.ndt.filter((one) => one !== meant), next] };
  return { ...weld, ndt: weld.ndt.map((one) => (one === meant ? next : one)) };
}

/** Both say it, and not the same. */
function isOther(exam: NdtResult, told: Told, member: Member): boolean {
  const [known, text] = [plain(said(exam, member)), plain(told[member] ?? '')];
  return Boolean(text && known && known !== text && known !== 'pending');
}

/** Another report number or day is another examination. A number alone is corrected, and so is the day of a known report. */
const isAnother = (exam: NdtResult, told: Told): boolean =>
  isOther(exam, told, 'reportNo')
    ? Boolean(told.result || told.date)
    : isOther(exam, told, 'date') && (!told.reportNo || isOther(exam, told, 'result'));

/** After a repair another report number is the next examination, and so is another verdict unless its day is no later. */
function isNext(exam: NdtResult, told: Told): boolean {
  const isLater = (told.date ?? '') > said(exam, 'date');
  if (isOther(exam, told, 'reportNo')) return true;
  return isOther(exam, told, 'result')
    ? isLater || !told.date
    : isLater && isOther(exam, told, 'date') && !told.reportNo;
}

/** Into the examination of one cycle. There an empty text empties its member, and makes no examination. */
export function upsertCycle(weld: WeldRecord, method: NdtMethod, cycle: number, told: Told): WeldRecord {
  const exam = latestResult(weld, method, cycle);
  const news = newsIn(told, exam);
  if (!exam && !isExamined(told)) return weld;
  const emptied = MEMBERS.filter((member) => member !== 'result' && told[member] === '');
  const next = setResult(weld, method, news.result ?? exam?.result ?? 'pending', cycle, news);
  const made = latestResult(next, method, cycle);
  const cleared = made && changed(made, Object.fromEntries(emptied.map((member) => [member, undefined])));
  return cleared === made ? next : { ...next, ndt: next.ndt.map((one) => (one === made && cleared ? cleared : one)) };
}
