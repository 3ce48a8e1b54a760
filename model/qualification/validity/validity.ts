// What is known of a certificate on one day: whether it holds, what is due next, and why.
import type { Citation } from '#model/citation.ts';
import { addDays } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import { oncePerText } from '#model/perRecord.ts';
import type { QualificationRecord } from '../certificate.ts';
import type { Chain } from './sixMonthChain.ts';

/** Lower is worse. */
export const STATUS_ORDER = {
  expired: 0,
  confirmationOverdue: 1,
  suspended: 2,
  confirmationDue: 3,
  renewalDue: 4,
  incomplete: 5,
  valid: 6,
};
export type QualificationStatus = keyof typeof STATUS_ORDER;

/** Whether the welder may weld with the certificate. */
export const isUsable = (status: QualificationStatus): boolean =>
  status === 'valid' || status === 'confirmationDue' || status === 'renewalDue';

export const CONFIRM_WARN_DAYS = 30;
export const RENEWAL_WARN_DAYS = 60;

/** From which day on the next confirmation or use is due, by its last day. */
export const confirmFrom = oncePerText((deadline) => addDays(deadline, -CONFIRM_WARN_DAYS));
/** From which day on a certificate should be renewed. */
export const renewFrom = oncePerText((expiry) => addDays(expiry, -RENEWAL_WARN_DAYS));

export interface QualificationValidity {
  status: QualificationStatus;
  /** The status first. A confirmation and a renewal can be due together. */
  flags: readonly QualificationStatus[];
  /** The last day for the next confirmation or, under ASME IX and AWS D1.1, for the next use of the process. */
  nextConfirmation?: string | undefined;
  expiry?: string | undefined;
  /** The last day on which the certificate held. */
  lapsedOn?: string | undefined;
  /** The day it lapsed, else the next day by which something must be done. */
  dueDate?: string | undefined;
  // The texts are written when asked for: a whole register is rated for the few that are read.
  reason: () => Bilingual;
  citations: () => readonly Citation[];
  /** Where there are no citations, the clause in a few words; none for a standard that is not known. */
  basis?: Bilingual | undefined;
}

/** What decides about a certificate on any day, worked out once. */
export interface Life {
  chain: Chain;
  expiry?: string | undefined;
}

/** What a family of standards makes of a certificate with a test date. */
export interface ValidityRules {
  life: (certificate: QualificationRecord, siblings: readonly QualificationRecord[]) => Life;
  rate: (certificate: QualificationRecord, life: Life, today: string) => Rating;
  reason: (certificate: QualificationRecord, rating: Rating, today: string) => Bilingual;
  citations: (certificate: QualificationRecord, rating: Rating) => readonly Citation[];
}
export interface Rating {
  flags: readonly [QualificationStatus, ...QualificationStatus[]];
  /** The last day for the next confirmation or use; the one that was missed, when the certificate has lapsed. */
  deadline: string;
  expiry?: string | undefined;
  lapsedOn?: string | undefined;
}
