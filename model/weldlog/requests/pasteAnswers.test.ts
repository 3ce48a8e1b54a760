import { expect, test } from 'vitest';
import { newRequest, newRequestItem } from '../record/ndtRequest.ts';
import { newProject, type WeldLogProject } from '../record/project.ts';
import { newWeld } from '../record/weld.ts';
import { weldStatus } from '../status/weldStatus.ts';
import { pasteAnswers } from './pasteAnswers.ts';

const TODAY = '2026-03-06';
const COLUMNS = ['done', 'result', 'reportNo', 'defects', 'location', 'reason', 'reasonNote', 'resultNote', 'size'];

test('the list of the NDT company answers the rows below, and their welds with them', () => {
  const ids = ['1', '2', '3', '4'];
  const welds = ids.map((id) => newWeld({ id, weldNo: id, ndtRequired: ['RT'] }));
  const items = ids.map((id) => newRequestItem({ id: `row ${id}`, weldId: id }));
  const log = newProject('A', { welds, requests: [newRequest({ id: 'q', date: '2026-03-05', items })] });
  const paste = (rows: string[], columns: string[], ...lines: string[][]) => {
    const { project, taken, left } = pasteAnswers(log, 'q', { lines, ids: rows, columns }, TODAY);
    return { project, rows: project.requests[0]?.items, counts: [taken, left.length] };
  };

  const all = paste(
    ['row 2', 'row 3', 'row 4'],
    COLUMNS,
    ['Evet', 'Red', 'RT-1', '401', '120 mm', 'Hava koşulları', '', 'x'],
    ['No', 'OK', 'RT-2', '', '', 'weather'],
    ['', 'Kabul', 'RT-3', '', '', '', '', '', '8"'],
    ['Evet', 'OK'],
  );
  expect(all.rows).toMatchObject([
    { done: '', result: '' },
    { done: 'yes', result: 'reject', reportNo: 'RT-1', defects: '401', location: '120 mm', resultNote: 'x' },
    { done: 'no', result: '', reason: 'weather' },
    { done: 'yes', result: 'accept', reportNo: 'RT-3' },
  ]);
  expect(all.counts[1]).toBe(6); // a reason, a result and a report that do not go together, the size, and the fifth row
  expect(all.project.welds.map(weldStatus)).toEqual(['ndtPending', 'repairRequired', 'ndtPending', 'ndtPending']);
  expect(all.project.welds[1]?.ndt).toMatchObject([{ result: 'reject', reportNo: 'RT-1', date: TODAY }]);

  expect(paste(['row 1'], ['method', 'done'], ['pt', 'vielleicht']).rows?.[0]).toMatchObject({
    method: 'PT',
    done: '',
  });
  expect(paste(['gone'], COLUMNS, ['Evet'])).toMatchObject({ project: log, counts: [0, 1] });
});

test('a list that names its welds answers their rows, in whatever order', () => {
  const welds = ['1', '2', '3'].map((id) => newWeld({ id, weldNo: `W${id}`, line: 'L' }));
  const items = welds.map(({ id }) => newRequestItem({ id: `row ${id}`, weldId: id }));
  const log = newProject('A', { welds, requests: [newRequest({ id: 'q', date: '2026-03-05', items })] });
  const lines = ['W3 L RT Evet Red', 'W9 L RT Evet Kabul', 'W1 L RT Evet Kabul'].map((line) => line.split(' '));
  const block = { lines, ids: ['row 1', 'row 2', 'row 3'], columns: ['weld', 'line', 'method', 'done', 'result'] };
  const { project, left } = pasteAnswers(log, 'q', block, TODAY);
  expect(project.requests[0]?.items.map(({ result }) => result)).toEqual(['accept', '', 'reject']);
  expect(left.map(({ text }) => text)).toEqual(['W9', 'L', 'RT', 'Evet', 'Kabul']);

  // A line for each film: the row holds one result.
  const films = ['Kabul', 'Red', 'Kabul'].map((result) => ['W2', 'L', 'RT', 'Evet', result]);
  const pasted = pasteAnswers(log, 'q', { ...block, lines: films }, TODAY);
  expect([pasted.project.requests[0]?.items[1]?.result, pasted.left.length]).toEqual(['reject', 10]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['the line tells',     ['W1 M Red'],               ['', '', 'reject']],
  ['nobody knows which', ['W1 L Kabul', 'W1  Red'],  ['', '', '']],
])('a request for several welds of one number: %s', (_, lines, results) => {
  const welds = ['L', 'L', 'M'].map((line, at) => newWeld({ id: `${at}`, weldNo: 'W1', line, spool: `S${at}` }));
  const items = welds.map(({ id }) => newRequestItem({ id: `row ${id}`, weldId: id }));
  const log = newProject('A', { welds, requests: [newRequest({ id: 'q', date: TODAY, items })] });
  const ids = items.map(({ id }) => id);
  const block = { lines: lines.map((line) => line.split(' ')), ids, columns: ['weld', 'line', 'result'] };
  const { project } = pasteAnswers(log, 'q', block, TODAY);
  expect(project.requests[0]?.items.map(({ result }) => result)).toEqual(results);
});

// biome-ignore format: a table is read by columns
test.each([
  ['by another name of the method', 'LP Kabul P1',  ['', 'accept'], 'PT'],
  ['of an unknown method',          'XY Kabul P1',  ['', ''],       'PT'],
  ['without one',                   ' Kabul P1',    ['', ''],       'PT'],
  ['with the film before',          'RT Red RT-1',  ['', ''],       'PT'],
])('a line for a weld with two rows, %s', (_, line, results, second) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1' } as const;
  const weld = newWeld({ id: 'w', weldNo: 'W1', ndt: [film], repairs: [{ id: 'r', cycle: 1 }] });
  const asked = { weldId: 'w', cycle: 1, known: ['n'] };
  const items = (['RT', 'PT'] as const).map((method) => newRequestItem({ ...asked, id: method, method }));
  const log = newProject('A', { welds: [weld], requests: [newRequest({ id: 'q', date: TODAY, items })] });
  const columns = ['weld', 'method', 'result', 'reportNo'];
  const block = { lines: [['W1', ...line.split(' ')]], ids: ['RT'], columns };
  const rows = pasteAnswers(log, 'q', block, TODAY).project.requests[0]?.items ?? [];
  expect([rows.map(({ result }) => result), rows[1]?.method]).toEqual([results, second]);
});

test('the number of a report that comes after the repair is that of the known reject', () => {
  const reject = { id: 'n', method: 'RT', cycle: 0, result: 'reject' } as const;
  const repairs = [{ id: 'r', cycle: 1, rejects: ['RT n'] }];
  for (const known of [{ requestItemId: 'row' }, {}]) {
    const weld = newWeld({ id: 'w', weldNo: 'W', ndt: [{ ...reject, ...known }], repairs });
    const told = known.requestItemId ? ({ done: 'yes', result: 'reject' } as const) : {};
    const items = [newRequestItem({ id: 'row', weldId: 'w', known: [], ...told })];
    const log = newProject('A', { welds: [weld], requests: [newRequest({ id: 'q', date: TODAY, items })] });
    const block = { lines: [['Red', 'R8']], ids: ['row'], columns: ['result', 'reportNo'] };
    const films = pasteAnswers(log, 'q', block, TODAY).project.welds[0]?.ndt;
    expect(films).toMatchObject([{ ...reject, reportNo: 'R8', requestItemId: 'row' }]);
  }
});

const REJECT = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'R1' } as const;

// biome-ignore format: a table is read by columns
test.each([
  ['Kabul R2', 3], // nobody knows whether it is that of the repair
  ['Kabul',    2],
  ['Red R2',   3],
  ['_ R2',     2],
  ['Red R1',   0],
  ['',         0],
])('the row has rejected a weld that was repaired since, and gets %j: %i texts are left out', (answer, count) => {
  const ndt = [{ ...REJECT, requestItemId: 'row' }];
  const weld = newWeld({ id: 'w', weldNo: 'W', ndt, repairs: [{ id: 'r', cycle: 1, rejects: ['RT n'] }] });
  const row = { id: 'row', weldId: 'w', done: 'yes', result: 'reject', reportNo: 'R1', known: [] } as const;
  const log = newProject('A', { welds: [weld], requests: [newRequest({ id: 'q', date: TODAY, items: [newRequestItem(row)] })] });
  const line = ['W', ...answer.split(' ').map((text) => text.replace('_', ''))];
  const { project, left } = pasteAnswers(log, 'q', { lines: [line], ids: ['row'], columns: ['weld', 'result', 'reportNo'] }, TODAY);
  expect([project, left.length]).toEqual([log, count]);
});

// biome-ignore format: a table is read by columns
test.each<[string, number, string?]>([
  ['Evet Kabul R1',       3],
  ['Evet Red R1 0-10',    4],
  ['Evet Red _',          2],
  ['Evet Kabul _ 0-10',   3], // another place
  ['Evet Kabul R2',       0],
  ['Evet Red R2',         0, 'reject'], // that very report was corrected
])('over the film R2, wherever it was entered, %j: %i texts are left out', (answer, count, verdict = 'accept') => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'accept', reportNo: 'R2', location: '50-60' } as const;
  const own = { done: 'yes', result: 'accept', reportNo: 'R2', location: '50-60' } as const;
  const line = answer.split(' ').map((text) => text.replace('_', ''));
  const block = { lines: [line], ids: ['row'], columns: ['done', 'result', 'reportNo', 'location'] };
  for (const [row, requestItemId] of [[own, 'row'], [{ done: 'no' }, undefined], [{ done: 'no' }, 'next'], [{}, 'next']] as const) {
    const weld = newWeld({ id: 'w', weldNo: 'W', ndt: [{ ...film, requestItemId }] });
    const items = [newRequestItem({ id: 'row', weldId: 'w', known: [], ...row })];
    const next = [newRequestItem({ id: 'next', weldId: 'w', known: [], carriedFrom: 'row', ...own })];
    const requests = [newRequest({ id: 'q', date: TODAY, items }), newRequest({ id: 'r', date: TODAY, items: requestItemId === 'next' ? next : [] })];
    const log = newProject('A', { welds: [weld], requests });
    const { project, left } = pasteAnswers(log, 'q', block, TODAY);
    expect([project.welds[0]?.ndt, left.length]).toMatchObject([[{ ...film, result: verdict }], count]);
    if (count > 0) expect(project).toBe(log);
  }
});

// biome-ignore format: a table is read by columns
test.each([
  ['a list of two lines',     ['1 L2 Red', '2 L2 Kabul', '1 L1 Kabul'], ['accept', '']],
  ['its cells were merged',   ['1 L1 Kabul', '_ _ Red', '2 _ Kabul'],   ['reject', 'accept']],
  ['of another line',         ['1 L3 Kabul', '2 l-1 Red'],              ['', 'reject']],
  ['without the numbers',     ['_ L2 Red', '_ L1 Kabul'],               ['', 'accept']],
])('a request for one line of several: %s', (_, lines, results) => {
  const welds = ['L1', 'L2'].flatMap((line) => ['1', '2'].map((weldNo) => newWeld({ id: line + weldNo, weldNo, line })));
  const items = ['L11', 'L12'].map((id) => newRequestItem({ id, weldId: id }));
  const log = newProject('A', { welds, requests: [newRequest({ id: 'q', date: TODAY, items })] });
  const cells = lines.map((line) => line.split(' ').map((text) => text.replace('_', '')));
  const block = { lines: cells, ids: ['L11', 'L12'], columns: ['weld', 'line', 'result'] };
  const { project } = pasteAnswers(log, 'q', block, TODAY);
  expect(project.requests[0]?.items.map(({ result }) => result)).toEqual(results);
});

test('a list that is pasted into two requests tells of one film', () => {
  const weld = newWeld({ id: 'w', weldNo: '001' });
  const requests = ['a', 'b'].map((id) =>
    newRequest({ id, date: TODAY, items: [newRequestItem({ id: `row ${id}`, weldId: 'w', known: [] })] }),
  );
  const columns = ['weld', 'result', 'reportNo'];
  const paste = (project: WeldLogProject, id: string, ...lines: string[][]) =>
    pasteAnswers(project, id, { lines, ids: [], columns }, TODAY);
  const once = paste(newProject('A', { welds: [weld], requests }), 'a', ['1', 'Red', 'R1'], ['1', 'Red', 'R1']);
  expect([once.taken, once.left, once.project.welds[0]?.ndt.length]).toEqual([6, [], 1]);
  const twice = paste(once.project, 'b', ['1', 'Red', 'R1']);
  expect([twice.project, twice.left.length]).toEqual([once.project, 3]);
});
