// What people have decided about films and marks holds for the welds that lay there.
import { changed } from '#model/change.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankById } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { hasWork } from '../links/weldWork.ts';
import { rootKey } from '../marks/extraKeys.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import { posOf } from '../plan/markPlaces.ts';
import { isFromBefore, weldsThere } from '../plan/markResults.ts';
import { ASIDE } from '../plan/takenFilms.ts';
import { tankRulesOf } from '../plan/tankRules.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import { markAt, movesOf } from './filmMoves.ts';

/**
 * What people have decided about a film says nothing of the next one there: what lies beside it is dismissed for it alone, it was
 * chosen for the weld that it has shown, and what was dismissed for one weld is asked of the next. Done before the films move, by
 * those who may decide.
 */
export function withDecisionsMoved(
  project: WeldLogProject,
  tank: TankDefinition,
  before: WeldLogProject,
): TankDefinition {
  if (!tank.markState) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const changes: StateChange[] = [];
  for (const [key, { to }] of movesOf(tank, layout, links, project.welds)) {
    if (to === key) continue;
    const { taken: film, resultId } = markEntry(tank, key);
    if (resultId === film?.result) changes.push([key, { resultId: undefined }]);
    for (const [beside, { taken, dismissed }] of markEntries(tank)) {
      if (taken || !dismissed || !beside.startsWith(`${key}:`) || rootKey(beside) !== rootKey(key)) continue;
      changes.push([beside, { dismissed: undefined }], [to + beside.slice(key.length), { dismissed }]);
    }
  }
  for (const [key, { taken, resultId }] of markEntries(tank)) {
    const mark = taken?.junction && taken.result === resultId ? markAt(tank, layout, key, taken) : undefined;
    if (taken && mark && isFromBefore(links, mark, taken)) changes.push([key, { resultId: undefined }]);
  }
  return setStates(tank, [
    ...changes,
    ...dismissalsMoved(tank, links, before),
    ...sharesDismissed(project, tank, before),
  ]);
}

const idsOf = (welds: readonly (WeldRecord | undefined)[]) => welds.map((weld) => weld?.id ?? '');

/** What was dismissed stays so where it lies, although films that are a share of all seams of a thickness get other keys with that. */
function sharesDismissed(project: WeldLogProject, tank: TankDefinition, before: WeldLogProject): StateChange[] {
  const old = tankById(before, tank.id);
  if (!old || old.courses === tank.courses || old.courses.length !== tank.courses.length) return [];
  const { marks } = tankRulesOf(project, tank).plan;
  const [gone, given]: [StateChange[], StateChange[]] = [[], []];
  for (const mark of tankRulesOf(before, old).plan.marks) {
    const { key, seam, role, askedOn, proposed = mark } = mark;
    const { dismissed, taken } = markEntry(tank, key);
    const same = marks.find((one) => one.key === key);
    if (!dismissed || taken || !askedOn || same?.seam === seam) continue;
    const next = marks.find((one) => one.seam === seam && one.role === role && posOf(one) === posOf(proposed));
    if (next) given.push([next.key, { dismissed }]);
    if (next || same) gone.push([key, { dismissed: undefined }]);
  }
  return [...gone, ...given];
}

/** Once the welds are those of before, what was dismissed for them counts again. */
function dismissalsMoved(tank: TankDefinition, links: TankLinks, before: WeldLogProject) {
  const old = tankById(before, tank.id);
  if (!old || old.seamData === tank.seamData || old.courses !== tank.courses) return [];
  return tankRulesOf(before, old).plan.marks.flatMap((mark): StateChange[] => {
    const aside = mark.key + ASIDE;
    const [{ dismissed }, { dismissed: former }] = [markEntry(tank, mark.key), markEntry(tank, aside)];
    if (!dismissed && !former) return [];
    const [was, now] = [weldsThere(linksOf(before, old), mark), weldsThere(links, mark)];
    const isFormer = former?.welds && deepEqual(former.welds, idsOf(now));
    const isOfOther = dismissed && was.some((weld, at) => hasWork(weld) && now[at] && now[at].id !== weld.id);
    if (!isFormer && !isOfOther) return [];
    return [
      [mark.key, { dismissed: isFormer ? changed(former, { welds: undefined }) : undefined }],
      [aside, { dismissed: isOfOther ? { ...dismissed, welds: idsOf(was) } : undefined }],
    ];
  });
}
