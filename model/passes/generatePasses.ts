// Fills a groove region with passes of equal area, layer on layer.
import type { Vec } from '#model/geometry/geometry.ts';
import { area } from '#model/geometry/polygon.ts';
import { splitByShares } from '#model/geometry/slicing.ts';
import { type PassPlacement, toPass } from './contour.ts';

/** From the root of the groove towards its cap. */
export type BuildDirection = 'up' | 'down' | 'left' | 'right';
/** How the passes of a layer follow one another; "zigzag" turns back in every second layer. */
export type PassOrder = 'ltr' | 'rtl' | 'zigzag';

/** The layers follow one another along u, the passes of a layer along w. */
export const BUILD_AXES: Readonly<Record<BuildDirection, { u: Vec; w: Vec }>> = {
  up: { u: { x: 0, y: -1 }, w: { x: 1, y: 0 } },
  down: { u: { x: 0, y: 1 }, w: { x: 1, y: 0 } },
  left: { u: { x: -1, y: 0 }, w: { x: 0, y: 1 } },
  right: { u: { x: 1, y: 0 }, w: { x: 0, y: 1 } },
};

export interface GeneratedPass extends PassPlacement {
  number: number;
  /** 0 is the root layer. */
  layer: number;
}

export interface PassLayout {
  region: readonly Vec[];
  /** The passes of each layer, root layer first. */
  counts: readonly number[];
  direction: BuildDirection;
  order: PassOrder;
  startNumber: number;
}

/** In mm². */
const MIN_REGION = 1;

/** The passes in welding order; none for a region that is too small. */
export function generatePasses({ region, counts, direction, order, startNumber }: PassLayout): GeneratedPass[] {
  if (area(region) < MIN_REGION) return [];
  const { u, w } = BUILD_AXES[direction];
  const passes = splitByShares(region, u, counts).flatMap((band, layer) => {
    const cells = splitByShares(band, w, Array<number>(counts[layer] ?? 0).fill(1));
    const turnsBack = order === 'rtl' || (order === 'zigzag' && layer % 2 === 1);
    return (turnsBack ? cells.toReversed() : cells).flatMap((cell) => {
      const pass = toPass(cell);
      return pass ? [{ ...pass, layer }] : [];
    });
  });
  return passes.map((pass, i) => ({ ...pass, number: startNumber + i }));
}
