/** New values for some members of a record. Members that are given as undefined leave the record. */
export type Change<Item> = { readonly [Name in keyof Item]?: Item[Name] | undefined };

/** The record after the change: the very same one when nothing is different. */
export function changed<Item extends object>(record: Item, change: Change<Item>): Item {
  const entries = Object.entries(change) as [keyof Item, unknown][];
  if (entries.every(([name, value]) => record[name] === value)) return record;
  const next = { ...record, ...change } as Item;
  for (const [name, value] of entries) if (value === undefined) delete next[name];
  return next;
}

/** The list with one record changed: the very same when nothing is different. */
export const changedIn = <Item extends { id: string }>(records: readonly Item[], id: string, change: Change<Item>) =>
  edited(records, (record) => (record.id === id ? changed(record, change) : record));

/** The same list when the edit answers every entry as it was. */
export function edited<Entry>(entries: readonly Entry[], edit: (entry: Entry) => Entry): readonly Entry[] {
  const next = entries.map(edit);
  return next.every((entry, at) => entry === entries[at]) ? entries : next;
}
