import { expect, test } from 'vitest';
import { COLUMN_BY_KEY } from '../columns/columns.ts';
import { makeCtx } from '../columns/weldColumn.ts';
import { newProject } from '../record/project.ts';
import { newWeld } from '../record/weld.ts';
import { pasteCells } from './pasteCells.ts';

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
  ['Red', 'RT-1 reject, reject'],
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
