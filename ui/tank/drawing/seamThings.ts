// Seams as they are drawn: whole, or each segment by itself where they are welded plate by plate.
import { oncePerVersion } from '#model/perRecord.ts';
import { arcLine } from '#model/tank/geometry/plane.ts';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import type { LayoutSeam, SeamSegment, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { currentLanguage } from '#ui/text/language.ts';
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

const ringAt = ({ courses, shellLength }: TankLayout, { kind }: LayoutSeam): number =>
  (kind === 'RS' ? courses.at(-1) : courses[0])?.length ?? shellLength;

/** A horizontal seam, or one at an end of the shell. */
export function longSeamThings(inputs: TankPicture, seam: LayoutSeam, y: number, look: SeamLook): SeamThing[] {
  const line = (x0: number, x1: number): Shape => ({
    form: 'line',
    points: [
      { x: x0, y },
      { x: x1, y },
    ],
  });
  const { layout } = inputs;
  if (segmentsBySeam(layout.segments).has(seam.key))
    return alongPlates(inputs, seam, line, look, seam.kind === 'H' ? seam.length : Infinity);
  const shape = seam.kind === 'H' ? shapeOf(seam) : line(0, ringAt(layout, seam));
  return [thing(inputs, seam, seam, shape, { ...look, unfiltered: seam.kind === 'H' })];
}

/** The weld at an end of the shell, from above. Its segments are told apart once they have welds of their own. */
export function roundSeamThings(inputs: TankPicture, seam: LayoutSeam, look: SeamLook): SeamThing[] {
  const { layout, st } = inputs;
  const { key, circle } = seam;
  const isInPieces = segmentsBySeam(layout.segments)
    .get(key)
    ?.some((segment) => st.has(segment.key));
  if (!circle || !isInPieces) return [seamThing(inputs, seam, look)];
  const degrees = 360 / ringAt(layout, seam);
  const arc = (x0: number, x1: number): Shape => ({
    form: 'line',
    points: arcLine(circle.r, degrees * x0, degrees * x1),
  });
  return alongPlates(inputs, seam, arc, look);
}

/** A thing for each stretch of the seam that lies along one plate, as far as the seam reaches. */
function alongPlates(
  inputs: TankPicture,
  seam: LayoutSeam,
  shape: (x0: number, x1: number) => Shape,
  look: SeamLook,
  end = Infinity,
): SeamThing[] {
  const own = segmentsBySeam(inputs.layout.segments).get(seam.key) ?? [];
  return own.flatMap((segment) =>
    segment.spans
      .filter(({ x0 }) => x0 < end)
      .map(({ x0, x1 }, at) => ({
        ...thing(inputs, segment, seam, shape(x0, Math.min(x1, end)), look),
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
    name: `${code} — ${MAP_STATE_LABEL[state][currentLanguage()]}`,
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
