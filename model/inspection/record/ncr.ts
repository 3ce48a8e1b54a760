// The report on an item that does not conform.
import { isRealDay } from '#model/days.ts';
import type { Bilingual } from '#model/language.ts';
import type { OptionItem } from '#model/optionItem.ts';
import { isRecord } from '#model/read.ts';
import { choice, type Factory, type RecordOf, record } from '#model/record.ts';
import { LONGEST, upTo } from './longest.ts';

/**
 * The empty string means that nothing is decided yet; it is also what the reader below falls back
 * to for an unknown word such as "burn".
 */
const DISPOSITIONS = ['', 'return', 'repair', 'use-as-is', 'scrap'] as const;
export type Disposition = (typeof DISPOSITIONS)[number];

/**
 * The type refuses a value outside DISPOSITIONS, but does not notice when one of them is left out
 * here.
 */
export const NCR_DISP: readonly (OptionItem & { value: Disposition })[] = [
  { value: '', tr: '—', en: '—' },
  { value: 'return', tr: 'Tedarikçiye iade', en: 'Return to supplier' },
  { value: 'repair', tr: 'Tamir / yeniden işleme', en: 'Repair / rework' },
  { value: 'use-as-is', tr: 'Olduğu gibi kullan (sapma onayı)', en: 'Use as is (concession)' },
  { value: 'scrap', tr: 'Hurda', en: 'Scrap' },
];

/**
 * Only "closed" is read as closed; any other status, even a number, gives "open". Texts beyond
 * their limit are cut.
 */
const ncr = record({
  status: choice(['closed'], 'open'),
  description: upTo(LONGEST.ncrText),
  action: upTo(LONGEST.ncrText),
  disposition: choice(DISPOSITIONS, ''),
  responsible: upTo(LONGEST.person),
  due: upTo(LONGEST.day),
  closedAt: upTo(LONGEST.day),
  closedBy: upTo(LONGEST.person),
});
export interface Ncr extends RecordOf<typeof ncr> {}
export const emptyNcr: Factory<Ncr> = ncr.make;

/** A number alone stands for an open report. */
export function ncrOf(stored: unknown, ncrNo: string | undefined): Ncr | undefined {
  // A stored report is read whether or not it has a number.
  if (isRecord(stored)) return ncr(stored);
  // An empty number counts as none, so no report is made for it.
  return ncrNo ? emptyNcr() : undefined;
}

/**
 * Older data may hold just one of the two, so either is enough.
 */
export const hasNcr = ({ ncr, ncrNo }: { ncr?: Ncr | undefined; ncrNo?: string | undefined }): boolean =>
  Boolean(ncr || ncrNo);

export type NcrState = 'open' | 'overdue' | 'closed';

export const NCR_STATE: Readonly<Record<NcrState, Bilingual>> = {
  open: { tr: 'Açık', en: 'Open' },
  overdue: { tr: 'Gecikti', en: 'Overdue' },
  closed: { tr: 'Kapalı', en: 'Closed' },
};

/** The day is the local one of whoever looks. */
export function ncrState(ncr: Ncr | undefined, today: string): NcrState {
  // Comes first, so a closed report is not overdue however long ago it was due.
  if (ncr?.status === 'closed') return 'closed';
  // Days are compared as texts, which follows the calendar only for the form 2025-03-15. A report
  // due today is still open, and so is one whose due day is empty or not real.
  return isRealDay(ncr?.due) && ncr.due < today ? 'overdue' : 'open';
}
