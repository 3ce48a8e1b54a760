/*
 * Gives a label in the wanted language; a plain string serves for both languages unchanged.
 */
import type { Language } from '../../language.ts';
import type { Label } from './standardDef.ts';

export const labelText = (label: Label, lang: Language): string => (typeof label === 'string' ? label : label[lang]);
