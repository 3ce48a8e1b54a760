// Welds and their requests, for tests.
import { makeRebaser } from '#model/sync/rebase.ts';
import { editWelds } from '../edits/projectEdits.ts';
import type { NdtRequestItem } from '../record/ndtRequest.ts';
import { newProject, type WeldLogProject } from '../record/project.ts';
import { type NdtMethod, newWeld } from '../record/weld.ts';
import { setResult } from '../status/weldResults.ts';
import { weldStatus } from '../status/weldStatus.ts';
import { addWeldsToRequest } from './addWelds.ts';
import { updateRequestItem } from './answers.ts';
import { carryOver, carryOverSuggestions } from './carryOver.ts';
import { followResults } from './followResults.ts';
import { createRequest } from './requestList.ts';

export const MONDAY = '2026-03-02';
export const TUESDAY = '2026-03-03';
export const FRIDAY = '2026-03-06';

/** Welds that need RT; their VT is accepted. */
export const site = (...ids: string[]) =>
  newProject('P', {
    welds: ids.map((id) => setResult(newWeld({ id, weldNo: id, ndtRequired: ['RT'] }), 'VT', 'accept')),
  });

/** Requests the welds for that day; the request's id is the day. */
export function ask(project: WeldLogProject, day: string, weldIds: string[], method?: NdtMethod): WeldLogProject {
  const known = project.requests.some(({ id }) => id === day);
  const next = known ? project : createRequest(project, day, { id: day, company: 'X-Ray' }).project;
  return addWeldsToRequest(next, day, weldIds, { method });
}
export const rowsOf = (project: WeldLogProject, day: string) =>
  project.requests.find(({ id }) => id === day)?.items ?? [];
export const idOf = (project: WeldLogProject, day: string, row = 0) => rowsOf(project, day)[row]?.id ?? '';
export const answer = (project: WeldLogProject, day: string, patch: Partial<NdtRequestItem>, row = 0, today = day) =>
  updateRequestItem(project, day, idOf(project, day, row), patch, today);
export const yes = (result: 'accept' | 'reject', more = {}) => ({ done: 'yes' as const, result, ...more });

const SIGN = { accept: '+', reject: '-', pending: '?' };
/** "repairRequired RT0-" */
export const shown = ({ welds }: WeldLogProject, at = 0) => {
  const weld = welds[at] ?? newWeld();
  const results = weld.ndt.filter(({ method }) => method !== 'VT');
  return [weldStatus(weld), ...results.map((one) => one.method + one.cycle + SIGN[one.result])].join(' ');
};
export const corrected = (project: WeldLogProject, result: 'accept' | 'reject', more = {}) =>
  followResults(
    editWelds(project, ['w'], (weld) => setResult(weld, 'RT', result, undefined, more)),
    project,
  );
/** Rejected on Monday, and asked for again on Tuesday. */
export const repaired = () => ask(answer(ask(site('w'), MONDAY, ['w']), MONDAY, yes('reject')), TUESDAY, ['w']);

/** What two people have made of a project at the same moment. What they contradict each other about stays as the first says. */
export function together(project: WeldLogProject, first: WeldLogProject, second: WeldLogProject): WeldLogProject {
  const file = (one: WeldLogProject) => ({ activeId: one.id, projects: [one] });
  return makeRebaser('weldlog', file(project), file(first))?.(file(second)).projects[0] ?? second;
}

/** What is still open goes to a request of that day. */
export const carriedTo = (project: WeldLogProject, day: string, id = day) =>
  carryOver(project, id, carryOverSuggestions(project, day));
export const carried = (project: WeldLogProject, day: string, id = day) =>
  carriedTo(createRequest(project, day, { id }).project, day, id);
