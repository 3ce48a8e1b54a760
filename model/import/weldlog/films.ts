// What a row of a list tells of examinations, and how one of them is entered in the log. What the log has already is called a
// film here, whatever its method.
import { type Change, changed, changedIn } from '#model/change.ts';
import { uid } from '#model/uid.ts';
import { parseMethods, parseRepairState } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import type { BasicRepairState } from '#model/weldlog/status/basicLog.ts';
import { currentCycle } from '#model/weldlog/status/weldStatus.ts';
import { CLEAR, type RowValues } from '../adapter.ts';
import type { WelderCell } from './welderStamps.ts';

export type WeldValues = RowValues<WelderCell>;

/** The methods with columns of their own. */
export const METHODS = NDT_METHODS.filter((method) => COLUMN_BY_KEY.has(`${method}.result`));
const MEMBERS = ['result', 'reportNo', 'date', 'defects'] as const;
export type Member = (typeof MEMBERS)[number];

/** An examination as a row tells it. What is given as undefined is emptied in the log. */
export interface RowExam extends Change<Pick<NdtResult, Member>> {
  method: NdtMethod;
  /** 0 before any repair, 1 after the first; absent where the row leaves it open. */
  cycle?: number | undefined;
}

type RepairState = BasicRepairState | undefined;
export const isMade = (state: RepairState): boolean => state === 'done' || state === 'ok';

export function examsIn(weld: WeldRecord, values: WeldValues, state: RepairState, context: ColumnContext): RowExam[] {
  const vt = values.vt === 'pending' ? undefined : values.vt;
  const all = { 'VT.result': vt, ...verdictByMethod(weld, values, state, context), ...values };
  const repairFilm = examOf('RT', values, 1);
  const cycleOfRt = repairFilm.length > 0 ? 0 : undefined; // beside that film stands the one before the repair
  const exams = NDT_METHODS.flatMap((method) => examOf(method, all, method === 'RT' ? cycleOfRt : undefined));
  if (repairFilm.length > 0) return [...exams, ...repairFilm];

  const cycle = currentCycle(weld);
  const hasNewFilm = exams.some((exam) => exam.method !== 'VT' && !weld.ndt.some((film) => mayBe(film, exam)));
  return exams.flatMap((exam) => {
    // A reject beside a repair that the log knows is the one for which that was made.
    if (cycle > 0 && isMade(state) && exam.result === 'reject' && !exam.reportNo) return [];
    // VT has no report number by which to know it: beside a new film it is new too.
    return exam.method === 'VT' && hasNewFilm && cycle > 0 ? { ...exam, cycle } : exam;
  });
}

/** One examination or none, from the columns "RT.result", "RT.reportNo" … or, after the first repair, "R1.RT.result" … */
function examOf(method: NdtMethod, values: WeldValues, cycle: number | undefined): RowExam[] {
  const told: { [member in Member]?: string | undefined } = {};
  for (const member of MEMBERS) {
    const value = values[`${cycle === 1 ? 'R1.' : ''}${method}.${member}`];
    if (value) told[member] = String(value);
    // An empty cell empties only where it is sure which film is meant, and never takes a verdict away.
    else if (value === CLEAR && member !== 'result' && cycle !== undefined) told[member] = undefined;
  }
  // "YOK", "N/R" or "100%" under a report number or a defect tells of no examination.
  const isNumber = (text = '') => /[1-9]/.test(text) && !text.includes('%');
  const isExamined = told.result || told.date || isNumber(told.reportNo) || isNumber(told.defects);
  return isExamined ? [{ method, cycle, ...told } as RowExam] : [];
}

/** Some lists have one verdict for all methods. Here it stands under each method that it is about, as "RT.result". */
function verdictByMethod(weld: WeldRecord, values: WeldValues, state: RepairState, context: ColumnContext): WeldValues {
  const { ndtResult } = values;
  const required = COLUMN_BY_KEY.get('ndtRequired')?.get(weld, context);
  if (!ndtResult || (ndtResult === 'pending' && required)) return {}; // what is required is awaited anyway
  if (ndtResult === 'accept' && state === 'required') return {}; // it can't be both
  const text = String(values.ndtRequired || required || 'RT');
  const methods: readonly NdtMethod[] = /^\W*vt\W*$/i.test(text) ? ['VT'] : parseMethods(text);
  // One method is enough to reject a weld: the one that has done so in the log, or else the first.
  const hasRejected = (method: NdtMethod) => weld.ndt.some((one) => one.method === method && one.result === 'reject');
  const judging = ndtResult === 'reject' ? [methods.find(hasRejected) ?? methods[0]] : methods;
  return Object.fromEntries(judging.map((method) => [`${method}.result`, ndtResult]));
}

export function repairStateIn({ repair, ...values }: WeldValues): RepairState {
  if (!repair) return undefined;
  // "R1" alone is a repair to be made. Beside accepted films it was made, and they have accepted it.
  const verdicts = ['ndtResult', ...METHODS.map((method) => `${method}.result`)].flatMap((key) => values[key] || []);
  const isAccepted = verdicts.length > 0 && verdicts.every((verdict) => verdict === 'accept');
  return isAccepted && /^\s*r\d\s*$/i.test(String(repair)) ? 'ok' : parseRepairState(String(repair));
}

/** Films differ by their report numbers or, where the row has none, by their days. */
const isOther = (film: NdtResult, { reportNo, date }: RowExam): boolean =>
  reportNo
    ? Boolean(film.reportNo) && !isSameNo(film.reportNo, reportNo)
    : Boolean(film.date && date && film.date !== date);

/** Whether the film in the log may be the examination that the row tells of. */
export const mayBe = (film: NdtResult, exam: RowExam): boolean =>
  film.method === exam.method &&
  !isOther(film, exam) &&
  (!exam.result || film.result === exam.result || [film.result, exam.result].includes('pending'));

/** Completes the film that the row tells of, or adds it. */
export function withExam(weld: WeldRecord, { cycle, ...exam }: RowExam): WeldRecord {
  const films = weld.ndt.filter(({ method }) => method === exam.method);
  // Lists have columns for one repair only: what stands there may be about a later one.
  const least = cycle ?? currentCycle(weld);
  const ofCycle = films.filter((film) => (least === 0 ? film.cycle === 0 : film.cycle >= least));
  const hasNumber = ({ reportNo }: NdtResult) => isSameNo(reportNo, exam.reportNo);

  const alike = (cycle === undefined ? films : ofCycle).filter((film) => mayBe(film, exam));
  const corrected = ofCycle.findLast((film) => !isOther(film, exam)); // it had another verdict
  const ofDay = alike.findLast(({ date }) => date && date === exam.date);
  const film = alike.findLast(hasNumber) ?? ofDay ?? alike.at(-1) ?? corrected;
  const { result, ...more } = exam;
  if (film) return changed(weld, { ndt: changedIn(weld.ndt, film.id, result === 'pending' ? more : exam) });
  // A row may have the number of a reject beside the verdict on its repair. The log has a film of that repair already.
  const isOfReject = cycle === undefined && ofCycle.length > 0 && films.some(hasNumber);
  return isOfReject ? weld : withNew(weld, exam, cycle);
}

/** A film that was taken before others stands before them: some lists have the newest first, or come late. */
function withNew(weld: WeldRecord, exam: RowExam, cycle?: number): WeldRecord {
  const { method, date } = exam;
  const place = weld.ndt.findIndex((film) => film.method === method && date && film.date && date < film.date);
  const own = cycle ?? weld.ndt[place]?.cycle ?? currentCycle(weld);
  const film = changed<NdtResult>({ id: uid('n'), method, cycle: own, result: 'pending' }, exam);
  return { ...weld, ndt: place < 0 ? [...weld.ndt, film] : weld.ndt.toSpliced(place, 0, film) };
}
