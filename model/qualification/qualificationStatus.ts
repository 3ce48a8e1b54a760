// The status of certificates and welders on a day.
import { addMonths, daysBetween, isRealDay } from '../days.ts';
import type { QualificationRecord } from './certificate.ts';
import { CONTINUITY_VALIDITY } from './continuityValidity.ts';
import { ISO_VALIDITY, revalidationMethod } from './isoValidity.ts';
import { isContinuityFamily, isIsoFamily } from './standards.ts';
import { type QualificationStatus, type QualificationValidity, STATUS_ORDER } from './validity.ts';
import { BASIS } from './validityClauses.ts';
import type { WelderRecord } from './welder.ts';

type Certificates = readonly QualificationRecord[];

/** The last answers for each welder's certificates. Records are replaced, never changed in place. */
const known = new WeakMap<Certificates, { today: string; answers: QualificationValidity[] }>();

/** With all certificates of the welder: those of ASME IX and AWS D1.1 count each other's use of the process. */
export function qualificationStatus(
  certificate: QualificationRecord,
  today: string,
  siblings: Certificates,
): QualificationValidity {
  // The search is by identity, so an equal copy of a certificate is not found in the list.
  const place = siblings.indexOf(certificate);
  // A certificate outside the list has no place to keep an answer under, so it is rated anew on
  // each call.
  if (place < 0) return rated(certificate, today, siblings);
  let kept = known.get(siblings);
  // Only one day is kept for each list. Another day discards all its answers, since a rating
  // depends on the day.
  if (kept?.today !== today) {
    kept = { today, answers: [] };
    known.set(siblings, kept);
  }
  // Answers are kept by place in the list. This holds only while the array is never changed in
  // place: an inserted certificate would shift the others and hand them each other's answers.
  kept.answers[place] ??= rated(certificate, today, siblings);
  return kept.answers[place];
}

const NO_TEST_DATE = {
  tr: 'Test tarihi girilmemiş; geçerlilik hesaplanamıyor.',
  en: 'No test date; validity cannot be calculated.',
};

function rated(certificate: QualificationRecord, today: string, siblings: Certificates): QualificationValidity {
  const basis = BASIS[certificate.standard];
  // Without a real test date the function returns before a family's rules are chosen, so rate gets
  // only certificates that have one.
  if (!isRealDay(certificate.testDate))
    return {
      status: 'incomplete',
      flags: ['incomplete'],
      nextConfirmation: undefined,
      expiry: undefined,
      lapsedOn: undefined,
      dueDate: undefined,
      daysLeft: undefined,
      reason: () => NO_TEST_DATE,
      citations: () => [],
      basis,
    };
  // Both families offer the same three functions. They are taken together because reason and
  // citations later read the rating that rate of the same family made.
  const { rate, reason, citations } = isContinuityFamily(certificate.standard) ? CONTINUITY_VALIDITY : ISO_VALIDITY;
  const rating = rate(certificate, today, siblings);
  const { flags, deadline, lapsedOn, expiry } = rating;
  // A lapse goes before the deadline: the due date is then the day of the lapse, and no next
  // confirmation is given.
  const dueDate = lapsedOn ?? deadline;
  return {
    status: flags[0],
    flags,
    nextConfirmation: lapsedOn === undefined ? deadline : undefined,
    expiry,
    lapsedOn,
    dueDate,
    // Counted when read, from the day of the rating and not from the current one.
    get daysLeft() {
      return daysBetween(today, dueDate);
    },
    reason: () => reason(certificate, rating, today),
    citations: () => citations(certificate, rating),
    basis,
  };
}

export interface DueDates {
  confirmation: string | undefined;
  /** The last day for a new test … */
  retest: string | undefined;
  /** … or for the tests of two welds that were made from `evidenceWindowStart` on. */
  verification: string | undefined;
  evidenceWindowStart: string | undefined;
  expiry: string | undefined;
}

/**
 * At most one of retest and verification is set, and it equals the expiry. Outside the ISO family
 * both stay undefined.
 */
export function nextDueDates(certificate: QualificationRecord, today: string, siblings: Certificates): DueDates {
  const { nextConfirmation, expiry } = qualificationStatus(certificate, today, siblings);
  const method = isIsoFamily(certificate.standard) ? revalidationMethod(certificate) : undefined;
  // The evidence window hangs on this value and opens six months before it: an expiry in September
  // gives a start in March. With another method there is no window.
  const verification = method === 'b' ? expiry : undefined;
  return {
    confirmation: nextConfirmation,
    retest: method === 'a' ? expiry : undefined,
    verification,
    evidenceWindowStart: verification && addMonths(verification, -6),
    expiry,
  };
}

/** The worst of the welder's certificates. */
export function welderStatus({ qualifications }: WelderRecord, today: string): QualificationStatus {
  // The lowest STATUS_ORDER comes first and counts as the worst. The sort works on the new array
  // from map, so the welder's own list keeps its order and its kept answers. A welder without
  // certificates is "incomplete".
  const [worst = 'incomplete'] = qualifications
    .map((certificate) => qualificationStatus(certificate, today, qualifications).status)
    .sort((a, b) => STATUS_ORDER[a] - STATUS_ORDER[b]);
  return worst;
}
