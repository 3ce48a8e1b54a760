// The papers that drawings and forms are printed on, and how a drawing lies on its sheet. Millimetres on paper.
import type { PageSize } from '#bridge/exports.ts';
import { shortNumber } from '#model/rounding.ts';
import { paperMm } from '#ui/print/paperMm.ts';

export const PAPER_SIZES = ['A4', 'A3', 'Letter', 'Tabloid'] as const satisfies PageSize[];
export type Paper = (typeof PAPER_SIZES)[number];
export type Orientation = 'landscape' | 'portrait';

/** From millimetres of the drawing to those on paper. */
export const ISO_SCALES = [10, 5, 2, 1, 0.5, 0.2, 0.1, 0.05, 0.02] as const;
const SMALLEST = 0.02;

/** The scale as drawings write it: 2:1, 1:5. */
export function scaleLabel(scale: number): string {
  if (!(scale > 0)) return '—';
  return scale >= 1 ? `${shortNumber(scale, 2)}:1` : `1:${shortNumber(1 / scale, 2)}`;
}

/** What rounding may add to a drawing that just fits. */
const TOLERANCE = 1e-6;

const fitsInto = (w: number, h: number, area: Size, scale: number): boolean =>
  w * scale <= area.w + TOLERANCE && h * scale <= area.h + TOLERANCE;

/** The largest scale at which the drawing fits; the smallest when none does. */
export const fitScale = (drawW: number, drawH: number, areaW: number, areaH: number): number =>
  ISO_SCALES.find((scale) => fitsInto(drawW, drawH, { w: areaW, h: areaH }, scale)) ?? SMALLEST;

interface Size {
  w: number;
  h: number;
}
export interface Rect extends Size {
  x: number;
  y: number;
}

export interface PageLayout {
  pageW: number;
  pageH: number;
  frame: Rect;
  title: Rect;
  /** Where the drawing may lie. */
  area: Rect;
  scale: number;
  /** Whether the drawing stays within its area. */
  fits: boolean;
  /** The drawing's upper left corner. */
  ox: number;
  oy: number;
}

export interface PageRequest {
  paper: Paper;
  orientation: Orientation;
  /** The size of the drawing, in its own millimetres. */
  drawW: number;
  drawH: number;
  scale: number | 'fit';
}

const MARGIN = 10;
/** Between the frame or the title block and the drawing. */
const GAP = 4;
const TITLE = { w: 180, h: 32 };

/** The title block stands in the lower right corner of the frame, the drawing in the middle of the room above it. */
export function pageLayout({ paper, orientation, drawW, drawH, scale: wanted }: PageRequest): PageLayout {
  const [pageW, pageH] = paperMm(paper, orientation === 'landscape');
  const frame = { x: MARGIN, y: MARGIN, w: pageW - 2 * MARGIN, h: pageH - 2 * MARGIN };
  const { w, h } = TITLE;
  const title = { x: frame.x + frame.w - w, y: frame.y + frame.h - h, w, h };
  const area = { x: frame.x + GAP, y: frame.y + GAP, w: frame.w - 2 * GAP, h: frame.h - h - 2 * GAP };
  const scale = wanted === 'fit' ? fitScale(drawW, drawH, area.w, area.h) : wanted;
  const ox = area.x + (area.w - drawW * scale) / 2;
  const oy = area.y + (area.h - drawH * scale) / 2;
  return { pageW, pageH, frame, title, area, scale, fits: fitsInto(drawW, drawH, area, scale), ox, oy };
}
