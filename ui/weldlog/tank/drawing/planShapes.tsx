// What is drawn on the plans besides plates and seams.
import type { ReactNode } from 'react';
import { CRITICAL_ZONE } from '../../../../model/tank/checks/criticalZone.ts';
import { Label } from '../glyphs/Label.tsx';
import type { Scale } from '../glyphs/scale.ts';
import type { PlanViewInputs, TankPicture } from './inputs.ts';
import type { Texts } from './texts.ts';

/** Under everything. */
export const disc = (radius: number, { k }: Scale): ReactNode => (
  <circle r={radius * k} fill="#fafbfc" stroke="#b6bec8" />
);

export function planShapes(
  { t }: TankPicture,
  view: PlanViewInputs['view'],
  { k, lod }: Scale,
  text: Texts,
): ReactNode {
  if (view === 'roof') return <circle r={(t.roof?.crownRadius ?? 0) * k} stroke="#b6bec8" />;
  if (!t.api653?.enabled) return null;
  const radius = Math.max(0, t.diameter / 2 - CRITICAL_ZONE) * k;
  return (
    <>
      <circle r={radius} stroke="#c77700" strokeDasharray="5 3" />
      {lod > 0 && <Label x={0} y={12 - radius} text={text.critical} size={9} color="#a05a00" />}
    </>
  );
}
