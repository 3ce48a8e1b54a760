// What is entered for the converter of units and for the two small ones beside it, as it was typed.
import { parseFraction } from '#model/calc/convert/inchFraction.ts';
import { UNIT_GROUPS, unitGroup, unitIn } from '#model/calc/convert/units.ts';
import { I } from '#model/optionItem.ts';
import { formulaText } from '#model/rounding.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export const NEW_UNITS = {
  id: 'units',
  group: 'length',
  from: 'mm',
  value: '12,7',
  /** Inches as a fraction. */
  frac: '1 1/2',
  /** The throat or the leg of a fillet weld, in mm. */
  a: '5',
};
type Entries = typeof NEW_UNITS;

/** The unit that is chosen. */
export const unitOf = ({ group, from }: Entries) => unitIn(unitGroup(group), from);

// biome-ignore format: a table is read by columns
export const UNIT_FIELDS: readonly RecordField<Entries>[] = [
  { kind: 'choice',   member: 'group', label: { tr: 'Büyüklük', en: 'Quantity' }, span: 'full',
    options: UNIT_GROUPS.map(({ id, label }) => I(id, label.tr, label.en)), value: ({ group }) => unitGroup(group).id,
    change: (group = '') => ({ group, from: unitGroup(group).units[0].id }) },
  { kind: 'measured', member: 'value', label: { tr: 'Değer', en: 'Value' } },
  { kind: 'choice',   member: 'from',  label: { tr: 'Birim', en: 'Unit' }, span: 'wide',
    options: ({ group }) => unitGroup(group).units.map(({ id, label }) => I(id, label, formulaText(label, 'en'))), value: (entries) => unitOf(entries).id },
];

export const INCH_FIELDS: readonly RecordField<Entries>[] = [
  {
    kind: 'measured',
    member: 'frac',
    label: { tr: 'İnç (ör. 1 3/16)', en: 'Inch (e.g. 1 3/16)' },
    unit: 'in',
    reads: (text) => !Number.isNaN(parseFraction(text)),
  },
];

export const FILLET_FIELDS: readonly RecordField<Entries>[] = [
  { kind: 'measured', member: 'a', label: { tr: 'Değer', en: 'Value' }, unit: 'mm' },
];
