// The way of the arrow keys from seam to seam, as they lie in the picture.
import type { SeamTube } from './pick.ts';

/** 0, 0 is the middle of the picture; its upper edge is at y = 1, the right one at x = 1. */
export interface PicturePoint {
  x: number;
  y: number;
}

export interface Stop extends PicturePoint {
  tube: SeamTube;
}

/** What lies in that direction, the best next one first. Without a direction the nearest. */
export function nextStops(stops: readonly Stop[], from: PicturePoint = { x: 0, y: 0 }, step?: PicturePoint): Stop[] {
  const ranked = stops.flatMap((stop) => {
    const [dx, dy] = [stop.x - from.x, stop.y - from.y];
    if (!step) return [{ stop, cost: Math.hypot(dx, dy) }];
    const [along, beside] = [dx * step.x + dy * step.y, Math.abs(dx * step.y - dy * step.x)];
    return along > 0.5 * beside ? [{ stop, cost: along + 2 * beside }] : [];
  });
  return ranked.sort((a, b) => a.cost - b.cost).map(({ stop }) => stop);
}
