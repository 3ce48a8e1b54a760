// The passes of a drawing that the program itself makes.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { makePass, type PassPart, visibleOnlyIn } from '#model/drawing/objects.ts';
import { buildSidePasses, type SidePassPlan } from '#model/edit/sidePasses.ts';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { polygonToPass } from '#model/passes/contour.ts';
import { type BuildDirection, generatePasses } from '#model/passes/generatePasses.ts';

export const sum = (numbers: readonly number[]): number => numbers.reduce((total, n) => total + n, 0);
/** So many whole numbers from the first on. */
export const seq = (first: number, count: number): number[] => Array.from({ length: count }, (_, i) => first + i);

/** The passes of each layer on one side, root layer first. */
export type Layers = readonly number[];

/** Fills the grooves that the parts leave. Side B goes on with the numbers of side A. */
export function fillGrooves(doc: DrawingDocument, A: Layers, B: Layers = []): void {
  const plan = (first: number, grouping: Layers): SidePassPlan => ({ numbers: seq(first, sum(grouping)), grouping });
  buildSidePasses(doc, { A: plan(1, A), B: plan(1 + sum(A), B) }, []);
}

const visible = () => visibleOnlyIn(2, true);

/** The region filled layer on layer. The passes are not in the drawing yet. */
export function regionPasses(
  region: readonly Vec[],
  counts: Layers,
  direction: BuildDirection,
  startNumber = 1,
): PassPart[] {
  return generatePasses({ region, counts, direction, order: 'ltr', startNumber }).map((cell) =>
    makePass({ ...cell, visible: visible() }),
  );
}

/** One pass of this outline; none of a polygon that is too small. It is not in the drawing yet. */
export function polyPass(outline: readonly Vec[], number: number, layer: number, smooth = 1): PassPart[] {
  const placed = polygonToPass(outline, smooth);
  return placed ? [makePass({ ...placed, number, layer, visible: visible() })] : [];
}

/** Pass 1 is the root; the other one was welded into the gouged back of it. */
export function markRoles(passes: readonly PassPart[], backGouging?: number): void {
  for (const pass of passes) {
    if (pass.number === 1) pass.role = 'root';
    if (pass.number === backGouging) pass.role = 'backGouging';
  }
}

/** The section of a fillet weld with equal legs, from its corner to the left (-1) or right (1) and upwards. */
export const filletTri = ({ x, y }: Vec, side: 1 | -1, leg: number): Vec[] => [
  newVec(x, y),
  newVec(x + side * leg, y),
  newVec(x, y - leg),
];
