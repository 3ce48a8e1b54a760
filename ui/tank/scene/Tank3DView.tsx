import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { loadedLater } from '#ui/page/onDemand.tsx';
import type { MapFilter } from '../drawing/inputs.ts';
import type { SceneHost } from './TankEngine.ts';

/** Keys are those of seams, or of the segment that is seen in place of its seam. */
export interface Tank3DViewProps extends SceneHost {
  model: TankRuleModel;
  /** Without it everything is shown. */
  filter?: MapFilter;
  /** In px. Without it the view is as high as its place. */
  height?: number;
}

/** A tank in space, to be looked at from all sides. It brings the 3D library along. */
export const Tank3DView = loadedLater<Tank3DViewProps>(async () => (await import('./TankScene.tsx')).TankScene);
