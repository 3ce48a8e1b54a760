import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Tank3DView } from '../../scene/Tank3DView.tsx';
import { forgetClick, openSeam, seamH } from '../acts/handlers.ts';
import { useTankMap } from '../state/mapState.ts';

/** The tank in 3D, as high as its place. Its seams act as those of the drawings. */
export function ModelView({ model }: { model: TankRuleModel }) {
  const filter = useTankMap((state) => state.mapFilter);
  return <Tank3DView {...{ model, filter }} onSeam={openSeam} onDouble={forgetClick} onHover={seamH.onHover} />;
}
