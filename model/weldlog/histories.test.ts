// Short histories of welds, at random. Whatever is done, what was found out about a weld stays what it is until that very
// result is corrected, nothing is found that nobody has entered, and a reject holds its weld.
import { expect, test } from 'vitest';
import { rng } from '#model/demo/weldlog/random.ts';
import { uid } from '#model/uid.ts';
import { COLUMN_BY_KEY } from './columns/columns.ts';
import { makeCtx } from './columns/weldColumn.ts';
import { editWelds } from './edits/projectEdits.ts';
import { duplicateWelds } from './edits/weldList.ts';
import { newProject, type WeldLogProject } from './record/project.ts';
import { type NdtMethod, type NdtResult, newWeld, type WeldRecord } from './record/weld.ts';
import { addWeldsToRequest } from './requests/addWelds.ts';
import { updateRequestItem } from './requests/answers.ts';
import { carryOver, carryOverSuggestions } from './requests/carryOver.ts';
import { followResults } from './requests/followResults.ts';
import { createRequest } from './requests/requestList.ts';
import { addRepair } from './status/weldResults.ts';
import { currentCycle, isCutOut, weldStatus } from './status/weldStatus.ts';

const HISTORIES = 1500;

type Pick = <One>(from: readonly One[]) => One;

/** What an edit makes of a project. Verdicts that it doesn't mean stay, and it finds out no more about a weld than it says. */
interface Edited {
  next: WeldLogProject;
  means?(result: NdtResult, weld: WeldRecord): boolean;
  finds?: number;
}

const METHODS: readonly NdtMethod[] = ['VT', 'RT', 'PT'];
const isNow = ({ cycle }: NdtResult, weld: WeldRecord) => cycle === currentCycle(weld);
const dayOf = ({ requests }: WeldLogProject) => `2026-03-${requests.length + 10}`;

function typed(project: WeldLogProject, welds: readonly WeldRecord[], key: string, text: string): WeldLogProject {
  const context = { ...makeCtx(project, 'tr'), today: dayOf(project) };
  const ids = welds.map(({ id }) => id);
  return editWelds(project, ids, (weld) => COLUMN_BY_KEY.get(key)?.set?.(weld, text, context) ?? weld);
}

/** An answer to any row. */
function answer(project: WeldLogProject, pick: Pick, patch: object, finds: number): Edited {
  const { id = '', items = [] } = pick(project.requests) ?? {};
  const row = pick(items)?.id ?? '';
  const next = updateRequestItem(project, id, row, patch, dayOf(project));
  return { next, means: ({ requestItemId }) => !('reportNo' in patch) && requestItemId === row, finds };
}

const EDITS: Readonly<Record<string, (project: WeldLogProject, weld: WeldRecord, pick: Pick) => Edited>> = {
  find(project, { id }, pick) {
    const [method, result] = [pick(METHODS), pick(['accept', 'reject', 'pending'] as const)];
    const next = editWelds(project, [id], (weld) => {
      const found = { id: uid('n'), method, result, cycle: currentCycle(weld) };
      return { ...weld, ndt: [...weld.ndt, found] };
    });
    return { next, finds: 1 };
  },
  correct(project, { id, ndt }, pick) {
    const [wrong, result, method] = [pick(ndt), pick(['accept', 'reject', 'pending'] as const), pick(METHODS)];
    const right = pick([{ result }, { result }, { method }]);
    const next = editWelds(project, [id], (weld) => ({
      ...weld,
      ndt: weld.ndt.map((one) => (one === wrong ? { ...one, ...right } : one)),
    }));
    return { next, means: (one) => one.id === wrong?.id };
  },
  'the column of a method'(project, weld, pick) {
    const [method, welds] = [pick(['RT', 'PT']), pick([[weld], project.welds])];
    const next = typed(project, welds, `${method}.result`, pick(['Kabul', 'Red', 'Bekliyor']));
    return { next, means: (one, of) => one.method === method && (isNow(one, of) || isCutOut(of)), finds: 1 };
  },
  'its report': (project, weld, pick) => ({ next: typed(project, [weld], `${pick(['RT', 'PT'])}.reportNo`, 'R-1') }),
  'the result of the basic log'(project, weld, pick) {
    const next = typed(project, pick([[weld], project.welds]), 'ndtResult', pick(['Kabul', 'Red', 'Bekliyor']));
    return { next, means: isNow, finds: 2 };
  },
  'Repair OK'(project, weld) {
    const isRejected = ['repairRequired', 'repairNdtPending'].includes(weldStatus(weld));
    return { next: isRejected ? typed(project, [weld], 'repair', 'Repair OK') : project, finds: 3 };
  },
  repair: (project, weld, pick) => ({
    next:
      weldStatus(weld) === 'repairRequired'
        ? editWelds(project, [weld.id], (one) =>
            addRepair(one, { date: dayOf(project), cutOut: pick([true, false, false]) }),
          )
        : project,
  }),
  'no repair after all': (project, weld) => ({
    next: typed(project, [weld], 'repair', 'Yok'),
    means: (_, { id }) => id === weld.id,
  }),
  request(project, { id }, pick) {
    const { project: next, request } = createRequest(project, dayOf(project));
    return {
      next: pick([
        addWeldsToRequest(next, request.id, [id]),
        carryOver(next, request.id, carryOverSuggestions(next, request.date)),
      ]),
    };
  },
  answer: (project, _, pick) => answer(project, pick, { done: 'yes', result: pick(['accept', 'reject']) }, 1),
  'not done': (project, _, pick) => answer(project, pick, { done: 'no' }, 0),
  'the report of an answer': (project, _, pick) => answer(project, pick, { reportNo: 'R-2' }, 0),
  copy: (project, { id }) => ({ next: duplicateWelds(project, [id]) }),
};

const isFound = ({ result }: NdtResult) => result !== 'pending';
const said = ({ id, method, cycle, result }: NdtResult) => [id, method, cycle, result].join(' ');

/** What is wrong with the project after an edit. `since` says when each verdict came in. */
function* faults(
  before: WeldLogProject,
  { next, means, finds = 0 }: Edited,
  since: ReadonlyMap<string, number>,
): Generator<string> {
  const old = new Map(before.welds.map((weld) => [weld.id, weld]));
  for (const weld of next.welds) {
    const was = old.get(weld.id) ?? newWeld();
    const [kept, results] = [was.ndt.filter((one) => isFound(one) && !means?.(one, was)), weld.ndt.filter(isFound)];
    for (const one of kept) if (!results.some((now) => said(now) === said(one))) yield `${said(one)} is lost`;
    const known = new Set(was.ndt.map(({ id }) => id));
    if (results.filter(({ id }) => !known.has(id)).length > finds) yield 'a result that nobody has found';

    const status = weldStatus(weld);
    if (status !== 'accepted' && status !== 'repairOk') continue;
    const sinceOf = ({ id }: NdtResult) => since.get(id) ?? 0;
    for (const one of weld.ndt) {
      const isAfter = (other: NdtResult) =>
        other.cycle > one.cycle || (other.cycle === one.cycle && sinceOf(other) >= sinceOf(one));
      const isAccepted = weld.ndt.some(
        (other) => other.method === one.method && other.result === 'accept' && isAfter(other),
      );
      if (!isAccepted) yield `${status}, though ${said(one)}`;
    }
  }
  const results = next.welds.flatMap(({ ndt }) => ndt);
  for (const row of next.requests.flatMap(({ items }) => items)) {
    const found = results.findLast(({ requestItemId }) => requestItemId === row.id);
    if (row.result !== (found && isFound(found) ? found.result : '')) yield `a row says ${row.result}`;
    if (found && row.method !== found.method) yield `a row says ${row.method}`;
  }
}

test('what was found out about a weld stays, whatever is done', () => {
  for (let seed = 1; seed <= HISTORIES; seed++) {
    const random = rng(seed);
    const pick: Pick = (from) => from[Math.floor(random() * from.length)] as (typeof from)[number];
    const ndtRequired = pick<NdtMethod[]>([[], ['RT'], ['RT', 'PT']]);
    let project = newProject('P', { welds: [newWeld({ id: 'w', weldNo: 'W', ndtRequired })] });
    const steps: string[] = [];
    const states: [WeldLogProject, string][] = [];
    const since = new Map<string, number>();
    while (steps.length < 9) {
      states.push([project, JSON.stringify(project)]);
      const [name, edit] = pick(Object.entries(EDITS));
      const edited = edit(project, pick(project.welds), pick);
      const next = followResults(edited.next, project);
      steps.push(name);
      for (const { id } of next.welds.flatMap(({ ndt }) => ndt.filter(isFound)))
        if (!since.has(id)) since.set(id, steps.length);
      expect([seed, steps, ...faults(project, { ...edited, next }, since)]).toEqual([seed, steps]);
      project = next;
    }
    for (const [state, text] of states) expect(JSON.stringify(state)).toBe(text); // undo finds what was there
  }
});
