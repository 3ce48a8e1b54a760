// A sheet to be printed at 1:1: what is drawn on it, and the pages that it is cut into. All lengths in mm, from the upper
// left corner, y downwards.
import type { BBox } from '#model/geometry/geometry.ts';
import type { Language } from '#model/language.ts';
import { estimatedWidth } from './pdfText.ts';

export type Point = readonly [x: number, y: number];

interface Stroke {
  /** Line width; 0 draws no line. */
  w: number;
  /** Black unless given: # and three or six hexadecimal digits. */
  color?: string;
}
export interface LinePrimitive extends Stroke {
  k: 'line';
  a: Point;
  b: Point;
  /** Lengths of dashes and gaps. */
  dash?: readonly number[];
}
interface PolyPrimitive extends Stroke {
  k: 'poly';
  pts: readonly Point[];
  fill?: string;
  closed: boolean;
}
export interface RectPrimitive extends Stroke {
  k: 'rect';
  x: number;
  y: number;
  wd: number;
  ht: number;
  fill?: string;
}
export interface TextPrimitive {
  k: 'text';
  /** On the baseline. */
  x: number;
  y: number;
  size: number;
  bold?: boolean;
  anchor?: 'start' | 'middle' | 'end';
  text: string;
  color?: string;
}
export type SheetPrimitive = LinePrimitive | PolyPrimitive | RectPrimitive | TextPrimitive;

export const textAt = (
  x: number,
  y: number,
  size: number,
  text: string,
  look: Pick<TextPrimitive, 'bold' | 'anchor' | 'color'> = {},
): TextPrimitive => ({ k: 'text', x, y, size, text, ...look });

/** From the left edge of a text to its anchor, as a share of its width. */
const ANCHOR_SHARE = { start: 0, middle: 0.5, end: 1 };

/** The room that a text takes. */
export function textBox({ x, y, size, bold = false, anchor = 'start', text }: TextPrimitive): BBox {
  const width = estimatedWidth(text, size, bold);
  const minX = x - ANCHOR_SHARE[anchor] * width;
  return { minX, minY: y - 0.75 * size, maxX: minX + width, maxY: y + 0.22 * size };
}

/** 100 mm in ten fields, to be checked with a ruler. */
export const scaleBar = ([x, y]: Point, ht: number, w: number): RectPrimitive[] =>
  Array.from({ length: 10 }, (_, i) => {
    const fill = i % 2 === 0 ? '#000000' : '#ffffff';
    return { k: 'rect', x: x + 10 * i, y, wd: 10, ht, w, color: '#000', fill };
  });

/** Portrait. */
export const PAGE_MM = { A4: { w: 210, h: 297 }, A3: { w: 297, h: 420 } };
export type Paper = keyof typeof PAGE_MM;

/** The part of the sheet that one page shows, from its upper left corner. */
export interface SheetTile {
  x: number;
  y: number;
  /** From 1. */
  row: number;
  col: number;
}
export interface TemplateSheet {
  width: number;
  height: number;
  prims: SheetPrimitive[];
  page: Paper;
  landscape: boolean;
  pageW: number;
  pageH: number;
  margin: number;
  /** Neighbouring pages share a strip of this width. */
  overlap: number;
  tiles: SheetTile[];
  lang: Language;
}
