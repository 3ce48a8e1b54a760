// Writes a row of a list into a weld, each value as if it was typed into its column of the log. Lists repeat what the log
// has known for long, and are brought in again and again: what a field says already is not written once more.
import { parseRepairState, parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import { NDT_METHODS, type NdtMethod, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, latestResult } from '#model/weldlog/status/weldStatus.ts';
import {
  asResults,
  isSecondFilm,
  isVerdict,
  REPAIRED,
  toldIn,
  VERDICTS,
  type Verdict,
  type WeldValues,
  withMethod,
  withSecondFilm,
} from './examinations.ts';
import { isExamined, upsertCycle, withExam } from './tellExam.ts';
import { joinStamps, splitStamps, WELDER_FIELDS_WL } from './welderStamps.ts';
import { REPAIR_FIELDS } from './weldFields.ts';
import { LINKS } from './weldLinks.ts';

const APART = new Set<string>([...VERDICTS, ...LINKS, 'repair', 'repairWps', ...NDT_METHODS]);
const PLAIN = COLUMNS.filter(({ key, set }) => set && !APART.has(key.split('.', 1)[0] ?? ''));

/** `fixed` are the fields by which the weld was found. */
export function applyValues(
  weld: WeldRecord,
  row: WeldValues,
  context: ColumnContext,
  fixed: readonly string[],
): WeldRecord {
  const values = withMethod(asResults(weld, row));
  const typed = (next: WeldRecord, key: string) => {
    const value = values[key];
    if (value === undefined || fixed.includes(key)) return next;
    const text = typeof value === 'object' ? value.list : String(value);
    return isSaid(next, key, text, context) ? next : (COLUMN_BY_KEY.get(key)?.set?.(next, text, context) ?? next);
  };
  const written = PLAIN.reduce((next, { key }) => typed(next, key), weld);
  const plain = values.welders === undefined ? withList(written, weld) : withRoles(written, values);

  const state = parseRepairState(String(values.repair ?? ''));
  const isSecond = isSecondFilm(weld, values);
  const isKnown = weld.repairs.length > 0 || Boolean(values['R1.welders']) || isExamined(toldIn(values, 'R1.RT'));
  const tellsFirst = isKnown && !isSecond && REPAIR_FIELDS.some(({ key }) => values[key]);
  const isRepaired = tellsFirst || REPAIRED.includes(state);
  const verdictOf = (result: Verdict | NdtMethod) => values[isVerdict(result) ? result : `${result}.result`];
  const results = [...VERDICTS, ...NDT_METHODS];

  const isRejectedBy = (method: NdtMethod) => latestResult(weld, method, currentCycle(weld))?.result === 'reject';
  /** Whether it tells of the time before the repair that the row tells of, too. */
  const isEarlier = (result: Verdict | NdtMethod) =>
    !isRepaired ||
    verdictOf(result) === 'reject' ||
    (!isVerdict(result) && ((state === 'done' && !isRejectedBy(result)) || (tellsFirst && result === 'RT')));
  const examined = (next: WeldRecord, result: Verdict | NdtMethod) => {
    if (!isVerdict(result))
      return tellsFirst && result === 'RT'
        ? upsertCycle(next, result, 0, toldIn(values, result))
        : withExam(next, result, toldIn(values, result));
    const isPast = isRepaired && verdictOf(result) === 'reject' && next.repairs.length > 0;
    return isPast ? next : typed(next, result);
  };

  const [earlier, later] = [results.filter(isEarlier), results.filter((result) => !isEarlier(result))];
  let next = earlier.reduce(examined, plain);
  // "None" says that nobody has repaired it yet, and takes back neither a reject nor a repair.
  if (isRepaired || (!results.some(verdictOf) && state !== 'none')) next = typed(next, 'repair');
  if (tellsFirst) next = withFirstRepair(next, values);
  next = later.reduce(examined, next);
  if (tellsFirst) next = upsertCycle(next, 'RT', 1, toldIn(values, 'R1.RT'));
  if (isSecond) next = withSecondFilm(next, toldIn(values, 'R1.RT'));
  return typed(next, 'repairWps');
}

function isSaid(weld: WeldRecord, key: string, text: string, context: ColumnContext): boolean {
  const said = String(COLUMN_BY_KEY.get(key)?.get(weld, context) ?? '');
  if (key === 'repair') {
    // What was repaired and accepted is repaired, and had to be.
    const told = parseRepairState(text);
    return told === 'required' ? weld.repairs.length > 0 : told === 'done' && parseRepairState(said) === 'ok';
  }
  if (WELDER_FIELDS_WL.includes(key)) return splitStamps(said).join('/') === text;
  if (!isVerdict(key)) return false;
  // An empty cell takes no examination away, and what was rejected may be repaired by now.
  const isPast = text === 'reject' && weld.repairs.length > 0 && hasRejected(weld, key);
  return text === '' || isPast || parseVerdict(said) === text;
}

const hasRejected = ({ ndt }: WeldRecord, verdict: Verdict): boolean =>
  ndt.some(({ method, result }) => result === 'reject' && (method === 'VT') === (verdict === 'vt'));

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

function withFirstRepair(weld: WeldRecord, values: WeldValues): WeldRecord {
  const { 'R1.RT.date': date, 'R1.welders': welders } = values;
  const repaired = weld.repairs.length > 0 ? weld : addRepair(weld, date ? { date: String(date) } : {});
  const first = repaired.repairs.find(({ cycle }) => cycle === 1);
  if (!first || welders === undefined || splitStamps(first.welders ?? '').join('/') === welders) return repaired;
  const { welders: _, ...rest } = first;
  const next = welders ? { ...rest, welders: String(welders) } : rest;
  return { ...repaired, repairs: repaired.repairs.map((repair) => (repair === first ? next : repair)) };
}
