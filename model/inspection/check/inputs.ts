// Makers of the texts and inputs of which the standards are written.
import type { Bilingual } from '#model/language.ts';
import type { InputDef, InputOption, Values } from './standardDef.ts';

export const T = (tr: string, en: string): Bilingual => ({ tr, en });

export interface InputMore {
  optional?: boolean | undefined;
  hint?: Bilingual | undefined;
}

/** A number with any other unit, or none: `num('µm')('ra', 'Ra', 'Ra')`. */
export const num =
  (unit?: string) =>
  (id: string, tr: string, en: string, { optional, hint }: InputMore = {}): InputDef => ({
    id,
    label: T(tr, en),
    kind: 'num',
    ...(unit && { unit }),
    ...(optional && { optional }),
    ...(hint && { hint }),
  });

export const mm = num('mm');
export const pct = num('%');
export const deg = num('°');

type Choice = InputOption | readonly [id: string, tr: string, en: string];

/** With a default there is no empty choice. */
export const sel = (
  id: string,
  tr: string,
  en: string,
  options: readonly Choice[],
  def?: string,
  { optional, hint }: InputMore = {},
): InputDef => ({
  id,
  label: T(tr, en),
  kind: 'select',
  options: options.map((option) => ('id' in option ? option : { id: option[0], label: T(option[1], option[2]) })),
  ...(def !== undefined && { def }),
  ...(optional && { optional }),
  ...(hint && { hint }),
});

/** Options whose label is a word with their id: "NPS 6", "Class 150", "PN 2,5". */
export const opt = (word: string, ids: readonly string[]): InputOption[] =>
  ids.map((id) => ({ id, label: `${word} ${id.replace('.', ',')}` }));

/** What was chosen of a select. What it doesn't offer, left over from another standard, counts as its default. */
export function chosen({ id, options = [], def = '' }: InputDef, values: Values): string {
  const value = values[id] ?? '';
  return options.some((option) => option.id === value) ? value : def;
}

export const NO_YES = [
  ['no', 'Hayır', 'No'],
  ['yes', 'Evet', 'Yes'],
] as const;

export const MEASURED = mm('measured', 'Ölçülen', 'Measured');
export const NOMINAL = mm('nominal', 'Nominal', 'Nominal');
