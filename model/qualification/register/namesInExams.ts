import { changed, edited } from '#model/change.ts';
import type { Rewrite } from '#model/writtenNames.ts';
import type { ExamPlanEntry } from '../exam.ts';
import type { WelderRecord } from '../welder.ts';

const isAhead = ({ status }: ExamPlanEntry) => status === 'planned' || status === 'awaiting';

/** Where exams that are still to be taken name their procedures. What a certificate says stays as it was issued. */
export function namesInExams(welder: WelderRecord, rewrite: Rewrite): WelderRecord {
  const exams = edited(welder.exams, (exam) =>
    exam.wps && isAhead(exam) ? changed(exam, { wps: rewrite(exam.wps, 'exam', exam.id, 'wps') }) : exam,
  );
  return changed(welder, { exams: exams as WelderRecord['exams'] });
}
