// How the millimetres of a tank's drawing lie on the layer that shows them. Its pixels count from the drawing's origin.
import type { Vec } from '#model/geometry/geometry.ts';
import type { LevelOfDetail } from '../look/lod.ts';

export interface Scale {
  /** Pixels for each mm. */
  k: number;
  lod: LevelOfDetail;
  /** On the developed shell y runs up: this height lies at 0. */
  top?: number;
}

export const toPx = ({ k, top }: Pick<Scale, 'k' | 'top'>, { x, y }: Vec): Vec => ({
  x: x * k,
  y: (top === undefined ? y : top - y) * k,
});

/** A point that counts mm, but y downwards: as the viewport has it, or back. */
export const turned = (top: number | undefined, { x, y }: Vec): Vec =>
  top === undefined ? { x, y } : { x, y: top - y };

export const tenth = (value: number): number => Math.round(value * 10) / 10;

/** Through points in px. */
export const pathOf = (points: readonly Vec[]): string =>
  points.map(({ x, y }, at) => `${at === 0 ? 'M' : 'L'}${tenth(x)} ${tenth(y)}`).join('');
