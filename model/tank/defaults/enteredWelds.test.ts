/*
 * Enters welds in the log of one tank, corrects their numbers and checks which fields
 * completeEntered fills, replaces or leaves alone. edit stores the links first and completes
 * afterwards, because completeEntered compares the seam in the old project with the one in the
 * new. The weld under test is the last of the log, where last and placeOf read it.
 */
import { expect, test } from 'vitest';
import { changedIn } from '#model/change.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { defaultTank } from '../record/tank.ts';
import { completeEntered } from './enteredWelds.ts';

/**
 * V1-01 joins the first two plates and so gets heats A and B, V1-02 gets B and C. Only V and H
 * have defaults; SB and A have none to offer.
 */
const tank = defaultTank({
  weldDefaults: { V: { wps: 'V-1', process: '135' }, H: { wps: 'H-1', process: '121' } },
  plateData: { 'P:0:1': { heatNo: 'A' }, 'P:0:2': { heatNo: 'B' }, 'P:0:3': { heatNo: 'C' } },
});
const site = syncTankLinks(newProject('Site', { tank, welds: [newWeld({ id: 'old', weldNo: 'V1-05' })] }));

function edit(project: WeldLogProject, welds: readonly WeldRecord[]) {
  return completeEntered(syncTankLinks({ ...project, welds }, project), project);
}
const last = ({ welds }: WeldLogProject) => {
  const { wps, process, heat1, heat2 } = welds.at(-1) ?? newWeld();
  return [wps, process, heat1, heat2];
};

test('a weld of the log has the line, thickness and type of its seam where it has none of its own', () => {
  const placeOf = ({ welds }: WeldLogProject) => {
    const { line, thickness, weldType } = welds.at(-1) ?? newWeld();
    return [line, thickness, weldType];
  };
  const [first, second] = [tank.courses[0]?.thickness, tank.courses[1]?.thickness];
  // With equal thicknesses the correction to V2-01 below would prove nothing.
  expect(first).not.toBe(second);
  const entered = edit(site, [...site.welds, newWeld({ id: 'w', weldNo: 'V1-01', weldType: '' })]);
  expect(placeOf(entered)).toEqual(['T-01 Gövde K1', first, 'BW']);
  expect(placeOf(edit(entered, changedIn(entered.welds, 'w', { weldNo: 'V2-01' })))).toEqual([
    'T-01 Gövde K2',
    second,
    'BW',
  ]);
  const corner = newWeld({ id: 'w', weldNo: 'SB', weldType: '' });
  expect(placeOf(edit(site, [...site.welds, corner]))).toEqual(['T-01 Gövde–taban', first, 'FW']);
  const own = newWeld({ id: 'w', weldNo: 'V1-01', line: 'Shell', thickness: 9, weldType: 'FW' });
  expect(placeOf(edit(site, [...site.welds, own]))).toEqual(['Shell', 9, 'FW']);
});

test('a weld of the log has the heats and defaults of its seam, also after its number was corrected', () => {
  const entered = edit(site, [...site.welds, newWeld({ id: 'w', weldNo: 'V1-01', wps: 'own' })]);
  expect(last(entered)).toEqual(['own', '135', 'A', 'B']);
  expect(entered.welds[0]).toBe(site.welds[0]); // long there, and empty on purpose

  // Each call starts from the same entered weld. The change is made in the project before as well,
  // so that only the number differs and the change counts as entered earlier.
  const renumber = (weldNo: string, change: Partial<WeldRecord> = {}) => {
    const project = { ...entered, welds: changedIn(entered.welds, 'w', change) };
    return last(edit(project, changedIn(project.welds, 'w', { weldNo })));
  };
  expect(renumber('V1-02')).toEqual(['own', '135', 'B', 'C']);
  // X isn't a heat of the old seam, so the pair is taken as the user's and B stays too.
  expect(renumber('V1-02', { heat1: 'X' })).toEqual(['own', '135', 'X', 'B']);
  expect(renumber('Bracket')).toEqual(['own', '135', 'A', 'B']); // it stays on its seam
  // A long seam lies along all plates. It has another procedure than the weld above, unless it is welded already.
  expect(renumber('H1', { wps: 'V-1' })).toEqual(['H-1', '121', undefined, undefined]);
  // Once there is a date, the defaults of the old seam are kept as what was really used; only the
  // heats go.
  expect(renumber('H1', { wps: 'V-1', date: '2026-05-04' })).toEqual(['V-1', '135', undefined, undefined]);
});

test('a new weld has the procedure of the one above it only on the same kind of seam, where its own has another', () => {
  const above = newWeld({ id: 'above', weldNo: 'SB', wps: 'SB-7', date: '2026-05-04' });
  const added = edit(site, [...site.welds, above, newWeld({ id: 'w', weldNo: 'SB-1', wps: 'SB-7' })]);
  const numbered = (project: WeldLogProject, weldNo: string) =>
    last(edit(project, changedIn(project.welds, 'w', { weldNo })))[0];
  // SB-7 was copied from a weld on another kind of seam, so V1-01 replaces it with its own V-1. A
  // has no default to put in its place, so there it stays.
  expect([numbered(added, 'V1-01'), numbered(added, 'A-01')]).toEqual(['V-1', 'SB-7']);
  // Now the weld above lies on a vertical seam too, so its procedure is left as it is.
  const upright = { ...added, welds: changedIn(added.welds, 'above', { weldNo: 'V1-02' }) };
  expect(numbered(syncTankLinks(upright, added), 'V1-01')).toBe('SB-7');
});
