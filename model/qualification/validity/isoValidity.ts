// Certificates of ISO 9606 and ISO 14732: confirmed every six months, and revalidated before they expire.
import { type Citation, withDetail } from '#model/citation.ts';
import { addMonths, byDate, daysBetween, dayText, isRealDay } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import { ownMember } from '#model/read.ts';
import type { QualificationRecord } from '../certificate.ts';
import type { ContinuityEntry, RevalidationMethod } from '../continuity.ts';
import { C_VALIDITY } from './clauses.ts';
import { deadlineOn, runChain } from './sixMonthChain.ts';
import { confirmFrom, type Life, type Rating, renewFrom, type ValidityRules } from './validity.ts';

const METHODS: Readonly<Record<RevalidationMethod, Bilingual>> = {
  a: { tr: '9.3 a) yeniden test', en: '9.3 a) retest' },
  b: {
    tr: '9.3 b) son 6 ayın 2 kaynağının RT/UT/tahribatlı testi',
    en: '9.3 b) RT/UT/destructive test of 2 welds from the last 6 months',
  },
  c: { tr: '9.3 c) kalite sistemi (ISO 3834-2/-3)', en: '9.3 c) quality system (ISO 3834-2/-3)' },
};

/**
 * A method left out has no expiry; it is not an error.
 */
type Periods = Partial<Record<RevalidationMethod, number>>;
/**
 * Method c is listed too, so under these parts a quality system doesn't lift the limit: a test on
 * 2024-01-10 expires on 2026-01-10.
 */
const TWO_YEARS: Periods = { a: 24, b: 24, c: 24 };
/**
 * A standard without a row, such as EN287-1, gets no expiry by any method and lives by its
 * confirmations alone.
 */
const PERIODS: Readonly<Record<string, Periods>> = {
  'ISO9606-1': { a: 36, b: 24 },
  'ISO9606-2': TWO_YEARS,
  'ISO9606-3': TWO_YEARS,
  'ISO9606-4': TWO_YEARS,
  'ISO9606-5': TWO_YEARS,
  ISO14732: { a: 72, b: 36 },
};

/** In months; undefined: no expiry. */
export const revalidationPeriod = (standard: string, method: RevalidationMethod): number | undefined =>
  ownMember(PERIODS, standard)?.[method];

/** A method that is not known counts as b. */
export const revalidationMethod = ({ revalidation }: QualificationRecord): RevalidationMethod =>
  Object.hasOwn(METHODS, revalidation) ? revalidation : 'b';

/**
 * The method written in an entry wins; an empty one falls back to that of the certificate.
 */
const methodOf = (certificate: QualificationRecord, entry: ContinuityEntry) =>
  entry.method || revalidationMethod(certificate);

/**
 * Also decides which entries may restart a broken confirmation chain.
 */
export const isRetest = (certificate: QualificationRecord, entry: ContinuityEntry): boolean =>
  entry.kind === 'revalidation' && methodOf(certificate, entry) === 'a';

/** With all revalidations that are entered, whatever day it is. */
export function isoExpiry(certificate: QualificationRecord): string | undefined {
  const { standard, testDate, continuity } = certificate;
  // The length comes from the certificate's method, even when an entry names another. With b on
  // the certificate, a retest on 2024-09-01 runs 24 months, to 2026-09-01.
  const period = revalidationPeriod(standard, revalidationMethod(certificate));
  if (period === undefined || !isRealDay(testDate)) return undefined;
  let expiry = addMonths(testDate, period);
  // The filter makes a new array, so the sort doesn't reorder the certificate's own list. Order
  // matters, because each accepted entry moves the expiry against which the next is checked.
  for (const entry of continuity.filter(({ kind, date }) => kind === 'revalidation' && isRealDay(date)).sort(byDate)) {
    const method = methodOf(certificate, entry);
    // A revalidation after the expiry is ignored and can't revive the certificate: with expiry
    // 2026-01-10, one on 2026-01-11 changes nothing.
    if (entry.date < testDate || entry.date > expiry) continue;
    // The tested welds must come from the last six months.
    if (standard === 'ISO9606-1' && method === 'b' && entry.date < addMonths(expiry, -6)) continue;
    // A retest starts a new period on its own day; the other methods add to the old expiry, so
    // being early costs nothing. By b, 2025-08-01 moves 2026-01-10 to 2028-01-10.
    expiry = addMonths(method === 'a' ? entry.date : expiry, period);
  }
  return expiry;
}

/**
 * Plain use doesn't count as confirmation here, unlike in the continuity rules. A revalidation by
 * b or c confirms like any other entry, but only a retest mends a gap.
 */
const life = (certificate: QualificationRecord): Life => ({
  chain: runChain(
    certificate.testDate,
    certificate.continuity.filter(({ kind }) => kind !== 'use').sort(byDate),
    (entry) => isRetest(certificate, entry),
  ),
  expiry: isoExpiry(certificate),
});

function rate({ suspended }: QualificationRecord, { chain, expiry }: Life, today: string): Rating {
  const chainEnd = deadlineOn(chain, today);
  // Strictly earlier: when both fall on one day, the expiry counts and no confirmation is asked
  // for.
  const chainEndsFirst = expiry === undefined || chainEnd < expiry;
  const deadline = chainEndsFirst ? chainEnd : expiry;

  // Carries no lapsedOn, so a suspended certificate keeps its deadline as the next confirmation.
  if (suspended) return { flags: ['suspended'], deadline, expiry };
  // Must come before the overdue check. The deadline is never later than the expiry, so past the
  // expiry both conditions are true and "expired" would never be reached.
  if (expiry !== undefined && today > expiry) return { flags: ['expired'], deadline, expiry, lapsedOn: expiry };
  if (today > deadline) return { flags: ['confirmationOverdue'], deadline, expiry, lapsedOn: deadline };

  // Independent of the chain, so both can be due. On 2025-11-25, with a chain to 2025-12-10 and
  // expiry 2026-01-10, confirmationDue comes first and becomes the status.
  const isRenewalDue = expiry !== undefined && today >= renewFrom(expiry);
  // Where the chain reaches the expiry, only the renewal counts.
  if (chainEndsFirst && today >= confirmFrom(deadline))
    return { flags: isRenewalDue ? ['confirmationDue', 'renewalDue'] : ['confirmationDue'], deadline, expiry };
  return { flags: [isRenewalDue ? 'renewalDue' : 'valid'], deadline, expiry };
}

function reason(
  certificate: QualificationRecord,
  { flags, deadline, expiry, lapsedOn }: Rating,
  today: string,
): Bilingual {
  const method = METHODS[revalidationMethod(certificate)];
  const why = certificate.suspendReason ? `: ${certificate.suspendReason}` : '';
  // The remaining flags, valid, confirmationDue and renewalDue, share the text below the switch.
  switch (flags[0]) {
    case 'suspended':
      return {
        tr: `Yeterlilik iptal / askıda${why} (9.4).`,
        en: `Qualification revoked / suspended${why} (9.4).`,
      };
    case 'expired':
      return {
        tr: `Belge süresi ${dayText(lapsedOn, 'tr')} tarihinde doldu (${method.tr} yapılmadı). Yeniden sınav gerekir.`,
        en: `Certificate expired on ${dayText(lapsedOn, 'en')} (${method.en} not performed). Requalification required.`,
      };
    case 'confirmationOverdue':
      return {
        tr: `6 aylık onay ${dayText(lapsedOn, 'tr')} tarihine kadar yapılmadı; belge geçersiz (9.1, 9.2). Geç yapılan onay geçerliliği geri getirmez.`,
        en: `The 6-monthly confirmation was not made by ${dayText(lapsedOn, 'en')}; certificate invalid (9.1, 9.2). A late confirmation does not restore validity.`,
      };
  }
  // Neither the deadline nor the expiry has passed at this point, so the day counts aren't
  // negative.
  const confirmIn = daysBetween(today, deadline);
  const next = {
    tr: `Sonraki 6 aylık onay ${dayText(deadline, 'tr')} (${confirmIn} gün); ${method.tr}`,
    en: `Next 6-monthly confirmation ${dayText(deadline, 'en')} (${confirmIn} days); ${method.en}`,
  };
  if (expiry === undefined) return { tr: `${next.tr}: süre sınırı yok.`, en: `${next.en}: no expiry date.` };
  const expiresIn = daysBetween(today, expiry);
  return {
    tr: `${next.tr} son günü ${dayText(expiry, 'tr')} (${expiresIn} gün).`,
    en: `${next.en} due ${dayText(expiry, 'en')} (${expiresIn} days).`,
  };
}

function citations(certificate: QualificationRecord, { deadline, expiry }: Rating): Citation[] {
  // The other standards have no citation here and are shown with their entry in BASIS alone.
  if (certificate.standard !== 'ISO9606-1') return [];
  const { testDate } = certificate;
  const method = METHODS[revalidationMethod(certificate)];
  const end =
    expiry === undefined
      ? { tr: 'süre sınırı yok', en: 'no expiry' }
      : { tr: `bitiş ${dayText(expiry, 'tr')}`, en: `expiry ${dayText(expiry, 'en')}` };
  return [
    withDetail(
      C_VALIDITY,
      `${C_VALIDITY.detail.tr} Bu sertifika: test ${dayText(testDate, 'tr')}, sonraki onay ${dayText(deadline, 'tr')}, ${end.tr} (${method.tr}).`,
      `${C_VALIDITY.detail.en} This certificate: test ${dayText(testDate, 'en')}, next confirmation ${dayText(deadline, 'en')}, ${end.en} (${method.en}).`,
    ),
  ];
}

export const ISO_VALIDITY: ValidityRules = { life, rate, reason, citations };
