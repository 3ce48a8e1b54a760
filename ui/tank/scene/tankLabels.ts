import type { Vec3 } from '#model/joints/branch/space.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { SceneSeam, TankScene3D } from '#model/tank/scene/tankScene.ts';
import { outwards } from '#model/tank/scene/tankSpace.ts';
import type { Label } from './labels.ts';

const INK = { seam: '#3d4a57', plate: '#26303a', place: '#1f5f99' };
/** From how far codes can be read (mm). */
const NEAR = { seam: 14_000, plate: 26_000 };
/** Seams without a code in the picture: there are so many that their codes would cover the plates. */
const UNNAMED: ReadonlySet<SeamKind> = new Set(['B', 'SK', 'R']);
const COMPASS = ['K / N', 'D / E', 'G / S', 'B / W'];

const onShell = (radius: number, angle: number, y: number): Vec3 => {
  const { x, z } = outwards(angle);
  return { x: radius * x, y, z: radius * z };
};

/** How the weld of a seam stands; a segment without a weld of its own stands as its seam. */
export const statusOf = ({ st }: Pick<TankRuleModel, 'st'>, { key, seam }: SceneSeam) => st.get(key) ?? st.get(seam);

export function tankLabels(model: TankRuleModel, { R, panels, seams, openings }: TankScene3D): Label[] {
  const plates = new Map(panels.toReversed().map((panel) => [panel.key, panel]));
  // The first ones have room before the others.
  return [
    ...COMPASS.map((text, at): Label => {
      return { text, at: onShell(R + 1600, 90 * at, 300), size: 550, color: INK.place, isApart: true };
    }),
    ...openings.map(({ tag, center, normal }): Label => {
      const away = (axis: 'x' | 'y' | 'z') => center[axis] + 500 * normal[axis];
      return { text: tag, at: { x: away('x'), y: away('y'), z: away('z') }, size: 300, color: INK.place };
    }),
    ...seams.flatMap((seam): Label[] => {
      if (UNNAMED.has(seam.kind) || seam.pts.length < 2) return [];
      const badge = statusOf(model, seam)?.repaired ?? false;
      return [{ text: seam.code, at: seam.label, size: 220, color: INK.seam, badge, near: NEAR.seam }];
    }),
    ...Array.from(plates.values(), ({ code, th0, th1, y0, y1 }): Label => {
      const at = onShell(R + 50, (th0 + th1) / 2, (y0 + y1) / 2);
      return { text: code, at, size: 340, color: INK.plate, near: NEAR.plate };
    }),
  ];
}
