// Writes a row of a list into a weld, each value as if it was typed into its column of the log. Lists repeat what the log
// has known for long, and are brought in again and again: what a field says already is not written once more.
import { changed, edited } from '#model/change.ts';
import { parseRepairState, parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { isExamined, isOutdated, upsertCycle, withExam, withOwnFilm } from '#model/weldlog/edits/toldFilm.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type NdtResult, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair, setResult } from '#model/weldlog/status/weldResults.ts';
import { cycleVerdict, isCutOut, openRejects, rejectKey } from '#model/weldlog/status/weldStatus.ts';
import { withHistory } from './cutOutWeld.ts';
import {
  asResults,
  isFilm,
  isSecondFilm,
  isVerdict,
  KIND,
  REPAIRED,
  repairsIn,
  tellsRepair,
  toldIn,
  VERDICTS,
  type Verdict,
  type WeldValues,
  withMethod,
  withSecondFilm,
} from './examinations.ts';
import { repairAcross, withoutFields } from './repairAcross.ts';
import { joinStamps, splitStamps, WELDER_FIELDS_WL } from './welderStamps.ts';
import { REPAIR_FIELDS } from './weldFields.ts';
import { LINKS } from './weldLinks.ts';

const APART = new Set<string>([...VERDICTS, ...LINKS, 'repair', 'repairWps', ...NDT_METHODS]);
const PLAIN = new Set(COLUMNS.flatMap(({ key, set }) => (set && !APART.has(key.split('.', 1)[0] ?? '') ? key : [])));

/** `fixed` are the fields by which the weld was found. With `before`, this row and those may tell of a film each. */
export function applyValues(
  weld: WeldRecord,
  row: WeldValues,
  context: ColumnContext,
  fixed: readonly string[],
  before?: readonly WeldValues[],
): WeldRecord {
  const told = withMethod(asResults(weld, row));
  const values = withoutFields(told, repairAcross(weld, told, context)?.fields);
  const knowsRepair = tellsRepair(weld, values);
  const typed = (next: WeldRecord, key: string) => {
    const value = values[key];
    if (value === undefined || fixed.includes(key)) return next;
    const text = typeof value === 'object' ? value.list : String(value);
    return isSaid(next, key, text, context, knowsRepair)
      ? next
      : (COLUMN_BY_KEY.get(key)?.set?.(next, text, context) ?? next);
  };
  const written = Object.keys(values).reduce((next, key) => (PLAIN.has(key) ? typed(next, key) : next), weld);
  const plain = values.welders === undefined ? withList(written, weld) : withRoles(written, values);
  if (isCutOut(weld)) return withHistory(plain, values);

  const state = parseRepairState(String(values.repair ?? ''));
  const isSecond = isSecondFilm(weld, values);
  const isKnown = weld.repairs.length > 0 || Boolean(values['R1.welders']) || isExamined(toldIn(values, 'R1.RT'));
  const tellsFirst = isKnown && !isSecond && REPAIR_FIELDS.some(({ key }) => values[key]);
  const isRepaired = tellsFirst || REPAIRED.includes(state);
  const verdictOf = (result: Verdict | NdtMethod) => values[isVerdict(result) ? result : `${result}.result`];
  const results = [...VERDICTS, ...NDT_METHODS];

  const repaired = state === 'done' ? typed(plain, 'repair') : plain;
  const rejects = repaired.ndt.filter((one) => repaired.repairs.at(-1)?.rejects?.includes(rejectKey(one)));
  /** Whether a method accepts what was repaired: nothing else had rejected it, and this is a later film. */
  const acceptsRepair = (method: NdtMethod) => {
    const { result, date, reportNo } = toldIn(values, method);
    const isRejected = openRejects(weld).length > 0;
    const isInDoubt =
      results.some((one) => verdictOf(one) === 'reject') ||
      (!isRejected && NDT_METHODS.some((one) => one !== method && verdictOf(one)));
    const isEarlierFilm = (one: NdtResult) =>
      !date || !one.date || one.date < date || (one.date === date && isOtherReport(one, reportNo));
    return (
      result === 'accept' &&
      !isInDoubt &&
      rejects.length > 0 &&
      rejects.every((one) => one.method === method && isEarlierFilm(one))
    );
  };

  /** Whether it tells of the time before the repair that the row tells of, too. */
  const isEarlier = (result: Verdict | NdtMethod) =>
    !isRepaired ||
    verdictOf(result) === 'reject' ||
    (!isVerdict(result) && ((state === 'done' && !acceptsRepair(result)) || (tellsFirst && result === 'RT')));
  const examined = (next: WeldRecord, result: Verdict | NdtMethod) => {
    if (!isVerdict(result)) {
      const told = toldIn(values, result);
      if (Object.keys(told).length === 0) return next;
      if (tellsFirst && result === 'RT') return upsertCycle(next, result, 0, told);
      if (!before || !isFilm(told)) return withExam(next, result, told);
      const isEqual = (one: WeldValues) =>
        JSON.stringify(toldIn(withMethod(asResults(weld, one)), result)) === JSON.stringify(told);
      return withOwnFilm(next, result, told, before.filter(isEqual).length + 1);
    }
    // Of a weld that VT has never looked at, nobody knows which VT is meant: the careful reading is the first.
    const isFirst = result === 'vt' && !knowsRepair && !next.ndt.some(({ method }) => method === 'VT');
    if (isFirst && values.vt) return setResult(next, 'VT', values.vt as 'accept', 0);
    const isReject = verdictOf(result) === 'reject';
    const isPast = isRepaired && isReject && next.repairs.length > 0;
    const isOfFilm = result === 'ndtResult' && isReject && NDT_METHODS.some((method) => verdictOf(method) === 'reject');
    return isPast || isOfFilm ? next : typed(next, result);
  };

  const [earlier, later] = [results.filter(isEarlier), results.filter((result) => !isEarlier(result))];
  let next = earlier.reduce(examined, plain);
  // "None" says that nobody has repaired it yet, and takes back neither a reject nor a repair.
  if (isRepaired || (!results.some(verdictOf) && state !== 'none')) next = typed(next, 'repair');
  if (tellsFirst) next = withFirstRepair(next, values, weld);
  next = later.reduce(examined, next);
  if (tellsFirst) next = upsertCycle(next, 'RT', 1, toldIn(values, 'R1.RT'));
  if (isSecond) next = withSecondFilm(next, toldIn(values, 'R1.RT'));
  return typed(next, 'repairWps');
}

const isOtherReport = (one: NdtResult, reportNo = ''): boolean => reportNo !== '' && !isSameNo(reportNo, one.reportNo);

/** Whether the log says it already, or the row says what was true before. */
function isSaid(weld: WeldRecord, key: string, text: string, context: ColumnContext, isRepaired: boolean): boolean {
  const said = () => String(COLUMN_BY_KEY.get(key)?.get(weld, context) ?? '');
  if (WELDER_FIELDS_WL.includes(key)) return splitStamps(said()).join('/') === text;
  if (key === 'repair') return isRepairKnown(weld, said(), text, isRepaired);
  if (!isVerdict(key)) return false;
  if (text === '') return true; // an empty cell takes no examination away
  if (weld.ndt.length === 0 && text !== 'pending') return false;
  const kind = KIND[key];
  if (cycleVerdict(weld, kind) === text) return true;
  // The tank says which films are due. A list that was saved earlier may wait for one that has been taken since.
  if (text === 'pending') return context.reqOf(weld) !== undefined || parseVerdict(said()) !== '';
  return text === 'reject' ? weld.repairs.length > 0 && hasRejected(weld, kind) : isOutdated(weld, kind, isRepaired);
}

/** That the last repair is in order by now is news of the first one, or where its film is told. */
function isRepairKnown({ repairs }: WeldRecord, said: string, text: string, isRepaired: boolean): boolean {
  const told = parseRepairState(text);
  if (repairs.length === 0 || (repairsIn(text) ?? 0) > repairs.length) return false;
  if (told === 'ok' && parseRepairState(said) === 'done') return !isRepaired && repairs.length > 1;
  return told === 'required' || told === 'done' || told === 'ok';
}

const hasRejected = ({ ndt }: WeldRecord, kind: 'vt' | 'ndt'): boolean =>
  ndt.some(({ method, result }) => result === 'reject' && (method === 'VT') === (kind === 'vt'));

const ROLES = ['welderRoot', 'welderFill', 'welderCap'] as const;

const listOf = (weld: WeldRecord): string => joinStamps(ROLES.flatMap((role) => splitStamps(weld[role] ?? '')));

/** A list with a column for each role names them all there: the log shows its one column first. */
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
  const named = Object.entries(roles).filter(
    ([key, stamps = '']) =>
      stamps && values[key] === undefined && splitStamps(weld[key as keyof typeof roles] ?? '').join('/') !== stamps,
  );
  return named.length > 0 ? { ...weld, ...Object.fromEntries(named) } : weld;
}

/** It was for the rejects that the row tells of beside it. */
function withFirstRepair(weld: WeldRecord, values: WeldValues, before: WeldRecord): WeldRecord {
  const welders = values['R1.welders'];
  const repaired = weld.repairs.length > 0 ? weld : addRepair(weld);
  const first = repaired.repairs.find(({ cycle }) => cycle === 1);
  if (!first) return repaired;
  const known = new Set(before.ndt.flatMap(({ id, result }) => (result === 'reject' ? id : [])));
  const told = repaired.ndt.filter(({ id, cycle, result }) => cycle === 0 && result === 'reject' && !known.has(id));
  const rejects = first.rejects && [...new Set([...first.rejects, ...told.map(rejectKey)])];
  const isKnown = welders === undefined || splitStamps(first.welders ?? '').join('/') === welders;
  const next = changed(first, {
    ...(!isKnown && { welders: String(welders) || undefined }),
    ...(rejects && rejects.length > (first.rejects ?? []).length && { rejects }),
  });
  return changed(repaired, { repairs: edited(repaired.repairs, (repair) => (repair === first ? next : repair)) });
}
