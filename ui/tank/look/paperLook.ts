// How plates and seams are drawn on paper, where lines are thinner and grounds paler than on the screen. Lengths are mm.
import type { SeamMapState } from '#model/tank/links/seamStatus.ts';
import type { PlateState } from './plateLook.ts';
import { colorOf } from './seamLook.ts';

interface PaperPlate {
  fill: string;
  stroke: string;
  strokeDasharray?: string;
}

const EDGE = '#8c96a1';
export const PAPER_PLATE: Readonly<Record<PlateState, PaperPlate>> = {
  planned: { fill: '#f3f5f7', stroke: '#aab4bf', strokeDasharray: '1.2 0.8' },
  fitup: { fill: '#f0f6fd', stroke: EDGE },
  erected: { fill: '#fff', stroke: EDGE },
  closure: { fill: '#eaf0f6', stroke: EDGE, strokeDasharray: '0.8 0.5' },
  patch: { fill: '#fff4e3', stroke: EDGE },
};

const [PLAN_EDGE, SHORT_DASH] = ['#9aa3ad', '0.8 0.5'];
export const PAPER_BOTTOM = {
  planned: { fill: '#f3f5f7', stroke: '#aab4bf', strokeDasharray: SHORT_DASH },
  annular: { fill: '#eef2f6', stroke: PLAN_EDGE },
  sketch: { fill: '#fff', stroke: PLAN_EDGE, strokeDasharray: SHORT_DASH },
  other: { fill: '#fff', stroke: PLAN_EDGE },
} as const satisfies Record<string, PaperPlate>;

export interface PaperSeam {
  stroke: string;
  strokeWidth: number;
  strokeDasharray?: string;
  /** Two lines, as it awaits an approval: its colour alone is that of a welded one. */
  isDouble?: boolean;
}

const NOT_YET: PaperSeam = { stroke: '#b9c2cc', strokeWidth: 0.18, strokeDasharray: '0.8 0.8' };

export const paperSeam = (status: Pick<SeamMapState, 'state'> | undefined, isActive: boolean): PaperSeam =>
  isActive
    ? {
        ...{ stroke: colorOf(status), strokeWidth: 0.45 },
        ...(status?.state === 'cut' && { strokeDasharray: '1.2 0.8' }),
        ...(status?.state === 'approval' && { isDouble: true }),
      }
    : NOT_YET;

export const PAPER_INK = {
  text: '#111',
  quiet: '#555',
  label: '#333',
  labelPlanned: '#98a3ae',
  seam: '#333',
  seamInactive: '#9aa5b0',
  accent: '#1f5f99',
  planned: '#a8b3bf',
  thickness: '#c25b00',
  patch: '#8a5200',
  opening: '#55606c',
  fitupWord: '#1f6fbf',
  plannedWord: '#97a2ad',
} as const;

/** The outline of a measurement. Without a limit it is neither good nor bad. */
export const toleranceColor = (ok: boolean | undefined): string =>
  ok === undefined ? '#8a96a3' : ok ? '#2e9a4a' : '#d32f2f';
