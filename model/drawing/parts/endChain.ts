// The end of a plate as a run of points, and where the two ends of one plate meet. All ends are seen as right ends.
import { clamp, lerp, newVec, type Vec } from '#model/geometry/geometry.ts';

/** From the top face to the bottom face, never upwards, with one name for each segment between the points. */
export interface EndChain {
  pts: Vec[];
  names: ('end' | 'bevel' | 'bevel2' | 'arc' | 'arc2')[];
}

interface PlateEnds {
  right: EndChain;
  left: EndChain;
  /** Whether the plate has these faces. */
  top: boolean;
  bottom: boolean;
}

/** Widths up to this (mm) come from rounding: bevels that meet right on a face leave the face. */
const TOLERANCE = 1e-6;

/** Bevels that are longer than the plate would cross: both ends are cut at the height where they meet. */
export function cutWhereMet(right: EndChain, left: EndChain): PlateEnds {
  const rows = [...right.pts, ...left.pts]
    .map(({ y }) => ({ y, width: reachAt(right, y) + reachAt(left, y) }))
    .sort((a, b) => a.y - b.y);
  const most = Math.max(...rows.map(({ width }) => width));
  const widest = rows.findIndex(({ width }) => width === most);
  const top = meetingHeight(rows.slice(0, widest + 1).toReversed()) ?? -Infinity;
  const bottom = meetingHeight(rows.slice(widest)) ?? Infinity;
  return {
    right: cutTo(right, top, bottom),
    left: cutTo(left, top, bottom),
    top: top === -Infinity,
    bottom: bottom === Infinity,
  };
}

/** How far the end reaches to the right at this height. */
function reachAt({ pts }: EndChain, y: number): number {
  const next = pts.findIndex((p) => p.y >= y);
  const [a, b] = [pts[next - 1], pts[next]];
  if (!b) return Number.NaN;
  return a && b.y > y ? lerp(a, b, (y - a.y) / (b.y - a.y)).x : b.x;
}

/** Where the width comes down to nothing on the way through the rows; none when it doesn't. */
function meetingHeight(rows: readonly { y: number; width: number }[]): number | undefined {
  const gone = rows.findIndex(({ width }) => width < -TOLERANCE);
  const [a, b] = [rows[gone - 1], rows[gone]];
  return a && b ? a.y + ((b.y - a.y) * a.width) / (a.width - b.width) : b?.y;
}

function cutTo(end: EndChain, top: number, bottom: number): EndChain {
  const kept = end.names.flatMap((name, i) => {
    const [a, b] = [end.pts[i], end.pts[i + 1]];
    return a && b && a.y < bottom && b.y > top ? [{ name, a, b }] : [];
  });
  const cut = ({ y }: Vec) => {
    const height = clamp(y, top, bottom);
    return newVec(reachAt(end, height), height);
  };
  const pts = [...kept.slice(0, 1).map(({ a }) => a), ...kept.map(({ b }) => b)];
  return { pts: pts.map(cut), names: kept.map(({ name }) => name) };
}
