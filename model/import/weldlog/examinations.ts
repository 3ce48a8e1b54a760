// What a row of a list says in the columns of its examinations.

import { oncePerText } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';
import { uid } from '#model/uid.ts';
import { parseMethods } from '#model/weldlog/columns/cellParsers.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { writtenKey } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import type { BasicRepairState } from '#model/weldlog/status/basicLog.ts';
import type { RowValues } from '../adapter.ts';
import { isExamined, MEMBERS, type Told } from './tellExam.ts';
import type { WelderCell } from './welderStamps.ts';
import { REPORT } from './weldFields.ts';

export type WeldValues = RowValues<WelderCell>;

/** The verdicts on a weld as it stands. */
export const VERDICTS = ['vt', 'ndtResult'] as const;
export type Verdict = (typeof VERDICTS)[number];
export const isVerdict = (key: string): key is Verdict => VERDICTS.some((one) => one === key);

const keysOf = oncePerText((columns) => MEMBERS.map((member) => [member, `${columns}.${member}`] as const));

/** What a row says in the columns "RT.result", "RT.reportNo" and so on. Asked many times for each row. */
export function toldIn(values: WeldValues, columns: string): Told {
  const told: { -readonly [member in keyof Told]: Told[member] } = {};
  for (const [member, key] of keysOf(columns)) {
    const value = values[key];
    if (value !== undefined) told[member] = String(value);
  }
  return told;
}

/** "Sonuç" beside the report of a single method is the result of that. */
export function withMethod(values: WeldValues): WeldValues {
  if (!values.ndtResult) return values;
  const told = NDT_METHODS.map((method) => [method, toldIn(values, method)] as const);
  const [only, other] = told.filter(([, { reportNo, date }]) => reportNo || date);
  if (!only || other || told.some(([, { result }]) => result)) return values;
  const { ndtResult, ...rest } = values;
  return { ...rest, [`${only[0]}.result`]: ndtResult };
}

/** What lists call an examination, without the marks of its letters. */
const EXAMS: readonly (readonly [NdtMethod, RegExp])[] = [
  ['VT', /\b(?:vt|visual|goz|gozle|gorsel)\b/],
  ['RT', /\b(?:rt|rx|radyo\w+|radio\w+|rontgen|x ?ray)\b/],
  ['UT', /\b(?:ut|ultraso\w+)\b/],
  ['PT', /\b(?:pt|lp|dp|lpi|dpi|penetrant)\b/],
  ['MT', /\b(?:mt|mp|mpi|manyetik|magnetic)\b/],
];
const examsIn = (text: string): NdtMethod[] => {
  const words = fold(text).replace(/[-_/+,]/g, ' ');
  return [...new Set([...EXAMS.flatMap(([method, name]) => (name.test(words) ? method : [])), ...parseMethods(text)])];
};

/** What a weld has to pass, by the rules of its tank or as it says itself. */
export const askedOf = (weld: WeldRecord | undefined, { reqOf }: Pick<ColumnContext, 'reqOf'>): readonly NdtMethod[] =>
  weld ? (reqOf(weld)?.methods ?? weld.ndtRequired) : [];

/** What a report without a method is about: the one with a result, those that the row names, or the only one asked for. */
function reportedIn(values: WeldValues, asked: readonly NdtMethod[]): readonly NdtMethod[] {
  const judged = NDT_METHODS.filter((method) => values[`${method}.result`]);
  if (judged.length > 0) return judged.length === 1 ? judged : [];
  if (values.ndtRequired !== undefined) {
    const named = examsIn(String(values.ndtRequired));
    const due = named.filter((method) => asked.includes(method));
    return due.length > 0 ? due : named;
  }
  if (!values.ndtResult) return values.vt ? ['VT'] : [];
  const due = asked.filter((method) => method !== 'VT');
  return due.length === 0 ? ['RT'] : due.length === 1 ? due : [];
}

/** A bare "Rapor No" and "Tarih" as those of their examination. Where nobody can tell which one that is, they stay as they are. */
export function withReport(values: WeldValues, asked: readonly NdtMethod[]): WeldValues {
  if (!Object.values(REPORT).some((field) => values[field])) return values;
  const { [REPORT.reportNo]: reportNo, [REPORT.date]: day, [REPORT.defects]: defects, ...others } = values;
  const methods = reportedIn(values, asked);
  if (methods.length === 0) return values;
  const { ndtResult, vt, 'RT.date': film, ...rest } = others;
  const isVt = !ndtResult && values.ndtRequired === undefined && methods.includes('VT');
  const told = { result: isVt ? vt : ndtResult, reportNo, date: day || film, defects };
  const films = methods.flatMap((method) =>
    MEMBERS.flatMap((member) => {
      const value = told[member];
      return value ? [[`${method}.${member}`, value]] : [];
    }),
  );
  const isAssumed = values.ndtRequired === undefined && ndtResult && asked.length === 0;
  return {
    ...rest,
    ...(vt !== undefined && !isVt && { vt }),
    ...(isAssumed && { ndtRequired: methods.join('+') }),
    ...Object.fromEntries(films),
  };
}

/**
 * A list of results names the examination of each: what the weld has to pass stays as it is, unless more is asked for, and nothing
 * else has accepted it. Where the name can't be read, the result is nobody's. The day of a film may be that of another one.
 */
export function asResults({ ndtRequired, repairs }: WeldRecord, values: WeldValues): WeldValues {
  const text = values.ndtRequired;
  if (text === undefined) return values;
  const asked = parseMethods(String(text));
  const isMore = asked.length > 0 && ndtRequired.every((method) => asked.includes(method));
  const isOfFilms = NDT_METHODS.some((method) => values[`${method}.result`]);
  if (!values.ndtResult || isOfFilms) {
    if (isMore || (asked.length > 0 && !isOfFilms)) return values;
    const { ndtRequired: _, ...rest } = values;
    return rest;
  }
  const { ndtRequired: _, ndtResult, 'RT.date': date, ...others } = values;
  const exams = examsIn(String(text));
  const needs = { ...others, ...(isMore && { ndtRequired: text }) };
  const [exam, second] = exams;
  if (!exam) return others;
  if (exam === 'VT' && !second) return { ...others, vt: ndtResult };
  if (!date && (isMore || repairs.length > 0)) return { ...needs, ndtResult };
  const told = second && !isMore ? exams.filter((method) => ndtRequired.includes(method)) : exams;
  const results = told.flatMap((method) => [
    [`${method}.result`, ndtResult],
    ...(date ? [[`${method}.date`, date]] : []),
  ]);
  return { ...needs, ...Object.fromEntries(results) };
}

/** Whether the row has a result of which nobody knows the examination. */
export const isNobodys = (weld: WeldRecord, values: WeldValues): boolean => {
  if (!values.ndtResult || values.ndtRequired === undefined) return false;
  const told = asResults(weld, values);
  return ![...VERDICTS, ...NDT_METHODS.map((one) => `${one}.result`)].some((key) => told[key]);
};

/** No weld has two of them. */
const SINGLE = [
  ...['date', 'spool', 'diameter', 'thickness', 'weldType', 'welders', 'welderRoot', 'welderFill', 'welderCap'],
  ...['vt', 'ndtResult', 'hardnessVerdict', 'pmiVerdict'],
];

/** Another size, other welders, or another verdict that is not that of another film. */
export function contradict(row: WeldValues, next: WeldValues): boolean {
  const [a, b] = [withMethod(row), withMethod(next)];
  const isOther = (key: string) => {
    const [one, other] = [a[key], b[key]].map((value) => writtenKey(typeof value === 'object' ? value.list : value));
    return Boolean(one && other && one !== other);
  };
  const isOfAnother = (method: NdtMethod) => [`${method}.reportNo`, `${method}.date`].some(isOther);
  return SINGLE.some(isOther) || NDT_METHODS.some((method) => isOther(`${method}.result`) && !isOfAnother(method));
}

/**
 * Whether "RT-2" is another film of the weld as it was first welded: the first one has accepted it, nothing is rejected, and
 * nobody names a repair.
 */
export function isSecondFilm(weld: WeldRecord, values: WeldValues): boolean {
  if (values['RT.result'] !== 'accept' || weld.repairs.length > 0 || values['R1.welders'] || values.repair)
    return false;
  const told = toldIn(values, 'R1.RT');
  if (!isExamined(told)) return false;
  const rejects = weld.ndt.filter(({ result }) => result === 'reject');
  return (
    ![...VERDICTS, ...NDT_METHODS.map((method) => `${method}.result`)].some((key) => values[key] === 'reject') &&
    rejects.every((one) => told.result === 'reject' && writtenKey(one.reportNo) === writtenKey(told.reportNo))
  );
}

export function withSecondFilm(weld: WeldRecord, told: Told): WeldRecord {
  const [, ...others] = weld.ndt.filter(({ method, cycle }) => method === 'RT' && cycle === 0);
  const isKnown = others.some((film) => MEMBERS.every((member) => !told[member] || film[member] === told[member]));
  const film = { id: uid('n'), method: 'RT' as const, cycle: 0, result: 'pending' as const, ...told };
  return isKnown ? weld : { ...weld, ndt: [...weld.ndt, film as NdtResult] };
}

/** States that the weld has only after a repair. */
export const REPAIRED: readonly (BasicRepairState | undefined)[] = ['done', 'ok', 'cutOut'];
