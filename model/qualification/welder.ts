// A welder of the site with all certificates and planned tests.
import {
  codeOr,
  day,
  type Factory,
  flagOr,
  idBy,
  list,
  optional,
  optionalText,
  type RecordOf,
  record,
  text,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import { certificate, type QualificationRecord } from './certificate.ts';
import { type ExamPlanEntry, exam } from './exam.ts';

const formerCard = record({
  cardNo: text,
  issued: day,
  until: day,
  reason: codeOr<'rehired' | 'renewed' | 'manual' | ''>(''),
});
export interface FormerCard extends RecordOf<typeof formerCard> {}

const employmentEntry = record({ date: day, kind: codeOr<'in' | 'out' | ''>(''), note: optionalText });
export interface EmploymentEntry extends RecordOf<typeof employmentEntry> {}

export const welder = record({
  id: idBy(() => uid('w')),
  /** Stamp or register number; compared by `stampOf`. */
  stamp: text,
  name: text,
  qualifications: list<QualificationRecord>(certificate),
  exams: list<ExamPlanEntry>(exam),

  cardNo: optionalText,
  /** The day of the current card. */
  cardIssued: optional(day),
  cardHistory: optional(list<FormerCard>(formerCard)),
  company: optionalText,
  idNo: optionalText,
  phone: optionalText,
  email: optionalText,
  notes: optionalText,
  /** A picture as data URL. */
  photo: optionalText,
  /** Has left. */
  inactive: optional(flagOr(false)),
  employment: optional(list<EmploymentEntry>(employmentEntry)),
});
export interface WelderRecord extends RecordOf<typeof welder> {}
export const emptyWelder: Factory<WelderRecord> = welder.make;

export const stampOf = ({ stamp }: WelderRecord): string => stamp.trim().toUpperCase();

/** The welders by their stamp. One that was given to a successor belongs to several. */
export const welderIndex = (welders: readonly WelderRecord[]): Map<string, WelderRecord[]> =>
  Map.groupBy(
    welders.filter((welder) => stampOf(welder) !== ''),
    stampOf,
  );

/**
 * The welder who had the stamp on that day. Among several bearers, one who has left since comes before a successor,
 * whose first day nobody notes.
 */
export function bearerOn(day: string, bearers: readonly WelderRecord[] = []): WelderRecord | undefined {
  if (bearers.length < 2) return bearers[0];
  const there = bearers.filter((welder) => !hadLeft(welder, day));
  const leftSince = ({ employment = [] }: WelderRecord) =>
    employment.some(({ kind, date }) => kind === 'out' && date >= day);
  return there.find(leftSince) ?? there[0] ?? bearers[0];
}

const hadLeft = ({ employment = [] }: WelderRecord, day: string): boolean =>
  employment.findLast(({ kind, date }) => (kind === 'out' ? date < day : date <= day))?.kind === 'out';
