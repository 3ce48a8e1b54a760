// Where a vertical seam of the shell ends on a horizontal one.
import type { Vec } from '#model/geometry/geometry.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { type JunctionEnd, tankKey } from '../record/keys.ts';
import { segAt } from './segments.ts';

export interface SeamJunction extends Vec {
  id: string;
  /** The vertical seam, and which of its ends. */
  v: string;
  end: JunctionEnd;
  /** The horizontal seam, and its segment there. */
  h: string;
  seg?: string;
}

type ShellSeams = Pick<TankLayout, 'seams' | 'segments'>;

/** In the order of the vertical seams, the upper end first. */
export const junctions = oncePerVersion((layout: ShellSeams): readonly SeamJunction[] => {
  const horizontal = new Set(layout.seams.filter(({ kind }) => kind === 'H').map(({ key }) => key));
  const junction = (v: LayoutSeam, end: JunctionEnd, h: string): SeamJunction[] => {
    const [low, high] = [v.pts[0], v.pts.at(-1)];
    if (!horizontal.has(h) || !low || !high) return [];
    const seg = segAt(layout, h, low.x)?.key;
    return [
      {
        id: tankKey.junction(v.key, end),
        v: v.key,
        end,
        h,
        ...(seg && { seg }),
        x: low.x,
        y: (end === 'top' ? high : low).y,
      },
    ];
  };
  return layout.seams.flatMap((seam) => {
    if (seam.kind !== 'V' || seam.course === undefined) return [];
    return [
      ...junction(seam, 'top', tankKey.horizontal(seam.course)),
      ...junction(seam, 'bot', tankKey.horizontal(seam.course - 1)),
    ];
  });
});
