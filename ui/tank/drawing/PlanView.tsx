/*
 * Turns the bottom or the roof of a tank into a sketch and leaves zoom, pointer and keyboard to
 * Drawing. The centre of the tank is the origin, and one radius sets the box of the content, the
 * ground, the upper writings and the limit given to the drag target. The sketch is memoized,
 * because Drawing builds its planes anew when it gets another one.
 */
import { useMemo } from 'react';
import { planDragTarget } from '#model/tank/drag/openingDrag.ts';
import { polar } from '#model/tank/geometry/plane.ts';
import { plateByKey, seamByKey } from '#model/tank/plates/layoutIndex.ts';
import type { Point, TankDrawing, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Drawing } from './Drawing.tsx';
import type { PlanViewInputs } from './inputs.ts';
import { disc, planShapes } from './planShapes.tsx';
import { planPlateTexts, planTexts } from './planTexts.ts';
import { planThings } from './planThings.ts';
import type { Sketch } from './sketch.ts';
import { TEXTS } from './texts.ts';
import { usePicture } from './usePicture.ts';

const MARGIN = { x: 46, y: 30 };
/** There is more room between the seams than on the shell. */
const DETAIL = { bottom: 1.25, roof: 1.6 };

/** The bottom or the roof of a tank from above, north at the top. */
export function PlanView({ view, ...inputs }: PlanViewInputs) {
  const text = useTexts(TEXTS);
  const picture = usePicture(inputs);
  const radius = view === 'roof' ? picture.t.diameter / 2 : picture.layout.bottomRadius;
  // The view is part of the key, so going from bottom to roof fits the drawing again even if the
  // host's key stays.
  const fitKey = `${inputs.fitKey}|${view}`;
  const content = useMemo(
    () => ({ box: { minX: -radius, minY: -radius, maxX: radius, maxY: radius }, margin: MARGIN, fitKey }),
    [radius, fitKey],
  );
  const sketch = useMemo<Sketch>(
    () => ({
      ...{ name: text[view], content, detail: DETAIL[view], height: 'R' },
      things: planThings(picture, view, text),
      ground: view === 'bottom' ? (scale) => disc(radius, scale) : undefined,
      lower: (scale) => ({
        shapes: planShapes(picture, view, scale),
        writings: planPlateTexts(picture, view, scale, text),
      }),
      upper: (scale) => ({ writings: planTexts(picture, view, radius, scale, text) }),
      openings: {
        target: (point, snap) => planDragTarget(point, radius, snap),
        // On a plan the elevation of a target holds the distance from the centre: 4000 at 90° lies
        // 4000 mm out. Hence the label R.
        shownAt: (_, { elevation, angle }) => polar(elevation, angle),
      },
      placeOf: (key) => placeOf(picture.layout, view, key),
      // Relative to the scale at which the whole plan fits: 0.04 px/mm becomes 0.1.
      closeUp: (fitK) => 2.5 * fitK,
    }),
    [picture, view, radius, content, text],
  );
  return <Drawing sketch={sketch} inputs={inputs} />;
}

/** The angle of the point that stands for a long ring, in the south-east. */
const ON_RING = 135;

function placeOf(layout: TankLayout, view: TankDrawing, key: string): Point | undefined {
  const seam = seamByKey(layout).get(key);
  // A seam of another view isn't placed here; its key then goes on to the plates.
  if (seam?.view === view) {
    const { circle, kind, pts } = seam;
    const [first, second] = pts;
    // A straight seam is shown at the middle of its first two points: from (0, 0) to (4000, 0)
    // that is (2000, 0).
    if (!circle) return first && second && { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 };
    // Kind N is shown at the centre of its circle. Others get a point on the ring itself, as the
    // centre of a long one may be far from the weld: with a radius of 5000 mm it is about 3536 mm
    // off on both axes.
    const { x, y } = kind === 'N' ? { x: 0, y: 0 } : polar(circle.r, ON_RING);
    return { x: circle.cx + x, y: circle.cy + y };
  }
  const plate = plateByKey(layout).get(key);
  return plate?.view === view ? plate.label : undefined;
}
