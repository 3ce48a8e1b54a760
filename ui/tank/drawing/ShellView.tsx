/*
 * Turns the unrolled shell of a tank into a sketch for Drawing, with x along the shell and y as
 * the height in mm. Things, lower and upper layers and drag targets come from the same layout, and
 * a new picture or language makes a new sketch. A note below tells the scale and the level of
 * detail.
 */
import { useMemo } from 'react';
import { roundTo } from '#model/rounding.ts';
import { shellDragTarget } from '#model/tank/drag/openingDrag.ts';
import { plateByKey, seamByKey, segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { Point, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Drawing } from './Drawing.tsx';
import type { TankViewInputs } from './inputs.ts';
import { gaps, ticks } from './shellShapes.tsx';
import { plateTexts, shellTexts } from './shellTexts.ts';
import { shellThings } from './shellThings.ts';
import type { Sketch } from './sketch.ts';
import { TEXTS } from './texts.ts';
import { usePicture } from './usePicture.ts';

/** Below the shell stand the angles, and under them the note. */
const MARGIN = { x: 64, y: 42 };
/** An element that is looked for is shown in full detail. */
const CLOSE_UP = 0.03;

/** The shell of a tank, unrolled, as seen from inside. */
export function ShellView(inputs: TankViewInputs) {
  const text = useTexts(TEXTS);
  const picture = usePicture(inputs);
  const { fitKey } = inputs;
  const { shellLength, shellHeight } = picture.layout;
  // At least 1 mm each way: a shell without length or height would leave an empty box that no
  // scale can be derived from.
  const content = useMemo(
    () => ({
      box: { minX: 0, minY: 0, maxX: Math.max(1, shellLength), maxY: Math.max(1, shellHeight) },
      margin: MARGIN,
      fitKey,
    }),
    [shellLength, shellHeight, fitKey],
  );
  const sketch = useMemo<Sketch>(() => {
    const { layout } = picture;
    // Passing `top` makes this drawing count heights upwards from the foot of the shell; the plans
    // leave it out.
    return {
      ...{ name: text.shell, content, top: layout.shellHeight, detail: 1, height: text.elevation },
      things: shellThings(picture, text),
      lower: (scale) => ({ shapes: gaps(layout, scale, text), writings: plateTexts(picture, scale) }),
      upper: (scale) => ({ shapes: ticks(layout, scale), writings: shellTexts(picture, scale, text) }),
      openings: {
        target: ({ x, y }, snap) => shellDragTarget(layout, x, y, snap),
        // A target here is already a point of the drawing, unlike on the plans, where it is an
        // angle and a radius.
        shownAt: (point) => point,
      },
      placeOf: (key) => placeOf(layout, key),
      // Fixed, whatever the size of the shell: 0.03 px/mm reads as 30 px/m in the note.
      closeUp: () => CLOSE_UP,
    };
  }, [picture, content, text]);
  return (
    <Drawing
      sketch={sketch}
      inputs={inputs}
      fitTip={text.fitShell}
      note={({ k, lod }) => `${text.inside} · ${roundTo(1000 * k, 1)} px/m · LOD ${lod}`}
    />
  );
}

/**
 * Tries seams, then plates, then segments, and gives undefined for a key that none of them has on
 * the shell.
 */
function placeOf(layout: TankLayout, key: string): Point | undefined {
  const seam = seamByKey(layout).get(key);
  if (seam?.view === 'shell') {
    const { circle, pts } = seam;
    const [first, last] = [pts[0], pts.at(-1)];
    // A ring on the shell is shown at its centre, other seams halfway between their first and last
    // point.
    if (circle) return { x: circle.cx, y: circle.cy };
    return first && last && { x: (first.x + last.x) / 2, y: (first.y + last.y) / 2 };
  }
  const plate = plateByKey(layout).get(key);
  if (plate?.view === 'shell') return plate.label;
  const segment = segmentByKey(layout).get(key);
  // A segment can have several spans, and the middle between the ends of all of them could lie
  // outside it. So the first one counts: from 2000 to 8000 gives 5000.
  const [span] = segment?.spans ?? [];
  return segment && span && { x: (span.x0 + span.x1) / 2, y: segment.y };
}
