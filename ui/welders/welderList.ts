// Which welders the page lists, and in what order.
import { oncePerVersion } from '#model/perRecord.ts';
import { dualProcess } from '#model/qualification/codes/processCodes.ts';
import { processColumn } from '#model/qualification/register/competenceMatrix.ts';
import { qualificationStatus, welderStatus } from '#model/qualification/validity/qualificationStatus.ts';
import { type QualificationStatus, STATUS_ORDER } from '#model/qualification/validity/validity.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { fold } from '#model/search.ts';

export interface WelderFilter {
  query: string;
  company: string;
  /** A process column. */
  process: string;
  status: QualificationStatus | '';
  showInactive: boolean;
  /** Only these, when an alert asks for them. */
  alerted?: ReadonlySet<string> | undefined;
}

/** All that a welder is found by. A line break keeps a search from matching across two texts. */
const searchText = oncePerVersion((welder: WelderRecord): string => {
  const { name, stamp, cardNo, cardHistory, company, qualifications } = welder;
  const certificates = qualifications.flatMap((one) => [
    one.certNo,
    dualProcess(one.process),
    dualProcess(processColumn(one)),
  ]);
  const formerNos = (cardHistory ?? []).map((card) => card.cardNo);
  return fold([name, stamp, cardNo, ...formerNos, company, ...certificates].filter(Boolean).join('\n'));
});

/** The open welder stays listed though it has left. */
export function filterWelders(
  welders: readonly WelderRecord[],
  filter: WelderFilter,
  today: string,
  selected: string | undefined,
): WelderRecord[] {
  const { company, process, status, showInactive, alerted } = filter;
  const query = fold(filter.query.trim());
  return welders.filter(
    (welder) =>
      (showInactive || !welder.inactive || welder.id === selected) &&
      (query === '' || searchText(welder).includes(query)) &&
      (company === '' || welder.company === company) &&
      (process === '' || welder.qualifications.some((one) => processColumn(one) === process)) &&
      (status === '' || welderStatus(welder, today) === status) &&
      (!alerted || alerted.has(welder.id)),
  );
}

/** The order of the list for a sorter of texts: the worst status first, then by stamp. */
export const orderOf = (today: string) => (welder: WelderRecord) =>
  `${STATUS_ORDER[welderStatus(welder, today)]} ${welder.stamp || welder.name}`;

/** Whether the search has found the welder by a card number of earlier days. */
export function oldNoMatch({ cardNo, cardHistory }: WelderRecord, query: string): boolean {
  const typed = fold(query.trim());
  if (typed === '' || fold(cardNo ?? '').includes(typed)) return false;
  return (cardHistory ?? []).some((card) => fold(card.cardNo).includes(typed));
}

/** The next day by which something must be done for one of the certificates. */
export const nextDue = (welder: WelderRecord, today: string): string | undefined =>
  welder.qualifications
    .map((one) => qualificationStatus(one, today, welder.qualifications).dueDate)
    .filter((day) => day !== undefined)
    .sort()[0];

/** The next planned test. */
export const nextTest = ({ exams }: WelderRecord, today: string): string | undefined =>
  exams
    .filter(({ status, date }) => status === 'planned' && date >= today)
    .map(({ date }) => date)
    .sort()[0];
