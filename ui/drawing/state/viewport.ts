// Which piece of the drawing a canvas shows, and how large.
import { type BBox, bboxCenter, clamp, type Vec } from '#model/geometry/geometry.ts';

export interface Viewport {
  zoom: number;
  /** The drawing point at the middle of the canvas (mm). */
  cx: number;
  cy: number;
}
/** The size of a canvas, in pixels. */
export interface CanvasSize {
  w: number;
  h: number;
}
/** A place on a canvas, from its upper left corner. */
export interface CanvasPlace extends CanvasSize, Vec {}
/** What is kept free around something that is fitted into a canvas (px). */
export type Margins = Record<'left' | 'top' | 'right' | 'bottom', number>;

/** Pixels on the screen at zoom 1. */
export const PX_PER_MM = 10;
export const ZOOM_MIN = 0.75; // a drawing that is too large for it may be seen whole all the same
export const ZOOM_MAX = 3;
/** The zoom of the projections: joints may be some metres long. */
export const ZMIN = 0.04;
export const ZMAX = 6;
export type ZoomLimits = readonly [least: number, most: number];
/** One step of the buttons and keys. */
export const ZOOM_IN = 1.25;
export const ZOOM_OUT = 0.8;
export const HOME: Viewport = { zoom: 1, cx: 0, cy: 0 };
/** What rail, bars and panels cover of the canvas. */
export const BARS: Margins = { left: 80, top: 122, right: 304, bottom: 72 };

/** The drawing point that the canvas shows there. */
export function pointAt({ zoom, cx, cy }: Viewport, { x, y, w, h }: CanvasPlace): Vec {
  const scale = PX_PER_MM * zoom;
  return { x: cx + (x - w / 2) / scale, y: cy + (y - h / 2) / scale };
}

/** How far the box reaches beyond what the canvas shows between the bars (mm). */
export function beyondSight({ minX, maxX, minY, maxY }: BBox, viewport: Viewport, { w, h }: CanvasSize): Vec {
  const from = pointAt(viewport, { x: BARS.left, y: BARS.top, w, h });
  const to = pointAt(viewport, { x: w - BARS.right, y: h - BARS.bottom, w, h });
  const beyond = (min: number, max: number, first: number, last: number) =>
    Math.min(0, min - first) + Math.max(0, max - last);
  return { x: beyond(minX, maxX, from.x, to.x), y: beyond(minY, maxY, from.y, to.y) };
}

/** The box as large as possible, but for a limit, in the middle of what the margins leave. */
export function fitted(box: BBox, { w, h }: CanvasSize, margins: Margins, most = Infinity): Viewport {
  const { left, top, right, bottom } = margins;
  const [width, height] = [Math.max(1, w - left - right), Math.max(1, h - top - bottom)];
  const scale = Math.min(width / (box.maxX - box.minX), height / (box.maxY - box.minY), most * PX_PER_MM);
  const { x, y } = bboxCenter(box);
  return { zoom: scale / PX_PER_MM, cx: x + (right - left) / 2 / scale, cy: y + (bottom - top) / 2 / scale };
}

/** What lies under the anchor stays there; without one the middle does. The very same viewport at a limit. */
export function zoomed(viewport: Viewport, factor: number, [least, most]: ZoomLimits, anchor?: CanvasPlace): Viewport {
  // Where it is below the limit already, as after a large joint has been deleted, it doesn't jump there.
  const zoom = clamp(viewport.zoom * factor, Math.min(least, viewport.zoom), most);
  if (zoom === viewport.zoom) return viewport;
  const next = { ...viewport, zoom };
  if (!anchor) return next;
  const [stays, moved] = [pointAt(viewport, anchor), pointAt(next, anchor)];
  return { zoom, cx: next.cx + stays.x - moved.x, cy: next.cy + stays.y - moved.y };
}
