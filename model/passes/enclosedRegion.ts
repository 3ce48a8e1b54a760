// The space that a stroke shuts off between the parts, found by flooding a raster from both sides of the stroke.
import { add, bboxOf, inflate, mul, norm, perp, pointInPolygon, sub } from '#model/geometry/geometry.ts';
import { convexHull } from '#model/geometry/polygon.ts';
import { type CellList, dilate, flood, type Mask, maskOf, touchesBorder, union } from './cellSets.ts';
import { nearestOnObstacles, obstaclesIn, type Polygon } from './obstacles.ts';
import { drawSegment, fillPolygon, makeGrid, type RasterGrid } from './raster.ts';
import { outlineTolerance, simplifyClosed, traceOuter } from './rasterOutline.ts';

/** Room round the stroke (mm). */
const FILL_MARGIN_MM = 14;
const MAX_CELLS = 600_000;
/** In mm. */
const MIN_CELL = 0.15;
/** In cells. */
const MAX_SIDE = 2000;
const STROKE_RADIUS = 1.2;

/** Where the flood starts: along the stroke, and how far beside it (mm). */
const SEED_PLACES = [0.5, 0.35, 0.65, 0.25, 0.75];
const SEED_OFFSETS = [0.7, 1.4, 2.2, 3.4];
/** A root gap lets the flood escape. Parts grown by this much (mm) close it; the region gets the space back later. */
const GAP_CLOSE_RADII_MM = [0, 1.3, 2.6];

/** None when the space is open. The region reaches into the parts by the overlap, but not across the stroke. */
export function fillEnclosed(path: Polygon, obstacles: readonly Polygon[], overlap: number): Polygon | undefined {
  const win = inflate(bboxOf(path), FILL_MARGIN_MM);
  const [width, height] = [win.maxX - win.minX, win.maxY - win.minY];
  const cell = Math.max(MIN_CELL, Math.sqrt((width * height) / MAX_CELLS));
  if (Math.max(width, height) / cell > MAX_SIDE) return undefined;
  const [parts, stroke] = [makeGrid(win, cell), makeGrid(win, cell)];
  for (const obstacle of obstaclesIn(obstacles, win)) fillPolygon(parts, obstacle);
  for (const [i, p] of path.entries()) drawSegment(stroke, path[i - 1] ?? p, p, STROKE_RADIUS);
  const seeds = seedsBeside(path, parts);
  const walls = union(parts.data, stroke.data);
  const intoParts = Math.max(1, Math.round((overlap + STROKE_RADIUS * cell) / cell));
  /** The closing is what the parts were grown by (cells). */
  const regionWithin = (blocked: Mask, closing: number): Polygon | undefined => {
    const space = enclosedSpace(parts, blocked, seeds);
    if (!space) return undefined;
    const whole = dilate(parts, maskOf(parts, space), closing, walls);
    const ring = traceOuter(parts, dilate(parts, whole, intoParts, stroke.data));
    const region = ring && simplifyClosed(ring, outlineTolerance(cell));
    return region && region.length >= 4 ? region : undefined;
  };
  for (const radius of GAP_CLOSE_RADII_MM) {
    const closing = Math.round(radius / cell);
    const region = regionWithin(union(dilate(parts, parts.data, closing), stroke.data), closing);
    if (region) return region;
  }
  // Under a root pass the grown parts leave no room: there the space ends where the parts end.
  const between = convexHull(obstacles.filter((part) => path.some((p) => nearestOnObstacles(p, [part], 1e-6))).flat());
  if (!path.slice(1, -1).every((p) => pointInPolygon(p, between))) return undefined;
  const inside = makeGrid(win, cell);
  fillPolygon(inside, between);
  return regionWithin(
    walls.map((isSet, i) => (inside.data[i] === 0 ? 1 : isSet)),
    0,
  );
}

/** The smallest space round one of the seeds that is shut off from the border and neither tiny nor almost everything. */
function enclosedSpace(g: RasterGrid, blocked: Uint8Array, seeds: readonly number[]): CellList | undefined {
  const [least, most] = [1 / g.cell ** 2, 0.7 * blocked.length];
  const spaces = flood(g, blocked, seeds).filter(
    (cells) => cells.length >= least && cells.length <= most && !touchesBorder(g, cells),
  );
  return spaces.toSorted((a, b) => a.length - b.length)[0];
}

function seedsBeside(path: Polygon, g: RasterGrid): number[] {
  return SEED_PLACES.flatMap((place) => {
    const k = Math.max(0, Math.min(path.length - 2, Math.floor(path.length * place)));
    const [p, next] = [path[k], path[k + 1]];
    if (!p || !next) return [];
    const aside = perp(norm(sub(next, p)));
    return SEED_OFFSETS.flatMap((offset) => [add(p, mul(aside, offset)), add(p, mul(aside, -offset))]);
  }).flatMap(({ x, y }) => {
    const [column, row] = [Math.floor((x - g.x0) / g.cell), Math.floor((y - g.y0) / g.cell)];
    return column >= 0 && column < g.w && row >= 0 && row < g.h ? [row * g.w + column] : [];
  });
}
