import { expect, test } from 'vitest';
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
  };
  const log = newProject('A', { welds });
  const { project, taken, left } = pasteCells(log, { ...block, grows: true }, makeCtx(log, 'tr'));
  expect(project.welds.map((one) => [one.weldNo, one.date, one.wps, one.welders, one.diameter])).toEqual([
    ['W-1', '', '', '', 4],
    ['W-2', '2026-03-05', 'WPS-7', 'K-1', 6],
    ['W-3', '', 'WPS-8', '', 6],
    ['W-4', '', 'WPS-9', 'K-3', 2],
  ]);
  expect([taken, left]).toEqual([10, 2]);
  const filtered = pasteCells(log, { ...block, grows: false }, makeCtx(log, 'tr'));
  expect([filtered.project.welds.length, filtered.taken, filtered.left]).toEqual([2, 4, 8]);
});
