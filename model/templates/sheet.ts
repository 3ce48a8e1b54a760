// A sheet to be printed at 1:1: what is drawn on it, and the pages that it is cut into. All lengths in mm, from the upper
// left corner, y downwards.
import type { Language } from '../language.ts';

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
export interface PolyPrimitive extends Stroke {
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

const MARGIN = 10;
const OVERLAP = 10;
/** What a page loses to its header and footer, besides the margins. */
const HEADER = 8;

export const printableArea = ({ pageW, pageH }: Pick<TemplateSheet, 'pageW' | 'pageH'>) => ({
  x: MARGIN,
  y: MARGIN + HEADER / 2,
  wd: pageW - 2 * MARGIN,
  ht: pageH - 2 * MARGIN - HEADER,
});

const pagesFor = (length: number, page: number): number =>
  length <= page ? 1 : Math.ceil((length - OVERLAP) / (page - OVERLAP));

/** Cuts the sheet into as few pages as it needs, upright unless lying ones are fewer. */
export function paginate(
  prims: readonly SheetPrimitive[],
  width: number,
  height: number,
  { page, lang }: Pick<TemplateSheet, 'page' | 'lang'>,
): TemplateSheet {
  const { w, h } = PAGE_MM[page];
  const [portrait, lying] = [layOut(width, height, w, h), layOut(width, height, h, w)];
  const landscape = lying.tiles.length < portrait.tiles.length;
  const { crosses, ...pages } = landscape ? lying : portrait;
  return {
    width,
    height,
    prims: [...prims, ...crosses],
    page,
    landscape,
    ...pages,
    margin: MARGIN,
    overlap: OVERLAP,
    lang,
  };
}

function layOut(width: number, height: number, pageW: number, pageH: number) {
  const { wd, ht } = printableArea({ pageW, pageH });
  const [stepX, stepY] = [wd - OVERLAP, ht - OVERLAP];
  const [columns, rows] = [pagesFor(width, wd), pagesFor(height, ht)];
  const tiles = Array.from({ length: rows * columns }, (_, i): SheetTile => {
    const [row, col] = [Math.floor(i / columns), i % columns];
    return { x: col * stepX, y: row * stepY, row: row + 1, col: col + 1 };
  });
  // In the middle of the shared strips.
  const seams = (count: number, step: number) =>
    Array.from({ length: count - 1 }, (_, k) => (k + 1) * step + OVERLAP / 2);
  const [seamsX, seamsY] = [seams(columns, stepX), seams(rows, stepY)];
  const along = (length: number) => Array.from({ length: Math.ceil((length - 20) / 60) }, (_, k) => 20 + 60 * k);
  const marks = [
    ...seamsX.flatMap((x) => along(height).map((y): Point => [x, y])),
    ...seamsY.flatMap((y) => along(width).map((x): Point => [x, y])),
    ...seamsX.flatMap((x) => seamsY.map((y): Point => [x, y])),
  ];
  return { pageW, pageH, tiles, crosses: marks.flatMap(cross) };
}

/** Where neighbouring pages are laid on each other. */
function cross([x, y]: Point): LinePrimitive[] {
  const look = { k: 'line', w: 0.2, color: '#0050a0' } as const;
  return [
    { ...look, a: [x - 3, y], b: [x + 3, y] },
    { ...look, a: [x, y - 3], b: [x, y + 3] },
  ];
}
