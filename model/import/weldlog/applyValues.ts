// Writes a row of a list into a weld. Lists are brought in again and again, while others work in the log: what the row tells of
// examinations and of a repair is merged into the history of the weld. All else is written as if it was typed into its column.
import { changed } from '#model/change.ts';
import { parseMethods } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import type { NdtMethod, NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { REPAIR_LABEL } from '#model/weldlog/status/basicLog.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { isCutOut } from '#model/weldlog/status/weldStatus.ts';
import { examsIn, isSame, repairStateIn, type Told, type WeldValues, withExam } from './films.ts';
import { joinStamps, splitStamps, WELDER_FIELDS_WL } from './welderStamps.ts';
import { LINKS } from './weldLinks.ts';

const APART = new Set<string>([...LINKS, 'repair', 'repairWps']);
const PLAIN = COLUMNS.filter(({ key, set }) => set && !key.includes('.') && !APART.has(key));

const typeInto = (weld: WeldRecord, key: string, text: string, context: ColumnContext): WeldRecord =>
  COLUMN_BY_KEY.get(key)?.set?.(weld, text, context) ?? weld;

/** `fixed` are the fields by which the weld was found. */
export function applyValues(
  weld: WeldRecord,
  values: WeldValues,
  context: ColumnContext,
  fixed: readonly string[],
): WeldRecord {
  const typed = (next: WeldRecord, key: string) => {
    const value = values[key];
    if (value === undefined || fixed.includes(key)) return next;
    const text = typeof value === 'object' ? value.list : String(value);
    // A verdict is merged. An empty cell takes it away, as long as nobody has repaired the weld.
    if ((key === 'vt' || key === 'ndtResult') && (text || weld.repairs.length > 0)) return next;
    if (WELDER_FIELDS_WL.includes(key) && text === splitStamps(weld[key as 'welders'] ?? '').join('/')) return next;
    // Beside a result a method says what was examined: whatever else the weld has to pass stays.
    const isExamined = key === 'ndtRequired' && text && (values.ndtResult || parseMethods(text).length === 0);
    return typeInto(next, key, isExamined ? [...next.ndtRequired, text].join('+') : text, context);
  };
  const plain = PLAIN.reduce((next, { key }) => typed(next, key), weld);
  const next = values.welders === undefined ? withList(plain, weld) : withRoles(plain, values);
  return typed(withHistory(next, values, context), 'repairWps');
}

/**
 * A row tells a small history: what has rejected the weld, a repair, and what has accepted it since. In this order it is merged
 * into the history that the log knows.
 */
function withHistory(weld: WeldRecord, values: WeldValues, context: ColumnContext): WeldRecord {
  const exams = examsIn(weld, values, context);
  const rejected = [...weld.ndt, ...exams].flatMap(({ method, result }) => (result === 'reject' ? method : []));
  const isAfter = ({ method, result, cycle }: Told) =>
    cycle === undefined ? result === 'accept' && (method !== 'VT' || rejected.includes('VT')) : cycle > 0;
  const before = exams.filter((told) => !isAfter(told));
  const after = exams.filter(isAfter);
  const hasFilm = after.some(({ method, cycle }) => method === 'RT' && cycle); // in the columns of the first repair

  const state = repairStateIn(values);
  const withState = (one: WeldRecord) => (state ? typeInto(one, 'repair', REPAIR_LABEL[state].tr, context) : one);
  const isRepaired = state === 'done' || state === 'ok';
  const isFirst = weld.repairs.length === 0;
  const later = isFirst && (isRepaired || hasFilm) ? laterFilms(weld, rejected, after) : [];

  let next = later.length > 0 ? { ...weld, ndt: weld.ndt.filter((film) => !later.includes(film)) } : weld;
  // Where nobody has said what the weld has to pass, that is what has examined it.
  if (weld.ndtRequired.length === 0 && (isRepaired || values.ndtResult))
    next = typeInto(next, 'ndtRequired', exams.map(({ method }) => method).join('+'), context);
  next = before.reduce(withExam, next);
  const isNews = state === 'required' ? before.every(({ result }) => result !== 'reject') : isRepaired;
  if (isFirst && isNews && !hasFilm) next = withState(next);
  if (hasFilm || values['R1.welders']) next = withFirstRepair(next, values);
  next = [...later.map((film) => ({ ...film, cycle: 1 })), ...after].reduce(withExam, next);
  return (state === 'ok' || state === 'cutOut') && !isCutOut(weld) ? withState(next) : next;
}

/** Where the log hears of a repair only now, it may know films that were taken after it. */
function laterFilms({ ndt }: WeldRecord, rejected: readonly NdtMethod[], after: readonly Told[]): readonly NdtResult[] {
  const films = ndt.filter(({ method }) => method !== 'VT' && (rejected.length === 0 || rejected.includes(method)));
  return films.filter((film) =>
    after.length > 0 ? after.some((told) => isSame(film, told)) : film.result === 'accept',
  );
}

const ROLES = ['welderRoot', 'welderFill', 'welderCap'] as const;

const listOf = (weld: WeldRecord): string => joinStamps(ROLES.flatMap((role) => splitStamps(weld[role] ?? '')));

/** A list with a column for each role names all welders there: the log shows its one column first. */
function withList(weld: WeldRecord, before: WeldRecord): WeldRecord {
  const known = joinStamps(splitStamps(weld.welders));
  const isOwn = known !== '' && known !== listOf(before); // says more or less than the roles did
  return isOwn || ROLES.every((role) => weld[role] === before[role]) ? weld : { ...weld, welders: listOf(weld) };
}

/** Who has welded what, where the row has no column for it. */
function withRoles(weld: WeldRecord, values: WeldValues): WeldRecord {
  const { welders } = values;
  if (typeof welders !== 'object') return weld;
  const roles = { welderRoot: welders.root, welderFill: welders.fill, welderCap: welders.cap };
  const named = Object.entries(roles).filter(([key, stamps]) => stamps && values[key] === undefined);
  return changed(weld, Object.fromEntries(named));
}

function withFirstRepair(weld: WeldRecord, values: WeldValues): WeldRecord {
  const { 'R1.RT.date': date, 'R1.welders': welders } = values;
  const repaired = weld.repairs.length > 0 ? weld : addRepair(weld, date ? { date: String(date) } : {});
  if (welders === undefined) return repaired;
  const repairs = repaired.repairs.map((repair) =>
    repair.cycle === 1 ? changed(repair, { welders: welders ? String(welders) : undefined }) : repair,
  );
  return { ...repaired, repairs };
}
