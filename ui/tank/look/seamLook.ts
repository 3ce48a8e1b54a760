// How a seam is drawn on every screen and sheet: the colour tells how its weld stands.
import type { MapState, SeamMapState } from '#model/tank/links/seamStatus.ts';

export const STATE_COLOR: Readonly<Record<MapState, string>> = {
  pending: '#a3acb6',
  welded: '#e0ad00',
  approval: '#e0ad00',
  red: '#d32f2f',
  repair: '#ef7d00',
  repaired: '#2e9a4a',
  accepted: '#2e9a4a',
  cut: '#8a8f96',
};

/** The same for texts, which have to be read on white. */
const STATE_INK: Readonly<Record<MapState, string>> = {
  pending: '#46505b',
  welded: '#7a5600',
  approval: '#7a5600',
  red: '#b3261e',
  repair: '#9a4b00',
  repaired: '#1d6b32',
  accepted: '#1d6b32',
  cut: '#55606c',
};

/** A seam that nothing is known of awaits its weld. */
export const colorOf = (status: Pick<SeamMapState, 'state'> | undefined): string =>
  STATE_COLOR[status?.state ?? 'pending'];

export const inkOf = (status: Pick<SeamMapState, 'state'> | undefined): string => STATE_INK[status?.state ?? 'pending'];

/** Not erected so far, or left out by the filter. */
export const GHOST = { color: '#b9c2cc', dash: '4 4' };
export const CUT_DASH = '5 4';
/** Two elements bear the same code. */
export const CLASH = '#d32f2f';
/** The code that is written on such an element. */
export const CLASH_INK = '#b3261e';

export const BADGE_COLOR = { repaired: STATE_COLOR.repair, approval: '#b88a00' } as const;
