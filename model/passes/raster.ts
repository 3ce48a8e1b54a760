// A grid of small square cells over a piece of the drawing, and painting into it. A grid may have 600,000 cells.
import { type BBox, bboxOf, dist, lerp, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';

export interface RasterGrid {
  /** Cells across and down. */
  w: number;
  h: number;
  /** The upper left corner and the side of a cell (mm). */
  x0: number;
  y0: number;
  cell: number;
  /** Row by row; 0 is free. */
  data: Uint8Array;
}

export function makeGrid(win: BBox, cell: number): RasterGrid {
  const w = Math.ceil((win.maxX - win.minX) / cell) + 1;
  const h = Math.ceil((win.maxY - win.minY) / cell) + 1;
  return { w, h, x0: win.minX, y0: win.minY, cell, data: new Uint8Array(w * h) };
}

export const centreOf = ({ w, x0, y0, cell }: RasterGrid, place: number): Vec => ({
  x: x0 + ((place % w) + 0.5) * cell,
  y: y0 + (Math.floor(place / w) + 0.5) * cell,
});

/** Calls back with each run of cells, from the first up to but without the last, whose centres lie inside the rings. */
export function eachRun(g: RasterGrid, rings: readonly (readonly Vec[])[], paint: (from: number, to: number) => void) {
  const sides = rings.flatMap((ring) => sidesOf(ring));
  const { minY, maxY } = bboxOf(rings.flat());
  const lastRow = Math.min(g.h - 1, Math.ceil((maxY - g.y0) / g.cell));
  for (let row = Math.max(0, Math.floor((minY - g.y0) / g.cell)); row <= lastRow; row++) {
    const y = g.y0 + (row + 0.5) * g.cell;
    const crossings: number[] = [];
    for (const [a, b] of sides) {
      if (a.y > y !== b.y > y) crossings.push(a.x + ((y - a.y) / (b.y - a.y)) * (b.x - a.x));
    }
    crossings.sort((a, b) => a - b);
    const columns = crossings.map((x) => (x - g.x0) / g.cell - 0.5);
    for (let i = 1; i < columns.length; i += 2) {
      const from = Math.max(0, Math.ceil(columns[i - 1] ?? 0));
      const to = Math.min(g.w, Math.floor(columns[i] ?? 0) + 1);
      if (from < to) paint(row * g.w + from, row * g.w + to);
    }
  }
}

export function fillPolygon(g: RasterGrid, poly: readonly Vec[]): void {
  eachRun(g, [poly], (from, to) => g.data.fill(1, from, to));
}

/** A thick line; its radius is counted in cells. */
export function drawSegment(g: RasterGrid, a: Vec, b: Vec, radiusCells: number): void {
  const steps = Math.max(1, Math.ceil(dist(a, b) / (0.5 * g.cell)));
  const reach = Math.ceil(radiusCells);
  for (let step = 0; step <= steps; step++) {
    const p = lerp(a, b, step / steps);
    const column = Math.round((p.x - g.x0) / g.cell - 0.5);
    const row = Math.round((p.y - g.y0) / g.cell - 0.5);
    for (let dj = -reach; dj <= reach; dj++) {
      for (let di = -reach; di <= reach; di++) {
        const [i, j] = [column + di, row + dj];
        const isInside = i >= 0 && i < g.w && j >= 0 && j < g.h;
        if (isInside && di * di + dj * dj <= radiusCells * radiusCells + 0.25) g.data[j * g.w + i] = 1;
      }
    }
  }
}
