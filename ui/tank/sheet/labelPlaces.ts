// Where a text finds room on the sheet. Lengths are mm on paper; y is that of the line on which the text stands.
import { CHAR_WIDTH, type SheetBox } from '#model/tank/sheet/sheetLayout.ts';

export type Anchor = 'start' | 'middle' | 'end';

/** About so much is taken by the text. */
export function textBox(x: number, y: number, text: string, size: number, anchor: Anchor = 'middle'): SheetBox {
  const w = text.length * size * CHAR_WIDTH;
  return { x: anchor === 'start' ? x : anchor === 'end' ? x - w : x - w / 2, y: y - 0.8 * size, w, h: size };
}

/** Whether they overlap. Boxes that only touch don't. */
export const hit = (a: SheetBox, b: SheetBox): boolean =>
  a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;

export interface TagPlacement {
  x: number;
  y: number;
  /** From the circle to a tag that stands apart from it. */
  leader?: { x1: number; y1: number; x2: number; y2: number };
  box: SheetBox;
}

// biome-ignore format: one line is one round
const DIRECTIONS = [
  [0, -1], [1, 0], [0, 1], [-1, 0],
  [0.7, -0.7], [0.7, 0.7], [-0.7, 0.7], [-0.7, -0.7],
] as const;
const DISTANCES = [0.8, 3, 6, 10, 15];

/** The nearest free place around a circle; above it when there is none. */
export function placeTag(
  cx: number,
  cy: number,
  r: number,
  text: string,
  size: number,
  boxes: readonly SheetBox[],
): TagPlacement {
  for (const distance of DISTANCES)
    for (const [dx, dy] of DIRECTIONS) {
      const [x, y] = [cx + dx * (r + distance), cy + dy * (r + distance)];
      const anchor = dx > 0.3 ? 'start' : dx < -0.3 ? 'end' : 'middle';
      const baseline = y + (dy > 0.3 ? 0.85 : dy < -0.3 ? -0.15 : 0.35) * size;
      const box = textBox(x, baseline, text, size, anchor);
      if (boxes.some((other) => hit(box, other))) continue;
      const leader = { x1: cx + dx * r, y1: cy + dy * r, x2: x, y2: y };
      return { x: box.x, y: baseline, box, ...(distance > 1 && { leader }) };
    }
  const box = textBox(cx, cy - r - 0.6, text, size);
  return { x: box.x, y: cy - r - 0.6, box };
}
