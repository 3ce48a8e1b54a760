// What a row of a list tells of the examinations of a weld.
import { changed, changedIn } from '#model/change.ts';
import { oncePerText } from '#model/perRecord.ts';
import { uid } from '#model/uid.ts';
import { COLUMN_BY_KEY } from '#model/weldlog/columns/columns.ts';
import { latestOfMethod, upsertLatest } from '#model/weldlog/columns/methodColumns.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { currentCycle, latestResult } from '#model/weldlog/status/weldStatus.ts';
import type { RowValues } from '../adapter.ts';
import type { WelderCell } from './welderStamps.ts';

export type WeldValues = RowValues<WelderCell>;

/** The methods with columns of their own. */
export const METHODS = NDT_METHODS.filter((method) => COLUMN_BY_KEY.has(`${method}.result`));
const MEMBERS = ['result', 'reportNo', 'date', 'defects'] as const;
export type Member = (typeof MEMBERS)[number];
type Told = Partial<Record<Member, string>>;

const keysOf = oncePerText((columns) => MEMBERS.map((member) => [member, `${columns}.${member}`] as const));

/** What a row says in the columns "RT.result", "RT.reportNo" and so on. */
export function toldIn(values: WeldValues, columns: string): Told {
  const told: Told = {};
  for (const [member, key] of keysOf(columns)) if (values[key] !== undefined) told[member] = String(values[key]);
  return told;
}

/** "YOK" or "N/R" under a report number or a defect tells of no examination. */
export const isExamined = ({ result, date, reportNo = '', defects = '' }: Told): boolean =>
  Boolean(result || date) || [reportNo, defects].some((text) => /[1-9]/.test(text) && !text.includes('%'));

const filled = (told: Told): Partial<NdtResult> => Object.fromEntries(Object.entries(told).filter(([, text]) => text));

/** One report may tell of a film and of the one after its repair: then the verdict says which is meant. */
function filmNumbered(weld: WeldRecord, method: NdtMethod, told: Told, ofRepair?: boolean): NdtResult | undefined {
  const found = weld.ndt.filter(
    ({ method: by, cycle, reportNo }) =>
      by === method && isSameNo(reportNo, told.reportNo) && (ofRepair === undefined || ofRepair === cycle > 0),
  );
  return found.findLast(({ result }) => result === told.result) ?? found.at(-1);
}
export const isOtherNumber = (film: NdtResult, { reportNo }: Told): boolean =>
  Boolean(film.reportNo && reportNo && !isSameNo(film.reportNo, reportNo));
const isOtherDay = (film: NdtResult, { date }: Told): boolean => Boolean(film.date && date && film.date !== date);
const isBefore = (one: Told, other: Told): boolean => Boolean(one.date && other.date && one.date < other.date);

/** A film of before a repair that came out as it is told, where the latest one is not meant. */
function earlierFilm(weld: WeldRecord, latest: NdtResult, told: Told): NdtResult | undefined {
  const isLatest =
    latest.result === told.result ? !isOtherDay(latest, told) : latest.result === 'pending' && told.reportNo;
  if (isLatest || isBefore(latest, told)) return undefined;
  return weld.ndt.findLast(
    (film) =>
      film.method === latest.method &&
      film.cycle < currentCycle(weld) &&
      film.result === told.result &&
      !isOtherNumber(film, told) &&
      !isOtherDay(film, told),
  );
}

/**
 * Into the film with the number that is told, else into the latest one of the method, unless an earlier one is meant. Another
 * number is that of another film.
 */
export function withFilm(weld: WeldRecord, method: NdtMethod, told: Told): WeldRecord {
  if (!isExamined(told)) return weld;
  const latest = latestOfMethod(weld, method);
  if (!latest) return upsertLatest(weld, method, filled(told));
  const film = filmNumbered(weld, method, told) ?? earlierFilm(weld, latest, told) ?? latest;
  if (isOtherNumber(film, told)) return withNew(weld, method, told);

  // What the log has learned since the list was written stays: an answer, and a reject that was repaired.
  const isRepaired = film.cycle < currentCycle(weld);
  if (!isRepaired && film.result !== 'pending' && told.result === 'pending') return weld;
  if (isRepaired && film !== latest && film.result === 'reject' && told.result === 'accept') return weld;

  // Under its own number another day only corrects it.
  const isLater = isBefore(film, told) && !isSameNo(film.reportNo, told.reportNo);
  const isNews = film.result !== 'pending' && told.result && (told.result !== film.result || isLater);
  return film === latest && isNews
    ? upsertLatest(weld, method, filled(told))
    : changed(weld, { ndt: changedIn(weld.ndt, film.id, filled(told)) });
}

/** A film that was taken before others stands before them: some lists have the newest first, or come late. */
function withNew(weld: WeldRecord, method: NdtMethod, told: Told, cycle?: number): WeldRecord {
  const place = weld.ndt.findIndex(
    (film) => film.method === method && (cycle ?? film.cycle) === film.cycle && isBefore(told, film),
  );
  const own = cycle ?? weld.ndt[place]?.cycle ?? currentCycle(weld);
  const film: NdtResult = { id: uid('n'), method, cycle: own, result: 'pending', ...filled(told) };
  return { ...weld, ndt: place < 0 ? [...weld.ndt, film] : weld.ndt.toSpliced(place, 0, film) };
}

/** The film after the first repair may have come with a list that told of no repair. */
export function withFilmOfRepair(weld: WeldRecord, first: Told, repaired: Told): WeldRecord {
  const film = filmNumbered(weld, 'RT', repaired);
  if (film?.cycle !== 0 || film.result !== repaired.result || isSameNo(first.reportNo, repaired.reportNo)) return weld;
  return { ...weld, ndt: changedIn(weld.ndt, film.id, { cycle: 1 }) };
}

/** Into the RT of one cycle, or the film with that number. There an empty text empties its member, and makes no film. */
export function withCycle(weld: WeldRecord, cycle: number, told: Told): WeldRecord {
  const latest = latestOfMethod(weld, 'RT');
  const isLatest = latest && latest.cycle > cycle && cycle > 0 && latest.result === told.result;
  const film = filmNumbered(weld, 'RT', told, cycle > 0) ?? (isLatest ? latest : latestResult(weld, 'RT', cycle));
  if (!film || (told.result && isOtherNumber(film, told)))
    return isExamined(told) ? withNew(weld, 'RT', told, cycle) : weld;
  const emptied = MEMBERS.flatMap((member) =>
    member !== 'result' && told[member] === '' ? [[member, undefined]] : [],
  );
  return changed(weld, { ndt: changedIn(weld.ndt, film.id, { ...filled(told), ...Object.fromEntries(emptied) }) });
}
