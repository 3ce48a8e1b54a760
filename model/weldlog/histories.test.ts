// Short histories of welds, at random. Whatever is done, what was found out about a weld stays what it is until that very
// result is corrected, nothing is found that nobody has entered, and a reject holds its weld until it is repaired.
import { expect, test } from 'vitest';
import { changed, changedIn } from '#model/change.ts';
import { rng } from '#model/demo/weldlog/random.ts';
import { suggestMapping } from '#model/import/mapping.ts';
import { applyPlan } from '#model/import/plan.ts';
import { planImport } from '#model/import/planImport.ts';
import { detectSettings, extractTable } from '#model/import/table.ts';
import { pastedList } from '#model/import/weldlog/pastedList.ts';
import { weldLogAdapter } from '#model/import/weldlog/weldLogAdapter.ts';
import { uid } from '#model/uid.ts';
import { parseVerdict } from './columns/cellParsers.ts';
import { COLUMN_BY_KEY } from './columns/columns.ts';
import { makeCtx } from './columns/weldColumn.ts';
import { editMany } from './edits/editMany.ts';
import { pasteCells } from './edits/pasteCells.ts';
import { editWelds } from './edits/projectEdits.ts';
import { duplicateWelds, removeWelds, replaceWeld } from './edits/weldList.ts';
import type { NdtRequestItem } from './record/ndtRequest.ts';
import { newProject, normalizeProject, type WeldLogProject } from './record/project.ts';
import { type NdtMethod, type NdtResult, newWeld, type RepairRecord, type WeldRecord } from './record/weld.ts';
import { addWeldsToRequest } from './requests/addWelds.ts';
import { askedAnew, isRowInDoubt, updateRequestItem, updateRequestItems } from './requests/answers.ts';
import { carryOver, carryOverSuggestions } from './requests/carryOver.ts';
import { changeRequest, followResults, withRowsCorrected } from './requests/followResults.ts';
import { pasteAnswers } from './requests/pasteAnswers.ts';
import { removeLastRepair, removeRequest, removeRequestItem } from './requests/removal.ts';
import { createRequest } from './requests/requestList.ts';
import { answeredRows, filmShown, firstRow, openRowsOf } from './status/openRows.ts';
import { requestRowsOf } from './status/projectIndex.ts';
import { weldStatusIn } from './status/tankGates.ts';
import { addRepair, editRepair, editResult } from './status/weldResults.ts';
import {
  currentCycle,
  cycleOn,
  isAfterRepair,
  isCutOut,
  openRejects,
  repairedRejects,
  weldStatus,
} from './status/weldStatus.ts';

const HISTORIES = 1500;

type Pick = <One>(from: readonly One[]) => One;

/** What an edit makes of a project. Verdicts that it doesn't mean stay, and it finds out no more about a weld than it says. */
interface Edited {
  next: WeldLogProject;
  means?(result: NdtResult, weld: WeldRecord): boolean;
  finds?: number;
  /** The text of a cell: it names no film of before a repair anew. */
  isTyped?: boolean;
}

/** Before any repair. */
const EARLY = '2026-01-05';
const METHODS: readonly NdtMethod[] = ['VT', 'RT', 'PT'];
const VERDICTS = ['accept', 'reject', 'pending'] as const;
const PLACES = ['0-100', '300-400'];
const WORDS = ['Kabul', 'Red', 'Bekliyor'];
const isNow = ({ cycle }: NdtResult, weld: WeldRecord) => cycle === currentCycle(weld);
const dayOf = ({ requests }: WeldLogProject) => `2026-03-${requests.length + 10}`;
const contextOf = (project: WeldLogProject) => makeCtx(project, 'tr');
const isFound = ({ result }: NdtResult) => result !== 'pending';

function typed(project: WeldLogProject, weld: WeldRecord, key: string, text: string): WeldLogProject {
  const context = { ...contextOf(project), today: dayOf(project) };
  return editWelds(project, [weld.id], (one) => COLUMN_BY_KEY.get(key)?.set?.(one, text, context) ?? one);
}

function toMany(project: WeldLogProject, key: string, text: string): WeldLogProject {
  const column = COLUMN_BY_KEY.get(key);
  const edit = column && editMany(column, text, contextOf(project));
  return edit ? { ...project, welds: project.welds.map(edit) } : project;
}

function pasted(project: WeldLogProject, columns: string[], lineOf: (weld: WeldRecord) => string[]): WeldLogProject {
  const ids = project.welds.map(({ id }) => id);
  const block = { lines: project.welds.map(lineOf), ids, columns, areWelders: () => true };
  return pasteCells(project, block, contextOf(project)).project;
}

/** A list that is pasted at the first weld, and imported as that opens unless it falls on its rows. */
function imported(project: WeldLogProject, columns: string[], lines: string[][]): WeldLogProject {
  const context = { ...contextOf(project), knownWelders: new Set<string>() };
  const block = { lines, ids: project.welds.map(({ id }) => id), columns };
  const list = pastedList(project, block, context);
  if (!list) return pasteCells(project, { ...block, areWelders: () => true }, context).project;
  const table = extractTable(list, detectSettings(list, weldLogAdapter.fields));
  const mapping = suggestMapping(table, weldLogAdapter);
  const input = { adapter: weldLogAdapter, records: project.welds, table, mapping, keyId: 'weldNo', context };
  const work = planImport(input);
  let step = work.next();
  while (!step.done) step = work.next();
  return { ...project, welds: applyPlan(project.welds, step.value) ?? [] };
}

const shownIn = (project: WeldLogProject, columns: readonly string[]) => (weld: WeldRecord) =>
  columns.map((key) => `${COLUMN_BY_KEY.get(key)?.get(weld, contextOf(project)) ?? ''}`);

const inDrawer = (
  project: WeldLogProject,
  { id }: WeldRecord,
  edit: (ndt: readonly NdtResult[]) => readonly NdtResult[],
) => editWelds(project, [id], (weld) => changed(weld, { ndt: edit(weld.ndt) }));

const [BY_NUMBER] = weldLogAdapter.keys;

/** An answer to any row, maybe about the weld as it was repaired since. */
function answer(project: WeldLogProject, pick: Pick, entry: Partial<NdtRequestItem>, finds: number): Edited {
  const { id = '', items = [] } = pick(project.requests) ?? {};
  const item = pick(items);
  // Where a row says that nothing was done, that is corrected first.
  const patch = item?.done === 'no' && entry.done ? { done: entry.done } : entry;
  const film = item && filmShown(project, item)?.id;
  const isInDoubt = item && isRowInDoubt(project, item, patch);
  const isAnew = isInDoubt && pick([true, false]);
  const isFirst = !film && item?.result === '';
  /** Another film may be one of before the repair, too. */
  const isBefore = isInDoubt && (isFirst ? !isAnew : isAnew && pick([true, false]));
  const cycle = isBefore ? item.cycle : undefined;
  const asked = isAnew ? askedAnew(project, item, cycle) : project;
  const told = { ...patch, ...(isBefore && { cycle }) };
  const next = updateRequestItem(asked, id, item?.id ?? '', told, dayOf(project));
  const isCorrected = isInDoubt || !patch.result; // another verdict over a film that was entered elsewhere is asked about
  const isOfRow = ({ id: own, requestItemId }: NdtResult) =>
    (isCorrected && own === film) || (!!item && requestItemId === item.id);
  // The number of its report may tell that the log has the row's film already.
  const isKnown = ({ reportNo, result }: NdtResult, { ndt }: WeldRecord) =>
    !reportNo && ndt.some((one) => !one.requestItemId && one.result === result && one.reportNo === patch.reportNo);
  const means = (one: NdtResult, weld: WeldRecord) =>
    !isAnew && isOfRow(one) && (!('reportNo' in patch) || isKnown(one, weld));
  return { next, means, finds };
}

/** What was found, with its report. */
const reportsIn = ({ welds }: WeldLogProject) =>
  welds.flatMap(({ ndt }) =>
    ndt.flatMap((one) => (isFound(one) && one.reportNo ? `${said(one)} ${one.reportNo}` : [])),
  );

/** A report may tell of several films of a weld, and of one after its repair, too. */
const knownReport = ({ welds }: WeldLogProject, pick: Pick) =>
  pick(
    welds.flatMap(({ ndt }) => ndt.flatMap(({ reportNo }) => (reportNo?.startsWith('Z') ? [] : (reportNo ?? [])))),
  ) ?? 'R-2';

const COLUMNS = ['RT.result', 'RT.reportNo', 'RT.date', 'RT.defects'];

/** What a sheet of the log says of a weld, as the import reads it. */
function rowOf(project: WeldLogProject, weld: WeldRecord, columns: readonly string[]): Record<string, string> {
  const texts = shownIn(project, columns)(weld);
  const cells = columns.map((key, at) => [key, VERDICT.test(key) ? parseVerdict(texts[at] ?? '') : texts[at]]);
  return Object.fromEntries(cells.filter(([, text]) => text));
}
const VERDICT = /^vt$|result$/i;

type Edit = (project: WeldLogProject, weld: WeldRecord, pick: Pick, earlier: readonly WeldLogProject[]) => Edited;

const EDITS: Readonly<Record<string, Edit>> = {
  find(project, weld, pick) {
    const location = pick(PLACES);
    const more = pick([{}, { date: dayOf(project) }, { date: dayOf(project), reportNo: uid('F') }, { location }]);
    const found = {
      id: uid('n'),
      method: pick(METHODS),
      result: pick(VERDICTS),
      cycle: cycleOn(weld, more.date),
      ...more,
    };
    return { next: inDrawer(project, weld, (ndt) => [...ndt, found]), finds: 1 };
  },
  correct(project, weld, pick) {
    const wrong = pick(weld.ndt);
    const right = pick([{ result: pick(VERDICTS) }, { result: pick(VERDICTS) }, { method: pick(METHODS) }]);
    const next = inDrawer(project, weld, (ndt) => changedIn(ndt, wrong?.id ?? '', right));
    return { next, means: (one) => one.id === wrong?.id };
  },
  'correct a detail'(project, weld, pick) {
    const detail = pick([{ reportNo: 'R-3' }, { date: EARLY }, { defects: '401' }]);
    const id = pick(weld.ndt)?.id ?? '';
    const means = (one: NdtResult) => one.id === id && !one.date && 'date' in detail;
    return { next: editWelds(project, [weld.id], (one) => editResult(one, id, detail)), means };
  },
  'delete a result'(project, weld, pick) {
    const wrong = pick(weld.ndt);
    return {
      next: inDrawer(project, weld, (ndt) => ndt.filter((one) => one !== wrong)),
      means: (one) => one === wrong,
    };
  },
  'the column of a method'(project, weld, pick) {
    const method = pick(['RT', 'PT']);
    const next = typed(project, weld, `${method}.result`, pick(WORDS));
    return { next, means: (one, of) => one.method === method && (isNow(one, of) || isCutOut(of)), finds: 1 };
  },
  'its report': (project, weld, pick) => ({
    next: typed(project, weld, `${pick(['RT', 'PT'])}.reportNo`, pick(['R-1', 'R-4'])),
    isTyped: true,
  }),
  'its day'(project, weld, pick) {
    const context = { ...contextOf(project), corrects: pick([true, false]) };
    const day = pick([EARLY, '2026-03-20']);
    const edit = (one: WeldRecord) => COLUMN_BY_KEY.get(`${pick(['RT', 'PT'])}.date`)?.set?.(one, day, context) ?? one;
    return { next: editWelds(project, [weld.id], edit), means: (one) => one.id !== '' && !one.date };
  },
  'a film is typed into empty cells'(project, weld, pick) {
    const texts = [pick(['Kabul', 'Red']), uid('F'), pick([EARLY, '2026-03-20'])];
    if (shownIn(project, COLUMNS)(weld).some(Boolean)) return { next: project };
    const next = texts.reduce((now, text, at) => typed(now, weld, COLUMNS[at] ?? '', text), project);
    const [own] = next.welds.filter(({ id }) => id === weld.id);
    expect(own?.ndt.slice(weld.ndt.length)).toEqual([expect.objectContaining({ reportNo: texts[1], date: texts[2] })]);
    return { next, finds: 1 };
  },
  'the result of the basic log'(project, weld, pick) {
    const means = (one: NdtResult, of: WeldRecord) => isNow(one, of) || openRejects(of).includes(one);
    return { next: typed(project, weld, 'ndtResult', pick(WORDS)), means, finds: 2 };
  },
  'many welds at once'(project, _, pick) {
    const key = pick(['ndtResult', 'RT.result', 'vt']);
    const means = (one: NdtResult, of: WeldRecord) =>
      (isNow(one, of) || openRejects(of).includes(one)) && !isCutOut(of);
    return { next: toMany(project, key, pick(WORDS)), means, finds: 2 };
  },
  'repairs of many welds': (project, _, pick) => ({
    next: toMany(project, 'repair', pick(['Tamir yapıldı', 'Repair OK'])),
    finds: 4,
  }),
  'what is asked for': (project, weld, pick) => ({
    next: typed(project, weld, 'ndtRequired', pick(['RT', 'PT', 'RT+PT'])),
  }),
  number: (project, weld, pick) => ({ next: typed(project, weld, 'weldNo', pick(['W-7', 'W-8'])) }),
  'columns copied and pasted back'(project, _, pick) {
    const columns = pick([
      COLUMNS,
      COLUMNS.slice(0, 2),
      COLUMNS.slice(0, 1),
      ['ndtResult'],
      ['vt', 'ndtRequired', 'ndtPercent', 'ndtResult'],
    ]);
    return { next: pasted(project, columns, shownIn(project, columns)) };
  },
  'new films are pasted'(project, _, pick) {
    const line = [pick(['Kabul', 'Red']), uid('F'), pick(['20.3.2026', EARLY])];
    const means = ({ method, reportNo, date }: NdtResult) => method === 'RT' && !(reportNo || date);
    return { next: pasted(project, COLUMNS, () => line), means, finds: 1 };
  },
  'a known film is pasted with another day'(project, _, pick) {
    const next = pasted(project, COLUMNS, (weld) => {
      const film = pick(
        weld.ndt.filter((one) => one.method === 'RT' && isFound(one) && /^[^Z]/.test(one.reportNo ?? '')),
      );
      return film ? [film.result === 'accept' ? 'ok' : 'Ret', ` ${film.reportNo} `, pick([EARLY, '20.3.2026'])] : [];
    });
    // Later than its repair, a film may be the one that is told.
    return { next, means: ({ date, cycle }, weld) => !date || isAfterRepair(weld, cycle, date), finds: 1 };
  },
  'a list that names its welds'(project, _, pick) {
    const columns = pick([['vt'], ['ndtResult'], COLUMNS.slice(0, 1), COLUMNS.slice(0, 3)]);
    const lines = project.welds.map(({ weldNo }) => [weldNo, pick(['Kabul', 'Red']), uid('F'), '20.3.2026']);
    const cells = lines.map((line) => line.slice(0, 1 + columns.length));
    // A bare "Red" is believed, and the preview shows it.
    const means = ({ result }: NdtResult) => columns.length === 1 && result === 'accept';
    return { next: imported(project, ['weldNo', ...columns], cells), means, finds: Math.max(lines.length, 2) };
  },
  /** With an older one comes back what was deleted or corrected since, but no reject goes. */
  'a list of the log is imported'(project, _, pick, earlier) {
    const from = pick([project, pick(earlier)]);
    const columns = pick([COLUMNS, ['vt', 'ndtResult'], ['vt', 'ndtResult', ...COLUMNS]]);
    const welds = project.welds.map((weld) => {
      const known = from.welds.find(({ id }) => id === weld.id);
      const values = known ? rowOf(from, known, columns) : {};
      return weldLogAdapter.update(weld, values, { ...contextOf(project), knownWelders: new Set() }, BY_NUMBER);
    });
    const isOld = from !== project;
    return { next: { ...project, welds }, means: ({ result }) => isOld && result === 'accept', finds: isOld ? 4 : 0 };
  },
  'Repair OK'(project, weld) {
    const isRejected = ['repairRequired', 'repairNdtPending'].includes(weldStatus(weld));
    return { next: isRejected ? typed(project, weld, 'repair', 'Repair OK') : project, finds: 3 };
  },
  repair: (project, weld, pick) => ({
    next:
      weldStatus(weld) === 'repairRequired'
        ? editWelds(project, [weld.id], (one) =>
            addRepair(one, { date: dayOf(project), cutOut: pick([true, false, false]) }),
          )
        : project,
  }),
  'the place of a repair': (project, weld, pick) => ({
    next: editWelds(project, [weld.id], (one) =>
      editRepair(one, pick(one.repairs)?.id ?? '', { location: pick(PLACES) }),
    ),
  }),
  'the day of a repair': (project, weld, pick) => ({
    next: editWelds(project, [weld.id], (one) =>
      editRepair(one, pick(one.repairs)?.id ?? '', { date: pick(['2026-03-09', dayOf(project)]) }),
    ),
    means: ({ date }) => Boolean(date),
  }),
  /** An undo that doesn't know of what another computer has found since. */
  'a repair is gone, and its films are not': (project, { id }) => ({
    next: editWelds(project, [id], (weld) => changed(weld, { repairs: weld.repairs.slice(0, -1) })),
  }),
  'no repair after all': (project, weld) => ({
    next: typed(project, weld, 'repair', 'Yok'),
    means: (_, { id }) => id === weld.id,
  }),
  'the last repair is deleted': (project, { id, repairs }) => ({
    next: removeLastRepair(project, id),
    means: ({ cycle }, weld) => weld.id === id && cycle === repairs.length,
  }),
  request(project, { id }, pick) {
    const { project: next, request } = createRequest(project, dayOf(project));
    return {
      next: pick([
        addWeldsToRequest(next, request.id, [id]),
        addWeldsToRequest(next, request.id, [id], { method: pick(METHODS) }),
        carryOver(next, request.id, carryOverSuggestions(next, request.date)),
      ]),
    };
  },
  'another method of a row, and the first one after all'(project, _, pick) {
    const request = pick(project.requests);
    const row = pick((request ? answeredRows(project, request) : []).filter(({ done }) => done === ''));
    if (!request || !row) return { next: project };
    const right = updateRequestItem(project, request.id, row.id, { method: pick(METHODS) });
    return { next: addWeldsToRequest(right, request.id, [row.weldId], { method: row.method }) };
  },
  answer: (project, _, pick) => answer(project, pick, { done: 'yes', result: pick(['accept', 'reject']) }, 1),
  'a list for a request'(project, _, pick) {
    const { id = '', items = [] } = pick(project.requests) ?? {};
    const ids = items.map((item) => item.id);
    const lines = [...items, ...items].map(({ weldId, method }) => {
      const { weldNo = '' } = project.welds.find((weld) => weld.id === weldId) ?? {};
      return [weldNo, pick([method, '']), pick(['Evet', 'Hayır', '']), pick(['Kabul', 'Red']), pick([uid('F'), ''])];
    });
    const block = { lines, ids, columns: ['weld', 'method', 'done', 'result', 'reportNo'] };
    const { project: next } = pasteAnswers(project, id, block, dayOf(project));
    expect(reportsIn(next)).toEqual(expect.arrayContaining(reportsIn(project)));
    // Said to be done after all, a row shows a film that was taken since: a bare verdict is corrected there.
    const done = updateRequestItems(project, id, new Map(ids.map((row) => [row, { done: 'yes' }])));
    const rows = done.requests.flatMap((request) => (request.id === id ? request.items : []));
    const answers = new Set(rows.map((item) => filmShown(done, item)?.id));
    const means = ({ id: film, requestItemId = '' }: NdtResult) => ids.includes(requestItemId) || answers.has(film);
    return { next, means, finds: items.length };
  },
  'another answer of a row'(project, _, pick) {
    const request = pick(project.requests);
    const row = pick((request ? answeredRows(project, request) : []).filter(({ done }) => done === 'yes'));
    const asked = request?.items.find(({ id }) => id === row?.id);
    const film = asked && filmShown(project, asked)?.id;
    const result = pick(['accept', 'reject'] as const);
    const next = updateRequestItem(project, request?.id ?? '', row?.id ?? '', { result }, dayOf(project));
    return { next, means: ({ id, requestItemId }) => id === film || (!!row && requestItemId === row.id), finds: 1 };
  },
  'not done': (project, _, pick) => answer(project, pick, { done: 'no' }, 0),
  'an answer is taken back': (project, _, pick) => answer(project, pick, pick([{ done: '' }, { result: '' }]), 0),
  'the report of an answer': (project, _, pick) => answer(project, pick, { reportNo: knownReport(project, pick) }, 0),
  'a film asked for anew has a known report'(project, weld, pick) {
    const { project: next, request } = createRequest(project, dayOf(project));
    const asked = addWeldsToRequest(next, request.id, [weld.id], { method: 'RT' });
    const row = asked.requests.find(({ id }) => id === request.id)?.items[0]?.id ?? '';
    const [result, reportNo] = [pick(['accept', 'reject'] as const), knownReport(project, pick)];
    const cells: Partial<NdtRequestItem>[] = pick([true, false])
      ? [{ result }, { reportNo }]
      : [{ reportNo }, { result }];
    const answered = [{ done: 'yes' } as const, ...cells].reduce(
      (now, cell) => updateRequestItem(now, request.id, row, cell, dayOf(asked)),
      asked,
    );
    const known = weld.ndt.filter((one) => isFound(one) && one.cycle <= currentCycle(weld));
    if (row) expect(answered.welds.find(({ id }) => id === weld.id)?.ndt).toEqual(expect.arrayContaining(known));
    return { next: answered, finds: 1 };
  },
  'a report without its verdict'(project, { id }, pick) {
    const { project: next, request } = createRequest(project, dayOf(project));
    const asked = pick([project, addWeldsToRequest(next, request.id, [id], { method: 'RT' })]);
    return answer(asked, pick, { done: 'yes', reportNo: uid('Z') }, 0);
  },
  'another day of a request': (project, _, pick) => ({
    next: changeRequest(project, pick(project.requests)?.id ?? '', (request) => ({ ...request, date: '2026-03-02' })),
  }),
  'a row is deleted'(project, _, pick) {
    const { id = '', items = [] } = pick(project.requests) ?? {};
    const row = pick(items)?.id ?? '';
    return { next: removeRequestItem(project, id, row), means: ({ requestItemId }) => requestItemId === row };
  },
  'a request is deleted'(project, _, pick) {
    const { id = '', items = [] } = pick(project.requests) ?? {};
    const rows = items.map((item) => item.id);
    return { next: removeRequest(project, id), means: ({ requestItemId = '' }) => rows.includes(requestItemId) };
  },
  copy: (project, { id }) => ({ next: duplicateWelds(project, [id]) }),
  'made anew': (project, weld) => ({ next: isCutOut(weld) ? replaceWeld(project, weld.id, '').project : project }),
  'deleted weld': (project, { id }) => ({ next: project.welds.length > 1 ? removeWelds(project, [id]) : project }),
  'opened again': (project) => ({ next: withRowsCorrected(normalizeProject(JSON.parse(JSON.stringify(project)))) }),
};

const said = ({ id, method, cycle, result }: NdtResult) => [id, method, cycle, result].join(' ');

/** What is wrong with the project after an edit. `since` says when each reject, repair and verdict came in. */
function* faults(
  before: WeldLogProject,
  { next, means, finds = 0, isTyped = false }: Edited,
  since: ReadonlyMap<string, number>,
): Generator<string> {
  const old = new Map(before.welds.map((weld) => [weld.id, weld]));
  for (const weld of next.welds) {
    const was = old.get(weld.id) ?? newWeld();
    const cycle = currentCycle(was);
    const stray = was.ndt.filter((one) => one.cycle > cycle); // their repair is gone
    const isKept = (one: NdtResult) => isFound(one) && !stray.includes(one) && !means?.(one, was);
    const [kept, results] = [was.ndt.filter(isKept), weld.ndt.filter(isFound)];
    const isEarlier = ({ id, cycle: now, date }: NdtResult) =>
      now > cycle && !isAfterRepair(weld, cycle, date) && stray.some((one) => one.id === id);
    if (currentCycle(weld) > cycle && weld.ndt.some(isEarlier))
      yield 'a film of a repair that is gone examines the next';
    // An older list may bring back the film as one of the method that it had.
    const numbers = weld.ndt.flatMap(({ method, reportNo = '' }) =>
      reportNo.startsWith('Z') ? `${method} ${reportNo}` : [],
    );
    if (new Set(numbers).size < numbers.length) yield 'two films have the number of one row';
    for (const one of kept) if (!results.some((now) => said(now) === said(one))) yield `${said(one)} is lost`;
    const isNamed = ({ cycle, reportNo }: NdtResult) =>
      isTyped && reportNo && cycle < currentCycle(was) && !isCutOut(was);
    for (const one of kept.filter(isNamed))
      if (!results.some(({ id, reportNo }) => id === one.id && reportNo === one.reportNo))
        yield `${said(one)} has another number`;
    const days = new Map(was.ndt.map(({ id, date }) => [id, date]));
    const isMoved = ({ id, cycle: of, date }: NdtResult) =>
      days.has(id) && days.get(id) !== date && isAfterRepair(was, of, date);
    if (
      was.repairs === weld.repairs &&
      !isCutOut(weld) &&
      kept.some(({ id }) => results.some((one) => one.id === id && isMoved(one)))
    )
      yield 'a film has the day of another one, after its repair';
    const known = new Set(was.ndt.map(({ id }) => id));
    if (results.filter(({ id }) => !known.has(id)).length > finds) yield 'a result that nobody has found';
    const dated = new Set(was.ndt.map(({ id, date }) => date && id));
    const isEarly = ({ id, date, cycle }: NdtResult) => date && !dated.has(id) && cycle > cycleOn(weld, date);
    const repaired = repairedRejects(weld); // they stay where they are, and the screen asks
    if (was.repairs.length === weld.repairs.length && results.some((one) => !repaired.has(one) && isEarly(one)))
      yield 'a film of before a repair examines it';

    const status = weldStatusIn(next, weld);
    if (status !== 'accepted' && status !== 'repairOk') continue;
    if (openRowsOf(next, weld).length > 0) yield `${status}, though a request asks for it`;
    const sinceOf = ({ id }: { id: string }) => since.get(id) ?? 0;
    const isBare = ({ date, reportNo, requestItemId, defects }: NdtResult) =>
      !(date || reportNo || requestItemId || defects);
    for (const one of weld.ndt) {
      // It may have been deleted after its repair, and entered again.
      const isAgain = (reject: string) =>
        reject.startsWith(one.method) && !weld.ndt.some(({ id }) => reject.endsWith(id));
      const isFor = (repair: RepairRecord) => sinceOf(repair) >= sinceOf(one) || repair.location === one.location;
      const isRepaired = weld.repairs.some(
        (repair, at) =>
          at >= one.cycle &&
          repair.rejects?.some((reject) => isAgain(reject) || (reject.endsWith(one.id) && isFor(repair))),
      );
      const isAfter = (other: NdtResult) =>
        other.cycle > one.cycle
          ? one.result !== 'reject' || isRepaired
          : isBare(one) || other.reportNo === one.reportNo;
      const isAccepted = weld.ndt.some(
        (other) => other.method === one.method && other.result === 'accept' && (other === one || isAfter(other)),
      );
      if (!isAccepted) yield `${status}, though ${said(one)}`;
    }
  }
  const results = next.welds.flatMap(({ ndt }) => ndt);
  const ids = [...results, ...next.requests.flatMap(({ items }) => items)].map(({ id }) => id);
  if (new Set(ids).size < ids.length) yield 'two rows or films have one id';
  const answers = results.flatMap(({ requestItemId }) => requestItemId || []);
  if (new Set(answers).size < answers.length) yield 'two films answer one row';
  for (const weld of next.welds) {
    const rows = requestRowsOf(next, weld.id);
    const films = (of: WeldRecord) => {
      const answers = rows.filter(({ item }) => of.ndt.some((one) => one.requestItemId === item.id && isFound(one)));
      return answers.length - new Set(answers.map(({ item }) => `${firstRow(rows, item).id} ${item.cycle}`)).size;
    };
    if (films(weld) > films(old.get(weld.id) ?? newWeld())) yield 'a film that was carried over counts twice';
  }
  const shown = before.requests.flatMap((request) => answeredRows(before, request));
  for (const request of next.requests)
    for (const [at, { id, result, reportNo }] of answeredRows(next, request).entries()) {
      const item = request.items[at];
      const film = (item && filmShown(next, item)) ?? results.findLast(({ requestItemId }) => requestItemId === id);
      const isOwn = !film?.reportNo && reportNo === item?.reportNo && !item?.left?.includes('reportNo');
      if (result !== '' && reportNo !== film?.reportNo && !isOwn) yield `a row shows the report ${reportNo}`;
      const was = shown.find((row) => row.id === id);
      const isLeft = item?.result === '' && (was?.left?.includes('reportNo') || item.done === ''); // taken back
      if (was?.done === 'yes' && was.result === '' && was.reportNo && result !== '' && !reportNo && !isLeft)
        yield `a row has lost the report ${was.reportNo}`;
    }
  for (const row of next.requests.flatMap(({ items }) => items)) {
    const found = results.findLast(({ requestItemId }) => requestItemId === row.id);
    if (row.result !== (found && isFound(found) ? found.result : '')) yield `a row says ${row.result}`;
    if (found && row.method !== found.method) yield `a row says ${row.method}`;
    const asked = before.requests.flatMap(({ items }) => items).find(({ id }) => id === row.id);
    if (asked?.done === 'yes' && asked.method !== row.method) yield `a row asks for ${row.method}`;
    const own = before.welds.flatMap(({ ndt }) => ndt).findLast(({ requestItemId }) => requestItemId === row.id);
    // Asked for anew, it knows that film as one of before.
    const isOwn = ({ id, method, result }: NdtResult) =>
      id === own?.id && method === row.method && result === own.result && !row.known?.includes(id);
    if (!found && results.some((one) => isFound(one) && isOwn(one))) yield `a row has lost ${own?.result}`;
  }
}

test('what was found out about a weld stays, whatever is done', () => {
  for (let seed = 1; seed <= HISTORIES; seed++) {
    const random = rng(seed);
    const pick: Pick = (from) => from[Math.floor(random() * from.length)] as (typeof from)[number];
    const ndtRequired = pick<NdtMethod[]>([[], ['RT'], ['RT', 'PT']]);
    let project = newProject('P', { welds: [newWeld({ id: 'w', weldNo: 'W', ndtRequired })] });
    const steps: string[] = [];
    let since: ReadonlyMap<string, number> = new Map();
    const states: [WeldLogProject, typeof since, string][] = [];
    while (steps.length < 9) {
      states.push([project, since, JSON.stringify(project)]);
      // An undo, before something else is done.
      if (states.length > 2 && pick([true, ...Array(7).fill(false)])) {
        [project, since] = pick(states);
        steps.push('undo');
        continue;
      }
      const [name, edit] = pick(Object.entries(EDITS));
      const edited = edit(
        project,
        pick(project.welds),
        pick,
        states.map(([state]) => state),
      );
      const next = followResults(edited.next, project);
      steps.push(name);
      const records = next.welds.flatMap(({ ndt, repairs }) => [...ndt.filter(isFound), ...repairs]);
      since = new Map(records.map(({ id }) => [id, since.get(id) ?? steps.length]));
      expect([seed, steps, ...faults(project, { ...edited, next }, since)]).toEqual([seed, steps]);
      project = next;
    }
    for (const [state, , text] of states) expect(JSON.stringify(state)).toBe(text); // undo finds what was there
  }
});
