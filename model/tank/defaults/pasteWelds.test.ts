import { expect, test } from 'vitest';
import { makeCtx } from '../../weldlog/columns/weldColumn.ts';
import { newProject } from '../../weldlog/record/project.ts';
import { newWeld } from '../../weldlog/record/weld.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { defaultTank } from '../record/tank.ts';
import { pasteWelds } from './pasteWelds.ts';

test('pasted welds have the thickness, type and heats of the seams that their numbers name, unless pasted too', () => {
  const tank = defaultTank({ plateData: { 'P:3:1': { heatNo: 'A' } } });
  const [first, , , fourth] = tank.courses.map(({ thickness }) => thickness);
  expect(fourth).not.toBe(first);
  const above = newWeld({ id: 'w', weldNo: 'V1-01', line: 'T-01 Gövde K1', thickness: first ?? null });
  const log = syncTankLinks(newProject('A', { tank, welds: [above] }));
  const paste = (columns: string[], ...lines: string[][]) => {
    const block = { lines, ids: [], columns, grows: true, areWelders: () => true };
    const { project, taken } = pasteWelds(log, block, makeCtx(log, 'tr'));
    const welds = project.welds.slice(1);
    return [taken, ...welds.map((one) => [one.weldNo, one.line, one.thickness, one.weldType, one.heat1])];
  };
  expect(paste(['weldNo', 'line', 'date'], ['V4-01', 'Gövde', '5.3.2026'], ['SB', '', ''], ['X-1'])).toEqual([
    7,
    ['V4-01', 'Gövde', fourth, 'BW', 'A'],
    ['SB', '', first, 'FW', undefined],
    ['X-1', 'T-01 Gövde K1', first, 'BW', undefined],
  ]);
  expect(paste(['weldNo', 'thickness'], ['V4-01', '9,5'])).toEqual([2, ['V4-01', 'T-01 Gövde K4', 9.5, 'BW', 'A']]);
});
