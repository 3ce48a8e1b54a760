// What a check answers while it lacks something.
import type { Bilingual } from '#model/language.ts';
import { T } from './inputs.ts';
import type { CheckOutcome } from './standardDef.ts';

/** Something is still to be entered. */
export const inc = (detail: Bilingual): CheckOutcome => ({ verdict: 'incomplete', detail });

/** The standard doesn't say: a person decides. */
export const notInTable = (detail: Bilingual): CheckOutcome => ({ verdict: 'manual', detail });

/** Nothing when the number is there, else the request to enter it. */
export const need = (value: number, tr: string, en: string): CheckOutcome | undefined =>
  Number.isFinite(value) ? undefined : inc(T(tr, en));

export const NO_NPS = T('Bağlamda NPS seçin.', 'Select NPS in the context.');
