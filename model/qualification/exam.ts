// A planned qualification test. It changes no certificate: its result is entered there.
import {
  codeOr,
  day,
  type Factory,
  flagOr,
  idBy,
  optional,
  optionalText,
  type RecordOf,
  record,
} from '#model/record.ts';
import { uid } from '#model/uid.ts';
import type { QualStandard } from './standards.ts';

export const EXAM_STATUSES = ['planned', 'awaiting', 'passed', 'failed', 'cancelled'] as const;
export type ExamStatus = (typeof EXAM_STATUSES)[number];

export const exam = record({
  id: idBy(() => uid('e')),
  date: day,
  standard: codeOr<QualStandard>('ISO9606-1'),
  status: codeOr<ExamStatus>('planned'),
  place: optionalText,
  process: optionalText,
  /** In capitals. */
  position: optionalText,
  wps: optionalText,
  /** In free words: "P BW t10". */
  testPiece: optionalText,
  examiner: optionalText,
  retest: optional(flagOr(false)),
  notes: optionalText,
  /** The certificate that it concerns. */
  qualificationId: optionalText,
});
export interface ExamPlanEntry extends RecordOf<typeof exam> {}
export const emptyExam: Factory<ExamPlanEntry> = exam.make;
