// The days on which the example orders examinations, with what the NDT company has answered.
import type { NdtRequestItem } from '#model/weldlog/record/ndtRequest.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtMethod } from '#model/weldlog/record/weld.ts';
import { addWeldsToRequest } from '#model/weldlog/requests/addWelds.ts';
import { updateRequestItem } from '#model/weldlog/requests/answers.ts';
import { createRequest } from '#model/weldlog/requests/requestList.ts';
import { demoId, stampOf } from '../calendar.ts';
import { DEMO_NDT_COMPANY, DEMO_PERSON } from '../firm.ts';

/** The day so many days after the one on which the example is built. */
export type DayAt = (days: number) => string;

/**
 * Names its weld by number, not by id. The function from `examinationDays` looks the id up in the
 * project it is given, so the weld must already be in that project.
 */
export interface Examination {
  weldNo: string;
  method: NdtMethod;
  note?: string;
  /** Absent: the NDT company has not answered yet. */
  answer?: Partial<NdtRequestItem>;
}

export const ordered = (weldNo: string, method: NdtMethod, note = ''): Examination => ({ weldNo, method, note });

export const accepted = (weldNo: string, method: NdtMethod, note = ''): Examination => ({
  ...ordered(weldNo, method, note),
  answer: { done: 'yes', result: 'accept' },
});

export const rejected = (
  weldNo: string,
  method: NdtMethod,
  found: Required<Pick<NdtRequestItem, 'defects' | 'location' | 'resultNote'>>,
): Examination => ({ weldNo, method, answer: { done: 'yes', result: 'reject', ...found } });

export const notDone = (
  weldNo: string,
  method: NdtMethod,
  why: Required<Pick<NdtRequestItem, 'reason' | 'reasonNote'>>,
): Examination => ({ weldNo, method, answer: { done: 'no', ...why } });

/** Adds the request of a day and its answers to a project. The numbers of the reports run on through all projects. */
export function examinationDays(day: DayAt) {
  // Kept outside the returned function, so the count survives from one call to the next and across
  // methods and projects.
  let reports = 100;
  return (
    project: WeldLogProject,
    { on, resultsOn = 0 }: { on: number; resultsOn?: number },
    examinations: readonly Examination[],
  ): WeldLogProject => {
    const date = day(on);
    // The position of the request is part of the id, so two requests of one project on the same
    // day still get different ids.
    const id = demoId('q', `${project.id}-${date}-${project.requests.length + 1}`);
    const weldIds = new Map(project.welds.map((weld) => [weld.weldNo, weld.id]));
    const rowOf = (rows: readonly NdtRequestItem[], { weldNo, method }: Examination) =>
      rows.findLast((row) => row.weldId === weldIds.get(weldNo) && row.method === method);

    // Read from the project before the new request exists, so a row can only be carried over from
    // an earlier request. Example: W-040 RT is answered 'no' in one piping request, and its row in
    // the next request gets that row's id as `carriedFrom`.
    const notDoneRows = project.requests.flatMap(({ items }) => items.filter(({ done }) => done === 'no'));
    const head = { id, requester: DEMO_PERSON, company: DEMO_NDT_COMPANY, createdAt: stampOf(date, 16) };
    let next = createRequest(project, date, head).project;
    for (const one of examinations) {
      const { method, note = '' } = one;
      const carriedFrom = rowOf(notDoneRows, one)?.id ?? '';
      next = addWeldsToRequest(next, id, [weldIds.get(one.weldNo) ?? ''], { method, note, carriedFrom });
    }
    // Answers come in a second pass, once the request holds its rows. They are looked up in the
    // newest `next` on each turn, since every update returns a new project. An examination without
    // an answer is skipped and its row stays open.
    for (const one of examinations) {
      const row = rowOf(next.requests.at(-1)?.items ?? [], one);
      if (!row || !one.answer) continue;
      // Only an examination that was done uses up a number; for the others this is false, and
      // spreading false adds nothing. The first two of the piping become RT-ÖN-101 and RT-ÖN-102,
      // and the third PT-ÖN-103.
      const reportNo = one.answer.done === 'yes' && { reportNo: `${one.method}-ÖN-${++reports}` };
      next = updateRequestItem(next, id, row.id, { ...one.answer, ...reportNo }, day(resultsOn));
    }
    return next;
  };
}
export type Examine = ReturnType<typeof examinationDays>;
