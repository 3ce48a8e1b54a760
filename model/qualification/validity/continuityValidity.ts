// Certificates of ASME IX and AWS D1.1: they hold as long as the welder uses the process at least every six months.
import { type Citation, withDetail } from '#model/citation.ts';
import { byDate, daysBetween, dayText } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import { toAws } from '#model/wps/processes.ts';
import type { QualificationRecord } from '../certificate.ts';
import { isContinuityFamily } from '../standards.ts';
import { AWS_6231, QW322_1 } from './clauses.ts';
import { deadlineOn, runChain } from './sixMonthChain.ts';
import { confirmFrom, type Life, type Rating, type ValidityRules } from './validity.ts';

/** "141", "GTAW" and "gtaw" are one process. */
export const procKey = (process: string): string => toAws(process).trim().toUpperCase();

/**
 * By process, when the welder used it, the earliest first: all that is written in certificates of ASME IX and AWS D1.1,
 * and the tests for them.
 */
const continuityDates = oncePerVersion((certificates: readonly QualificationRecord[]) => {
  // Keyed by procKey, so that "141" in one certificate and "GTAW" in another feed the same list.
  const uses = new Map<string, { date: string }[]>();
  for (const { standard, process, suspended, testDate, continuity } of certificates) {
    if (!isContinuityFamily(standard)) continue;
    const key = procKey(process);
    const ofProcess = uses.get(key) ?? [];
    uses.set(key, ofProcess);
    // Suspension takes away the test of a certificate but not the work recorded in it: the entries
    // below still count for its siblings.
    if (!suspended) ofProcess.push({ date: testDate });
    // Pushes the entry objects themselves, not copies, because life recognises renewals by
    // identity.
    ofProcess.push(...continuity);
  }
  // Sorted only after all certificates are read, since their dates interleave.
  for (const ofProcess of uses.values()) ofProcess.sort(byDate);
  return uses;
});

function life(certificate: QualificationRecord, siblings: readonly QualificationRecord[]): Life {
  const uses = continuityDates(siblings).get(procKey(certificate.process)) ?? [];
  // A renewal renews only the certificate that it is written in.
  const renewals: readonly object[] = certificate.continuity.filter(({ kind }) => kind === 'revalidation');
  // Compares objects and not dates, so a revalidation in a sibling counts as a mere use here. It
  // can extend a running chain but can't mend a broken one.
  return { chain: runChain(certificate.testDate, uses, (use) => renewals.includes(use)) };
}

function rate({ suspended }: QualificationRecord, { chain }: Life, today: string): Rating {
  const deadline = deadlineOn(chain, today);
  // Days are compared as text, which works for the form year-month-day. The deadline itself still
  // holds: with 2025-04-15 the certificate lapses on 2025-04-16.
  const lapsedOn = today > deadline ? deadline : undefined;
  // Suspension outranks expiry, yet lapsedOn is passed on, so that a broken chain still shows the
  // day it ended and no next confirmation.
  if (suspended) return { flags: ['suspended'], deadline, lapsedOn };
  if (lapsedOn !== undefined) return { flags: ['expired'], deadline, lapsedOn };
  // No expiry is returned in any branch: under these standards only the chain limits the validity.
  return { flags: [today >= confirmFrom(deadline) ? 'confirmationDue' : 'valid'], deadline };
}

function reason(certificate: QualificationRecord, { flags, deadline, lapsedOn }: Rating, today: string): Bilingual {
  const why = certificate.suspendReason ? `: ${certificate.suspendReason}` : '';
  const [tr, en] = [dayText(lapsedOn ?? deadline, 'tr'), dayText(lapsedOn ?? deadline, 'en')];
  // Used only while confirmation is due. The deadline has not passed then, so the number is zero
  // or more.
  const daysLeft = daysBetween(today, deadline);
  switch (flags[0]) {
    case 'suspended':
      return { tr: `Yeterlilik iptal / askıda${why}.`, en: `Qualification revoked / suspended${why}.` };
    case 'expired':
      return certificate.standard === 'ASME-IX'
        ? {
            tr: `Proses 6 aydan uzun kullanılmadı; yeterlilik ${tr} tarihinde sona erdi (QW-322.1). Yenileme: tek kuponla test (QW-322.3).`,
            en: `Process not used for more than 6 months; qualification expired on ${en} (QW-322.1). Renewal: single test coupon (QW-322.3).`,
          }
        : {
            tr: `Proseste 6 aydan uzun çalışılmadı; yeterlilik ${tr} tarihinde sona erdi (6.2.3.1). Yeniden test gerekir (6.25.1.3).`,
            en: `Not engaged in the process for more than 6 months; qualification lapsed on ${en} (6.2.3.1). Requalification required (6.25.1.3).`,
          };
    case 'confirmationDue':
      return {
        tr: `Süreklilik için ${tr} tarihine kadar prosesin kullanıldığı kaydedilmeli (${daysLeft} gün).`,
        en: `Process use must be recorded by ${en} to maintain continuity (${daysLeft} days).`,
      };
    default:
      return {
        tr: `Geçerli; süreklilik son günü ${tr}. Süre sınırı yok, proses 6 ayda bir kullanılmalı.`,
        en: `Valid; continuity due by ${en}. No fixed expiry while the process is used at least every 6 months.`,
      };
  }
}

/**
 * Quotes the clause and adds the deadline from the rating, so the citation and the status name the
 * same day.
 */
function citations({ standard }: QualificationRecord, { deadline }: Rating): Citation[] {
  const clause = standard === 'ASME-IX' ? QW322_1 : AWS_6231;
  return [
    withDetail(
      clause,
      `${clause.detail.tr} Bu sertifika: son kullanım/onay zinciri ${dayText(deadline, 'tr')} tarihine kadar.`,
      `${clause.detail.en} This certificate: continuity chain runs to ${dayText(deadline, 'en')}.`,
    ),
  ];
}

/**
 * Has the same four functions as ISO_VALIDITY, which lets qualificationStatus pick one set by
 * standard and call it blindly.
 */
export const CONTINUITY_VALIDITY: ValidityRules = { life, rate, reason, citations };
