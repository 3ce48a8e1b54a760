// What is entered for the acceptance criteria of a code, as it was typed.
import {
  type AcceptanceCode,
  type AcceptanceInput,
  check,
  INPUT_LABEL,
  METHODS,
  optionsOf,
} from '#model/calc/examination/acceptance.ts';
import { ACCEPTANCE_CODES, findCode } from '#model/calc/examination/codes/codes.ts';
import { size } from '#model/inspection/check/numbers.ts';
import { I } from '#model/optionItem.ts';
import { n } from '#model/typedNumber.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export const NEW_ACCEPTANCE = {
  id: 'acceptance',
  code: 'b31.3',
  /** What was chosen of the code's options. */
  opt: {} as Record<string, string>,
  /** In mm: thickness, length of the weld, outside diameter, size of the fillet weld. */
  t: '10',
  L: '',
  od: '',
  s: '',
  /** Which imperfections are listed: those found by a method, and those whose name is searched for. */
  method: 'all',
  filter: '',
  /** The imperfection that was measured, and what was measured. */
  check: '',
  h: '',
};
export type AcceptanceEntries = typeof NEW_ACCEPTANCE;
type EntryField = RecordField<AcceptanceEntries>;

export const inputOf = ({ code, opt, t, L, od, s }: AcceptanceEntries): AcceptanceInput => ({
  t: n(t),
  L: n(L),
  od: n(od),
  s: n(s),
  opt: optionsOf(findCode(code), opt),
});

export function measuredDefect({ code, check }: AcceptanceEntries) {
  const { defects } = findCode(code);
  return defects.find(({ id }) => id === check) ?? defects[0];
}

/** None while nothing is measured. */
export function resultOf(entries: AcceptanceEntries) {
  const measured = size(entries.h);
  return Number.isNaN(measured) ? undefined : check(measuredDefect(entries), inputOf(entries), measured);
}

// biome-ignore format: a table is read by columns
const CODE_FIELD: EntryField =
  { kind: 'choice',   member: 'code',   label: { tr: 'Kod', en: 'Code' }, span: 'full',
    options: ACCEPTANCE_CODES.map(({ id, label }) => I(id, label.tr, label.en)), value: ({ code }) => findCode(code).id,
    change: (code = '') => ({ code, opt: {}, check: '' }) };

// biome-ignore format: a table is read by columns
const MEASURED_FIELDS: readonly EntryField[] = [
  { kind: 'measured', member: 'filter', label: { tr: 'Ara (kusur adı)', en: 'Search (imperfection)' }, span: 'full', reads: () => true },
  { kind: 'choice',   member: 'method', label: { tr: 'Yöntem', en: 'Method' }, span: 'full', joined: true,
    options: [I('all', 'Tümü', 'All'), ...METHODS.map((method) => (method === 'MECH' ? I(method, 'Mekanik', 'Mech.') : method))] },
  { kind: 'choice',   member: 'check',  label: { tr: 'Ölçülen kusur', en: 'Measured imperfection' }, span: 'full',
    options: ({ code }) => findCode(code).defects.map(({ id, methods, name }) => I(id, `${methods.join('/')} — ${name.tr}`, `${methods.join('/')} — ${name.en}`)),
    value: (entries) => measuredDefect(entries).id },
  { kind: 'measured', member: 'h',      label: { tr: 'Ölçülen değer', en: 'Measured value' }, reads: (text) => size(text) >= 0, unit: (entries) => resultOf(entries)?.limit?.unit ?? 'mm' },
];

/** Each code asks for options and dimensions of its own. */
export const acceptanceFields = (code: AcceptanceCode): readonly EntryField[] => [
  CODE_FIELD,
  ...code.options.map(
    ({ id, label, choices }): EntryField => ({
      kind: 'choice',
      label,
      span: 'full',
      options: choices,
      value: ({ opt }) => optionsOf(code, opt)[id],
      change: (choice = '', { opt }) => ({ opt: { ...opt, [id]: choice } }),
    }),
  ),
  ...code.inputs.map((key): EntryField => ({ kind: 'measured', member: key, label: INPUT_LABEL[key], unit: 'mm' })),
  ...MEASURED_FIELDS,
];
