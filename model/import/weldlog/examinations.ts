// What the columns of an examination say, written into the one that they mean: a repaired weld has several of a method.
import { changed } from '#model/change.ts';
import { latestOfMethod, upsertLatest } from '#model/weldlog/columns/methodColumns.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { setResult } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, latestResult } from '#model/weldlog/status/weldStatus.ts';
import type { RowValues } from '../adapter.ts';
import type { WelderCell } from './welderStamps.ts';

export type WeldValues = RowValues<WelderCell>;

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

/** What is told and no examination says. */
const newsIn = (told: Told, ...exams: (NdtResult | undefined)[]): Partial<NdtResult> =>
  Object.fromEntries(
    MEMBERS.filter((member) => told[member] && exams.every((exam) => said(exam, member) !== told[member])).map(
      (member) => [member, told[member]],
    ),
  );

/**
 * Lists tell of the first or of the latest examination: what one of them says is no news. News belongs to the one with which
 * the rest of the row agrees, in doubt to the latest. An empty cell takes nothing away.
 */
export function withExam(weld: WeldRecord, method: NdtMethod, told: Told): WeldRecord {
  const [first, latest] = [latestResult(weld, method, 0), latestOfMethod(weld, method)];
  const news = newsIn(told, first, latest);
  if (Object.keys(news).length === 0) return weld;
  if (latest && latest.cycle < currentCycle(weld) && isAnother(latest, told, news))
    return upsertCycle(weld, method, currentCycle(weld), told);
  const agreed = (exam: NdtResult | undefined) =>
    MEMBERS.filter((member) => told[member] && said(exam, member) === told[member]).length;
  return first && agreed(first) > agreed(latest)
    ? upsertCycle(weld, method, 0, news as Told)
    : upsertLatest(weld, method, news);
}

/** After a repair, another report number is that of the next examination; without numbers, a later day. */
const isAnother = (exam: NdtResult, told: Told, news: Partial<NdtResult>): boolean =>
  exam.reportNo && told.reportNo ? news.reportNo !== undefined : (news.date ?? '') > (exam.date ?? '9');

/** Into the examination of one cycle. There an empty text empties its member, and makes no examination. */
export function upsertCycle(weld: WeldRecord, method: NdtMethod, cycle: number, told: Told): WeldRecord {
  const exam = latestResult(weld, method, cycle);
  const news = newsIn(told, exam);
  if (!exam && Object.keys(news).length === 0) return weld;
  const emptied = MEMBERS.filter((member) => member !== 'result' && told[member] === '');
  const next = setResult(weld, method, news.result ?? exam?.result ?? 'pending', cycle, news);
  const made = latestResult(next, method, cycle);
  const cleared = made && changed(made, Object.fromEntries(emptied.map((member) => [member, undefined])));
  return cleared === made ? next : { ...next, ndt: next.ndt.map((one) => (one === made && cleared ? cleared : one)) };
}
