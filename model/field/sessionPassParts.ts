// The passes of a test weld, drawn into the groove of its joint.
import { type Change, changed } from '#model/change.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { plainObjects } from '#model/drawing/objectList.ts';
import { type PassPart, passSideOf } from '#model/drawing/objects.ts';
import { buildSidePasses, type SidePassPlan, sideIn, viewPasses } from '#model/edit/sidePasses.ts';
import { findGrooveSides } from '#model/passes/grooveSides.ts';
import { passLayerIndex } from '#model/passes/grouping.ts';
import { passSide, type Side } from './fieldPass.ts';
import type { FieldSession } from './fieldSession.ts';
import { hasSideB, sideGrouping } from './passPlan.ts';
import { sessionLayers } from './sessionWpsRows.ts';

/** Draw them only on a side that has none, anew in place of the old ones, or not at all. */
export type CreatePasses = 'ifMissing' | 'regenerate' | 'never';

/** "filled": passes lie there that somebody has drawn by hand. */
type DrawnStatus = 'skipped' | 'created' | 'noRegion' | 'fewer' | 'filled' | 'unchanged';
export interface DrawnPasses {
  status: DrawnStatus;
  created: number;
  removed: number;
  /** In view 2, before. */
  existing: number;
  needed: number;
}
export interface DrawnSides extends DrawnPasses {
  /** The sides on which the test has passes. */
  sides: Partial<Record<Side, DrawnPasses>>;
}

const SIDES = ['A', 'B'] as const;

/** Changes the drawing. `wanted`: the sides to draw anew, all of them unless given. */
export function buildSideGeometry(
  doc: DrawingDocument,
  session: FieldSession,
  mode: CreatePasses,
  wanted: readonly Side[] = SIDES,
): DrawnSides {
  const { passes, plan } = session;
  const drawn = viewPasses(doc);
  const total = { existing: drawn.length, needed: plan.passCount || passes.length || 1 };
  if (mode === 'never') return { status: 'skipped', created: 0, removed: 0, ...total, sides: {} };

  const isMarked = (side: Side) => drawn.some((pass) => passSideOf(pass) === side);
  const planned = SIDES.filter((side) => passes.some((pass) => passSide(pass) === side));
  const grooves = drawn.length === 0 || planned.every(isMarked) ? {} : findGrooveSides(doc);

  const sides: DrawnSides['sides'] = {};
  const plans: Partial<Record<Side, SidePassPlan>> = {};
  for (const side of planned) {
    const numbers = passes.filter((pass) => passSide(pass) === side).map(({ number }) => number);
    const existing = drawn.filter((pass) => sideIn(grooves, pass) === side).length;
    const needed = numbers.length;
    const isDrawn = mode === 'regenerate' ? wanted.includes(side) : existing === 0;
    if (isDrawn) plans[side] = { numbers, grouping: sideGrouping(plan, side) };
    const kept = !isMarked(side) ? 'filled' : existing < needed ? 'fewer' : 'unchanged';
    const status = mode === 'regenerate' ? 'skipped' : kept;
    sides[side] = { status, created: 0, removed: 0, existing, needed };
  }

  const replaced = mode === 'regenerate' ? SIDES.filter((side) => plans[side]) : [];
  const built = buildSidePasses(doc, plans, replaced);
  for (const side of SIDES) {
    const [outcome, result] = [sides[side], built.sides[side]];
    if (!outcome || !result) continue;
    const { created, removed, noRegion } = result;
    sides[side] = { ...outcome, status: noRegion ? 'noRegion' : 'created', created, removed };
  }
  const found = Object.values(sides).map(({ status }) => status);
  const status = (['created', 'noRegion', 'fewer', 'filled'] as const).find((one) => found.includes(one));
  const { created, removed } = built;
  return { status: status ?? (found.length > 0 ? 'unchanged' : 'skipped'), created, removed, ...total, sides };
}

/** The drawing's passes, in all views, take side and layer from the plan of the test. */
export function placePasses(doc: DrawingDocument, session: FieldSession): void {
  const { passes, plan } = session;
  const layers = sessionLayers(session);
  const sides = new Map(passes.map((pass) => [pass.number, passSide(pass)]));
  const isSided = hasSideB(session);

  function placeOf({ number }: PassPart): Change<PassPart> {
    if (!isSided) return plan.grouping.length > 0 ? { layer: passLayerIndex(plan.grouping, number) } : {};
    const side = sides.get(number);
    if (!side) return {};
    const layer = sideGrouping(plan, side).length > 0 ? { layer: layers.get(number) } : {};
    return { side: side === 'B' ? side : undefined, ...layer };
  }
  for (const [at, object] of plainObjects(doc).entries()) {
    const placed = object.type === 'pass' ? changed(object, placeOf(object)) : object;
    if (placed !== object) doc.objects[at] = placed;
  }
}
