// What an inspector enters for the checks of a standard, in short forms.
import type { Values } from '#model/inspection/check/standardDef.ts';
import { type CheckEntry, newCheckEntry } from '#model/inspection/record/inspection.ts';

/** Measured. */
export const chk = (checkId: string, values: Values = {}, extra: Partial<CheckEntry> = {}): CheckEntry =>
  newCheckEntry({ checkId, values, ...extra });

/** Measured at several defects. */
export const defects = (checkId: string, ...items: Values[]): CheckEntry => chk(checkId, {}, { items });

const marked = (manual: 'ok' | 'na', checkIds: string) =>
  checkIds.split(' ').map((checkId) => chk(checkId, {}, { manual }));

/** Looked at, and found good. The ids are separated by blanks. */
export const good = (checkIds: string): CheckEntry[] => marked('ok', checkIds);
/** Without a meaning for the item. */
export const without = (checkIds: string): CheckEntry[] => marked('na', checkIds);

/** The checks of all received goods. */
export const GEN: readonly CheckEntry[] = good('gen.po gen.marking gen.mtc gen.visual gen.protect');
