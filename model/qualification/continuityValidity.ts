// Certificates of ASME IX and AWS D1.1: they hold as long as the welder uses the process at least every six months.
import { type Citation, withDetail } from '../citation.ts';
import { daysBetween, dayText, isRealDay } from '../days.ts';
import type { Bilingual } from '../language.ts';
import { toAws } from '../wps/processes.ts';
import type { QualificationRecord } from './certificate.ts';
import { byDate, type ContinuityPoint, runChain } from './sixMonthChain.ts';
import { isContinuityFamily } from './standards.ts';
import { CONFIRM_WARN_DAYS, type Rating, type ValidityRules } from './validity.ts';
import { AWS_6231, QW322_1 } from './validityClauses.ts';

/** "141", "GTAW" and "gtaw" are one process. */
export const procKey = (process: string): string => toAws(process).trim().toUpperCase();

/**
 * When the welder used the process. What is written in other certificates of ASME IX and AWS D1.1 counts too, and so
 * does the test for them; a renewal renews only the certificate that it is written in.
 */
export function continuityDates(
  certificate: QualificationRecord,
  siblings: readonly QualificationRecord[],
  today: string,
): ContinuityPoint[] {
  const process = procKey(certificate.process);
  const others = siblings.filter(
    (other) => other.id !== certificate.id && isContinuityFamily(other.standard) && procKey(other.process) === process,
  );
  const own = certificate.continuity.map(({ date, kind }) => ({ date, renew: kind === 'revalidation' }));
  const tests = others.filter(({ suspended }) => !suspended).map(({ testDate }) => testDate);
  const uses = others.flatMap(({ continuity }) => continuity.map(({ date }) => date));
  return [...own, ...[...tests, ...uses].map((date) => ({ date, renew: false }))]
    .filter(({ date }) => isRealDay(date) && date <= today)
    .sort(byDate);
}

function rate(certificate: QualificationRecord, today: string, siblings: readonly QualificationRecord[]): Rating {
  const { deadline, brokenAt } = runChain(certificate.testDate, continuityDates(certificate, siblings, today));
  const lapsedOn = brokenAt ?? (today > deadline ? deadline : undefined);
  const status = () => {
    if (certificate.suspended) return 'suspended';
    if (lapsedOn !== undefined) return 'expired';
    return daysBetween(today, deadline) <= CONFIRM_WARN_DAYS ? 'confirmationDue' : 'valid';
  };
  return { flags: [status()], deadline, lapsedOn };
}

function reason(certificate: QualificationRecord, { flags, deadline, lapsedOn }: Rating, today: string): Bilingual {
  const why = certificate.suspendReason ? `: ${certificate.suspendReason}` : '';
  const [tr, en] = [dayText(lapsedOn ?? deadline, 'tr'), dayText(lapsedOn ?? deadline, 'en')];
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

export const CONTINUITY_VALIDITY: ValidityRules = { rate, reason, citations };
