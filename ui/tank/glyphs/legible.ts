// Keeps texts clear of each other: what would run into one that stands already is shortened, or left out until the drawing
// is larger.
import { type LabelProps, textWidth, type Writing } from './writing.ts';

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** So high are the strips in which neighbours are looked for (px). */
const STRIP = 24;

function labelBox({ x, y, text, size = 10, anchor = 'middle' }: LabelProps): Box {
  const width = textWidth(text, size);
  const left = x - width * { start: 0, middle: 0.5, end: 1 }[anchor];
  return { left, right: left + width, top: y - 0.72 * size, bottom: y + 0.1 * size };
}

/** Each list in its order; badges stand in any case. */
export function legible(...lists: readonly (readonly Writing[])[]): Writing[][] {
  const strips = new Map<number, Box[]>();
  const stripsOf = ({ top, bottom }: Box) => {
    const [first, last] = [Math.floor(top / STRIP), Math.floor(bottom / STRIP)];
    return Array.from({ length: last - first + 1 }, (_, at) => first + at);
  };
  const take = (box: Box): void => {
    for (const strip of stripsOf(box)) strips.set(strip, [...(strips.get(strip) ?? []), box]);
  };
  const isFree = (box: Box): boolean =>
    stripsOf(box).every((strip) =>
      (strips.get(strip) ?? []).every(
        ({ left, right, top, bottom }) =>
          box.left >= right || box.right <= left || box.top >= bottom || box.bottom <= top,
      ),
    );
  const placed = (writing: Writing): Writing[] => {
    if ('badges' in writing) return [writing];
    const { label, id } = writing;
    const tries = label.short === undefined ? [label] : [label, { ...label, text: label.short }];
    const clear = tries.find((one) => isFree(labelBox(one)));
    if (!clear) return [];
    take(labelBox(clear));
    return [{ id, label: clear }];
  };
  for (const writing of lists.flat()) {
    if (!('badges' in writing)) continue;
    const { x, y, repaired, approval } = writing.badges;
    take({ left: x - 7, right: x + (approval ? 10 : 7) + (repaired && approval ? 20 : 0), top: y - 7, bottom: y + 7 });
  }
  return lists.map((list) => list.flatMap(placed));
}
