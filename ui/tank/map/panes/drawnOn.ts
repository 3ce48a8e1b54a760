import { seamOrSegment } from '#model/tank/numbering/segments.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import type { TankDrawing, TankLayout } from '#model/tank/plates/tankLayout.ts';

/** The drawing that shows a seam, segment or plate. */
export const drawnOn = (layout: TankLayout, key: string): TankDrawing | undefined =>
  (seamOrSegment(layout, key) ?? plateByKey(layout).get(key))?.view;
