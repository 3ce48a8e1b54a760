// A suggestion of a form field: the value that is stored and its description.
import type { Bilingual } from './language.ts';

export interface OptionItem extends Bilingual {
  value: string;
}

/** Without an English text the Turkish one serves both. */
export const I = (value: string, tr: string, en = tr): OptionItem => ({ value, tr, en });
