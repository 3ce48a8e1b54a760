// API 653 is strict on bottom patches that reach the last 3 in. inside the shell.
import type { Point } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { EXACT } from './findings.ts';

export const CRITICAL_ZONE = 76.2;

/** From the shell to the outermost corner; negative outside. */
export const gapToShell = ({ diameter }: Pick<TankDefinition, 'diameter'>, outline: readonly Point[]): number =>
  diameter / 2 - Math.max(0, ...outline.map(({ x, y }) => Math.hypot(x, y)));

export const isInCriticalZone = (tank: Pick<TankDefinition, 'diameter'>, outline: readonly Point[]): boolean =>
  gapToShell(tank, outline) <= CRITICAL_ZONE + EXACT;
