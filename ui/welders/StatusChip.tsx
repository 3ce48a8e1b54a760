import type { ExamStatus } from '#model/qualification/exam.ts';
import { EXAM_STATUS_TEXT, STATUS_TEXT } from '#model/qualification/validity/statusTexts.ts';
import type { QualificationStatus } from '#model/qualification/validity/validity.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import type { Tone } from '#ui/kit/tone.ts';
import { useLanguage } from '#ui/text/language.ts';

export const STATUS_TONE: Readonly<Record<QualificationStatus, Tone>> = {
  valid: 'ok',
  confirmationDue: 'wait',
  renewalDue: 'wait',
  confirmationOverdue: 'bad',
  expired: 'bad',
  suspended: 'off',
  incomplete: 'off',
};
const EXAM_TONE: Readonly<Record<ExamStatus, Tone>> = {
  planned: 'wait',
  awaiting: 'wait',
  passed: 'ok',
  failed: 'bad',
  cancelled: 'off',
};

interface StatusChipProps {
  status: QualificationStatus;
  /** Whether the text may wrap, as in a `Chip`. */
  wraps?: boolean;
}

export const StatusChip = ({ status, wraps }: StatusChipProps) => (
  <Chip tone={STATUS_TONE[status]} wraps={wraps}>
    {STATUS_TEXT[status][useLanguage()]}
  </Chip>
);

export const ExamChip = ({ status }: { status: ExamStatus }) => (
  <Chip tone={EXAM_TONE[status]}>{EXAM_STATUS_TEXT[status]?.[useLanguage()] ?? status}</Chip>
);
