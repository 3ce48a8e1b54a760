// How the films and other examinations are drawn on every screen and sheet: the colour tells how far each has come.
import type { MarkStatus } from '#model/tank/marks/plannedMark.ts';

/** The ground. */
export const SPOT_COLOR: Readonly<Record<MarkStatus, string>> = {
  planned: '#ffffff',
  due: '#f5b700',
  taken: '#1a8ad4',
  accept: '#2e9a4a',
  reject: '#d32f2f',
  repaired: '#2e9a4a',
  dismissed: '#c3c9d0',
};

/** The outline. */
export const SPOT_STROKE: Readonly<Record<MarkStatus, string>> = {
  planned: '#3d6b9e',
  due: '#8a6400',
  taken: '#0d5f99',
  accept: '#1d6b32',
  reject: '#8f1b1b',
  repaired: '#1d6b32',
  dismissed: '#8e969f',
};

/** The colour of lines and bars, which have no outline: the white of a planned one would not be seen. */
export const markLineColor = (status: MarkStatus): string => (status === 'planned' ? SPOT_STROKE : SPOT_COLOR)[status];

/** Added beside a rejected film. */
export const EXTRA_SPOT = { color: '#d32f2f', dash: '3 2' };
/** The dashes of a film along a whole seam. */
export const FULL_DASH = '7 3';
