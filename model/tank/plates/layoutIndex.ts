// What a layout holds, by its keys.
import { oncePerVersion } from '../../perRecord.ts';
import type { LayoutPlate, LayoutSeam, SeamSegment, TankLayout } from './tankLayout.ts';

const byKey = <Entry extends { key: string }>(entries: readonly Entry[]): ReadonlyMap<string, Entry> =>
  new Map(entries.map((entry) => [entry.key, entry]));

const plates = oncePerVersion(byKey<LayoutPlate>);
const seams = oncePerVersion(byKey<LayoutSeam>);
const segments = oncePerVersion(byKey<SeamSegment>);

export const plateByKey = (layout: Pick<TankLayout, 'plates'>) => plates(layout.plates);
export const seamByKey = (layout: Pick<TankLayout, 'seams'>) => seams(layout.seams);
export const segmentByKey = (layout: Pick<TankLayout, 'segments'>) => segments(layout.segments);
