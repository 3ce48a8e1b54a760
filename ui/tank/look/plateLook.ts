// How a plate is drawn on screen: its ground and outline tell whether it stands already.
import type { ErectionState } from '#model/tank/record/seamEntry.ts';
import { CLASH } from './seamLook.ts';

export interface PlateLook {
  fill: string;
  /** Lines across it. */
  hatch?: Hatch;
  stroke: string;
  width?: number;
  dash?: string;
}
export type Hatch = 'planned' | 'closure' | 'gap';
export type PlateState = ErectionState | 'closure' | 'patch';

export const PLATE_LOOK: Readonly<Record<PlateState, PlateLook>> = {
  planned: { fill: '#f4f6f8', hatch: 'planned', stroke: '#aab6c3', dash: '6 4' },
  fitup: { fill: '#f2f8ff', stroke: '#8fb5dd' },
  erected: { fill: '#ffffff', stroke: '#cfd4db' },
  closure: { fill: '#e9eff5', hatch: 'closure', stroke: '#7c93ab', dash: '5 3' },
  patch: { fill: '#fff4e3', stroke: '#c77700', width: 1.4 },
};

/** It shares its code with another plate. A patch keeps its thin line. */
export const clashing = (look: PlateLook, isClash: boolean): PlateLook =>
  isClash ? { ...look, stroke: CLASH, width: look.width ?? 2 } : look;

/** The colours of the lines. */
export const HATCH: Readonly<Record<Hatch, string>> = { planned: '#d9dfe6', closure: '#c2d0de', gap: '#f1b4ae' };
