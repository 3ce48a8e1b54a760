// The outline of one pass: made from a region, kept tidy.
import { add, clean, cleanVec, dist, lerp, mul, newVec, rotate, sub, type Vec } from '#model/geometry/geometry.ts';
import { area, polygonCentroid, sidesOf } from '#model/geometry/polygon.ts';

/** Where a pass lies; its points are relative to x and y. */
export interface PassPlacement {
  x: number;
  y: number;
  pts: Vec[];
}

/** Cells of a region are drawn a little over one another. */
const SCALE_UP = 1.05;
/** The smallest passes, in mm². */
const MIN_CELL = 0.5;
const MIN_POLYGON = 1;

const rounded = ({ x, y }: Vec): Vec => newVec(clean(x, 3), clean(y, 3));

export const sumOf = (points: readonly Vec[]): Vec => points.reduce((sum, p) => add(sum, p), newVec(0, 0));

/** Cuts the corners; each round doubles the number of points. */
export function smoothClosed(pts: readonly Vec[], iterations = 2): readonly Vec[] {
  if (iterations < 1) return pts;
  const cut = sidesOf(pts).flatMap(([a, b]) => [lerp(a, b, 0.25), lerp(a, b, 0.75)]);
  return smoothClosed(cut, iterations - 1);
}

/** A cell of a region as a pass; none when it is too small. */
export function toPass(cell: readonly Vec[]): PassPlacement | undefined {
  if (area(cell) < MIN_CELL) return undefined;
  const smooth = smoothClosed(cell);
  const center = polygonCentroid(smooth);
  return { ...cleanVec(center), pts: smooth.map((p) => rounded(mul(sub(p, center), SCALE_UP))) };
}

/** A drawn polygon as a pass; none when it is too small. */
export function polygonToPass(poly: readonly Vec[], smooth = 2): PassPlacement | undefined {
  if (area(poly) < MIN_POLYGON) return undefined;
  const smoothed = smoothClosed(poly, smooth);
  const center = cleanVec(polygonCentroid(smoothed));
  return { ...center, pts: smoothed.map((p) => rounded(sub(p, center))) };
}

/** Points at even distances along the sides, which follow one another; the first is the start. */
export function pointsAlong(sides: readonly [Vec, Vec][], spacing: number): Vec[] {
  const points: Vec[] = [];
  let next = 0;
  for (const [a, b] of sides) {
    const length = dist(a, b);
    for (; next <= length; next += spacing) points.push(length > 0 ? lerp(a, b, next / length) : a);
    next -= length;
  }
  return points;
}

export const lengthOf = (sides: readonly [Vec, Vec][]): number => sides.reduce((sum, [a, b]) => sum + dist(a, b), 0);

function resampleClosed(pts: readonly Vec[], n: number): Vec[] {
  const sides = sidesOf(pts);
  return pointsAlong(sides, lengthOf(sides) / n).slice(0, n); // without the first point once more
}

export type TidyStrength = 'soft' | 'strong';

const SAMPLES = 64;
/** How often the outline may swing in and out on its way round. */
const HARMONICS: Readonly<Record<TidyStrength, number>> = { soft: 6, strong: 3 };

/** A smoother outline with the same area, made from the lowest harmonics of the old one. */
export function regularizeContour(pts: readonly Vec[], strength: TidyStrength): readonly Vec[] {
  const size = area(pts);
  if (pts.length < 4 || size < 1e-6) return pts;
  const samples = resampleClosed(pts, SAMPLES);
  const turned = (p: Vec, parts: number) => rotate(p, (360 * parts) / SAMPLES);
  const harmonics = Array.from({ length: 2 * HARMONICS[strength] + 1 }, (_, i) => {
    const k = i - HARMONICS[strength];
    return { k, radius: mul(sumOf(samples.map((p, n) => turned(p, -k * n))), 1 / SAMPLES) };
  });
  const smooth = samples.map((_, n) => sumOf(harmonics.map(({ k, radius }) => turned(radius, k * n))));
  const center = polygonCentroid(smooth);
  const left = area(smooth);
  const scale = left > 1e-9 ? Math.sqrt(size / left) : 1;
  return smooth.map((p) => rounded(add(center, mul(sub(p, center), scale))));
}
