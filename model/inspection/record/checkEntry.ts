// What an inspector does with one check.
import { type Change, changed } from '#model/change.ts';
import type { InputDef, Values } from '../check/standardDef.ts';
import { type CheckEntry, type InspectionRecord, newCheckEntry } from './inspection.ts';
import { entryOf } from './verdicts.ts';

/** Gets the entry as it is then. */
export type EntryChange = (entry: CheckEntry) => Change<CheckEntry>;

/** The inspection with other values for some members of a check's entry. The first change makes the entry. */
export function withEntry(record: InspectionRecord, checkId: string, change: EntryChange): InspectionRecord {
  const entry = entryOf(record, checkId);
  const before = entry ?? newCheckEntry({ checkId });
  const next = changed(before, change(before));
  if (next === before) return record;
  const checks = entry ? record.checks.map((one) => (one === entry ? next : one)) : [...record.checks, next];
  return { ...record, checks };
}

/** One set of values for each defect. What was measured before there were several is the first. */
export const defectsOf = (entry: Pick<CheckEntry, 'items' | 'values'> | undefined): readonly Values[] =>
  entry?.items?.length ? entry.items : [entry?.values ?? {}];

/** Scattered pits are measured one by one, every other defect as a whole. What was entered for the other kind stays. */
export const isAsked = ({ id }: Pick<InputDef, 'id'>, { kind }: Values): boolean =>
  kind === 'scattered' ? id !== 'rd' : id !== 'rdi' && id !== 'gap';
