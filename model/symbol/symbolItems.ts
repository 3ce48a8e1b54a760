// What a laid-out weld symbol is drawn of. Millimetres, y downwards, the first reference line on y = 0.
import { type BBox, bboxOf, inflate, newVec, unionBBox, type Vec } from '#model/geometry/geometry.ts';
import { pathBounds, transformPath } from '#model/geometry/svgPath.ts';
import { measureText } from '#model/geometry/textWidth.ts';

export type SymbolRole =
  | 'reference'
  | 'identification'
  | 'glyph'
  | 'root-gap'
  | 'contour'
  | 'finish'
  | 'angle'
  | 'size'
  | 'length'
  | 'stagger'
  | 'ndt'
  | 'backing'
  | 'arrow'
  | 'arrowhead'
  | 'all-around'
  | 'field'
  | 'tail'
  | 'tail-text';
export type TextAnchor = 'start' | 'middle' | 'end';

interface Stroked {
  role: SymbolRole;
  /** The width of the stroke. */
  width: number;
}
interface LineItem extends Stroked {
  kind: 'line';
  x1: number;
  y1: number;
  x2: number;
  y2: number;
  dash?: readonly number[];
}
interface PathItem extends Stroked {
  kind: 'path';
  d: string;
  fill: boolean;
}
interface CircleItem extends Stroked {
  kind: 'circle';
  cx: number;
  cy: number;
  r: number;
  fill: boolean;
}
export interface TextItem {
  kind: 'text';
  role: SymbolRole;
  x: number;
  /** The baseline. */
  y: number;
  text: string;
  fontSize: number;
  anchor: TextAnchor;
}
export type SymbolItem = LineItem | PathItem | CircleItem | TextItem;

/** Collects the items of one reference line in drawing order, with its stroke width and text height. */
export class SymbolSheet {
  readonly items: SymbolItem[] = [];
  readonly #width: number;
  readonly #fontSize: number;

  constructor(lineWidth: number, fontSize: number) {
    this.#width = lineWidth;
    this.#fontSize = fontSize;
  }

  line(role: SymbolRole, from: Vec, to: Vec, dash?: readonly number[]): void {
    const ends = { x1: from.x, y1: from.y, x2: to.x, y2: to.y };
    this.items.push({ kind: 'line', role, ...ends, width: this.#width, ...(dash && { dash }) });
  }

  path(role: SymbolRole, d: string, fill = false): void {
    this.items.push({ kind: 'path', role, d, width: this.#width, fill });
  }

  circle(role: SymbolRole, center: Vec, r: number): void {
    this.items.push({ kind: 'circle', role, cx: center.x, cy: center.y, r, width: this.#width, fill: false });
  }

  /** Nothing for an empty text. */
  text(role: SymbolRole, text: string, x: number, y: number, anchor: TextAnchor, fontSize = this.#fontSize): void {
    if (text !== '') this.items.push({ kind: 'text', role, x, y, text, fontSize, anchor });
  }
}

/** The height of a capital above the baseline. */
export const capHeight = (fontSize: number): number => 0.72 * fontSize;

/** Moved down by dy and to the right by dx. */
export function translateItem(item: SymbolItem, dy: number, dx = 0): SymbolItem {
  switch (item.kind) {
    case 'line':
      return { ...item, x1: item.x1 + dx, y1: item.y1 + dy, x2: item.x2 + dx, y2: item.y2 + dy };
    case 'circle':
      return { ...item, cx: item.cx + dx, cy: item.cy + dy };
    case 'text':
      return { ...item, x: item.x + dx, y: item.y + dy };
    case 'path':
      return { ...item, d: transformPath(item.d, { ox: dx, oy: dy, sx: 1, sy: 1 }) };
  }
}

/** All zero for no items. */
export function computeBounds(items: readonly SymbolItem[]): BBox {
  const boxes = items.map(itemBounds);
  return boxes.length === 0 ? { minX: 0, minY: 0, maxX: 0, maxY: 0 } : boxes.reduce(unionBBox);
}

function itemBounds(item: SymbolItem): BBox {
  switch (item.kind) {
    case 'line':
      return inflate(bboxOf([newVec(item.x1, item.y1), newVec(item.x2, item.y2)]), item.width / 2);
    case 'path':
      return inflate(pathBounds(item.d), item.width / 2);
    case 'circle':
      return inflate(bboxOf([newVec(item.cx, item.cy)]), item.r + item.width / 2);
    case 'text': {
      const width = measureText(item.text, item.fontSize);
      const minX = item.x - { start: 0, middle: width / 2, end: width }[item.anchor];
      const minY = item.y - capHeight(item.fontSize);
      return { minX, minY, maxX: minX + width, maxY: item.y + 0.2 * item.fontSize };
    }
  }
}
