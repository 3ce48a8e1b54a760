// What both drawings of a tank write beside their seams.
import type { Vec } from '#model/geometry/geometry.ts';
import type { SeamMapState } from '#model/tank/links/seamStatus.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import type { Writing } from '../glyphs/writing.ts';
import { CLASH_INK, inkOf } from '../look/seamLook.ts';
import type { TankPicture } from './inputs.ts';

/** Beside a short seam they are dots (px). */
const SMALL = 20;

/**
 * Returns a list of no or one entry. A repair and an awaited approval share that entry, and
 * without `room` the badges keep their full size, since infinity is not below `SMALL`.
 */
export function seamBadges(
  key: string,
  status: SeamMapState | undefined,
  { x, y }: Vec,
  room = Number.POSITIVE_INFINITY,
): Writing[] {
  if (!status) return [];
  const { repaired, state, badge = '3P' } = status;
  // The '3P' default shows only in the state 'approval'; elsewhere a given badge is ignored.
  const approval = state === 'approval' ? badge : undefined;
  return repaired || approval
    ? [{ id: `badges:${key}`, badges: { x, y, repaired, approval, isSmall: room < SMALL } }]
    : [];
}

/**
 * A clash wins over whatever state the seam has.
 */
export const codeColor = ({ st, conflicts }: TankPicture, { key }: Pick<LayoutSeam, 'key'>): string =>
  conflicts.has(key) ? CLASH_INK : inkOf(st.get(key));
