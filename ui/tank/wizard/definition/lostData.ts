/*
 * Counts the welds and plate data that the user's changes leave without a place, from two sources:
 * entries whose key the new layout no longer has, and orphans set aside since the tank was opened.
 * Both have the same shape and are summed alike. The layout must be the one of `tank`, or placed
 * entries would count as lost.
 */
import { plateByKey, seamByKey, segmentByKey } from '#model/tank/plates/layoutIndex.ts';
import type { TankLayout } from '#model/tank/plates/tankLayout.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import type { OrphanEntry } from '#model/tank/record/seamEntry.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';

/** What the user's changes leave without a place: seams with a weld, and plates with data. */
export function lostData(tank: TankDefinition, opened: TankDefinition, layout: TankLayout) {
  // Relies on new orphans being added at the end: with two at opening and three now, just the
  // third counts.
  const aside = (tank.orphans ?? []).slice(opened.orphans?.length ?? 0);
  // Seam data may lie under the key of a seam or of a segment, so either one gives it a place.
  const [seams, segments, plates] = [seamByKey(layout), segmentByKey(layout), plateByKey(layout)];
  const homeless: Pick<OrphanEntry, 'plateData' | 'seamData'> = {
    seamData: without(tank.seamData, (key) => seams.has(key) || segments.has(key)),
    plateData: without(tank.plateData, (key) => plates.has(key)),
  };
  const lost = [homeless, ...aside];
  const count = (counted: (part: typeof homeless) => number) => lost.reduce((sum, part) => sum + counted(part), 0);
  return {
    links: count((part) => Object.keys(part.seamData).filter((key) => seamEntry(part, key).weldId).length),
    plates: count(({ plateData }) => Object.keys(plateData).length),
  };
}

const without = <Entry>(entries: Readonly<Record<string, Entry>>, isPlaced: (key: string) => boolean) =>
  Object.fromEntries(Object.entries(entries).filter(([key]) => !isPlaced(key)));
