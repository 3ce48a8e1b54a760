// What is entered for a sample of welds, and what was found in it, as it was typed.
import { type ProgressiveSampling, progressiveSampling } from '#model/calc/examination/sampling.ts';
import { I } from '#model/optionItem.ts';
import { n } from '#model/typedNumber.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export const NEW_SAMPLE = {
  id: 'sampling',
  /** "length": of the welds, not their number. */
  mode: 'count',
  total: '40',
  pct: '5',
  /** The defective joints of the first sample, of step (a) and of step (c). */
  r0: '',
  r1: '',
  r2: '',
};
export type SampleEntries = typeof NEW_SAMPLE;

export const isLength = ({ mode }: SampleEntries) => mode === 'length';
export const foundIn = ({ r0, r1, r2 }: SampleEntries): ProgressiveSampling =>
  progressiveSampling([n(r0), n(r1), n(r2)]);

// biome-ignore format: a table is read by columns
export const PERCENT_FIELDS: readonly RecordField<SampleEntries>[] = [
  { kind: 'choice',   member: 'mode',  label: { tr: 'Muayene oranı', en: 'Examination percentage' }, span: 'full', joined: true,
    options: [I('count', 'Kaynak sayısı', 'Number of welds'), I('length', 'Kaynak uzunluğu', 'Weld length')] },
  { kind: 'measured', member: 'total', label: (sample) => (isLength(sample) ? { tr: 'Toplam uzunluk', en: 'Total length' } : { tr: 'Toplam kaynak', en: 'Total welds' }),
    unit: (sample) => (isLength(sample) ? 'm' : { tr: 'adet', en: 'pcs' }) },
  { kind: 'measured', member: 'pct',   label: { tr: 'Oran', en: 'Percentage' }, unit: '%' },
];

// biome-ignore format: a table is read by columns
export const REJECT_FIELDS: readonly RecordField<SampleEntries>[] = [
  { kind: 'measured', member: 'r0', label: { tr: 'İlk örnekte ret', en: 'Rejects, initial' } },
  { kind: 'measured', member: 'r1', label: { tr: '(a) adımında ret', en: 'Rejects, step (a)' }, disabled: (sample) => foundIn(sample).steps.length < 2 },
  { kind: 'measured', member: 'r2', label: { tr: '(c) adımında ret', en: 'Rejects, step (c)' }, disabled: (sample) => foundIn(sample).steps.length < 3 },
];
