/*
 * Gives the words, in both languages, for each verdict of a check or of a whole inspection.
 */
import type { Bilingual } from '#model/language.ts';
import { T } from '../check/inputs.ts';
import type { EffectiveVerdict, FinalVerdict } from './verdicts.ts';

export type ShownVerdict = EffectiveVerdict | FinalVerdict;

/**
 * The Record type makes a new verdict fail to compile until it has a text.
 */
export const VERDICT_TEXT: Readonly<Record<ShownVerdict, Bilingual>> = {
  ok: T('OK', 'OK'),
  nok: T('NOK', 'NOK'),
  na: T('U/D', 'N/A'),
  open: T('Açık', 'Open'),
  conditional: T('Şartlı', 'Conditional'),
};
