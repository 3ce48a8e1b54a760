// The parts round a pass as it is drawn: closed outlines that its region shall reach a little into.
import {
  add,
  type BBox,
  bboxIntersects,
  bboxOf,
  closestOnSegment,
  dist,
  inflate,
  lerp,
  mul,
  norm,
  pointInPolygon,
  sub,
  type Vec,
} from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { erode, sizeOf } from './cellSets.ts';
import { fillPolygon, makeGrid } from './raster.ts';
import { outlineTolerance, simplifyClosed, traceOuter } from './rasterOutline.ts';

export type Polygon = readonly Vec[];

/** How far a region reaches into the parts (mm). */
export const DEFAULT_OVERLAP = 0.35;

export const obstaclesIn = (obstacles: readonly Polygon[], box: BBox): readonly Polygon[] =>
  obstacles.filter((obstacle) => bboxIntersects(bboxOf(obstacle), box));

interface Touch {
  at: Vec;
  distance: number;
  obstacle: Polygon;
}

/** The first one found of equal distances. */
function nearestTouch(p: Vec, obstacles: readonly Polygon[], tol: number): Touch | undefined {
  let nearest: Touch | undefined;
  for (const obstacle of obstacles) {
    for (const [a, b] of sidesOf(obstacle)) {
      const at = closestOnSegment(p, a, b);
      const distance = dist(p, at);
      if (distance <= tol && (!nearest || distance < nearest.distance)) nearest = { at, distance, obstacle };
    }
  }
  return nearest;
}

export const nearestOnObstacles = (p: Vec, obstacles: readonly Polygon[], tol: number): Vec | undefined =>
  nearestTouch(p, obstaclesIn(obstacles, inflate(bboxOf([p]), tol)), tol)?.at;

/** Pulls the points that lie close to a part to the overlap inside it, those half the tolerance away all the way. */
export function tidyAgainst(poly: Polygon, obstacles: readonly Polygon[], tol = 1.4, overlap = DEFAULT_OVERLAP): Vec[] {
  const around = obstaclesIn(obstacles, inflate(bboxOf(poly), tol));
  return poly.map((p) => {
    const touch = nearestTouch(p, around, tol);
    if (!touch || touch.distance < 1e-6) return p;
    const { at, distance, obstacle } = touch;
    const inwards = norm(pointInPolygon(p, obstacle) ? sub(p, at) : sub(at, p));
    return lerp(p, add(at, mul(inwards, overlap)), Math.min(1, (tol - distance) / (0.5 * tol)));
  });
}

/**
 * The loop without what it covers of the parts, but for a rim as wide as the overlap. The loop itself when it hardly
 * covers any, none when nothing is left.
 */
export function clipAgainst(
  poly: Polygon,
  obstacles: readonly Polygon[],
  overlap = DEFAULT_OVERLAP,
): Polygon | undefined {
  const box = bboxOf(poly);
  const covered = obstaclesIn(obstacles, box);
  if (covered.length === 0) return poly;
  const cell = Math.max(0.12, Math.max(box.maxX - box.minX, box.maxY - box.minY) / 360);
  const [loop, parts] = [makeGrid(inflate(box, 1), cell), makeGrid(inflate(box, 1), cell)];
  fillPolygon(loop, poly);
  for (const obstacle of covered) fillPolygon(parts, obstacle);
  const inside = erode(parts, parts.data, Math.max(1, Math.round(overlap / cell)));
  const free = loop.data.map((isSet, i) => (inside[i] === 1 ? 0 : isSet));
  const [before, kept] = [sizeOf(loop.data), sizeOf(free)];
  if (before - kept < Math.max(0.04 * before, 0.6 / cell ** 2)) return poly;
  const ring = traceOuter(loop, free);
  return ring && simplifyClosed(ring, outlineTolerance(cell));
}
