import type { SeamMapState } from '#model/tank/links/seamStatus.ts';
import { colorOf } from '../look/seamLook.ts';

/** How a seam stands, before its code in a list. */
export const StateSquare = ({ status }: { status: Pick<SeamMapState, 'state'> | undefined }) => (
  <svg width={9} height={9} aria-hidden>
    <rect width={9} height={9} fill={colorOf(status)} />
  </svg>
);
