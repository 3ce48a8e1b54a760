// What a list says of an examination, written into the one that it means: a repaired weld has several of a method.
import type { Change } from '#model/change.ts';
import { uid } from '#model/uid.ts';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { isSameNo, writtenKey } from '../keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '../record/weld.ts';
import { addResult, editResult } from '../status/weldResults.ts';
import { currentCycle, cycleOn, cycleVerdict, isAfterRepair, latestResult } from '../status/weldStatus.ts';

/** The methods with columns of their own. */
export const METHODS = NDT_METHODS.filter((method) => COLUMN_BY_KEY.has(`${method}.result`));
export const MEMBERS = ['result', 'reportNo', 'date', 'defects'] as const;
export type Member = (typeof MEMBERS)[number];
export type Told = Readonly<Partial<Record<Member, string>>>;

const said = (exam: NdtResult | undefined, member: Member) => exam?.[member] ?? '';

/** What is told and the examination doesn't say. A list that still waits for a verdict takes none back. */
const newsIn = (told: Told, exam?: NdtResult): Partial<NdtResult> =>
  Object.fromEntries(
    MEMBERS.flatMap((member) => {
      const isNews = told[member] && said(exam, member) !== told[member];
      return isNews && !(exam && told[member] === 'pending') ? [[member, told[member]]] : [];
    }),
  );

/** "YOK" or "N/R" under a report number or a defect tells of no examination. */
export const isExamined = ({ result, date, reportNo = '', defects = '' }: Told): boolean =>
  Boolean(result || date) || [reportNo, defects].some((text) => /[1-9]/.test(text) && !text.includes('%'));

/**
 * The examination with the report number that is told, or else the one that agrees with most of it, in doubt with its verdict,
 * and then the latest.
 */
function meantBy(told: Told, exams: readonly NdtResult[]): NdtResult | undefined {
  const agreed = (exam: NdtResult) =>
    MEMBERS.filter((member) => told[member] && said(exam, member) === told[member]).length +
    (told.result === exam.result ? 0.5 : 0) +
    (isOther(exam, told, 'reportNo') ? 0 : MEMBERS.length * (told.reportNo && exam.reportNo ? 2 : 1));
  return exams.reduce<NdtResult | undefined>(
    (best, exam) => (best && agreed(best) > agreed(exam) ? best : exam),
    undefined,
  );
}

/** A result as told is of the examination that is there. No list takes a reject back. */
function completed(weld: WeldRecord, exam: NdtResult, { result, ...details }: Change<NdtResult>): WeldRecord {
  const verdict = result && exam.result !== 'reject' && { result };
  return editResult(weld, exam.id, { ...details, ...verdict });
}

/** Whether the method has still to say what it finds. */
export const isOpen = (weld: WeldRecord, method: NdtMethod, cycle: number): boolean =>
  (latestResult(weld, method, cycle)?.result ?? 'pending') === 'pending';

/** What the log says already is no news, and an empty text takes nothing away. */
export function withExam(weld: WeldRecord, method: NdtMethod, told: Told): WeldRecord {
  const exams = weld.ndt.filter((one) => one.method === method).sort((a, b) => a.cycle - b.cycle);
  const meant = meantBy(told, exams);
  const news = newsIn(told, meant);
  if (Object.keys(news).length === 0) return weld;
  const { date } = told;
  const cycle = cycleOn(weld, date);
  if (!meant) return upsertCycle(weld, method, cycle, told);
  if (isContradicted(weld, method, told)) return weld;

  const later = exams.find((one) => date && said(one, 'date') > date);
  const isNow = meant.cycle < cycle && !later && isOpen(weld, method, cycle);
  const isSince = isOfRepair(weld, meant, told);
  if (isNow && isNext(meant, told, isSince)) return upsertCycle(weld, method, cycle, told);
  const isPast = cycle < currentCycle(weld) && cycle <= meant.cycle;
  const isElse = isSince || isAnother(meant, told) || (isPast && isOther(meant, told, 'result'));
  if (!isElse) return completed(weld, meant, news);
  const exam = {
    ...{ id: uid('n'), method, cycle: Math.min(cycle, later?.cycle ?? cycle), result: 'pending' as const },
    ...newsIn(told),
  };
  return { ...weld, ndt: weld.ndt.toSpliced(later ? weld.ndt.indexOf(later) : weld.ndt.length, 0, exam) };
}

/**
 * Of several lines each tells of a film of its own, as in the report of a long seam. `count` of them have told the same so far.
 * What only repeats or contradicts the film of another line is one more.
 */
export function withOwnFilm(weld: WeldRecord, method: NdtMethod, told: Told, count: number): WeldRecord {
  const isEqual = (one: NdtResult) => one.method === method && Object.keys(newsIn(told, one)).length === 0;
  if (weld.ndt.filter(isEqual).length >= count) return weld;
  const next = withExam(weld, method, told);
  const verdicts = new Map(next.ndt.map(({ id, result }) => [id, result]));
  const isOfAnother = weld.ndt.some(({ id, result }) => result !== 'pending' && verdicts.get(id) !== result);
  if (next !== weld && !isOfAnother) return next;
  const cycle = rejectedBy(weld, method, told)?.cycle ?? cycleOn(weld, told.date);
  return addResult(weld, method, { cycle, ...newsIn(told) });
}

/** Both say it, and not the same. */
function isOther(exam: NdtResult, told: Told, member: Member): boolean {
  const [known, text] = [writtenKey(said(exam, member)), writtenKey(told[member])];
  return Boolean(text && known && known !== text && known !== 'pending');
}

/**
 * Another report number or day is another examination, and so is the report that says otherwise than a bare verdict. A number
 * alone is corrected, and so is the day of a known report.
 */
function isAnother(exam: NdtResult, told: Told): boolean {
  if (isOther(exam, told, 'reportNo')) return Boolean(told.result || told.date);
  const isOtherwise = isOther(exam, told, 'result');
  const isBare = !exam.reportNo && Boolean(told.reportNo);
  return (isOtherwise && isBare) || (isOther(exam, told, 'date') && (!told.reportNo || isOtherwise));
}

/**
 * Whether the repair that has followed an examination is what the list tells of: by another number, another verdict unless it is
 * of the same day, or by its day.
 */
function isNext(exam: NdtResult, told: Told, isSince: boolean): boolean {
  const { date, reportNo } = told;
  if (!isExamined(told)) return false;
  if (isOther(exam, told, 'reportNo')) return true;
  if (date && date === exam.date) return false;
  if (isOther(exam, told, 'result')) return true;
  return isSince || Boolean(date && exam.date && !reportNo);
}

/**
 * Into the examination of one cycle. There an empty text empties its member, and makes no examination. Another verdict under
 * another number is another film.
 */
export function upsertCycle(weld: WeldRecord, method: NdtMethod, cycle: number, told: Told): WeldRecord {
  const exams = weld.ndt.filter((one) => one.method === method && one.cycle === cycle);
  const meant = meantBy(told, exams);
  if (!meant || (isOther(meant, told, 'result') && isAnother(meant, told)))
    return isExamined(told) ? addResult(weld, method, { cycle, ...newsIn(told) }) : weld;
  const emptied = MEMBERS.filter((member) => member !== 'result' && told[member] === '');
  const none = Object.fromEntries(emptied.map((member) => [member, undefined]));
  return completed(weld, meant, { cycle, ...newsIn(told, meant), ...none });
}

/**
 * What cells that are pasted side by side tell of a film. It corrects the one with that number, or the one that they show.
 * Another one takes the place of none: undefined, unless it is awaited, or its day is that of another repair.
 */
export function withPastedFilm(
  weld: WeldRecord,
  method: NdtMethod,
  told: Told,
  shown: NdtResult | undefined,
  isAsked: boolean,
): WeldRecord | undefined {
  const isKnown = (one: NdtResult) => one.method === method && isReportOf(weld, one, told) && !isAnother(one, told);
  const known = meantBy(told, weld.ndt.filter(isKnown));
  const isElsewhere = told.date && cycleOn(weld, told.date) !== shown?.cycle;
  const isShown = shown && isOf(shown, told) && (!isElsewhere || shown.result === 'pending');
  const film = known ?? (isShown ? shown : undefined);
  const isRepaired = film?.result === 'reject' && film.cycle < currentCycle(weld);
  if (film && !(isRepaired && isOther(film, told, 'result')))
    return editResult(weld, film.id, told as Change<NdtResult>);
  const next = !shown || isAsked || isElsewhere ? withExam(weld, method, told) : weld;
  return next === weld ? undefined : next;
}

/** Whether a film may be the one that is told: they name no other report and day, and a report agrees with what was found. */
const isOf = (film: NdtResult, told: Told): boolean =>
  !isOther(film, told, 'reportNo') &&
  (film.result === 'pending' || !isOther(film, told, 'date')) &&
  !(film.date && told.reportNo && isOther(film, told, 'result'));

/** Whether the day that is told makes it another film, which examines the repair. A report that has waited is the same. */
const isOfRepair = (weld: WeldRecord, film: NdtResult, { reportNo, date }: Told): boolean =>
  date !== film.date &&
  isAfterRepair(weld, film.cycle, date) &&
  !(film.result === 'pending' && isSameNo(film.reportNo, reportNo));

/** Whether a film is the one with the report number that is told: a repair may be examined under the same. */
const isReportOf = (weld: WeldRecord, film: NdtResult, told: Told): boolean =>
  isSameNo(film.reportNo, told.reportNo) && !isOfRepair(weld, film, told);

/** The reject that has the report number which is told. That proves nothing about its repair, unless it is of a later day. */
const rejectedBy = (weld: WeldRecord, method: NdtMethod, told: Told): NdtResult | undefined =>
  weld.ndt.find((one) => one.method === method && one.result === 'reject' && isReportOf(weld, one, told));

/** Whether a list says "accepted" of a film that the log has as rejected. It may be an older list: the reject stays. */
export function isContradicted(weld: WeldRecord, method: NdtMethod, told: Told): boolean {
  const { result, reportNo, date } = told;
  if (result !== 'accept') return false;
  if (reportNo) return rejectedBy(weld, method, told) !== undefined;
  const cycle = currentCycle(weld);
  return weld.ndt.some(
    (one) => one.method === method && one.result === 'reject' && one.cycle === cycle && (!date || date === one.date),
  );
}

/**
 * Whether a list that says "accepted" of the weld as a whole may not know what the log does: a reject, another examination that
 * is still open, or a repair of which it doesn't tell.
 */
export function isOutdated(weld: WeldRecord, kind: 'vt' | 'ndt', tellsRepair: boolean): boolean {
  const verdict = cycleVerdict(weld, kind);
  const cycle = currentCycle(weld);
  const isPartly = weld.ndt.some(
    (one) => one.result === 'accept' && one.cycle === cycle && (one.method === 'VT') === (kind === 'vt'),
  );
  if (cycle > 0 && !tellsRepair) return verdict !== 'accept';
  return verdict === 'reject' || (verdict === 'pending' && isPartly);
}
