// What the preview tells of a certificate: why it was not added, and what it says although its row doesn't.
import { daysBetween } from '#model/days.ts';
import type { Bilingual, Language } from '#model/language.ts';
import type { QualificationRecord } from '#model/qualification/certificate.ts';
import { isIsoFamily, standardName } from '#model/qualification/standards.ts';
import { isoExpiry } from '#model/qualification/validity/isoValidity.ts';
import type { RowValues, Told } from '../adapter.ts';

export const OF_NO_STANDARD: Bilingual = {
  tr: 'standardı tanınmadığından sertifika eklenmedi',
  en: 'certificate not added, as its standard is not recognised',
};

export const NOT_PASSED: Bilingual = {
  tr: 'sınav başarılı olmadığından sertifika eklenmedi',
  en: 'certificate not added, as the test was not passed',
};

export const NO_RESULT: Bilingual = {
  tr: 'sınavın sonucu da sertifika no da yok; sertifika eklenmedi',
  en: 'there is neither a test result nor a certificate no; no certificate was added',
};
/**
 * Unlike NO_RESULT, this asks a question and does not claim that the certificate was left out.
 */
export const NO_NUMBER: Bilingual = {
  tr: 'sertifika no boş; sınav başarılı mıydı?',
  en: 'there is no certificate no; was the test passed?',
};
/**
 * Number and process are both blank: the same condition under which upsertQual returns the welder
 * unchanged.
 */
export const NO_CERTIFICATE: Bilingual = {
  tr: 'satırda sertifika no ve proses yok; sertifika eklenmedi',
  en: 'the row has neither certificate no nor process; no certificate was added',
};
/**
 * Worded as done, so it is true only once the certificate's suspended flag is set. The same goes
 * for OVER.
 */
export const SUSPENDED: Bilingual = {
  tr: 'listeye göre sertifika askıda; askıya alındı',
  en: 'the list says that the certificate is suspended; it is now',
};
export const OVER: Bilingual = {
  tr: 'listeye göre süresi dolmuş; askıya alındı',
  en: 'the list says that it has expired; it is suspended now',
};
export const UNCLEAR: Bilingual = {
  tr: 'sınav sonucu okunamadı; sertifika, siz bakana kadar askıda',
  en: 'the test result can’t be read; the certificate is suspended until you have looked',
};
export const GAP: Bilingual = {
  tr: 'önceki onaylar listede yok; bunlar girilene kadar sertifika geçersiz sayılır',
  en: 'earlier confirmations are not in the list; the certificate counts as invalid until they are entered',
};
/**
 * The row's own words are quoted as they stand in both languages; only the sentence around them is
 * translated.
 */
export const saysToo = (text: string): Bilingual => ({
  tr: `satırda “${text}” de yazıyor; sertifika geçerli mi?`,
  en: `the row says “${text}”, too; is the certificate valid?`,
});

/** What a certificate can't be without, by the names that the register has for it. */
const NEEDED: readonly (readonly [
  key: 'standard' | 'process' | 'product' | 'weld' | 'position' | 'revalidation',
  name: Bilingual,
])[] = [
  ['standard', { tr: 'Standart', en: 'Standard' }],
  ['process', { tr: 'Proses', en: 'Process' }],
  ['product', { tr: 'Plaka / boru', en: 'Plate / pipe' }],
  ['weld', { tr: 'Kaynak türü', en: 'Weld type' }],
  ['position', { tr: 'Pozisyon', en: 'Position' }],
  ['revalidation', { tr: 'Uzatma yöntemi (9.3)', en: 'Revalidation (9.3)' }],
];

/**
 * Counts in both directions and includes the limit: an end 7 days before or after the computed
 * expiry still agrees, one 8 days off does not.
 */
const SOME_DAYS = 7;
/**
 * True for every standard outside the ISO family, whatever the row says. Within it, the row must
 * give an end, isoExpiry must find one, and the two must agree; if either is missing the answer is
 * false.
 */
export function isKnownEnd(certificate: QualificationRecord, values: RowValues): boolean {
  const [told, expiry] = [said(values, 'validUntil'), isoExpiry(certificate)];
  return (
    !isIsoFamily(certificate.standard) || Boolean(told && expiry && Math.abs(daysBetween(told, expiry)) <= SOME_DAYS)
  );
}

/** What a new certificate says and its row does not, in one sentence. */
export function assumedIn(certificate: QualificationRecord, values: RowValues): Told[] {
  // Blanks and emptied cells count as not told. Revalidation is passed over when isKnownEnd holds,
  // since an end that fits the computed expiry leaves nothing to point out.
  const missing = NEEDED.filter(
    ([key]) => said(values, key) === '' && !(key === 'revalidation' && isKnownEnd(certificate, values)),
  );
  // Quotes the values that the certificate now holds, so it must be called after the defaults are
  // filled in. A row without product and weld type may give: Plate / pipe “P”, Weld type “BW”.
  const taken = (lang: Language) =>
    missing
      .map(
        ([key, name]) =>
          `${name[lang]} “${key === 'standard' ? standardName(certificate.standard) : certificate[key]}”`,
      )
      .join(', ');
  const error = {
    tr: `listede yok, böyle alındı: ${taken('tr')}`,
    en: `not told, so taken as: ${taken('en')}`,
  };
  // Every missing field gets an entry with the same sentence, which names them all: three missing
  // fields give three entries sharing one error object. If nothing is missing the list is empty.
  return missing.map(([field]) => ({ field, error }));
}

/** Empty where the row says nothing, or empties the field. */
export const said = (values: RowValues, key: string): string => String(values[key] ?? '').trim();
