// What a layout holds, by its keys.
import { oncePerVersion } from '#model/perRecord.ts';
import type { LayoutPlate, LayoutSeam, SeamSegment, TankLayout } from './tankLayout.ts';

/**
 * Finds plates, seams and segments of a layout by key, and groups segments by seam and vertical
 * seams by course. The accessors hand the list itself, not the layout around it, to functions
 * wrapped in oncePerVersion, so an object with just that list will do. If two entries share a key,
 * the later one wins.
 */
const byKey = <Entry extends { key: string }>(entries: readonly Entry[]): ReadonlyMap<string, Entry> =>
  new Map(entries.map((entry) => [entry.key, entry]));

const plates = oncePerVersion(byKey<LayoutPlate>);
const seams = oncePerVersion(byKey<LayoutSeam>);
const segments = oncePerVersion(byKey<SeamSegment>);

/**
 * Horizontal seams and shell openings carry a course as well, so without the filter verticalsOf
 * would return them too.
 */
const byCourse = oncePerVersion((all: readonly LayoutSeam[]) =>
  Map.groupBy(
    all.filter(({ kind }) => kind === 'V'),
    ({ course }) => course,
  ),
);
const bySeam = oncePerVersion((all: readonly SeamSegment[]) => Map.groupBy(all, ({ seam }) => seam));

export const plateByKey = (layout: Pick<TankLayout, 'plates'>) => plates(layout.plates);
export const seamByKey = (layout: Pick<TankLayout, 'seams'>) => seams(layout.seams);
export const segmentByKey = (layout: Pick<TankLayout, 'segments'>) => segments(layout.segments);

/** The segments of a long seam, by its key. */
export const segmentsOf = ({ segments }: Pick<TankLayout, 'segments'>, seam: string): readonly SeamSegment[] =>
  bySeam(segments).get(seam) ?? [];

/** The vertical seams of a course. */
export const verticalsOf = (
  { seams }: Pick<TankLayout, 'seams'>,
  course: LayoutSeam['course'],
): readonly LayoutSeam[] => byCourse(seams).get(course) ?? [];
