// What people call the records that the audit log names by their keys.
import { filterOf } from '#model/sync/rebase.ts';
import { kindOfRk } from '#model/sync/recordKeys.ts';
import { recordLabel } from '#model/sync/recordLabels.ts';
import { SYNC_KINDS } from '#model/sync/schema.ts';
import { split } from '#model/sync/split.ts';
import { useField } from '#ui/records/fieldStore.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { currentLanguage } from '#ui/text/language.ts';

const STORES = { weldlog: useWeldLog, welders: useWelders, inspection: useInspection, field: useField };

/** Names by record key. One that has been deleted has none. */
export async function recordNames(keys: readonly string[]): Promise<ReadonlyMap<string, string>> {
  const names = new Map<string, string>();
  for (const kind of SYNC_KINDS) {
    const wanted = new Set(keys.filter((rk) => kindOfRk(rk) === kind));
    if (wanted.size === 0 || !(await STORES[kind].getState().load())) continue;
    for (const [rk, record] of split(kind, STORES[kind].getState(), filterOf([...wanted])))
      if (wanted.has(rk)) names.set(rk, recordLabel(rk, record, currentLanguage()));
  }
  return names;
}
