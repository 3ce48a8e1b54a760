import { changed } from '#model/change.ts';
import type { Rewrite } from '#model/writtenNames.ts';
import type { InspectionRecord } from './inspection.ts';

/** The heat that an inspection names. The very same one when it reads as before. */
export function heatInInspection(record: InspectionRecord, rewrite: Rewrite): InspectionRecord {
  const heatNo = rewrite(record.item.heatNo, 'inspection', record.id, 'heatNo');
  return changed(record, { item: changed(record.item, { heatNo }) });
}
