// Writes a row of a list into a weld. Most cells are written as if somebody typed them into the log. Examinations and repairs
// are merged into the history of the weld: the same list comes again and again, while others go on working in the log.
import { changed, edited } from '#model/change.ts';
import { parseMethods } from '#model/weldlog/columns/cellParsers.ts';
import { COLUMN_BY_KEY, COLUMNS } from '#model/weldlog/columns/columns.ts';
import type { ColumnContext } from '#model/weldlog/columns/weldColumn.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { type BasicRepairState, basicRepairState, REPAIR_LABEL } from '#model/weldlog/status/basicLog.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { isCutOut, weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { examsIn, isMade, mayBe, type RowExam, repairStateIn, type WeldValues, withExam } from './films.ts';
import { joinStamps, splitStamps, WELDER_FIELDS_WL } from './welderStamps.ts';
import { LINKS } from './weldLinks.ts';

/** Examinations ("RT.result") and repairs are merged. Links to other welds are made when all rows have come. */
const NOT_TYPED: readonly string[] = [...LINKS, 'repair', 'repairWps'];
const TYPED = COLUMNS.filter(({ key, set }) => set && !key.includes('.') && !NOT_TYPED.includes(key));

const typeInto = (weld: WeldRecord, key: string, text: string, context: ColumnContext): WeldRecord =>
  COLUMN_BY_KEY.get(key)?.set?.(weld, text, context) ?? weld;

/** `fixed` are the fields by which the weld was found. */
export function applyValues(
  weld: WeldRecord,
  values: WeldValues,
  context: ColumnContext,
  fixed: readonly string[],
): WeldRecord {
  const cells = { ...rolesIn(values), ...values };
  let next = weld;
  for (const { key } of TYPED) if (!fixed.includes(key)) next = withCell(next, key, cells, context);
  if (values.welders === undefined) next = withWeldersOfRoles(next, weld);
  next = withHistory(next, values, context);
  return withCell(next, 'repairWps', values, context); // of the last repair, which may have come with this row
}

function withCell(weld: WeldRecord, key: string, values: WeldValues, context: ColumnContext): WeldRecord {
  const value = values[key];
  if (value === undefined) return weld;
  const text = typeof value === 'object' ? value.list : String(value);
  // A verdict is merged. Only an empty cell is typed: it takes the verdict away, unless the weld was repaired.
  if ((key === 'vt' || key === 'ndtResult') && (text || weld.repairs.length > 0)) return weld;
  // The same stamps stay as somebody has written them.
  if (WELDER_FIELDS_WL.includes(key) && text === splitStamps(weld[key as 'welders'] ?? '').join('/')) return weld;
  // Beside a result stands what was examined: whatever else the weld has to pass stays. "VT" alone asks for nothing.
  const isAdded = key === 'ndtRequired' && text && (values.ndtResult || parseMethods(text).length === 0);
  return typeInto(weld, key, isAdded ? [...weld.ndtRequired, text].join('+') : text, context);
}

/**
 * A row can tell of a repair, and of examinations before and after it. They are entered in this order, because an examination
 * without a cycle of its own belongs to the last repair that the log knows by then.
 */
function withHistory(weld: WeldRecord, values: WeldValues, context: ColumnContext): WeldRecord {
  const state = repairStateIn(values);
  const exams = examsIn(weld, values, state, context);
  const [before, after] = aroundRepair(weld, exams, state);
  const withState = (one: WeldRecord) =>
    state && state !== basicRepairState(one) ? typeInto(one, 'repair', REPAIR_LABEL[state].tr, context) : one;
  const isRepaired = isMade(state);
  const hasRepairFilm = exams.some(({ method, cycle }) => method === 'RT' && cycle === 1);
  const isNew = weld.repairs.length === 0; // the log has heard of no repair yet

  let next = weld;
  // Where nobody has said what the weld has to pass, its first repair and its first verdict are about what has examined it.
  const isFirst = isRepaired ? isNew : values.ndtResult && weld.ndt.every(({ method }) => method === 'VT');
  if (weld.ndtRequired.length === 0 && isFirst)
    next = typeInto(next, 'ndtRequired', exams.map(({ method }) => method).join('+'), context);
  if (isNew && (hasRepairFilm || (isRepaired && context.statusOf(weld) !== 'repairRequired')))
    next = withFilmsAfter(next, after);
  next = before.reduce(withExam, next);

  // Where the row tells no reject, "repair required" stands for one. What was rejected since is accepted by one more repair.
  const isRejected = state === 'required' && before.every(({ result }) => result !== 'reject');
  const isAgain = state === 'ok' && weldStatus(next) === 'repairRequired';
  if (!hasRepairFilm && (isNew ? isRepaired || isRejected : isAgain)) next = withState(next);
  if (hasRepairFilm || values['R1.welders']) next = withFirstRepair(next, values);

  next = after.reduce(withExam, next);
  // "Repaired" and "repair required" may be older than what the log knows.
  if ((state === 'ok' || state === 'cutOut') && !isCutOut(weld)) next = withState(next);
  if (!isNew || next.repairs.length === 0) return next;
  return { ...next, ndt: next.ndt.toSorted((one, other) => one.cycle - other.cycle) };
}

/** The examinations of a row before its repair, and those after it. */
function aroundRepair({ ndt }: WeldRecord, exams: readonly RowExam[], state?: BasicRepairState) {
  const isVtReject = ({ method, result }: RowExam) => method === 'VT' && result === 'reject';
  const isAfter = ({ method, result, cycle }: RowExam) => {
    if (cycle !== undefined) return cycle > 0;
    // VT has mostly accepted the weld before a film rejected it.
    if (method === 'VT') return result === 'accept' && state !== 'required' && [...ndt, ...exams].some(isVtReject);
    // Beside a repair that was made, a film without a verdict is still to be read.
    return result === 'accept' || (result !== 'reject' && isMade(state));
  };
  return [exams.filter((exam) => !isAfter(exam)), exams.filter(isAfter)] as const;
}

/** The log may know films from after its first repair already: those that the row tells or else all that were accepted. */
function withFilmsAfter(weld: WeldRecord, after: readonly RowExam[]): WeldRecord {
  const isAfter = (film: NdtResult) =>
    film.method !== 'VT' &&
    (after.length === 0 ? film.result === 'accept' : after.some((exam) => exam.result && mayBe(film, exam)));
  return changed(weld, { ndt: edited(weld.ndt, (film) => (isAfter(film) ? { ...film, cycle: 1 } : film)) });
}

function withFirstRepair(weld: WeldRecord, values: WeldValues): WeldRecord {
  const { 'R1.RT.date': date, 'R1.welders': welders } = values;
  const repaired = weld.repairs.length > 0 ? weld : addRepair(weld, date ? { date: String(date) } : {});
  const change = welders === undefined ? {} : { welders: String(welders) || undefined };
  const repairs = edited(repaired.repairs, (repair) => (repair.cycle === 1 ? changed(repair, change) : repair));
  return changed(repaired, { repairs });
}

/** "Root: K1 Cap: K2" in the column for all welders fills the columns of the roles too. */
const rolesIn = ({ welders }: WeldValues): WeldValues =>
  typeof welders === 'object' ? { welderRoot: welders.root, welderFill: welders.fill, welderCap: welders.cap } : {};

/** `welders` names all of them: it follows the columns of the roles, unless somebody has named others there. */
function withWeldersOfRoles(weld: WeldRecord, before: WeldRecord): WeldRecord {
  const roles = ['welderRoot', 'welderFill', 'welderCap'] as const;
  const inRoles = (one: WeldRecord) => joinStamps(roles.flatMap((role) => splitStamps(one[role] ?? '')));
  const isOwn = weld.welders && joinStamps(splitStamps(weld.welders)) !== inRoles(before);
  return isOwn || roles.every((role) => weld[role] === before[role]) ? weld : { ...weld, welders: inRoles(weld) };
}
