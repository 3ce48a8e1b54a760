// The lists of split records in a change of somebody who may not edit the record that holds them.
import { deepEqual } from '#model/deepEqual.ts';
import { type Stored, withoutMissing } from '#model/read.ts';
import { mergeIdOrder } from '#model/sync/idOrder.ts';
import { memberOf } from '#model/sync/merge.ts';
import { isPlaceholder, placeholderList } from '#model/sync/placeholders.ts';
import { childKey, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import { CHILDREN } from '#model/sync/schema.ts';
import type { Records } from './Records.ts';

/** Only what has really come or gone as a record changes its list: anything else would stay there for ever. */
export function withOwnLists(rk: string, before: Stored, after: Stored, records: Records): Stored {
  const { coll, key } = parseRk(rk);
  const lists = Object.entries(CHILDREN.get(coll) ?? {}).flatMap(([name, { spec }]): [string, unknown][] => {
    const [now, next] = [memberOf(before, name), memberOf(after, name)];
    if (deepEqual(now, next) || !isPlaceholder(next)) return [];
    const ids = placeholderList(next);
    if (!ids) return [[name, now ?? { $sync: next.$sync }]]; // it follows its sibling list
    const isThere = (id: string) => records.live(rkOf(spec.coll, childKey(key, id))) !== undefined;
    const [old, wanted] = [new Set(placeholderList(now)), new Set(ids)];
    const kept = [...old].filter((id) => wanted.has(id) || isThere(id));
    const mine = [...wanted].filter((id) => old.has(id) || isThere(id));
    const merged = mergeIdOrder([], mine, kept);
    return [[name, now || merged.length > 0 ? { $sync: next.$sync, [next.$sync]: merged } : undefined]];
  });
  return lists.length > 0 ? withoutMissing({ ...after, ...Object.fromEntries(lists) }) : after;
}
