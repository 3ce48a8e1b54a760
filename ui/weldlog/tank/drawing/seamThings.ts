// Seams as they are drawn: whole, or each segment by itself where they are welded plate by plate.
import { oncePerVersion } from '../../../../model/perRecord.ts';
import type { LayoutSeam, SeamSegment } from '../../../../model/tank/plates/tankLayout.ts';
import type { SeamThing, Shape } from '../glyphs/thing.ts';
import { dimmed } from './drawableMarks.ts';
import type { TankPicture } from './inputs.ts';

interface SeamLook {
  row: number;
  width?: number;
  /** The filter of the map doesn't reach it. */
  unfiltered?: boolean;
}

export const shapeOf = ({ circle, pts }: LayoutSeam): Shape =>
  circle ? { form: 'ring', circle } : { form: 'line', points: pts };

export function seamThing(inputs: TankPicture, seam: LayoutSeam, look: SeamLook): SeamThing {
  return thing(inputs, seam, seam, shapeOf(seam), look);
}

const segmentsBySeam = oncePerVersion((segments: readonly SeamSegment[]) => Map.groupBy(segments, ({ seam }) => seam));

/** A horizontal seam, or one at an end of the shell. */
export function longSeamThings(inputs: TankPicture, seam: LayoutSeam, y: number, look: SeamLook): SeamThing[] {
  const { segments, courses, shellLength } = inputs.layout;
  const ring = (seam.kind === 'RS' ? courses.at(-1) : courses[0])?.length ?? shellLength;
  const length = seam.kind === 'H' ? seam.length : Infinity;
  const own = segmentsBySeam(segments).get(seam.key);
  const line = (x0: number, x1: number): Shape => ({
    form: 'line',
    points: [
      { x: x0, y },
      { x: x1, y },
    ],
  });
  if (!own) {
    const shape = seam.kind === 'H' ? shapeOf(seam) : line(0, ring);
    return [thing(inputs, seam, seam, shape, { ...look, unfiltered: seam.kind === 'H' })];
  }
  return own.flatMap((segment) =>
    segment.spans
      .filter(({ x0 }) => x0 < length)
      .map(({ x0, x1 }, at) => ({
        ...thing(inputs, segment, seam, line(x0, Math.min(x1, length)), look),
        id: `seam:${segment.key}${at > 0 ? `/${at}` : ''}`,
      })),
  );
}

function thing(
  inputs: TankPicture,
  { key, code }: LayoutSeam | SeamSegment,
  whole: LayoutSeam,
  shape: Shape,
  { row, width = 3.4, unfiltered }: SeamLook,
): SeamThing {
  const { st, conflicts, active } = inputs;
  const { state } = st.get(key) ?? st.get(whole.key) ?? { state: 'pending' };
  return {
    kind: 'seam',
    id: `seam:${key}`,
    key,
    name: `${code} — ${state}`,
    shape,
    row,
    seam: whole.kind,
    state,
    width,
    whole: whole.key,
    isGhost: !active.has(whole.key) || (!unfiltered && dimmed(inputs, key, whole.key)),
    isClash: conflicts.has(key) || conflicts.has(whole.key),
    ...(whole.opening !== undefined && { opening: whole.opening }),
  };
}
