// The examinations that a row of a list tells, and what becomes of each in the log.
import { type Change, changed, changedIn } from '#model/change.ts';
import { oncePerText } from '#model/perRecord.ts';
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

/** An examination as a row tells it, and its cycle if the row tells that. What is given as undefined is to be emptied. */
export interface Told extends Change<Pick<NdtResult, Member>> {
  method: NdtMethod;
  cycle?: number | undefined;
}

const keysOf = oncePerText((columns) => MEMBERS.map((member) => [member, `${columns}.${member}`] as const));

/** What stands in the columns "RT.result", "RT.reportNo" and so on: an examination, or none. */
function toldIn(values: WeldValues, method: NdtMethod, columns: string = method, cycle?: number): Told[] {
  const told: { [member in Member]?: string | undefined } = {};
  for (const [member, key] of keysOf(columns)) {
    if (values[key]) told[member] = String(values[key]);
    else if (values[key] === CLEAR && member !== 'result' && cycle !== undefined) told[member] = undefined;
  }
  // "YOK" or "N/R" under a report number or a defect tells of none.
  const isNumber = (text = '') => /[1-9]/.test(text) && !text.includes('%');
  const isExamined = told.result || told.date || isNumber(told.reportNo) || isNumber(told.defects);
  return isExamined ? [{ method, cycle, ...told } as Told] : [];
}

/** "R1" beside accepted films: that is what came of the repair. */
export function repairStateIn({ repair, ...values }: WeldValues): BasicRepairState | undefined {
  if (!repair) return undefined;
  const verdicts = ['ndtResult', ...METHODS.map((method) => `${method}.result`)].flatMap((key) => values[key] || []);
  const isAccepted = verdicts.length > 0 && verdicts.every((verdict) => verdict === 'accept');
  return isAccepted && /^\s*r\d\s*$/i.test(String(repair)) ? 'ok' : parseRepairState(String(repair));
}

/** All examinations that a row tells. */
export function examsIn(weld: WeldRecord, values: WeldValues, context: ColumnContext): Told[] {
  const all = { ...verdictsIn(weld, values, context), ...values };
  const ofRepair = toldIn(values, 'RT', 'R1.RT', 1);
  const first = ofRepair.length > 0 ? 0 : undefined;
  const exams = NDT_METHODS.flatMap((method) => toldIn(all, method, method, method === 'RT' ? first : undefined));
  if (ofRepair.length > 0) return [...exams, ...ofRepair];

  const cycle = currentCycle(weld);
  const state = repairStateIn(values);
  const isNews = exams.some((told) => told.method !== 'VT' && !weld.ndt.some((film) => isSame(film, told)));
  return exams.flatMap((told) => {
    // The reject beside a repair that the log knows is the one for which that was made.
    if (cycle > 0 && (state === 'done' || state === 'ok') && told.result === 'reject' && !told.reportNo) return [];
    // VT bears no number: beside a new film it is a new one.
    return told.method === 'VT' && isNews ? { ...told, cycle } : told;
  });
}

/** The one verdict of a row is about the methods that it names, or the weld needs. A reject is that of one of them. */
function verdictsIn(weld: WeldRecord, values: WeldValues, context: ColumnContext): WeldValues {
  const { vt, ndtResult } = values;
  const visual = vt && vt !== 'pending' ? { 'VT.result': vt } : {};
  if (!ndtResult) return visual;
  const needed = COLUMN_BY_KEY.get('ndtRequired')?.get(weld, context);
  const text = String(values.ndtRequired || needed || 'RT');
  const methods: readonly NdtMethod[] = /^\W*vt\W*$/i.test(text) ? ['VT'] : parseMethods(text);
  const rejected = methods.find((method) => weld.ndt.some((one) => one.method === method && one.result === 'reject'));
  const judged = ndtResult === 'reject' ? [rejected ?? methods[0]] : methods;
  // What the weld waits for anyway is no news, and what is to be repaired isn't accepted.
  const isSaid = ndtResult === 'pending' ? !needed : ndtResult === 'reject' || repairStateIn(values) !== 'required';
  if (!isSaid) return visual;
  return { ...visual, ...Object.fromEntries(judged.map((method) => [`${method}.result`, ndtResult])) };
}

const isOtherFilm = (film: NdtResult, { reportNo, date }: Told): boolean =>
  film.reportNo && reportNo ? !isSameNo(film.reportNo, reportNo) : Boolean(film.date && date && film.date !== date);

/** Whether the film may be the one that is told. */
export const isSame = (film: NdtResult, told: Told): boolean =>
  film.method === told.method &&
  !isOtherFilm(film, told) &&
  (!told.result || film.result === told.result || [film.result, told.result].includes('pending'));

/**
 * Completes the film that may be the one that is told, first of all the one with its number. Without one it corrects the verdict
 * of the latest, unless the row tells of another film.
 */
export function withExam(weld: WeldRecord, { cycle, ...told }: Told): WeldRecord {
  const own = cycle ?? currentCycle(weld);
  const isHere = (film: NdtResult) => (own === 0 ? film.cycle === 0 : film.cycle >= own);
  const films = weld.ndt.filter((film) => film.method === told.method && (cycle === undefined || isHere(film)));
  const here = films.filter(isHere);
  const known = films.filter((film) => isSame(film, told));
  const isNumbered = ({ reportNo }: NdtResult) => isSameNo(reportNo, told.reportNo);
  const film = known.findLast(isNumbered) ?? known.at(-1) ?? here.findLast((one) => !isOtherFilm(one, told));
  // A row may have the number of a reject beside the verdict on its repair.
  if (!film) return here.length > 0 && films.some(isNumbered) ? weld : withNew(weld, told, cycle);
  const { result, ...more } = told;
  return changed(weld, { ndt: changedIn(weld.ndt, film.id, result && result !== 'pending' ? told : more) });
}

/** A film that was taken before others stands before them: some lists have the newest first, or come late. */
function withNew(weld: WeldRecord, told: Told, cycle?: number): WeldRecord {
  const { method, date } = told;
  const place = weld.ndt.findIndex((film) => film.method === method && date && film.date && date < film.date);
  const own = cycle ?? weld.ndt[place]?.cycle ?? currentCycle(weld);
  const film = changed<NdtResult>({ id: uid('n'), method, cycle: own, result: 'pending' }, told);
  return { ...weld, ndt: place < 0 ? [...weld.ndt, film] : weld.ndt.toSpliced(place, 0, film) };
}
