// The cells of a groove: which way it opens, and where a groove that is welded from both sides parts in two. Lines run
// across the groove: rows when it lies between parts on the left and the right ("horizontal"), else columns.
import type { CellList } from './cellSets.ts';
import type { BuildDirection } from './generatePasses.ts';
import type { RasterGrid } from './raster.ts';

type Coordinate = (cell: number) => number;
const axisCoord = ({ w }: RasterGrid, horizontal: boolean): Coordinate =>
  horizontal ? (cell) => Math.floor(cell / w) : (cell) => cell % w;

function spanOf(cells: CellList, coord: Coordinate): [lo: number, hi: number] {
  let [lo, hi] = [Infinity, -Infinity];
  for (const cell of cells) {
    const at = coord(cell);
    if (at < lo) lo = at;
    if (at > hi) hi = at;
  }
  return [lo, hi];
}

/** From the narrow end towards the half that holds more cells; up or left when they hold the same. */
export function fillDirection(g: RasterGrid, cells: CellList, horizontal: boolean): BuildDirection {
  const coord = axisCoord(g, horizontal);
  const [lo, hi] = spanOf(cells, coord);
  // The middle line counts for neither half, or the raster would decide for a groove with square ends.
  const lean = cells.reduce((sum, cell) => sum + Math.sign(coord(cell) - (lo + hi) / 2), 0);
  if (lean <= 0) return horizontal ? 'up' : 'left';
  return horizontal ? 'down' : 'right';
}

/** Cuts a groove in two at its waist; none when it has no waist or one of the sides would be smaller than that. */
export function splitSides(
  g: RasterGrid,
  cells: CellList,
  horizontal: boolean,
  minCells: number,
): [CellList, CellList] | undefined {
  const coord = axisCoord(g, horizontal);
  const [lo, hi] = spanOf(cells, coord);
  const widths = new Int32Array(hi - lo + 1);
  for (const cell of cells) widths[coord(cell) - lo] = (widths[coord(cell) - lo] ?? 0) + 1;
  const least = widths.reduce((a, b) => Math.min(a, b));
  const isWaist = (width: number) => width <= least + Math.max(1, Math.round(0.2 * least));
  const [start, end] = [widths.findIndex(isWaist), widths.findLastIndex(isWaist)];
  if (start < 2 || end > widths.length - 3) return undefined;
  const opens = (width: number) => width >= 1.5 * least + 2;
  if (!widths.subarray(0, start).some(opens) || !widths.subarray(end + 1).some(opens)) return undefined;
  const split = lo + Math.floor((start + end + 1) / 2);
  const sides = [cells.filter((cell) => coord(cell) < split), cells.filter((cell) => coord(cell) >= split)] as const;
  return sides.every((side) => side.length >= minCells) ? [...sides] : undefined;
}

/** Two grooves, largest first, that lie behind one another: both sides of a joint that closes at the root. */
export function pairSides(
  g: RasterGrid,
  [a, b]: readonly CellList[],
  horizontal: boolean,
): [CellList, CellList] | undefined {
  if (!a || !b || b.length < a.length / 4) return undefined;
  const overlap = (coord: Coordinate) => {
    const [[aLo, aHi], [bLo, bHi]] = [spanOf(a, coord), spanOf(b, coord)];
    return aLo <= bHi && bLo <= aHi;
  };
  const along = axisCoord(g, horizontal);
  if (overlap(along) || !overlap(axisCoord(g, !horizontal))) return undefined;
  return spanOf(a, along)[0] < spanOf(b, along)[0] ? [a, b] : [b, a];
}
