// A weld that is entered in the log under the code of a seam knows as much of its plates as one that is added on the map.
import { type Change, changed, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { tankById, tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { seamOfWeld } from '../links/linksOf.ts';
import { isSettled } from '../links/settledWelds.ts';
import { hasHeatsOf, seamLine, suggestHeats, weldTypeFor } from '../links/weldFromSeam.ts';
import type { LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { applyDefaults, DEFAULT_FIELDS, DEFAULT_KINDS, type DefaultField, defaultsFor } from './weldDefaults.ts';

/**
 * New welds, and those whose number was corrected, have the line, thickness, type, heats and defaults of the seam on which they
 * lie now. What a user has entered stays. The links of both projects are stored.
 */
export function completeEntered(project: WeldLogProject, before: WeldLogProject): WeldLogProject {
  if (project.welds === before.welds || tanksOf(project).length === 0) return project;
  const entered = new Set(
    project.welds.filter(
      (weld, at) =>
        weld !== before.welds[at] && !isSettled(weld) && weldsById(before).get(weld.id)?.weldNo !== weld.weldNo,
    ),
  );
  if (entered.size === 0) return project;
  const above = new Map<string | undefined, WeldRecord>(); // by tank
  const welds = edited(project.welds, (weld) => {
    if (!entered.has(weld)) above.set(weld.tankId, weld);
    const tank = entered.has(weld) ? tankOfWeld(project, weld) : undefined;
    if (!tank) return weld;
    const seam = seamOfWeld(project, tank, weld);
    const tankBefore = tankById(before, tank.id);
    const old = tankBefore && seamOfWeld(before, tankBefore, weld);
    if (old?.key === seam?.key) return weld;
    if (!seam) return old ? withoutHeats(weld, tank, old) : weld;
    const like = above.get(weld.tankId);
    const isOfKind = !like || seamOfWeld(project, tank, like)?.kind === seam.kind;
    const open = weldsById(before).has(weld.id) ? corrected(weld, tank, seam, old, isOfKind ? undefined : like) : weld;
    const known = changed(open, {
      ...suggestHeats(open, layoutOf(tank), seam),
      ...(open.line === '' && { line: seamLine(tank, seam) }),
      ...(open.thickness === null && { thickness: seam.thickness }),
      ...(open.weldType === '' && { weldType: weldTypeFor(seam) }),
    });
    return applyDefaults(known, defaultsFor(tank, seam.kind)).weld;
  });
  return changed(project, { welds });
}

/**
 * Without what it has from the seam that its number named before. Until it is welded, a default of other seams is such a
 * value too, and so is what the log has copied from a weld on another kind of seam.
 */
function corrected(
  weld: WeldRecord,
  tank: TankDefinition,
  seam: LayoutSeam,
  old?: LayoutSeam,
  copied?: WeldRecord,
): WeldRecord {
  const own = defaultsFor(tank, seam.kind);
  const others = DEFAULT_KINDS.map((kind) => defaultsFor(tank, kind));
  const isTaken = (field: DefaultField) =>
    others.some((one) => one[field] === weld[field]) || (field === 'wps' && copied?.wps === weld.wps);
  const taken = DEFAULT_FIELDS.filter((field) => weld.date === '' && own[field] && isTaken(field));
  const defaults = Object.fromEntries(taken.map((field) => [field, own[field]])) as Change<WeldRecord>;
  return changed(old ? withoutHeats(weld, tank, old) : weld, defaults);
}

const withoutHeats = (weld: WeldRecord, tank: TankDefinition, old: LayoutSeam): WeldRecord =>
  hasHeatsOf(weld, layoutOf(tank), old) ? changed(weld, { heat1: undefined, heat2: undefined }) : weld;
