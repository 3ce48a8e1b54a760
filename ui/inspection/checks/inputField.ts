import type { InputDef, Values } from '#model/inspection/check/standardDef.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import { inBoth, inLanguage } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

/** What was entered for the inputs of a standard, or of one of its checks. */
export interface Entered {
  /** The id of the record: what is being typed belongs to it. */
  id: string;
  values: Values;
}

/** A choice with longer words takes two columns. */
const WIDE = 17;

/** An input of a standard as a field. A choice with a default has no blank entry. */
function inputField({ id, label, kind, unit, options = [], def, hint }: InputDef): RecordField<Entered> {
  const longest = Math.max(0, ...options.map((one) => inLanguage(one.label, 'tr').length));
  const shared = {
    label: inBoth((lang) => inLanguage(label, lang)),
    ...(longest > WIDE && { span: 'wide' as const }),
    ...(hint && { tip: hint }),
    value: ({ values }: Entered) => values[id] ?? def ?? '',
    change: (value = '', { values }: Entered) => ({ values: { ...values, [id]: value } }),
  };
  if (kind === 'select')
    return {
      ...shared,
      kind: 'choice',
      optional: def === undefined,
      options: options.map((one) => ({ value: one.id, ...inBoth((lang) => inLanguage(one.label, lang)) })),
    };
  return {
    ...shared,
    kind: 'measured',
    // What is typed stays as it is; the screen writes a comma as the language does.
    value: ({ values }) => values[id] ?? def?.replace('.', ',') ?? '',
    ...(unit && { unit }),
    ...(kind === 'text' && { reads: () => true }),
    longest: LONGEST.value,
  };
}

/** All inputs of a standard, or of one of its checks. */
export const inputFields: (inputs: readonly InputDef[]) => readonly RecordField<Entered>[] = oncePerVersion((inputs) =>
  inputs.map(inputField),
);
