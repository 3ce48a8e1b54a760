import { expect, test } from 'vitest';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { makeCtx } from '../columns/weldColumn.ts';
import { newProject } from '../record/project.ts';
import { newWeld } from '../record/weld.ts';
import { weldStatus } from '../status/weldStatus.ts';
import { byNumber, pasteCells } from './pasteCells.ts';

test('a block falls on the cells beside and below, and what a cell can not read stays out', () => {
  const welds = ['W-1', 'W-2'].map((weldNo) => newWeld({ id: weldNo, weldNo, line: 'L1', diameter: 4 }));
  const block = {
    lines: [
      ['5.3.2026', 'WPS-7', 'k-1', '6'],
      ['dün', 'WPS-8', '', 'altı'],
      ['', 'WPS-9', 'k-3', '2'],
    ],
    ids: ['W-2'],
    columns: ['date', 'wps', 'welders', 'diameter', 'thickness'],
    areWelders: () => true,
  };
  const log = newProject('A', { welds });
  const { project, taken, left } = pasteCells(log, { ...block, grows: true }, makeCtx(log, 'tr'));
  expect(project.welds.map((one) => [one.weldNo, one.date, one.wps, one.welders, one.diameter])).toEqual([
    ['W-1', '', '', '', 4],
    ['W-2', '2026-03-05', 'WPS-7', 'K-1', 6],
    ['W-3', '', 'WPS-8', '', null],
    ['W-4', '', 'WPS-9', 'K-3', 2],
  ]);
  expect([taken, left]).toEqual([
    10,
    [
      { line: 2, text: 'dün' },
      { line: 2, text: 'altı' },
    ],
  ]);
  const filtered = pasteCells(log, { ...block, grows: false }, makeCtx(log, 'tr'));
  expect([filtered.project.welds.length, filtered.taken, filtered.left.length]).toEqual([2, 4, 6]);
});

// biome-ignore format: a table
test.each([
  ['diameter',    '168,3 mm',   4,       1],
  ['diameter',    '6"',         6,       0],
  ['welders',     'Ali Kaya',   'K-1',   1],
  ['vt',          'bakılmadı',  'Kabul', 1],
  ['ndtResult',   'görülmedi',  'Kabul', 1],
  ['ndtResult',   'NOK',        'Red',   0],
  ['ndtRequired', 'RT + XY',    'RT',    1],
  ['ndtPercent',  '200',        10,      1],
  ['repair',      '',           'Yok',   0],
])('%s takes of "%s" only what it can read', (column, text, shown, left) => {
  const ndt = (['VT', 'RT'] as const).map((method) => ({ id: method, method, cycle: 0, result: 'accept' as const }));
  const weld = newWeld({ id: 'w', diameter: 4, welders: 'K-1', ndtRequired: ['RT'], ndtPercent: 10, ndt });
  const log = newProject('A', { welds: [weld] });
  const context = makeCtx(log, 'tr');
  const areWelders = (typed: string) => /\d/.test(typed);
  const pasted = pasteCells(log, { lines: [[text]], ids: ['w'], columns: [column], grows: false, areWelders }, context);
  const [next = weld] = pasted.project.welds;
  expect([COLUMN_BY_KEY.get(column)?.get(next, context), pasted.left.length]).toEqual([shown, left]);
});

test.each([
  ['Red', 'RT-1 reject'], // the column as it was copied
  ['Kabul', 'RT-1 reject, accept'],
  ['Red\tRT-1\t05.01.2026', 'RT-1 reject'], // the film that is there
  ['Red\tRT-2\t08.01.2026', 'RT-1 reject, RT-2 reject'],
  ['Kabul\tRT-2', 'RT-1 reject, RT-2 accept'],
])('what is pasted after a repair is the film of the repair, unless it is the one before: %j', (line, films) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1', date: '2026-01-05' } as const;
  const log = newProject('A', { welds: [newWeld({ id: 'w', ndt: [film], repairs: [{ id: 'r', cycle: 1 }] })] });
  const columns = ['RT.result', 'RT.reportNo', 'RT.date', 'RT.defects'];
  const block = { lines: [line.split('\t')], ids: ['w'], columns, grows: false, areWelders: () => true };
  const [weld] = pasteCells(log, block, makeCtx(log, 'tr')).project.welds;
  expect(weld?.ndt.map(({ reportNo = '', result }) => `${reportNo} ${result}`.trim()).join(', ')).toBe(films);
});

test.each([
  ['Kabul\tRT-2', 'RT-1 reject, RT-2 accept', 'repairRequired'],
  ['Kabul\tRT-1', 'RT-1 accept', 'ndtPending'],
  ['Bekliyor\tRT-1', 'RT-1 reject', 'repairRequired'],
])('a pasted line is about the film that it names: %j', (line, films, status) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', reportNo: 'RT-1' } as const;
  const log = newProject('A', { welds: [newWeld({ id: 'w', ndt: [film] })] });
  const columns = ['RT.result', 'RT.reportNo'];
  const block = { lines: [line.split('\t')], ids: ['w'], columns, grows: false, areWelders: () => true };
  const [weld = newWeld()] = pasteCells(log, block, makeCtx(log, 'tr')).project.welds;
  expect(weld.ndt.map(({ reportNo = '', result }) => `${reportNo} ${result}`).join(', ')).toBe(films);
  expect(weldStatus(weld)).toBe(status);
});

// biome-ignore format: a table is read by columns
test.each([
  ['sorted in the sheet',            ['W2 L1 b', 'W1 L1 a'],   'W1 a, W2 b, W1 '],
  ['of another line',                ['W1 L2 c', 'W2 L1 b'],   'W1 , W2 b, W1 c'],
  ['new ones, over a weld with films', ['W8 L1 x', 'W9 L1 y'], 'W1 , W9 y, W1 , W8 x'],
])('each line goes to the weld that it names: %s', (_, lines, shown) => {
  const film = { id: 'n', method: 'RT', cycle: 0, result: 'accept' } as const;
  const welds = [
    newWeld({ id: '1', weldNo: 'W1', line: 'L1', ndt: [film] }),
    newWeld({ id: '2', weldNo: 'W2', line: 'L1' }),
    newWeld({ id: '3', weldNo: 'W1', line: 'L2' }),
  ];
  const log = newProject('A', { welds });
  const columns = ['weldNo', 'line', 'spool'];
  const block = { lines: lines.map((line) => line.split(' ')), ids: ['1', '2'], columns, grows: true, areWelders: () => true };
  const { project } = pasteCells(log, byNumber(log, block), makeCtx(log, 'tr'));
  expect(project.welds.map(({ weldNo, spool }) => `${weldNo} ${spool}`).join(', ')).toBe(shown);
});

test('rows of which two bear one number are pasted back onto themselves', () => {
  const welds = ['1', '2'].map((id) => newWeld({ id, weldNo: 'W1', line: id === '1' ? 'L1' : '' }));
  const log = newProject('A', { welds });
  const lines = ['a', 'b'].map((spool) => ['W1', spool]);
  const block = { lines, ids: ['1', '2'], columns: ['weldNo', 'spool'], grows: true, areWelders: () => true };
  expect(byNumber(log, block)).toBe(block);
});
