// The plates of the bottom: rows of lapped plates, cut to the circle where they reach the annular ring.
import { signedArea } from '#model/geometry/geometry.ts';
import { centroid, circlePoly, clipPoly, clipSegment } from '../geometry/plane.ts';
import { fmtCode } from '../record/codes.ts';
import { tankKey } from '../record/keys.ts';
import { MAX_PLATES } from '../record/sizing.ts';
import type { TankDefinition } from '../record/tank.ts';
import { annularRadii } from './annularRing.ts';
import { codedPlate, codedSeam, plateData } from './elementData.ts';
import type { LayoutPlate, LayoutSeam, Point } from './tankLayout.ts';

/** A plate of the grid before it is cut. */
interface Cell {
  key: string;
  row: number;
  /**
   * The place in the row before cutting. It keeps its value when cells beside it are dropped, so
   * jointsOf can tell true neighbours by it.
   */
  column: number;
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  /**
   * Empty where the cell lies outside the circle; keptCells drops those.
   */
  outline: readonly Point[];
  /**
   * Whether the circle leaves the rectangle uncut. It decides the zone, the numbering and the code
   * of the plate and of its joints.
   */
  isWhole: boolean;
}

export function bottomPlates(tank: TankDefinition): { plates: LayoutPlate[]; seams: LayoutSeam[] } {
  const { mode, plates } = tank.bottom;
  // The bottom plates run under the ring by one lap.
  const radius = annularRadii(tank).inner + plates.lap;
  // In a mode other than 'fullLayout' there are no rows, and so neither plates nor seams.
  const rows = mode === 'fullLayout' ? keptCells(tank, radius) : [];
  return { plates: platesOf(tank, rows.flat()), seams: jointsOf(tank, rows, radius) };
}

/** How many plates of that length it takes to cover the width of the bottom. */
const countAcross = (radius: number, lap: number, pitch: number) => Math.max(1, Math.ceil((2 * radius - lap) / pitch));

/** Row by row. None where the lap leaves nothing of a plate, or a slip of the unit would make millions of them. */
function keptCells({ bottom }: TankDefinition, radius: number): Cell[][] {
  const { width, length, lap } = bottom.plates;
  // Neighbours cover each other by one lap, so the grid advances by less than a plate. A lap as
  // long as a side would leave a pitch of 0 and an endless count.
  const [pitchX, pitchY] = [length - lap, width - lap];
  if (pitchX <= 0 || pitchY <= 0) return [];
  // A run of n plates covers n pitches and one lap. With a radius of 5000, plates of 6000 by 2000
  // and a lap of 50, the pitches are 5950 and 1950, which gives 2 across and 6 down.
  const [across, down] = [countAcross(radius, lap, pitchX), countAcross(radius, lap, pitchY)];
  if (across * down > 2 * MAX_PLATES) return []; // of a square grid more than three quarters are kept
  const disk = circlePoly(radius);
  // Slivers below 2 percent of a full plate are left out: under 240000 mm² for a plate of 6000 by
  // 2000.
  const least = 0.02 * width * length;
  // Centres the rows on the tank. Six rows with a pitch of 1950 and a lap of 50 are 11750 high and
  // begin at -5875.
  const top = -(down * pitchY + lap) / 2;
  const rows = Array.from({ length: down }, (_, row) => {
    // In every other row the joints lie half a plate further.
    const count = across + (row % 2);
    // Odd rows have one plate more and are centred too, which moves their joints by half a pitch.
    // At a pitch of 5950, 2 plates begin at -5975 and 3 plates at -8950.
    const left = -(count * pitchX + lap) / 2;
    const y0 = top + row * pitchY;
    return Array.from({ length: count }, (_, column) => {
      const x0 = left + column * pitchX;
      return cellOf(row, column, { x0, x1: x0 + length, y0, y1: y0 + width }, radius, disk);
    }).filter(({ outline }) => outline.length >= 3 && Math.abs(signedArea(outline)) >= least);
  });
  // The true number is known after cutting. Too many give no rows at all, not a part of the
  // bottom.
  return rows.reduce((sum, row) => sum + row.length, 0) > MAX_PLATES ? [] : rows;
}

type Box = Pick<Cell, 'x0' | 'x1' | 'y0' | 'y1'>;

function cellOf(row: number, column: number, box: Box, radius: number, disk: readonly Point[]): Cell {
  const { x0, x1, y0, y1 } = box;
  const corners = [
    { x: x0, y: y0 },
    { x: x1, y: y0 },
    { x: x1, y: y1 },
    { x: x0, y: y1 },
  ];
  // A circle is convex, so four corners within it mean that the whole rectangle is.
  const isWhole = corners.every(({ x, y }) => Math.hypot(x, y) <= radius);
  // The distance from the tank's centre to the nearest point of the box; an axis on which the box
  // spans the centre adds 0. A box from 3000 to 9000 in x and 4000 to 6000 in y is 5000 away, so a
  // radius of 5000 leaves it outside.
  const isOutside = Math.hypot(Math.max(x0, -x1, 0), Math.max(y0, -y1, 0)) >= radius;
  const outline = isWhole ? corners : isOutside ? [] : clipPoly(corners, disk);
  // The key holds the place in the grid and not the running number, which depends on which other
  // cells are kept.
  return { key: tankKey.bottomPlate(row, column), row, column, ...box, outline, isWhole };
}

/**
 * Needs at least one value, or the result is infinite. The outlines that come here have three
 * points or more.
 */
const extent = (values: readonly number[]) => Math.round(Math.max(...values) - Math.min(...values));

function platesOf(tank: TankDefinition, cells: readonly Cell[]): LayoutPlate[] {
  const { codes, bottom } = tank;
  // Whole and cut plates are counted apart, in the order of the rows. Cut, whole, whole, cut
  // become sketch 1, bottom 1, bottom 2 and sketch 2.
  const numbered = { bottom: 0, sketch: 0 };
  return cells.map(({ key, outline, isWhole }) => {
    const zone = isWhole ? 'bottom' : 'sketch';
    numbered[zone] += 1;
    const seq = numbered[zone];
    const template = isWhole ? codes.bottomPlate : codes.sketchPlate;
    return {
      ...codedPlate(tank, key, fmtCode(template, { n: seq }, codes.pad)),
      zone,
      seq,
      length: extent(outline.map(({ x }) => x)),
      width: extent(outline.map(({ y }) => y)),
      thickness: bottom.plates.thickness,
      ...plateData(tank, key),
      view: 'bottom',
      poly: outline,
      label: centroid(outline),
    };
  });
}

interface Joint {
  key: string;
  plates: [Cell, Cell];
  pts: [Point, Point];
  middle: Point;
}

function jointsOf(tank: TankDefinition, rows: readonly Cell[][], radius: number): LayoutSeam[] {
  const { codes, bottom } = tank;
  const { lap, thickness } = bottom.plates;
  const joints: Joint[] = [];
  const add = (key: string, plates: [Cell, Cell], from: Point, to: Point) => {
    const pts = clipSegment(from, to, radius);
    // No part of the joint is left by the circle, so there is no seam.
    if (!pts) return;
    const [a, b] = pts;
    joints.push({ key, plates, pts, middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 } });
  };
  for (const row of rows)
    for (const [at, a] of row.entries()) {
      const b = row[at + 1];
      // The middle of the strip in which the two plates overlap.
      const x = a.x1 - lap / 2;
      // A dropped cell leaves a hole in the row, so the next entry need not be the next column.
      if (b?.column === a.column + 1) add(tankKey.bottomSeam(a.row, a.column), [a, b], { x, y: a.y0 }, { x, y: a.y1 });
    }
  for (const [at, row] of rows.entries())
    for (const [a, b, x0, x1] of overlaps(row, rows[at + 1] ?? [], lap)) {
      const y = a.y1 - lap / 2;
      // The key names both columns, because a plate can meet more than one plate of the next row.
      add(tankKey.bottomRowSeam(a.row, a.column, b.column), [a, b], { x: x0, y }, { x: x1, y });
    }
  // Has to come before the numbering: seams are counted by the position of their middles, by y and
  // then by x, with joints within a row and between rows mixed.
  joints.sort((a, b) => a.middle.y - b.middle.y || a.middle.x - b.middle.x);

  const numbered = { B: 0, SK: 0 };
  return joints.map(({ key, plates: [a, b], pts, middle }) => {
    // One cut plate is enough to make the joint 'SK'.
    const kind = a.isWhole && b.isWhole ? 'B' : 'SK';
    numbered[kind] += 1;
    const seq = numbered[kind];
    const template = kind === 'B' ? codes.bottomSeam : codes.sketchSeam;
    return {
      ...codedSeam(tank, key, fmtCode(template, { n: seq }, codes.pad)),
      kind,
      seq,
      thickness,
      length: Math.round(Math.hypot(pts[1].x - pts[0].x, pts[1].y - pts[0].y)),
      plates: [a.key, b.key],
      view: 'bottom',
      pts,
      label: middle,
    };
  });
}

/** Plates of two rows that lie over each other by more than the lap. Both rows run from left to right. */
function* overlaps(row: readonly Cell[], next: readonly Cell[], lap: number): Generator<[Cell, Cell, number, number]> {
  let first = 0;
  for (const a of row) {
    // Plates that end before this one begins can't meet a later one either, so first never moves
    // back. Past the end of the row, infinity stops the loop.
    while ((next[first]?.x1 ?? Number.POSITIVE_INFINITY) <= a.x0) first++;
    for (let at = first; at < next.length; at++) {
      const b = next[at] as Cell;
      // Those further on begin still further to the right.
      if (b.x0 >= a.x1) break;
      const [x0, x1] = [Math.max(a.x0, b.x0), Math.min(a.x1, b.x1)];
      if (x1 - x0 > lap) yield [a, b, x0, x1];
    }
  }
}
