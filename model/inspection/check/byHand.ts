import type { Bilingual } from '#model/language.ts';
import type { CheckCite, CheckDef } from './standardDef.ts';

/** An item that nothing measures: the inspector looks and decides. */
export const byHand = (
  id: string,
  label: Bilingual,
  cite: CheckCite,
  more: Partial<Pick<CheckDef, 'help' | 'figures' | 'applies' | 'verified'>> = {},
): CheckDef => ({ id, label, inputs: [], cite, verified: true, checklist: true, ...more });
