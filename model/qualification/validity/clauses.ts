// The clauses that say how long a certificate holds.
import { type Citation, citationsOf } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';

/**
 * The general rule only. For ISO 9606-1 certificates the validity rules append the test date, the
 * next confirmation and the expiry to this detail. The 3 and 2 years named here are prose; the
 * expiry is calculated from the months in PERIODS (36 and 24, none for method c), so a change of
 * the rule has to be made in both places.
 */
export const C_VALIDITY: Citation = citationsOf('ISO9606-1')(
  '9',
  'Madde 9 · Belge geçerliliği test tarihinden başlar ve her 6 ayda bir onaylanır (9.2). Yeniden geçerlilik yöntemleri (9.3): a) her 3 yılda yeniden test; b) her 2 yılda son 6 ayda yapılan 2 kaynağın radyografik, ultrasonik veya tahribatlı testi; c) ISO 3834 kalite sistemi sürdükçe süresiz.',
  'Clause 9 · Validity starts on the test date and is confirmed every 6 months (9.2). Revalidation methods (9.3): a) retest every 3 years; b) every 2 years, radiographic, ultrasonic or destructive testing of 2 welds made in the last 6 months; c) no expiry while an ISO 3834 quality system applies.',
);
/**
 * Cited for ASME IX certificates, with the end of their continuity chain appended to the detail.
 * The sentence that is added starts with a blank, so the text here must end with its full stop.
 * The reason shown for an expired certificate names QW-322.1 and QW-322.3 in its own wording,
 * which doesn't follow from this text.
 */
export const QW322_1: Citation = citationsOf('ASME-IX')(
  'QW-322.1',
  'QW-322.1 · Kaynakçının bir proses için yeterliliği, o prosesi son kullanmasından bu yana 6 aydan fazla geçmedikçe geçerlidir. Süreklilik yeterliliği veren kuruluşça teyit edilir. Elle veya yarı otomatik kullanım her ikisini de uzatır. Süresi dolan yeterlilik QW-322.3 ile tek kuponla yenilenir.',
  'QW-322.1 · A welder’s qualification for a process remains valid provided no more than 6 months have passed since the welder last used that process. Continuity is confirmed by the qualifying organization. Manual or semiautomatic use prolongs both. An expired qualification is renewed per QW-322.3 with a single test coupon.',
);
/**
 * Cited for a certificate of the continuity family whose standard is not ASME-IX. A further
 * standard in that family would get this clause too, unless the choice in the continuity rules is
 * extended. As above, Turkish comes before English in the arguments.
 */
export const AWS_6231: Citation = citationsOf('AWS-D1.1')(
  '6.2.3.1',
  'Madde 6.2.3.1 · Kaynakçı yeterliliği süresiz geçerlidir; ancak kaynakçı yeterli olduğu proseste 6 aydan uzun süre çalışmazsa veya yeteneğinden şüphe için belirli bir neden varsa (6.25.1) sona erer. Süre dolunca yeniden test gerekir (6.25.1.3).',
  'Clause 6.2.3.1 · The welder’s qualification remains in effect indefinitely unless the welder is not engaged in the given process for more than six months, or there is a specific reason to question the welder’s ability (6.25.1). After a lapse a requalification test is required (6.25.1.3).',
);

/** The clause on which the validity rests, by standard. */
export const BASIS: Readonly<Record<string, Bilingual>> = {
  'ISO9606-1': { tr: 'ISO 9606-1:2012 madde 9', en: 'ISO 9606-1:2012 clause 9' },
  'ISO9606-2': {
    tr: 'ISO 9606-2:2004 madde 9 (2 yıl, 6 ayda onay, 2 yılda uzatma)',
    en: 'ISO 9606-2:2004 clause 9 (2 years, 6-monthly confirmation, prolongation every 2 years)',
  },
  'ISO9606-3': {
    tr: 'ISO 9606-3 madde 9 (2 yıl, 6 ayda onay)',
    en: 'ISO 9606-3 clause 9 (2 years, 6-monthly confirmation)',
  },
  'ISO9606-4': {
    tr: 'ISO 9606-4 madde 9 (2 yıl, 6 ayda onay)',
    en: 'ISO 9606-4 clause 9 (2 years, 6-monthly confirmation)',
  },
  'ISO9606-5': {
    tr: 'ISO 9606-5 madde 9 (2 yıl, 6 ayda onay)',
    en: 'ISO 9606-5 clause 9 (2 years, 6-monthly confirmation)',
  },
  ISO14732: {
    tr: 'ISO 14732:2025 madde 6 (6.2 onay; 6.3 a) 6 yıl, b) 3 yıl, c) kalite sistemi)',
    en: 'ISO 14732:2025 clause 6 (6.2 confirmation; 6.3 a) 6 years, b) 3 years, c) quality system)',
  },
  'ASME-IX': { tr: 'ASME IX QW-322.1 (6 ay süreklilik)', en: 'ASME IX QW-322.1 (6-month continuity)' },
  'AWS-D1.1': { tr: 'AWS D1.1:2025 6.2.3.1 (6 ay süreklilik)', en: 'AWS D1.1:2025 6.2.3.1 (6-month continuity)' },
};
