// Where the number of a pass stands on paper, and how large.
import { bboxOf, newVec, pointInPolygon, type Vec } from '#model/geometry/geometry.ts';
import { measureText } from '#model/geometry/textWidth.ts';

export interface NumberPlace {
  /** The middle of the text. */
  at: Vec;
  size: number;
}

/**
 * The number of a pass in its usual, readable size, or as large as the outline allows; there it stands where it has the
 * most room.
 */
export function numberOnPaper(
  outline: readonly Vec[],
  label: string,
  usual: NumberPlace,
  readable: number,
): NumberPlace {
  const wanted = Math.max(usual.size, readable);
  const { minX, minY, maxX, maxY } = bboxOf(outline);
  const shares = Array.from({ length: 9 }, (_, i) => (i + 1) / 10);
  const places = [
    usual.at,
    ...shares.flatMap((x) => shares.map((y) => newVec(minX + x * (maxX - minX), minY + y * (maxY - minY)))),
  ];
  let best = { at: usual.at, size: 0 };
  for (const at of places) {
    // A place must be worth leaving the middle for.
    if (best.size >= wanted || !fits(outline, label, at, 1.1 * best.size)) continue;
    best = { at, size: largest(outline, label, at, wanted) };
  }
  return best.size > 0 ? best : usual;
}

/** To a hundredth of the wanted size. */
function largest(outline: readonly Vec[], label: string, at: Vec, wanted: number): number {
  let [low, high] = [0, wanted];
  if (fits(outline, label, at, wanted)) return wanted;
  for (let i = 0; i < 7; i += 1) {
    const middle = (low + high) / 2;
    if (fits(outline, label, at, middle)) low = middle;
    else high = middle;
  }
  return low;
}

/** Whether the text, with some room around it, lies within the outline. */
function fits(outline: readonly Vec[], label: string, { x, y }: Vec, size: number): boolean {
  const [w, h] = [measureText(label, size) / 2 + 0.08 * size, 0.46 * size];
  const corners = [newVec(x - w, y - h), newVec(x + w, y - h), newVec(x + w, y + h), newVec(x - w, y + h)];
  return (
    corners.every((corner) => pointInPolygon(corner, outline)) &&
    outline.every((p) => Math.abs(p.x - x) >= w || Math.abs(p.y - y) >= h)
  );
}
