// The base metal of a view as a raster that knows which part each cell belongs to.
import { type Axis, worldAxis } from '#model/drawing/axes.ts';
import type { Part } from '#model/drawing/objects.ts';
import { worldHole, worldOutline } from '#model/drawing/parts/outline.ts';
import { add, bboxOf, cross, dot, inflate, mul, norm, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import { sidesCross } from '#model/geometry/polygon.ts';
import { isFiniteNumber } from '#model/read.ts';
import type { CellList, Mask } from './cellSets.ts';
import { centreOf, eachRun, makeGrid, type RasterGrid } from './raster.ts';

export interface PartRaster {
  g: RasterGrid;
  /** The part that covers the cell, counted from 1; 0 where there is none. The last part wins. */
  ids: Int32Array;
  outlines: readonly (readonly Vec[])[];
  /** The wall of a pipe fitting, for other parts the smaller side of the box (mm). */
  thickness: readonly number[];
  /** The pipe whose wall each part is. */
  pipes: readonly (Pipe | undefined)[];
  /** The centre lines of the pipes' bores, which go on through the wall that a branch stands on. */
  bores: readonly Axis[];
}

/** An axis and how far from it the wall begins and ends (mm). */
interface Pipe extends Axis {
  inner: number;
  outer: number;
}

const MAX_CELLS = 400_000;
/** In mm. */
const MARGIN = 2;
const SAME = 0.01;

/** A pipe's wall with its own axis. */
function pipeOf(part: Part, outline: readonly Vec[]): Pipe | undefined {
  // The weld in a plug weld's hole is turned about an axis too, and lies right on it.
  const isWall = part.type === 'plate' || part.type === 'tube' || (part.type === 'shape' && !part.axisPasses);
  const axis = isWall ? worldAxis(part) : undefined;
  return axis && { ...axis, ...reachFrom(axis, outline) };
}

/** The least and the greatest distance from a straight line. */
function reachFrom(line: Axis, outline: readonly Vec[]): { inner: number; outer: number } {
  const distances = outline.map((p) => distanceTo(line, p));
  return { inner: Math.min(...distances), outer: Math.max(...distances) };
}

const distanceTo = ({ a, b }: Axis, p: Vec): number => Math.abs(cross(norm(sub(b, a)), sub(p, a)));

/** The wall that a branch stands on has no axis of its own: it lies in line with the opposite one, which has. */
function pipeAround(outline: readonly Vec[], pipes: readonly Pipe[]): Pipe | undefined {
  return pipes.find((pipe) => {
    const { inner, outer } = reachFrom(pipe, outline);
    return inner > pipe.inner - SAME && outer < pipe.outer + SAME;
  });
}

/** A pipe's axis, longer by the bore's radius at both ends. */
function boreOf({ a, b, inner }: Pipe): Axis {
  const reach = mul(norm(sub(b, a)), inner);
  return { a: sub(a, reach), b: add(b, reach) };
}

/** None for parts without an extent. */
export function rasterize(parts: readonly Part[]): PartRaster | undefined {
  const outlines = parts.map(worldOutline);
  const box = bboxOf(outlines.flat());
  const span = Math.max(box.maxX - box.minX, box.maxY - box.minY);
  if (!(span > 0 && span < Infinity)) return undefined;
  const win = inflate(box, MARGIN);
  let cell = Math.min(0.5, Math.max(0.08, span / 600));
  while (((win.maxX - win.minX) / cell + 1) * ((win.maxY - win.minY) / cell + 1) > MAX_CELLS) cell *= 1.25;
  const g = makeGrid(win, cell);
  const ids = new Int32Array(g.data.length);
  for (const [k, part] of parts.entries()) {
    const hole = part.type === 'section' ? worldHole(part) : undefined;
    eachRun(g, [outlines[k] ?? [], hole ?? []], (from, to) => ids.fill(k + 1, from, to));
  }
  const thickness = outlines.map((outline, i) => {
    const { minX, minY, maxX, maxY } = bboxOf(outline);
    const { t, tR } = parts[i]?.fitting?.p ?? {};
    // A groove is at most twice as wide as this, and that of a branch as wide as the wall of its run pipe.
    const wall = isFiniteNumber(t) ? Math.max(t, isFiniteNumber(tR) ? tR / 2 : 0) : Infinity;
    return Math.min(maxX - minX, maxY - minY, wall);
  });
  const own = parts.map((part, i) => pipeOf(part, outlines[i] ?? []));
  const drawn = own.filter((pipe) => pipe !== undefined);
  const pipes = own.map((pipe, i) => pipe ?? pipeAround(outlines[i] ?? [], drawn));
  return { g, ids, outlines, thickness, pipes, bores: drawn.map(boreOf) };
}

/** The part that lies there; 0 for none. */
function partAt({ g, ids }: PartRaster, { x, y }: Vec): number {
  const [column, row] = [Math.floor((x - g.x0) / g.cell), Math.floor((y - g.y0) / g.cell)];
  return isOn(g, column, row) ? (ids[row * g.w + column] ?? 0) : 0;
}
const isOn = ({ w, h }: RasterGrid, column: number, row: number) => column >= 0 && column < w && row >= 0 && row < h;

export const isFree = (raster: PartRaster, p: Vec): boolean => partAt(raster, p) === 0;

/** Whether the bore of a pipe lies between the points. */
export const areAcrossPipe = ({ bores }: PartRaster, p: Vec, q: Vec): boolean =>
  bores.some(({ a, b }) => sidesCross([p, q], [a, b]));

/** The widest play of a pipe in a plate's hole (mm). */
const HOLE_PLAY = 1;

/**
 * Whether the gap is only the play of a pipe in its socket, its flange or a plate's hole, which nobody can weld. The cells
 * are those of one gap, enclosed along rows or columns.
 */
export function isPlay(raster: PartRaster, cells: CellList, horizontal: boolean): boolean {
  const { g, ids, pipes } = raster;
  const next = horizontal ? 1 : g.w;
  const beside = (step: number) => {
    let cell = cells[Math.floor(cells.length / 2)] ?? 0;
    while (ids[cell] === 0) cell += step;
    return pipes[(ids[cell] ?? 0) - 1];
  };
  const [one, other] = [beside(-next), beside(next)];
  const pipe = one ?? other;
  if (!pipe) return false;
  const along = norm(sub(pipe.b, pipe.a));
  const place = (cell: number) => dot(centreOf(g, cell), along);
  const first = cells.reduce((a, b) => (place(b) < place(a) ? b : a));
  const last = cells.reduce((a, b) => (place(b) > place(a) ? b : a));
  if (!one || !other) return cells.length * g.cell ** 2 < HOLE_PLAY * (place(last) - place(first));
  // Parts of one round joint: the socket lies around the whole gap, a groove is open there.
  const isRound = Math.max(distanceTo(one, other.a), distanceTo(one, other.b)) < SAME;
  const [above = 0, beyond] = [first, last].map((cell) => firstOutside(raster, pipe, centreOf(g, cell)));
  return isRound && above !== 0 && above === beyond;
}

/** The part that is met first on the way out from the pipe's axis; 0 for none. */
function firstOutside(raster: PartRaster, pipe: Pipe, from: Vec): number {
  const across = perp(norm(sub(pipe.b, pipe.a)));
  const out = dot(sub(from, pipe.a), across) < 0 ? -1 : 1;
  const { w, h, cell } = raster.g;
  for (let way = 0; way < (w + h) * cell; way += cell) {
    const part = partAt(raster, add(from, mul(across, out * way)));
    if (part !== 0) return part;
  }
  return 0;
}

const isInside = (pipe: Pipe, p: Vec): boolean => distanceTo(pipe, p) <= pipe.outer;

/**
 * Marks the empty cells between two different parts that face each other along a row or a column, at most that many cells
 * apart. A hollow inside one part is none of these, nor is the bore of a pipe, nor the air outside two pipes that meet at
 * an angle.
 */
export function markEnclosed(raster: PartRaster, horizontal: boolean, maxSpan: number): Mask {
  const { g, ids, pipes } = raster;
  const mask = new Uint8Array(ids.length);
  const [lines, length] = horizontal ? [g.h, g.w] : [g.w, g.h];
  const [nextLine, next] = horizontal ? [g.w, 1] : [1, g.w];
  for (let line = 0; line < lines; line++) {
    let [lastId, last] = [0, 0];
    for (let at = 0; at < length; at++) {
      const cell = line * nextLine + at * next;
      const id = ids[cell] ?? 0;
      if (id === 0) continue;
      const gap = (cell - last) / next - 1;
      const isEnclosed = lastId !== 0 && lastId !== id && gap > 0 && gap <= maxSpan;
      if (isEnclosed && !areAcrossPipe(raster, centreOf(g, last), centreOf(g, cell))) {
        const [one, other] = [pipes[lastId - 1], pipes[id - 1]];
        for (let free = last + next; free < cell; free += next) {
          if (!one || !other || isInside(one, centreOf(g, free)) || isInside(other, centreOf(g, free))) mask[free] = 1;
        }
      }
      [lastId, last] = [id, cell];
    }
  }
  return mask;
}
