/*
 * Checks what a seam proposes for the weld that is to lie on it, and what happens to the texts
 * users write on seams and plates. One tank with a roof, a manhole, an insert plate and data on
 * two plates serves all cases. Its layout is worked out from the definition, seams are fetched
 * from it by key, and the edits return new definitions that leave this shared tank as it was.
 */
import { expect, test } from 'vitest';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import { defaultRoof } from '../record/roof.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { conflictKeys, findConflicts } from './codeConflicts.ts';
import { linkSeam, setPlateData, setSeamCode } from './seamEdits.ts';
import { suggestHeats, weldFromSeam } from './weldFromSeam.ts';

const opening = { zone: 'shell', type: 'manhole', size: 600, padDia: 1200, pos: { mode: 'angle', angle: 10 } } as const;
const patch = { kind: 'insert', shape: 'circle', angle: 50, elevation: 4000, w: 500, h: 500, thickness: 8 } as const;
/**
 * Every course is S355 and one plate of the first course says A516, so a test can tell whether a
 * material came from the plate or from the course.
 */
const tank = defaultTank({
  courses: defaultTank().courses.map((course) => ({ ...course, material: 'S355' })),
  roof: defaultRoof(30000),
  openings: [{ ...opening, id: 'o1', tag: 'M1', elevation: 900 }],
  patches: [{ ...patch, id: 'p1', tag: 'Y1' }],
  plateData: { 'P:0:1': { heatNo: 'A1', material: 'A516' }, 'P:0:2': { heatNo: 'B2' } },
});
/**
 * A key that the layout does not have fails here with its name, not later as an undefined seam.
 */
const seamOf = (key: string, of: TankDefinition = tank) => {
  const seam = seamByKey(layoutOf(of)).get(key);
  if (!seam) throw new Error(`no seam ${key}`);
  return seam;
};

// biome-ignore format: one line is one case
test.each<[string, string, string, string[]]>([
  ['V:0:1',         'T-01 Gövde K1',     'BW', []],
  ['H:1',           'T-01 Gövde K2/K3',  'BW', []],
  ['AS:1',          'T-01 Annular',      'BW', []],
  ['AB',            'T-01 Taban',        'FW', ['VB']],
  ['SB',            'T-01 Gövde–taban',  'FW', []],
  ['RS',            'T-01 Çatı',         'FW', []],
  ['N:o1:1',        'T-01 M1',           'BW', []],
  ['N:o1:2',        'T-01 M1',           'FW', []],
  ['PS:p1:circle',  'T-01 Y1 (K2)',      'BW', []],
])('the weld of %s', (key, line, weldType, ndtRequired) => {
  // No welds are passed, so no number is taken. `toMatchObject` looks at the three named fields
  // alone, but an empty `ndtRequired` has to be really empty.
  expect(weldFromSeam(tank, layoutOf(tank), seamOf(key), [])).toMatchObject({ line, weldType, ndtRequired });
});

test('a new weld takes a free number, and what its plates are made of', () => {
  const seam = seamOf('V:0:1');
  // Blanks and case do not count when numbers are compared: the first weld takes V1-01, the second
  // V1-01-2, and so the next free one is V1-01-3.
  const welds = [' v1 - 01', 'V1-01-2'].map((weldNo) => newWeld({ weldNo }));
  // The plate's A516 goes before the course's S355. The heats come in the order of the seam's
  // plates.
  expect(weldFromSeam(tank, layoutOf(tank), seam, welds)).toMatchObject({
    ...{ weldNo: 'V1-01-3', material: 'A516', thickness: 12, heat1: 'A1', heat2: 'B2', tankId: 'tank-1' },
  });
  // No plate of the second course has a material of its own, so that of the course is used.
  expect(weldFromSeam(tank, layoutOf(tank), seamOf('V:1:1'), [])).toMatchObject({ material: 'S355' });
  const heats = (heat1 = '', heat2 = '') => suggestHeats(newWeld({ heat1, heat2 }), layoutOf(tank), seam);
  // An empty weld gets both heats. With X in the first place B2 is still offered for the second,
  // but not when B2 already stands in the first. A weld with two heats gets nothing, even if they
  // differ from those of the plates.
  expect([heats(), heats('X'), heats('B2'), heats('X', 'Y')]).toEqual([
    ...[{ heat1: 'A1', heat2: 'B2' }, { heat2: 'B2' }, undefined, undefined],
  ]);
});

test('what users write on seams and plates', () => {
  // A weld lies on one seam at a time, so the second call has to take it off the first seam.
  const linked = linkSeam(linkSeam(tank, 'V:0:1', 'w1'), 'V:0:2', 'w1');
  // The seam that lost the weld keeps an entry with an empty id.
  expect(linked.seamData).toEqual({ 'V:0:1': { weldId: '' }, 'V:0:2': { weldId: 'w1' } });
  // Linking what is already linked returns the same tank, so that no change is seen.
  expect(linkSeam(linked, 'V:0:2', 'w1')).toBe(linked);
  // The code is trimmed, and the link beside it has to survive.
  const coded = setSeamCode(linked, 'V:0:2', ' X ');
  expect(coded.seamData['V:0:2']).toEqual({ weldId: 'w1', code: 'X' });
  // A blank code removes the entry's code and does not store an empty one.
  expect(setSeamCode(coded, 'V:0:2', ' ').seamData['V:0:2']).toEqual({ weldId: 'w1' });
  // Empty and undefined values clear a field: heat A1 and material A516 go, and the certificate is
  // all that is left of the plate's data.
  const plate = setPlateData(tank, 'P:0:1', { heatNo: '', certNo: 'C', material: undefined });
  expect(plate.plateData['P:0:1']).toEqual({ certNo: 'C' });
});

test('two seams, or two plates, with one code', () => {
  // V1-01 is what `V:0:1` is called anyway. The other two seams get it in other spellings, and all
  // three have to meet under one code.
  const twice = setSeamCode(setSeamCode(tank, 'V:0:2', 'v1-01'), 'HS:0:1', 'V1 - 01');
  const both = setPlateData(twice, 'P:0:2', { code: 'T1-01' });
  const conflicts = findConflicts(layoutOf(both));
  expect(conflicts).toEqual([
    { scope: 'seam', code: 'V1-01', keys: ['V:0:1', 'V:0:2', 'HS:0:1'] },
    { scope: 'plate', code: 'T1-01', keys: ['P:0:1', 'P:0:2'] },
  ]);
  // Three seams and two plates make five keys.
  expect(conflictKeys(conflicts).size).toBe(5);
  // With `platesShared` set, one of the two conflicts is no longer reported.
  expect(findConflicts({ ...layoutOf(both), platesShared: true })).toHaveLength(1);
  expect(findConflicts(layoutOf(tank))).toEqual([]);
});
