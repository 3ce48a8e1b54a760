// The fillet welds of a joint without a groove: in the open corners where one part stands on the face of another.
import {
  add,
  bboxIntersects,
  bboxOf,
  closestOnSegment,
  dist,
  dot,
  inflate,
  lerp,
  mul,
  pointInPolygon,
  sub,
  type Vec,
} from '#model/geometry/geometry.ts';
import { area, polygonCentroid, sidesOf } from '#model/geometry/polygon.ts';
import { BUILD_AXES, type BuildDirection } from './generatePasses.ts';
import { isFree, type PartRaster } from './partRaster.ts';

export interface Fillet {
  /** The corner, then the ends of the legs: on the face, and on the part that stands there. */
  region: Triangle;
  /** Away from the face. */
  direction: BuildDirection;
}
type Triangle = [corner: Vec, onFace: Vec, onStem: Vec];

/** The legs, and the widest gap between the parts, in thicknesses of the thinner one. */
const LEG = 0.7;
const MAX_GAP = 0.2;
/** In mm: thin sheets get the smallest weld that still counts as a region. */
const MIN_LEG = 2.2;

/** The fillets between the two parts that have the largest, at most two: the left or the upper one first. */
export function filletRegions(raster: PartRaster): Fillet[] {
  const parts = raster.outlines.map((outline, i) => ({
    outline,
    thickness: raster.thickness[i] ?? 0,
    box: bboxOf(outline),
  }));
  let best: Triangle[] = [];
  for (const a of parts) {
    const around = inflate(a.box, MAX_GAP * a.thickness);
    for (const b of parts) {
      if (b === a) break; // each pair once
      if (!bboxIntersects(around, b.box)) continue;
      const thinner = Math.min(a.thickness, b.thickness);
      const corners = [...cornersOn(a.outline, b.outline, thinner), ...cornersOn(b.outline, a.outline, thinner)];
      const fillets = largestTwo(corners.filter((triangle) => isOpen(raster, triangle)));
      // What is equal on paper differs in its last digits.
      if (totalArea(fillets) > totalArea(best) + 1e-6) best = fillets;
    }
  }
  const fillets = best.map((region) => ({ region, direction: directionOf(region) }));
  const { w } = BUILD_AXES[fillets[0]?.direction ?? 'up'];
  const place = ({ region }: Fillet) => dot(w, polygonCentroid(region));
  return fillets.sort((a, b) => place(a) - place(b));
}

/** Neither within a part nor in a narrow gap: a little more than the square over the corner has room. */
function isOpen(raster: PartRaster, [corner, onFace, onStem]: Triangle): boolean {
  const across = add(sub(onFace, corner), sub(onStem, corner));
  return [1 / 3, 1.1].every((share) => isFree(raster, add(corner, mul(across, share))));
}

const totalArea = (triangles: readonly Triangle[]): number => triangles.reduce((sum, t) => sum + area(t), 0);

/** The corners that the points of one outline make with the sides of the other, whether open or inside a part. */
function cornersOn(stem: readonly Vec[], face: readonly Vec[], thickness: number): Triangle[] {
  const leg = Math.max(MIN_LEG, LEG * thickness);
  const legTo = (corner: Vec, end: Vec) => lerp(corner, end, Math.min(1, leg / dist(corner, end)));
  const triangles = stem.flatMap((point, i) => {
    const neighbours = [stem.at(i - 1) ?? point, stem[(i + 1) % stem.length] ?? point];
    return sidesOf(face).flatMap((side) => {
      const corner = closestOnSegment(point, ...side);
      if (dist(point, corner) > MAX_GAP * thickness) return [];
      const flanks = neighbours.map((next) => legTo(corner, add(corner, sub(next, point))));
      return side.flatMap((end) => flanks.map((flank): Triangle => [corner, legTo(corner, end), flank]));
    });
  });
  // A corner that is too sharp or too flat, or a side too short, leaves less than half the weld of a square corner.
  return triangles.filter((triangle) => area(triangle) >= leg ** 2 / 4);
}

/** Two points that meet make the same corner twice: it counts once. */
function largestTwo(triangles: readonly Triangle[]): Triangle[] {
  const [first, ...others] = triangles.toSorted((a, b) => area(b) - area(a));
  if (!first) return [];
  const second = others.find((other) => !pointInPolygon(polygonCentroid(other), first));
  return second ? [first, second] : [first];
}

/** That of the four directions which leads most along the stem. */
function directionOf([corner, , onStem]: Triangle): BuildDirection {
  const directions = Object.keys(BUILD_AXES) as BuildDirection[];
  const along = (direction: BuildDirection) => dot(BUILD_AXES[direction].u, sub(onStem, corner));
  return directions.reduce((best, direction) => (along(direction) > along(best) ? direction : best));
}
