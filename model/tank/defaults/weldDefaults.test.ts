/*
 * Checks how defaults are stored for a kind of seam, read back, and filled into welds. Storing and
 * filling share one idea of what is empty: blank text counts as nothing. Where nothing changes,
 * the very same object has to come back, hence the checks with `toBe`.
 */
import { expect, test } from 'vitest';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { projectView } from '#model/weldlog/tankViews.ts';
import { defaultTank } from '../record/tank.ts';
import { applyDefaults, defaultsFor, fillEmptyFromDefaults, seamKindOfWeld, setDefault } from './weldDefaults.ts';

test('defaults are kept as trimmed texts, and nothing is kept of none', () => {
  const tank = defaultTank();
  const one = setDefault(setDefault(tank, 'V', 'wps', ' WPS-1 '), 'V', 'process', '136');
  expect(one.weldDefaults).toEqual({ V: { wps: 'WPS-1', process: '136' } });
  expect(setDefault(one, 'V', 'wps', 'WPS-1 ')).toBe(one);
  // Taking away the last field removes the kind, and with the last kind the whole property goes.
  const none = setDefault(setDefault(one, 'V', 'wps', ' '), 'V', 'process', '');
  expect(none).not.toHaveProperty('weldDefaults');
  expect(setDefault(tank, 'H', 'wps', ' ')).toBe(tank);
  // A stored number is no text and is left out when the defaults are read.
  expect(defaultsFor({ weldDefaults: { V: { wps: 5, filler: 'E7018' }, H: null } }, 'V')).toEqual({ filler: 'E7018' });
});

test('only what is empty is filled in', () => {
  // The blanks in `wps` count as empty, so it is filled in, while the material and the type stay.
  const weld = newWeld({ wps: '  ', material: 'S355', weldType: 'BW' });
  const defaults = { wps: 'WPS-1', material: 'A516-70', filler: 'E7018', preheat: ' ', weldType: 'FW' };
  expect(applyDefaults(weld, defaults)).toEqual({
    weld: { ...weld, wps: 'WPS-1', filler: 'E7018' },
    filled: ['wps', 'filler'],
  });
  expect(applyDefaults(weld, { preheat: ' ' }).weld).toBe(weld);
});

test('the welds of a tank take the defaults of their seams', () => {
  const weldDefaults = { V: { wps: 'V' }, H: { wps: 'H', filler: 'E7018' } };
  const tanks = [defaultTank({ weldDefaults }), defaultTank({ id: 'tank-2' })] as const;
  const welds = [
    newWeld({ weldNo: 'V1-01' }),
    newWeld({ weldNo: 'H1-02' }),
    newWeld({ weldNo: 'X' }),
    newWeld({ weldNo: 'V1-02', tankId: 'tank-2' }),
    newWeld({ weldNo: 'V1-03', wps: 'own' }),
  ];
  // The view shows the first tank. V1-02 belongs to the other one, so no kind is found for it,
  // just as for 'X', which names no seam.
  const project = projectView(newProject('Site', { welds, tanks }));
  expect(welds.map((weld) => seamKindOfWeld(project, weld))).toEqual(['V', 'H', undefined, undefined, 'V']);
  const filled = fillEmptyFromDefaults(project);
  // V1-01 gets its WPS and H1-02 its WPS and filler: 3 fields on 2 welds. V1-03 has its own WPS
  // already.
  expect(filled).toMatchObject({ count: 3, welds: 2 });
  expect(filled.project.welds.map(({ wps }) => wps)).toEqual(['V', 'H', '', '', 'own']);
  expect(fillEmptyFromDefaults(filled.project)).toEqual({ project: filled.project, count: 0, welds: 0 });
  expect(fillEmptyFromDefaults(filled.project).project).toBe(filled.project);
  // The second tank has no defaults, so its view returns before any weld is looked at.
  expect(fillEmptyFromDefaults(projectView(project, 'tank-2')).count).toBe(0);
});
