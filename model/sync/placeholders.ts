// What stands in a record's data for the parts that are records of their own.
import { isRecord } from '#model/read.ts';

export type SyncPlaceholder =
  | { $sync: 'ids'; ids: readonly string[] }
  | { $sync: 'keys'; keys: readonly string[] }
  /** Equal to the first record of its sibling list. Without such a list it names its own record. */
  | { $sync: 'mirror'; ids?: readonly string[] }
  /** The older form: one child record under the parent's own key. */
  | { $sync: 'one' };

export const isPlaceholder = (value: unknown): value is SyncPlaceholder =>
  isRecord(value) && ['ids', 'keys', 'mirror', 'one'].includes(value.$sync as string);

/** The ids of a list or the keys of a map. Undefined for anything else. */
export function placeholderList(value: unknown): readonly string[] | undefined {
  if (!isPlaceholder(value) || value.$sync === 'mirror' || value.$sync === 'one') return undefined;
  const list: unknown = value.$sync === 'ids' ? value.ids : value.keys;
  if (!Array.isArray(list)) return [];
  return list.every((id) => typeof id === 'string') ? list : list.map(String);
}
