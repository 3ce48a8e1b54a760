// Sets of cells of one grid: as a mask, one byte for each cell and 1 for those in the set, or as a list of their places.
// Neighbours share a side.
import type { RasterGrid } from './raster.ts';

export type Mask = Uint8Array;
export type CellList = Int32Array;

/**
 * Takes the free neighbours of the listed cells, then theirs, round after round. The list goes on with the taken cells;
 * the result is its new end.
 */
function spread({ w }: RasterGrid, taken: Mask, cells: CellList, start: number, end: number, rounds: number): number {
  let [next, last] = [start, end];
  const take = (cell: number) => {
    if (taken[cell] !== 0) return; // also beyond the first and the last row
    taken[cell] = 1;
    cells[last] = cell;
    last += 1;
  };
  for (let round = 0; round < rounds && next < last; round++) {
    for (const roundEnd = last; next < roundEnd; next++) {
      const cell = cells[next] ?? 0;
      const column = cell % w;
      if (column > 0) take(cell - 1);
      if (column < w - 1) take(cell + 1);
      take(cell - w);
      take(cell + w);
    }
  }
  return last;
}

/** The areas of connected free cells in which the seeds lie, in the order of the seeds. */
export function flood(g: RasterGrid, blocked: Mask, seeds: Iterable<number>): CellList[] {
  const taken = blocked.slice();
  const cells = new Int32Array(taken.length);
  const areas: CellList[] = [];
  let end = 0;
  for (const seed of seeds) {
    if (taken[seed] !== 0) continue;
    taken[seed] = 1;
    cells[end] = seed;
    const start = end;
    end = spread(g, taken, cells, start, start + 1, Infinity);
    areas.push(cells.subarray(start, end));
  }
  return areas;
}

const inverse = (mask: Mask): Mask => mask.map((cell) => (cell === 0 ? 1 : 0));

/** The connected areas of the set, each found from its first cell. */
export const components = (g: RasterGrid, mask: Mask): CellList[] => flood(g, inverse(mask), mask.keys());

export function maskOf({ data }: RasterGrid, cells: CellList): Mask {
  const mask = new Uint8Array(data.length);
  for (const cell of cells) mask[cell] = 1;
  return mask;
}

export function union(a: Mask, b: Mask): Mask {
  const both = a.slice();
  for (let cell = 0; cell < both.length; cell++) if (b[cell] !== 0) both[cell] = 1;
  return both;
}

export function touchesBorder({ w, h }: RasterGrid, cells: CellList): boolean {
  return cells.some((cell) => cell < w || cell >= w * (h - 1) || cell % w === 0 || cell % w === w - 1);
}

/** The set grown by that many cells, but not into blocked ones. */
export function dilate(g: RasterGrid, mask: Mask, times: number, blocked?: Mask): Mask {
  const grown = mask.slice();
  const cells = new Int32Array(mask.length);
  let count = 0;
  for (let cell = 0; cell < mask.length; cell++) {
    if (mask[cell] === 0) continue;
    cells[count] = cell;
    count += 1;
  }
  const end = spread(g, blocked ? union(mask, blocked) : mask.slice(), cells, 0, count, times);
  for (const cell of cells.subarray(count, end)) grown[cell] = 1;
  return grown;
}

/** The set shrunk by that many cells, from the border of the grid too. */
export function erode(g: RasterGrid, mask: Mask, times: number): Mask {
  const { w, h } = g;
  const kept = inverse(dilate(g, inverse(mask), times));
  return kept.map((cell, place) => {
    const [column, row] = [place % w, Math.floor(place / w)];
    return Math.min(column, row, w - 1 - column, h - 1 - row) < times ? 0 : cell;
  });
}

export const sizeOf = (mask: Mask): number => mask.reduce((count, cell) => count + cell, 0);
