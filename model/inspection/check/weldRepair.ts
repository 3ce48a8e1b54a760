// Repair by welding.
import type { Bilingual } from '#model/language.ts';
import { NO_YES, sel, T } from './inputs.ts';
import { inc } from './missing.ts';
import type { CheckOutcome, Values } from './standardDef.ts';

export const REPAIR_DONE = sel('done', 'Kaynakla tamir yapıldı mı', 'Weld repair done', NO_YES, 'no');

export const NO_REPAIR: CheckOutcome = { verdict: 'ok', limit: T('tamir yok', 'no repair') };

export const APPROVAL_INPUTS = [
  REPAIR_DONE,
  sel('approved', 'Alıcı onayı', 'Purchaser approval', NO_YES, undefined, { optional: true }),
];

/** Only with the purchaser's approval. What else the standard asks for is left to the inspector. */
export function approvalRepair({ done, approved }: Values, rest: Bilingual): CheckOutcome {
  // Anything but 'yes' ends here, an absent value included, so the approval is asked for only once
  // a weld repair is reported.
  if (done !== 'yes') return NO_REPAIR;
  const limit = T('alıcı onayı gerekli', 'purchaser approval required');
  // An unanswered approval is kept apart from a 'no': it gives the outcome of inc, not a 'nok'.
  // The limit stands after the spread, so this one wins over any that inc sets.
  if (!approved) return { ...inc(T('Alıcı onayı var mı?', 'Purchaser approval given?')), limit };
  if (approved !== 'yes') {
    const detail = T(
      'Alıcı onayı olmadan kaynakla tamir yapılamaz.',
      'Weld repair is not permitted without purchaser approval.',
    );
    return { verdict: 'nok', limit, detail };
  }
  // Approval never gives 'ok' by itself: the verdict stays 'manual', and the caller's rest names
  // what is still to be checked.
  const detail = T(`Onay var. Kontrol edin: ${rest.tr}`, `Approved. Check: ${rest.en}`);
  return { verdict: 'manual', limit, detail };
}
