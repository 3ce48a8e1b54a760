// What is drawn on the plans besides plates and seams.
import type { ReactNode } from 'react';
import { CRITICAL_ZONE } from '#model/tank/checks/criticalZone.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { Scale } from '../glyphs/scale.ts';
import type { PlanViewInputs, TankPicture } from './inputs.ts';

/** Under everything. */
export const disc = (radius: number, { k }: Scale): ReactNode => (
  <circle r={radius * k} fill="#fafbfc" stroke="#b6bec8" />
);

/** The critical zone of the bottom lies between this circle and the shell (mm). */
export const criticalRadius = ({ diameter }: Pick<TankDefinition, 'diameter'>): number =>
  Math.max(0, diameter / 2 - CRITICAL_ZONE);

export function planShapes({ t }: TankPicture, view: PlanViewInputs['view'], { k }: Scale): ReactNode {
  if (view === 'roof') return <circle r={(t.roof?.crownRadius ?? 0) * k} stroke="#b6bec8" />;
  if (!t.api653?.enabled) return null;
  return <circle r={criticalRadius(t) * k} stroke="#c77700" strokeDasharray="5 3" />;
}
