// What is entered for the quality levels of ISO 5817, as it was typed.
import { ISO5817_IMPERFECTIONS, LEVELS } from '#model/calc/examination/iso5817.ts';
import { size } from '#model/inspection/check/numbers.ts';
import { I } from '#model/optionItem.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export const NEW_LEVELS = {
  id: 'iso5817',
  level: 'C',
  /** In mm: thickness, width of the weld, throat, thickness of the butt weld. */
  t: '10',
  b: '16',
  a: '5',
  s: '10',
  /** What is searched for among the imperfections. */
  filter: '',
  /** The imperfection that was measured, and its size in mm. */
  check: '5011/5012',
  h: '',
};

// biome-ignore format: a table is read by columns
export const LEVEL_FIELDS: readonly RecordField<typeof NEW_LEVELS>[] = [
  { kind: 'choice',   member: 'level',  label: { tr: 'Seviye', en: 'Level' }, span: 'full', joined: true,
    options: LEVELS.map((level) => I(level, `Seviye ${level}`, `Level ${level}`)) },
  { kind: 'measured', member: 't',      label: { tr: 'Kalınlık t', en: 'Thickness t' }, unit: 'mm' },
  { kind: 'measured', member: 'b',      label: { tr: 'Kaynak genişliği b', en: 'Weld width b' }, unit: 'mm' },
  { kind: 'measured', member: 'a',      label: { tr: 'Boğaz a', en: 'Throat a' }, unit: 'mm' },
  { kind: 'measured', member: 's',      label: { tr: 'Alın kalınlığı s', en: 'Butt thickness s' }, unit: 'mm' },
  { kind: 'measured', member: 'filter', label: { tr: 'Ara (no / ad)', en: 'Search (no / name)' }, span: 'wide', reads: () => true },
  { kind: 'choice',   member: 'check',  label: { tr: 'Ölçülen kusur', en: 'Measured imperfection' }, span: 'full',
    options: ISO5817_IMPERFECTIONS.map(({ ref, name }) => I(ref, `${ref} — ${name.tr}`, `${ref} — ${name.en}`)) },
  { kind: 'measured', member: 'h',      label: { tr: 'Ölçülen h / d', en: 'Measured h / d' }, unit: 'mm', reads: (text) => size(text) >= 0 },
];
