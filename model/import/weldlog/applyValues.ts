// Writes a row of a list into a weld, each value as if it was typed into its column of the log. Lists are brought in again and
// again, while others work in the log: what an old row says takes back nothing that the log has learned since.
import { changed, changedIn } from '#model/change.ts';
import { parseMethods, parseRepairState, parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import type { NdtMethod, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { BasicRepairState } from '#model/weldlog/status/basicLog.ts';
import { addRepair, setResult } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, cycleVerdict, isCutOut, isReported, latestResult } from '#model/weldlog/status/weldStatus.ts';
import {
  isExamined,
  isOtherNumber,
  METHODS,
  toldIn,
  type WeldValues,
  withCycle,
  withFilm,
  withFilmOfRepair,
} from './films.ts';
import { joinStamps, splitStamps, WELDER_FIELDS_WL } from './welderStamps.ts';
import { LINKS } from './weldLinks.ts';

const REPAIRED: readonly (BasicRepairState | undefined)[] = ['done', 'ok', 'cutOut'];
const APART = new Set<string>([...LINKS, 'repair', 'repairWps']);
const PLAIN = COLUMNS.filter(({ key, set }) => set && !key.includes('.') && !APART.has(key));

/** `fixed` are the fields by which the weld was found. */
export function applyValues(
  weld: WeldRecord,
  row: WeldValues,
  context: ColumnContext,
  fixed: readonly string[],
): WeldRecord {
  const values = withFilmVerdict(weld, withRepairVerdict(row));
  const typed = (next: WeldRecord, key: string) => {
    const value = values[key];
    if (value === undefined || fixed.includes(key)) return next;
    const text = typeof value === 'object' ? value.list : String(value);
    if (isShown(next, key, text, context) || isPast(next, key, values)) return next;
    if (key === 'ndtRequired' && text && (row.ndtResult || parseMethods(text).length === 0))
      return withMethods(next, text, context);
    if (key === 'ndtResult' && values.ndtRequired) return withResult(next, String(values.ndtRequired), text);
    return COLUMN_BY_KEY.get(key)?.set?.(next, text, context) ?? next;
  };
  // What was accepted beside a new repair was examined after it. VT may have accepted the weld before its film rejected it.
  const state = parseRepairState(String(values.repair ?? ''));
  const isMended = weld.repairs.length === 0 && (state === 'done' || state === 'ok');
  const accepted = cycleVerdict(weld, 'vt') === 'reject' ? ['vt', 'ndtResult'] : ['ndtResult'];
  const later = accepted.filter((key) => isMended && values[key] === 'accept');
  let next = PLAIN.reduce((one, { key }) => (later.includes(key) ? one : typed(one, key)), weld);
  next = values.welders === undefined ? withList(next, weld) : withRoles(next, values);

  const repaired = toldIn(values, 'R1.RT');
  const tellsRepair = Boolean(values['R1.welders']) || isExamined(repaired);
  const methods = METHODS.filter((method) => method !== 'RT' || !tellsRepair);
  // A film that has rejected a repaired weld was taken before the repair.
  const isReject = (method: NdtMethod) => values[`${method}.result`] === 'reject';
  const filmed = (one: WeldRecord, method: NdtMethod) => withFilm(one, method, toldIn(values, method));
  next = methods.filter(isReject).reduce(filmed, next);
  if (values.repair) {
    const examined = withExamined(next, values);
    const known = tellsRepair ? examined : withFilmAfter(examined, values);
    const mended = typed(known, 'repair');
    next = mended === known ? next : mended;
    next = later.reduce(typed, next);
    if (later.includes('ndtResult')) next = withResult(next, String(values.ndtRequired ?? ''), 'accept');
  }
  next = methods.filter((method) => !isReject(method)).reduce(filmed, next);
  if (tellsRepair) {
    const first = toldIn(values, 'RT');
    next = withCycle(withFilmOfRepair(next, first, repaired), 0, first);
    next = withCycle(withFirstRepair(next, values), 1, repaired);
  }
  next = typed(next, 'repairWps');
  if (next.repairs.length === weld.repairs.length) return next;
  return { ...next, ndt: next.ndt.toSorted((one, other) => one.cycle - other.cycle) };
}

const verdictsIn = (values: WeldValues) =>
  [values.ndtResult, ...METHODS.map((method) => values[`${method}.result`])].filter(Boolean);

/** "R1" beside an accepted film: that is what came of the repair. */
function withRepairVerdict(values: WeldValues): WeldValues {
  if (!/^\s*r\d\s*$/i.test(String(values.repair ?? ''))) return values;
  const verdicts = verdictsIn(values);
  const isMended = verdicts.length > 0 && verdicts.every((verdict) => verdict === 'accept');
  return isMended ? { ...values, repair: 'Repair OK' } : values;
}

/** Where nobody has said what a weld needs, a repair is about what has examined it. */
const withExamined = (weld: WeldRecord, values: WeldValues): WeldRecord => {
  const examined = METHODS.filter((method) => values[`${method}.result`]);
  return weld.ndtRequired.length > 0 || examined.length === 0 ? weld : { ...weld, ndtRequired: examined };
};

/** Where the log hears of a repair only now, the film that it knows to have accepted the weld was taken after that. */
function withFilmAfter(weld: WeldRecord, values: WeldValues): WeldRecord {
  const [method = 'RT'] = weld.ndtRequired;
  const film = weld.ndt.findLast((one) => one.method === method);
  const state = parseRepairState(String(values.repair));
  if (weld.repairs.length > 0 || (state !== 'done' && state !== 'ok')) return weld;
  // Another method may have rejected the weld. Where the row names another film, the verdict of this one was typed over.
  if (!film || cycleVerdict(weld, 'ndt') === 'reject' || isOtherNumber(film, toldIn(values, method))) return weld;
  return film.result === 'accept' && isReported(film)
    ? { ...weld, ndt: changedIn(weld.ndt, film.id, { cycle: 1 }) }
    : weld;
}

/** The one verdict of a row is that of the film whose report it names. */
function withFilmVerdict(weld: WeldRecord, values: WeldValues): WeldValues {
  if (!values.ndtResult) return values;
  const { ndtResult, ndtRequired, ...others } = values;
  const [method, more] = METHODS.filter((one) => isExamined(toldIn(values, one)));
  if (!method || more) return values;
  const named = parseMethods(String(ndtRequired ?? ''));
  const examined = named.length > 0 ? named : weld.ndtRequired;
  if (examined.some((one) => one !== method)) return values;
  return {
    ...others,
    ...(ndtRequired && { ndtRequired }),
    [`${method}.result`]: values[`${method}.result`] || ndtResult,
  };
}

/** What the log shows already is not written once more: no "pending" is an examination of its own, or takes a verdict back. */
function isShown(weld: WeldRecord, key: string, text: string, context: ColumnContext): boolean {
  const shown = String(COLUMN_BY_KEY.get(key)?.get(weld, context) ?? '');
  if (key === 'repair') return parseRepairState(shown) === parseRepairState(text);
  if (WELDER_FIELDS_WL.includes(key)) return splitStamps(shown).join('/') === text;
  if (key !== 'vt' && key !== 'ndtResult') return false;
  const verdict = parseVerdict(shown);
  return verdict === text || (verdict !== '' && text === 'pending');
}

/**
 * Lists are brought in again and again. "None" says that nobody has repaired the weld yet, and takes neither a reject nor a repair
 * back; what is repaired by now had to be; and the reject beside a repair is the one for which that was made. A row with the
 * verdicts of before a repair tells of then.
 */
function isPast(weld: WeldRecord, key: string, values: WeldValues): boolean {
  const state = parseRepairState(String(values.repair ?? ''));
  const isRepaired = weld.repairs.length > 0;
  if (key === 'vt' || key === 'ndtResult')
    return (isRepaired && values[key] === 'reject' && REPAIRED.includes(state)) || isOfBefore(weld, values);
  if (key !== 'repair') return false;
  if (isCutOut(weld)) return true;
  // The film tells of that repair.
  if (isRepaired && state !== 'cutOut' && isExamined(toldIn(values, 'R1.RT'))) return true;
  if (state === 'required') return isRepaired || [values.vt, ...verdictsIn(values)].includes('reject');
  return state === 'none' || (state === 'done' && isRepaired);
}

function isOfBefore(weld: WeldRecord, values: WeldValues): boolean {
  if (weld.repairs.length === 0) return false;
  const verdictsOf = (cycle: number): Readonly<Record<string, string | undefined>> => ({
    vt: cycleVerdict(weld, 'vt', cycle),
    ndtResult: cycleVerdict(weld, 'ndt', cycle),
    ...Object.fromEntries(METHODS.map((method) => [`${method}.result`, latestResult(weld, method, cycle)?.result])),
  });
  const now = Object.entries(verdictsOf(currentCycle(weld)));
  return weld.repairs.some((_, cycle) => {
    const before = verdictsOf(cycle);
    return now.every(([key, verdict]) => !values[key] || values[key] === verdict || values[key] === before[key]);
  });
}

/** Beside a result a method says what was examined: whatever else the weld has to pass stays. */
function withMethods(weld: WeldRecord, text: string, context: ColumnContext): WeldRecord {
  const methods = new Set([...weld.ndtRequired, ...parseMethods(text)]);
  return COLUMN_BY_KEY.get('ndtRequired')?.set?.(weld, [...methods].join('+'), context) ?? weld;
}

/** A reject is the first method's. */
function withResult(weld: WeldRecord, examined: string, text: string): WeldRecord {
  const verdict = parseVerdict(text);
  const named = parseMethods(examined);
  const methods = named.length === 0 && /\bvt\b/i.test(examined) ? (['VT'] as const) : named;
  const judged = verdict === 'reject' ? methods.slice(0, 1) : methods;
  return judged.reduce((next, method) => setResult(next, method, verdict), weld);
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
