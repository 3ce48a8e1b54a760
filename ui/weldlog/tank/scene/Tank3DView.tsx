import type { TankRuleModel } from '../../../../model/tank/plan/tankRuleModel.ts';
import { loadedLater } from '../../../page/onDemand.tsx';
import type { MapFilter, SeamHandlers } from '../drawing/inputs.ts';

export interface Tank3DViewProps {
  model: TankRuleModel;
  /** Without it everything is shown. */
  filter?: MapFilter;
  /** In px. Without it the view is as high as its place. */
  height?: number;
  /** With the key of a seam, or of the segment that is seen in place of it. */
  onSeam(key: string): void;
  onHover: SeamHandlers['onHover'];
}

/** A tank in space, to be looked at from all sides. It brings the 3D library along. */
export const Tank3DView = loadedLater<Tank3DViewProps>(async () => (await import('./TankScene.tsx')).TankScene);
