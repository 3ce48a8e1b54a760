// The status of certificates and welders on a day.
import { addMonths, dayText, isRealDay } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import { oncePerVersion, oncePerVersionAndDay } from '#model/perRecord.ts';
import { ownMember } from '#model/read.ts';
import type { QualificationRecord } from '../certificate.ts';
import { isContinuityFamily, isIsoFamily } from '../standards.ts';
import type { WelderRecord } from '../welder.ts';
import { BASIS } from './clauses.ts';
import { CONTINUITY_VALIDITY } from './continuityValidity.ts';
import { ISO_VALIDITY, revalidationMethod } from './isoValidity.ts';
import { type Life, type QualificationStatus, type QualificationValidity, STATUS_ORDER } from './validity.ts';

type Certificates = readonly QualificationRecord[];

const rulesOf = ({ standard }: QualificationRecord) =>
  isContinuityFamily(standard) ? CONTINUITY_VALIDITY : ISO_VALIDITY;

/** What doesn't depend on the day is worked out once for the certificates of a welder. Without a test date there is nothing. */
const livesOf = oncePerVersion((certificates: Certificates): (Life | null)[] =>
  certificates.map((certificate) =>
    isRealDay(certificate.testDate) ? rulesOf(certificate).life(certificate, certificates) : null,
  ),
);

/**
 * With all certificates of the welder: those of ASME IX and AWS D1.1 count each other's use of the process. Hand in
 * `welder.qualifications` itself, never a copy: much is kept for that list.
 */
export function qualificationStatus(
  certificate: QualificationRecord,
  today: string,
  siblings: Certificates,
): QualificationValidity {
  const all = siblings.includes(certificate)
    ? siblings
    : [certificate, ...siblings.filter(({ id }) => id !== certificate.id)];
  const life = livesOf(all)[all.indexOf(certificate)];
  const basis = ownMember(BASIS, certificate.standard);
  if (!life) return { ...INCOMPLETE, basis };
  const { testDate } = certificate;
  if (today < testDate && isRealDay(today)) return { ...INCOMPLETE, basis, reason: () => notTestedYet(testDate) };
  const { rate, reason, citations } = rulesOf(certificate);
  const rating = rate(certificate, life, today);
  const { flags, deadline, lapsedOn, expiry } = rating;
  return {
    status: flags[0],
    flags,
    nextConfirmation: lapsedOn === undefined ? deadline : undefined,
    expiry,
    lapsedOn,
    dueDate: lapsedOn ?? deadline,
    reason: () => reason(certificate, rating, today),
    citations: () => citations(certificate, rating),
    basis,
  };
}

const NO_TEST_DATE = {
  tr: 'Test tarihi girilmemiş; geçerlilik hesaplanamıyor.',
  en: 'No test date; validity cannot be calculated.',
};
const INCOMPLETE: Omit<QualificationValidity, 'basis'> = {
  status: 'incomplete',
  flags: ['incomplete'],
  reason: () => NO_TEST_DATE,
  citations: () => [],
};

/** A slip of the year would else give a certificate that holds for decades. */
const notTestedYet = (testDate: string): Bilingual => ({
  tr: `Test tarihi ${dayText(testDate, 'tr')} henüz gelmedi; belge o günden önce geçerli değildir.`,
  en: `The test date ${dayText(testDate, 'en')} is still to come; the certificate is not valid before it.`,
});

export interface DueDates {
  confirmation: string | undefined;
  /** The last day for a new test … */
  retest: string | undefined;
  /** … or for the tests of two welds that were made from `evidenceWindowStart` on. */
  verification: string | undefined;
  evidenceWindowStart: string | undefined;
  expiry: string | undefined;
}

export function nextDueDates(certificate: QualificationRecord, today: string, siblings: Certificates): DueDates {
  const { nextConfirmation, expiry } = qualificationStatus(certificate, today, siblings);
  const method = isIsoFamily(certificate.standard) ? revalidationMethod(certificate) : undefined;
  const verification = method === 'b' ? expiry : undefined;
  return {
    confirmation: nextConfirmation,
    retest: method === 'a' ? expiry : undefined,
    verification,
    evidenceWindowStart: verification && addMonths(verification, -6),
    expiry,
  };
}

const worstOf = oncePerVersionAndDay((certificates: Certificates, today): QualificationStatus => {
  const [worst = 'incomplete'] = certificates
    .map((certificate) => qualificationStatus(certificate, today, certificates).status)
    .sort((a, b) => STATUS_ORDER[a] - STATUS_ORDER[b]);
  return worst;
});

/** That of the worst certificate. */
export const welderStatus = ({ qualifications }: WelderRecord, today: string): QualificationStatus =>
  worstOf(qualifications, today);
