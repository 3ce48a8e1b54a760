import type { Bilingual } from '#model/language.ts';
import type { ExamStatus } from '../exam.ts';
import type { QualificationStatus } from './validity.ts';

/** In the order in which they are listed. */
export const STATUS_TEXT: Readonly<Record<QualificationStatus, Bilingual>> = {
  valid: { tr: 'Geçerli', en: 'Valid' },
  confirmationDue: { tr: 'Onay gerekli', en: 'Confirmation due' },
  renewalDue: { tr: 'Yenileme yaklaşıyor', en: 'Renewal due' },
  confirmationOverdue: { tr: 'Onay gecikmiş', en: 'Confirmation overdue' },
  expired: { tr: 'Süresi doldu', en: 'Expired' },
  suspended: { tr: 'Askıda', en: 'Suspended' },
  incomplete: { tr: 'Eksik bilgi', en: 'Incomplete' },
};

/** What the states of planned tests are called. */
export const EXAM_STATUS_TEXT: Readonly<Record<ExamStatus, Bilingual>> = {
  planned: { tr: 'Planlandı', en: 'Planned' },
  awaiting: { tr: 'Sonuç bekleniyor', en: 'Result pending' },
  passed: { tr: 'Geçti', en: 'Passed' },
  failed: { tr: 'Kaldı', en: 'Failed' },
  cancelled: { tr: 'İptal', en: 'Cancelled' },
};
