// A planned qualification test. It changes no certificate: its result is entered there.
import { codeOr, day, type Factory, flagOr, idBy, optional, type RecordOf, record, text } from '../record.ts';
import { uid } from '../uid.ts';
import type { QualStandard } from './standards.ts';

export const EXAM_STATUSES = ['planned', 'awaiting', 'passed', 'failed', 'cancelled'] as const;
export type ExamStatus = (typeof EXAM_STATUSES)[number];

const maybe = optional(text);

export const exam = record({
  id: idBy(() => uid('e')),
  date: day,
  standard: codeOr<QualStandard>('ISO9606-1'),
  status: codeOr<ExamStatus>('planned'),
  place: maybe,
  process: maybe,
  /** In capitals. */
  position: maybe,
  wps: maybe,
  /** In free words: "P BW t10". */
  testPiece: maybe,
  examiner: maybe,
  retest: optional(flagOr(false)),
  notes: maybe,
  /** The certificate that it concerns. */
  qualificationId: maybe,
});
export interface ExamPlanEntry extends RecordOf<typeof exam> {}
export const emptyExam: Factory<ExamPlanEntry> = exam.make;
