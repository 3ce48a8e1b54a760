// What a legend or a list shows beside a text: the drawn thing itself, small.
import type { ReactNode } from 'react';
import type { MapState } from '#model/tank/links/seamStatus.ts';
import type { MarkStatus } from '#model/tank/marks/plannedMark.ts';
import { RepairBadge } from './Badge.tsx';
import { EXTRA_SPOT, FULL_DASH, SPOT_COLOR, SPOT_STROKE } from './markLook.ts';
import { PLATE_LOOK, type PlateState } from './plateLook.ts';
import { CLASH, CUT_DASH, STATE_COLOR } from './seamLook.ts';

/**
 * The frame that the swatches of 34 by 14 share. It is hidden from screen readers, as the text
 * beside it already tells what it means.
 */
const Swatch = ({ children }: { children: ReactNode }) => (
  <svg width={34} height={14} aria-hidden>
    {children}
  </svg>
);
/**
 * Ends 3 short of either side, which leaves room for round caps: at a stroke of 5.6 a cap sticks
 * out by 2.8.
 */
const LINE = { x1: 3, x2: 31, y1: 7, y2: 7 };

export function SeamSwatch({ state }: { state: MapState }) {
  // An approval has the colour of a welded seam, so its form has to tell them apart: a white line
  // of 1.5 over one of 5.6 leaves two stripes of about 2 each.
  const isDouble = state === 'approval';
  return (
    <Swatch>
      <line
        {...LINE}
        stroke={STATE_COLOR[state]}
        strokeWidth={isDouble ? 5.6 : 3.4}
        strokeLinecap="round"
        strokeDasharray={state === 'cut' ? CUT_DASH : undefined}
      />
      {isDouble && <line {...LINE} stroke="#fff" strokeWidth={1.5} />}
      {(state === 'repair' || state === 'repaired') && <RepairBadge x={17} y={7} />}
    </Swatch>
  );
}

/**
 * Leaves out the hatch and the width of the look: a planned plate shows by ground, outline and
 * dashes, and a patch gets the default stroke of 1 instead of 1.4.
 */
export function PlateSwatch({ state }: { state: PlateState }) {
  const { fill, stroke, dash } = PLATE_LOOK[state];
  return (
    <Swatch>
      <rect {...{ x: 3, y: 1, width: 28, height: 12, fill, stroke }} strokeDasharray={dash} />
    </Swatch>
  );
}

/**
 * Has the same red as a rejected seam, so it differs by being broader, 9 against 3.4, half
 * transparent and dashed.
 */
export const ClashSwatch = () => (
  <Swatch>
    <line {...LINE} stroke={CLASH} strokeWidth={9} strokeOpacity={0.45} strokeDasharray="6 4" />
  </Swatch>
);

/** A local film. `extra`: added beside a rejected one. */
export function SpotSwatch({ status, extra }: { status: MarkStatus; extra?: boolean }) {
  // `extra` replaces the outline, its width and its dashes but not the ground, so the status can
  // still be read from the fill.
  return (
    <Swatch>
      <rect
        {...{ x: 8, y: 3, width: 18, height: 8, fill: SPOT_COLOR[status] }}
        stroke={extra ? EXTRA_SPOT.color : SPOT_STROKE[status]}
        strokeWidth={extra ? 1.6 : 1.3}
        strokeDasharray={extra ? EXTRA_SPOT.dash : undefined}
      />
      {status === 'repaired' && <RepairBadge x={26} y={6.5} />}
    </Swatch>
  );
}

/** A film across a T-junction. */
export const JunctionSwatch = () => (
  <Swatch>
    <g fill={SPOT_COLOR.due} stroke={SPOT_STROKE.due}>
      <rect x={7} y={1} width={20} height={4} />
      <rect x={15} y={3} width={4} height={10} />
    </g>
    <circle cx={17} cy={3} r={1.6} fill="#fff" />
  </Swatch>
);

/** Films along a whole seam. */
export const FullSwatch = () => (
  <Swatch>
    <line {...LINE} stroke={SPOT_STROKE.due} strokeWidth={3} strokeDasharray={FULL_DASH} />
  </Swatch>
);

/** A film in a line of text. */
export const SpotDot = ({ status }: { status: MarkStatus }) => (
  <svg width={status === 'repaired' ? 22 : 12} height={14} aria-hidden>
    <circle cx={6} cy={8} r={4.5} fill={SPOT_COLOR[status]} stroke={SPOT_STROKE[status]} strokeWidth={1.4} />
    {status === 'repaired' && <RepairBadge x={15} y={7} />}
  </svg>
);
