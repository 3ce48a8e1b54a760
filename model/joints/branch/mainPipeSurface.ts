// The surface of the main pipe with the hole for the branch, in the frame of the connection.
import type { TriMesh } from '#model/drawing/parts/solid3d.ts';
import { clamp, degToRad } from '#model/geometry/geometry.ts';
import type { BranchParams } from './branchParams.ts';
import { curvePoint, frameOf } from './intersection.ts';
import { Builder } from './meshBuilder.ts';
import { holeRadius } from './patterns.ts';
import type { Vec3 } from './space.ts';

/** Steps across the hole, and round the rest of the pipe. */
const [ACROSS, ROUND] = [24, 64];
/** Points of a line from an end of the pipe to the hole. */
const COLUMNS = 15;

/** The pipe reaches so far to both sides: beyond the weld, and at least as far as it is wide. */
export function chordHalfLength(p: BranchParams): number {
  const rho = p.d / 2 + 2 * p.a + 4;
  const reach = Array.from({ length: 72 }, (_, i) => Math.abs(curvePoint(p, rho, p.D / 2, degToRad(5 * i)).P.x));
  return Math.max(Math.max(...reach) + Math.max(0.8 * p.D, 30), (2.05 * p.D) / 2);
}

/** Lines along the cylinder of radius Rc, once round it. The first ones cross the hole, with a gap in their middle. */
function chordSurface(p: BranchParams, Rc: number, L: number): Vec3[][] {
  const { sinT, cosT } = frameOf(p);
  const rh = holeRadius(p);
  const line = (y: number, z: number, halfGap: number): Vec3[] => {
    const middle = (y * cosT) / sinT;
    const [x1, x2] = [middle - halfGap / sinT, middle + halfGap / sinT];
    const share = (k: number) => k / (COLUMNS - 1);
    const towards = Array.from({ length: COLUMNS }, (_, k) => ({ x: -L + (x1 + L) * share(k), y, z }));
    const away = Array.from({ length: COLUMNS }, (_, k) => ({ x: x2 + (L - x2) * share(k), y, z }));
    return [...towards, ...away];
  };
  const zAt = (k: number) => clamp(p.e + rh * Math.sin(degToRad(-90 + (180 * k) / ACROSS)), -Rc, Rc);
  const across = Array.from({ length: ACROSS + 1 }, (_, k) => {
    const z = zAt(k);
    const halfGap = k % ACROSS === 0 ? 0 : Math.sqrt(Math.max(0, rh * rh - (z - p.e) ** 2));
    return line(Math.sqrt(Math.max(0, Rc * Rc - z * z)), z, halfGap);
  });
  const [first, last] = [Math.asin(zAt(0) / Rc), Math.asin(zAt(ACROSS) / Rc)];
  const round = Array.from({ length: ROUND - 1 }, (_, k) => {
    const angle = last + ((first + 2 * Math.PI - last) * (k + 1)) / ROUND;
    return line(Rc * Math.cos(angle), Rc * Math.sin(angle), 0);
  });
  return [...across, ...round];
}

/** Covers a cylinder but for the gap in its lines. With the lines in their order, the outside is that of the pipe. */
function cover(builder: Builder, lines: readonly number[][]): void {
  let before = lines.at(-1) ?? [];
  for (const line of lines) {
    builder.band(line.slice(0, COLUMNS), before.slice(0, COLUMNS));
    builder.band(line.slice(COLUMNS), before.slice(COLUMNS));
    before = line;
  }
}

export function mainPipeMesh(p: BranchParams): TriMesh {
  const builder = new Builder();
  const L = chordHalfLength(p);
  const linesAt = (Rc: number) => chordSurface(p, Rc, L).map((line) => builder.line(line));
  const [outer, bore] = [linesAt(p.D / 2), linesAt(p.D / 2 - p.T)];
  cover(builder, outer);
  cover(builder, bore.toReversed());

  const column = (lines: readonly number[][], k: number) => lines.flatMap((line) => line.at(k) ?? []);
  const end = (lines: readonly number[][], k: number) => column([...lines, ...lines.slice(0, 1)], k);
  builder.band(end(bore, 0), end(outer, 0));
  builder.band(end(outer, -1), end(bore, -1));
  const hole = (lines: readonly number[][], k: number) => column(lines.slice(0, ACROSS + 1), k);
  builder.band(hole(outer, COLUMNS - 1), hole(bore, COLUMNS - 1));
  builder.band(hole(bore, COLUMNS), hole(outer, COLUMNS));
  return builder.mesh();
}
