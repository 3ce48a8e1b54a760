// Which piece of a tank's drawing is shown, and how large. Drawing points are mm with y downwards.
import { type BBox, clamp, type Vec } from '#model/geometry/geometry.ts';

/** The drawing's point (x, y) is shown at (ox + x·k, oy + y·k). */
export interface TankViewport {
  /** Pixels for each mm. */
  k: number;
  ox: number;
  oy: number;
}
export interface AreaSize {
  w: number;
  h: number;
}

/** The scale at which the whole box is shown, with a margin at each side (px). */
export function fitScale(box: BBox, { w, h }: AreaSize, margin: Vec): number {
  const [width, height] = [Math.max(1, box.maxX - box.minX), Math.max(1, box.maxY - box.minY)];
  return Math.max(0.00001, Math.min((w - 2 * margin.x) / width, (h - 2 * margin.y) / height));
}

/** From half of the whole drawing to single plates. */
const limits = (fitK: number): [number, number] => [0.5 * fitK, Math.max(4 * fitK, 1.2)];

export function fitted({ minX, minY, maxX, maxY }: BBox, { w, h }: AreaSize, k: number): TankViewport {
  return { k, ox: (w - (maxX - minX) * k) / 2 - minX * k, oy: (h - (maxY - minY) * k) / 2 - minY * k };
}

/** What lies at the point of the area (px) stays there. */
export function zoomed({ k, ox, oy }: TankViewport, factor: number, at: Vec, fitK: number): TankViewport {
  const next = clamp(k * factor, ...limits(fitK));
  const ratio = next / k;
  return { k: next, ox: at.x - (at.x - ox) * ratio, oy: at.y - (at.y - oy) * ratio };
}

/** The point in the middle of the area. */
export function centred({ x, y }: Vec, scale: number, { w, h }: AreaSize, fitK: number): TankViewport {
  const k = clamp(scale, ...limits(fitK));
  return { k, ox: w / 2 - x * k, oy: h / 2 - y * k };
}

/** Which drawing was fitted last, and into how large an area (whole px). */
export interface LastFit extends AreaSize {
  key: string;
  /** The scale at which that shows the whole drawing. */
  fitK: number;
}

/** A narrower area is not laid out yet, or hidden (px). */
export const LEAST = 20;

/**
 * Whether the drawing is to be fitted anew. After a new size only one that was seen whole is: who has zoomed in keeps his
 * place.
 */
export function needsFit(last: LastFit | undefined, now: LastFit, k: number): boolean {
  if (now.w < LEAST) return false;
  if (last?.key !== now.key) return true;
  return (last.w !== now.w || last.h !== now.h) && k <= 1.01 * last.fitK;
}
