/*
 * Pastes blocks of cells into the log of a tank and checks the welds that come out. Each log first
 * goes through `syncTankLinks`, so that the welds in it are tied to their seams before
 * `pasteWelds` gets it. A block pairs its lines with `ids` in order, and lines beyond those ids
 * become new welds because `grows` is set. The cases pin down who wins: a pasted cell over what
 * the seam says, and the seam over what the log has proposed.
 */
import { expect, test } from 'vitest';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { seamEntry } from '../record/entries.ts';
import { defaultTank } from '../record/tank.ts';
import { completeEntered } from './enteredWelds.ts';
import { pasteWelds } from './pasteWelds.ts';

test('pasted welds have the thickness, type and heats of the seams that their numbers name, unless pasted too', () => {
  const tank = defaultTank({ plateData: { 'P:3:1': { heatNo: 'A' }, 'P:0:3': { heatNo: 'B' } } });
  const [first, , , fourth] = tank.courses.map(({ thickness }) => thickness);
  // If both courses were equally thick, the checks below could not tell the fourth course's value
  // from the proposed one.
  expect(fourth).not.toBe(first);
  const above = newWeld({ id: 'w', weldNo: 'V1-01', line: 'T-01 Gövde K1', thickness: first ?? null });
  const log = syncTankLinks(newProject('A', { tank, welds: [above] }));
  // With no `ids`, each pasted line makes a new weld. The one that was there before stays first,
  // so `slice(1)` leaves just the pasted ones.
  const paste = (columns: string[], ...lines: string[][]) => {
    const block = { lines, ids: [], columns, grows: true, areWelders: () => true };
    const { project, taken } = pasteWelds(log, block, makeCtx(log, 'tr'));
    const welds = project.welds.slice(1);
    return [taken, ...welds.map((one) => [one.weldNo, one.line, one.thickness, one.weldType, one.heat1])];
  };
  // Taken are 3 + 3 + 1 = 7 cells: empty ones count, those that a short line lacks do not. 'X-1'
  // names no seam and so keeps the proposed line and thickness, without a heat, while the empty
  // line cell of 'SB' is filled from its seam.
  expect(paste(['weldNo', 'line', 'date'], ['V4-01', 'Gövde', '5.3.2026'], ['SB', '', ''], ['X-1'])).toEqual([
    7,
    ['V4-01', 'Gövde', fourth, 'BW', 'A'],
    ['SB', 'T-01 Gövde–taban', first, 'FW', 'B'],
    ['X-1', 'T-01 Gövde K1', first, 'BW', undefined],
  ]);
  // The pasted 9,5 is read with a decimal comma and stands against the thickness of the fourth
  // course, which the number alone would have brought.
  expect(paste(['weldNo', 'thickness'], ['V4-01', '9,5'])).toEqual([2, ['V4-01', 'T-01 Gövde K4', 9.5, 'BW', 'A']]);
  // The numbers that the log would have proposed itself.
  expect(paste(['weldNo', 'date'], ['V1-02', '5.3.2026'], ['V1-03'])).toEqual([
    3,
    ['V1-02', 'T-01 Gövde K1', first, 'BW', 'B'],
    ['V1-03', 'T-01 Gövde K1', first, 'BW', 'B'],
  ]);
});

test('what was pasted stays, also where it is what the log had proposed for another seam', () => {
  // The two kinds differ in their WPS, so a pasted 'P-H' on a vertical seam can only come from the
  // cell.
  const weldDefaults = { V: { wps: 'P-V' }, H: { wps: 'P-H' } };
  const tank = defaultTank({ weldDefaults });
  const [first, , , fourth] = tank.courses.map(({ thickness }) => thickness);
  const proposal = { line: 'T-01 Gövde K1', thickness: first ?? null, weldType: 'BW', wps: 'P-V' } as const;
  const welds = ['V1-01', 'V1-02'].map((id) => newWeld({ id, weldNo: id, ...proposal }));
  const log = syncTankLinks(newProject('A', { tank, welds }));
  const afterPaste = (columns: string[], ...line: string[]) => {
    // Only the second weld is pasted over. It has no date, tests or repairs, so it still counts as
    // proposed.
    const block = { lines: [line], ids: ['V1-02'], columns, grows: true, areWelders: () => true };
    const { project } = pasteWelds(log, block, makeCtx(log, 'tr'));
    // Links and completes the log once more after the paste, against the log of before. This
    // second pass must not take pasted values for old proposals and replace them.
    const stored = completeEntered(syncTankLinks(project, log), log);
    const [, weld] = stored.welds;
    return [weld?.thickness, weld?.wps, stored.tank && seamEntry(stored.tank, 'V:3:1').weldId];
  };
  expect(afterPaste(['weldNo'], 'V4-01')).toEqual([fourth, 'P-V', 'V1-02']);
  // The pasted thickness equals the one proposed for V1-02, yet it must not turn into that of the
  // fourth course.
  expect(afterPaste(['weldNo', 'thickness', 'wps'], 'V4-01', `${first}`, 'P-H')).toEqual([first, 'P-H', 'V1-02']);
});

test('a pasted line names the tank of its weld, where several bear the same numbers', () => {
  const tanks = ['T-1', 'T-2'].map((tag) => defaultTank({ id: tag, tag }));
  // The date makes this weld more than a proposal, so a line that names another tank cannot move
  // it. The next one has none and may move.
  const made = newWeld({ id: 'made', weldNo: 'V1-01', date: '2026-03-05', tankId: 'T-1' });
  const proposed = newWeld({ id: 'proposed', weldNo: 'V1-02', line: 'T-1 Gövde K1', thickness: 3, tankId: 'T-1' });
  const log = syncTankLinks(newProject('A', { tanks, tank: tanks[0], welds: [made, proposed] }));
  const block = {
    lines: [
      ['V1-01', 'T-2', '1'],
      ['V1-01', 't-2', '2'],
      ['V1-02', 'T-2', '3'],
      ['V1-03', 'T-1', '4'],
      ['V1-04', 'T-9', '5'],
    ],
    ids: ['made', 'proposed'],
    columns: ['weldNo', 'unit', 'spool'],
    ...{ grows: true, areWelders: () => true },
  };
  // Five lines meet two ids, so three welds are added. 't-2' finds its tank despite the small
  // letter, and the proposed weld moves there.
  const { project, taken, left } = pasteWelds(log, block, makeCtx(log, 'tr'));
  expect(project.welds.map((one) => [one.weldNo, one.tankId, one.line, one.spool])).toEqual([
    ['V1-01', 'T-1', '', '1'],
    ['V1-01', 'T-2', 'T-2 Gövde K1', '2'],
    ['V1-02', 'T-2', 'T-2 Gövde K1', '3'],
    ['V1-03', 'T-1', 'T-1 Gövde K1', '4'],
    ['V1-04', 'T-1', 'T-1 Gövde K1', '5'],
  ]);
  // Of 15 cells two are left: 'T-2', because the dated weld stays on T-1, and 'T-9', which no tank
  // bears.
  expect([taken, left.map(({ text }) => text)]).toEqual([13, ['T-2', 'T-9']]);
});

test('an empty cell leaves new welds the line of their seam, not those of before', () => {
  const tanks = ['T-1', 'T-2'].map((tag) => defaultTank({ id: tag, tag }));
  const made = newWeld({ id: 'made', weldNo: 'V1-01', line: 'L', date: '2026-03-05', tankId: 'T-1' });
  const proposed = newWeld({ id: 'proposed', weldNo: 'V1-02', line: 'T-1 Gövde K1', tankId: 'T-1' });
  const log = syncTankLinks(newProject('A', { tanks, tank: tanks[0], welds: [made, proposed] }));
  // Each line gets an empty third cell, for the column 'line'. The number stands second here, so
  // its column has to be looked up.
  const lines = ['T-1 V1-01', 'T-1 V1-02', 'T-2 V1-01', 'T-2 X'].map((line) => [...line.split(' '), '']);
  const block = { lines, ids: ['made', 'proposed'], columns: ['unit', 'weldNo', 'line'] };
  const { project } = pasteWelds(log, { ...block, grows: true, areWelders: () => true }, makeCtx(log, 'tr'));
  // The dated weld loses its 'L', since an empty cell clears what is there. The proposed and the
  // new weld get the line of their seam, and 'X' has no seam to take one from.
  expect(project.welds.map(({ line }) => line)).toEqual(['', 'T-1 Gövde K1', 'T-2 Gövde K1', '']);
});
