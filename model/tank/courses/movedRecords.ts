// The records into which a tank is split for the network, after its courses have got other places.
import { isRecord, type Stored, withoutMissing } from '#model/read.ts';
import { isPlaceholder, placeholderList } from '#model/sync/placeholders.ts';
import { childKey, lastSeg, parentKeyOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import { normalizeTank, type TankDefinition } from '../record/tank.ts';
import { type CoursePlaces, withCoursesAt } from './courseMoves.ts';

const EMPTY = { plateData: {}, seamData: {}, openings: [], markState: undefined, orphans: undefined };

/** The record of a seam, a plate or the tank itself. Undefined when its course is gone. `tank`: as it was before. */
export function movedRecord(
  rk: string,
  data: Stored,
  tank: TankDefinition,
  places: CoursePlaces,
): readonly [rk: string, data: Stored] | undefined {
  const { coll, key } = parseRk(rk);
  if (coll === 'tank.def') return [rk, movedTank(data, places)];
  const member = coll === 'tank.seam' ? 'seamData' : 'plateData';
  const alone = { ...tank, ...EMPTY, [member]: { [lastSeg(key)]: data } } as TankDefinition;
  const [moved] = Object.entries(withCoursesAt(alone, places, '')[member]);
  return moved && [rkOf(coll, childKey(parentKeyOf(key), moved[0])), moved[1] as Stored];
}

/** Its seams and plates are listed only. */
function movedTank(data: Stored, places: CoursePlaces): Stored {
  const entries = (list: unknown) =>
    isPlaceholder(list) ? Object.fromEntries((placeholderList(list) ?? []).map((key) => [key, {}])) : list;
  const listed = (list: unknown, moved: unknown) =>
    isPlaceholder(list) && isRecord(moved) ? { $sync: 'keys', keys: Object.keys(moved) } : moved;
  const { plateData, seamData, orphans } = data;
  const tank = normalizeTank({ ...data, plateData: entries(plateData), seamData: entries(seamData) });
  if (!tank) return data;
  const next = withCoursesAt(tank, places, '');
  return withoutMissing({
    ...next,
    plateData: listed(plateData, next.plateData),
    seamData: listed(seamData, next.seamData),
    orphans, // what loses its place here is put aside by whoever has removed the course
  });
}
