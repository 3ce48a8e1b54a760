import { useMemo } from 'react';
import { oncePerVersion } from '#model/perRecord.ts';
import type { Point, TankLayout } from '#model/tank/plates/tankLayout.ts';
import type { TankPicture } from './inputs.ts';

/** What is drawn, apart from who is told of it: the same as long as none of it has changed. */
export function usePicture(inputs: TankPicture): TankPicture {
  const { t, layout, st, conflicts, active, er, plan, showMarks, filter, tolPoints } = inputs;
  return useMemo(
    () => ({ t, layout: drawnLayout(layout), st, conflicts, active, er, plan, showMarks, filter, tolPoints }),
    [t, layout, st, conflicts, active, er, plan, showMarks, filter, tolPoints],
  );
}

/** No real tank has more plates and seams. */
const MANY = 20_000;
/** So many lie side by side then: the whole drawing shows no more. */
const ACROSS = 300;

/** A slip of the unit makes tanks of fifty thousand plates. Of these one is left in each place that can be told apart. */
const drawnLayout: (layout: TankLayout) => TankLayout = oncePerVersion((layout) => {
  const { plates, seams, segments, shellLength, bottomRadius } = layout;
  if (plates.length + seams.length + segments.length <= MANY) return layout;
  const side = Math.max(shellLength, 2 * bottomRadius) / ACROSS;
  const apart = <Entry>(entries: readonly Entry[], placeOf: (entry: Entry) => Point) => {
    const taken = new Set<number>();
    return entries.filter((entry) => {
      const { x, y } = placeOf(entry);
      const place = Math.round(x / side) * 4 * ACROSS + Math.round(y / side);
      return !taken.has(place) && taken.add(place);
    });
  };
  return {
    ...layout,
    plates: apart(plates, ({ label }) => label),
    seams: apart(seams, ({ label }) => label),
    segments: apart(segments, ({ spans: [span], y }) => ({ x: span?.x0 ?? 0, y })),
  };
});
