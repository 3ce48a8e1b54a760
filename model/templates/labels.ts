// Finds room for the texts of a template, so that none lies on another one or on the cut line.
import { bboxIntersects, inflate } from '#model/geometry/geometry.ts';
import { type Point, type RectPrimitive, type TextPrimitive, textBox } from './sheet.ts';

/** Around each text. */
const ROOM = 0.4;

/** The text where it is, or as far below as it must be to stand clear of the others and of the line above it. */
export function clearBelow(text: TextPrimitive, others: readonly TextPrimitive[], line: readonly Point[]) {
  const boxes = others.map(textBox);
  const isClear = (placed: TextPrimitive) => {
    const room = inflate(textBox(placed), ROOM);
    const isUnderLine = line.every(([x, y]) => x < room.minX || x > room.maxX || y < room.minY);
    return isUnderLine && !boxes.some((box) => bboxIntersects(box, room));
  };
  let placed = text;
  while (!isClear(placed)) placed = { ...placed, y: placed.y + 0.5 };
  return placed;
}

/** Covers the lines behind a text, in the colour of the surface, which reaches from the one place to the other. */
export function groundOf(text: TextPrimitive, fill: string, [left, right]: Point): RectPrimitive {
  const { minX, minY, maxX, maxY } = textBox(text);
  const x = Math.max(minX, left);
  return { k: 'rect', x, y: minY, wd: Math.min(maxX, right) - x, ht: maxY - minY, w: 0, fill };
}
