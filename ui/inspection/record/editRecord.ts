// What the tabs of an open inspection do with it.
import { type Change, changed } from '#model/change.ts';
import type { ItemFamily } from '#model/inspection/check/standardDef.ts';
import { contextFor } from '#model/inspection/record/context.ts';
import type { InspectedItem, InspectionRecord } from '#model/inspection/record/inspection.ts';
import { emptyNcr, type Ncr } from '#model/inspection/record/ncr.ts';
import { findStandard, standardsFor } from '#model/inspection/registry.ts';
import { followNames } from '#ui/records/followNames.ts';
import { type InspectionEdit, useInspection } from '#ui/records/inspectionStore.ts';

const update = (id: string, edit: InspectionEdit) => useInspection.getState().update(id, edit);

export const changeRecord = (id: string, change: Change<InspectionRecord>): boolean =>
  update(id, (record) => changed(record, change));

/** After another heat number it offers to correct the records that name the old one. */
export function changeItem(id: string, change: Change<InspectedItem>): boolean {
  const { records, update } = useInspection.getState();
  const from = records.find((one) => one.id === id)?.item.heatNo ?? '';
  const others = followNames('heat', from, change.heatNo ?? from);
  const isChanged = update(id, (record) => changed(record, { item: changed(record.item, change) }), others.link);
  if (isChanged) void others.ask();
  return isChanged;
}

/** The first edit begins the report. */
export const changeNcr = (id: string, change: Change<Ncr>): boolean =>
  update(id, (record) => changed(record, { ncr: changed(record.ncr ?? emptyNcr(), change) }));

/**
 * What each record had under the standards that it has left, the latest last: who looks at another one and comes back, or
 * passes one that asks for less, finds the size that was entered.
 */
const contexts = new Map<string, Map<string, InspectionRecord['context']>>();

/** What was entered for the checks stays: those that the new standard has too apply there at once. */
function withStandard(record: InspectionRecord, standardId: string): InspectionRecord {
  const standard = findStandard(standardId);
  if (!standard || standardId === record.standardId) return record;
  const left = contexts.get(record.id) ?? new Map();
  contexts.set(record.id, left);
  left.delete(record.standardId); // it moves to the end
  left.set(record.standardId, record.context);
  const context = contextFor(standard, record.context, ...left.values());
  return { ...record, standardId, context };
}

export const changeStandard = (id: string, standardId: string): boolean =>
  update(id, (record) => withStandard(record, standardId));

/** A standard that doesn't serve the item type gives way to the first one that does. */
export const changeFamily = (id: string, family: ItemFamily, regime: 'ASME' | 'EN'): boolean =>
  update(id, (record) => {
    const offered = standardsFor(family, regime);
    const isServed = offered.some((standard) => standard.id === record.standardId);
    const [first] = offered;
    return changed(isServed || !first ? record : withStandard(record, first.id), { family });
  });
