// A film is often entered before its day is, or with a wrong one. Once that is told it lies where it would, had the day come with it.
import { changed } from '#model/change.ts';
import { regionKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf, weldsOfTank } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import type { PlannedMark } from '../marks/plannedMark.ts';
import { orderedMarks } from '../marks/storedMarks.ts';
import { hasResult, isEarlier, isSince, weldsThere } from '../plan/markResults.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { isBeforeRow } from './filmAnswers.ts';
import { toLowerEnds } from './lowerEnds.ts';

/** The results whose days an edit has told or corrected, by their ids. */
export function redatedResults(
  welds: readonly WeldRecord[],
  before: ReadonlyMap<string, WeldRecord>,
): ReadonlyMap<string, NdtResult> {
  const redated = new Map<string, NdtResult>();
  for (const weld of welds) {
    const old = before.get(weld.id);
    if (!old || old.ndt === weld.ndt) continue;
    for (const one of weld.ndt)
      if (old.ndt.some(({ id, date }) => id === one.id && date !== one.date)) redated.set(one.id, one);
  }
  return redated;
}

export function withDaysTold(
  project: WeldLogProject,
  tank: TankDefinition,
  before: ReadonlyMap<string, WeldRecord>,
): TankDefinition {
  const redated = redatedResults(weldsOfTank(project, tank), before);
  if (!markEntries(tank).some(([, { taken }]) => redated.has(taken?.result ?? ''))) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const { marks } = tankRulesOf(project, tank).plan;
  const results = new Map(marks.map(({ key, result }) => [key, result]));
  const changes = marks.flatMap((mark): StateChange[] => {
    const { result } = mark;
    const { taken } = markEntry(tank, mark.key);
    if (!result || taken?.result !== result.id || isPlaceTold(tank, mark, result)) return [];
    const { rows } = taken;
    const reject = results.get(mark.parent ?? '');
    const isRedated = redated.has(result.id);
    const isOlder = reject && (isRedated || redated.has(reject.id)) && isEarlier(result, reject);
    const isAnswered = isAnswer(project, links, mark, result, rows);
    if (!isOlder && (!isRedated || isAnswered)) return [];
    // A request goes with its answer. What one asks for besides the plan is no part of that until it is taken.
    const isAsked = rows && !isAnswered && !orderedMarks(tank.seamData).has(mark.key);
    return [[mark.key, { taken: isAsked ? changed(taken, { result: '', cycle: 0 }) : undefined }]];
  });
  return setStates(tank, [...toLowerEnds(tank, layout, links, (id) => redated.has(id)), ...changes]);
}

/** Whether somebody has said which film it is, or others rest on it. */
function isPlaceTold(tank: TankDefinition, { key, filmId, again = [] }: PlannedMark, result: NdtResult): boolean {
  const { pos, resultId } = markEntry(tank, key);
  const isNamed = filmId !== undefined && regionKey(result.location) === regionKey(filmId);
  const isChosen = pos !== undefined || resultId === result.id || result.requestItemId !== undefined;
  const isRoot = markEntries(tank).some(([other, { taken }]) => taken && other.startsWith(`${key}:`));
  return isNamed || isChosen || isRoot || again.length > 0;
}

/** Whether the film can be what somebody has asked for there. */
function isAnswer(
  project: WeldLogProject,
  links: TankLinks,
  mark: PlannedMark,
  result: NdtResult,
  rows: readonly string[] = [],
): boolean {
  if (mark.source.answer !== result.id && !isSince(mark.source, result)) return false;
  const weld = weldsThere(links, mark).find((one) => hasResult(one, result.id));
  const asked = weld ? requestRowsOf(project, weld.id).filter(({ item }) => rows.includes(item.id)) : [];
  return !weld || asked.length === 0 || !asked.every((row) => isBeforeRow(weld, row, result));
}
