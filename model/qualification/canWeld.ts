// Which welders may make a weld on a day, and what speaks against the others.
import { dayText, isRealDay } from '../days.ts';
import type { Bilingual } from '../language.ts';
import type { QualificationRecord } from './certificate.ts';
import { type MissingItem, missingCoverage, type QualificationRequirement } from './missingCoverage.ts';
import { qualificationStatus } from './qualificationStatus.ts';
import { isUsable, type QualificationValidity } from './validity.ts';
import type { WelderRecord } from './welder.ts';

export interface QualificationCheck {
  qualification: QualificationRecord;
  status: QualificationValidity;
  ok: boolean;
  missing: readonly MissingItem[];
}

/** Adds what the day says to what the certificate doesn't cover. */
function checkQualification(
  certificate: QualificationRecord,
  uncovered: readonly MissingItem[],
  today: string,
  siblings: readonly QualificationRecord[],
): QualificationCheck {
  const status = qualificationStatus(certificate, today, siblings);
  const invalid = invalidity(certificate, status, today);
  const missing = invalid ? [invalid, ...uncovered] : uncovered;
  return { qualification: certificate, status, ok: missing.length === 0, missing };
}

function invalidity(
  { testDate }: QualificationRecord,
  { status, reason }: QualificationValidity,
  today: string,
): MissingItem | undefined {
  if (today < testDate && isRealDay(testDate) && isRealDay(today))
    return () => ({
      tr: `Sertifika bu tarihte henüz yoktu (test tarihi ${dayText(testDate, 'tr')}).`,
      en: `Certificate did not exist on this date (test date ${dayText(testDate, 'en')}).`,
    });
  if (isUsable(status)) return undefined;
  return () => {
    const { tr, en } = reason();
    return { tr: `Sertifika geçerli değil: ${tr}`, en: `Certificate not valid: ${en}` };
  };
}

export interface WelderCheck {
  ok: boolean;
  /** The certificate that covers the weld, else the one that lacks least. */
  best: QualificationCheck | undefined;
  /** What the best one lacks. */
  missing: readonly MissingItem[];
}

const NO_CERTIFICATES: Bilingual = {
  tr: 'Kaynakçının kayıtlı sertifikası yok.',
  en: 'The welder has no recorded certificates.',
};

export function canWeld(
  { qualifications }: WelderRecord,
  required: QualificationRequirement,
  today: string,
): WelderCheck {
  let best: QualificationCheck | undefined;
  for (const certificate of qualifications) {
    const uncovered = missingCoverage(certificate, required);
    if (best && uncovered.length >= best.missing.length) continue; // no day makes it better
    const check = checkQualification(certificate, uncovered, today, qualifications);
    if (!best || check.missing.length < best.missing.length) best = check;
    if (check.ok) break;
  }
  return { ok: best?.ok ?? false, best, missing: best?.missing ?? [() => NO_CERTIFICATES] };
}

export interface EligibleWelder {
  welder: WelderRecord;
  result: WelderCheck;
}

/** All who have not left: first those who may, then those who lack least. */
export const eligibleWelders = (
  welders: readonly WelderRecord[],
  required: QualificationRequirement,
  today: string,
): EligibleWelder[] =>
  welders
    .filter(({ inactive }) => !inactive)
    .map((welder) => ({ welder, result: canWeld(welder, required, today) }))
    .sort((a, b) => a.result.missing.length - b.result.missing.length || names.compare(a.welder.name, b.welder.name));
const names = new Intl.Collator('tr');
