// Which welders may make a weld on a day, and what speaks against the others.
import { byText } from '#model/collation.ts';
import { dayText, isRealDay } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import type { QualificationRecord } from '../certificate.ts';
import { qualificationStatus } from '../validity/qualificationStatus.ts';
import { isUsable, type QualificationValidity } from '../validity/validity.ts';
import type { WelderRecord } from '../welder.ts';
import { coversProcess, type MissingItem, missingCoverage, type QualificationRequirement } from './missingCoverage.ts';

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
  /** The certificate that covers the weld, else the one for its process that lacks least, as it was that day. */
  best?: { qualification: QualificationRecord; status: QualificationValidity };
  /** What it lacks. */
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
  const missingIn = missingCoverage(required);
  let check: WelderCheck = { ok: false, missing: [() => NO_CERTIFICATES] };
  let isOfProcess = false;
  for (const qualification of qualifications) {
    const covers = coversProcess(qualification, required.process);
    // Who holds the process is not told to lack it because another certificate lacks nothing else.
    const isBetter = (missing: readonly MissingItem[]) =>
      !check.best || (covers === isOfProcess ? missing.length < check.missing.length : covers);
    const uncovered = missingIn(qualification);
    if (!isBetter(uncovered)) continue; // no day makes it better
    const status = qualificationStatus(qualification, today, qualifications);
    const invalid = invalidity(qualification, status, today);
    const missing = invalid ? [invalid, ...uncovered] : uncovered;
    if (!isBetter(missing)) continue;
    check = { ok: missing.length === 0, best: { qualification, status }, missing };
    isOfProcess = covers;
    if (check.ok) break;
  }
  return check;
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
    .sort((a, b) => a.result.missing.length - b.result.missing.length || byText(a.welder.name, b.welder.name));
