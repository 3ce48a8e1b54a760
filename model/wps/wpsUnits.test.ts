import { expect, test } from 'vitest';
import { emptyFiller } from './emptySections.ts';
import { defaultWps, newWpsMaterial, type WpsRecord } from './wps.ts';
import { newWpsRow } from './wpsRows.ts';
import { convertWpsUnits } from './wpsUnits.ts';

const metric = (): WpsRecord => ({
  ...defaultWps(),
  size: { a: '≥5', z: '', s1: '4-6', s2: '', note: '5 mm' },
  rows: [newWpsRow({ wireDia: '1,2', travel: '30-35', wireSpeed: '8', lengthMm: '254', preheat: '100' })],
  materials: [newWpsMaterial({ thickness: '10', diameter: '60,3' })],
  filler: { ...emptyFiller(), size: '2,4' },
});

test('lengths and speeds change with the units and come back', () => {
  const wps = metric();
  convertWpsUnits(wps, 'mm', 'inFrac');
  expect(wps).toMatchObject({
    size: { a: '≥0.197', z: '', s1: '0.1575-0.2362', note: '5 mm' },
    rows: [{ wireDia: '0.0472', travel: '11.81-13.78', wireSpeed: '315', lengthMm: '254', preheat: '100' }],
    materials: [{ thickness: '0.3937', diameter: '2.374' }],
    filler: { size: '2,4' }, // always mm
  });
  convertWpsUnits(wps, 'in', 'mm');
  expect(wps).toMatchObject({
    size: { a: '≥5', s1: '4-6' },
    rows: [{ wireDia: '1.2', travel: '30-35', wireSpeed: '8' }],
    materials: [{ thickness: '10', diameter: '60.3' }],
  });
});

// biome-ignore format: a table is read by columns
test.each([
  ['3/8',       '9.53'],
  ['1/4-1 1/2', '6.35-38.1'],
  ['0.5',       '12.7'],
  ['10/12',     '254/304.8'],
])('%s in a drawing in inches is %s mm', (inches, mm) => {
  const wps = { ...metric(), materials: [newWpsMaterial({ thickness: inches })] };
  convertWpsUnits(wps, 'inFrac', 'mm');
  expect(wps.materials[0]?.thickness).toBe(mm);
});

test('both inch settings have the same numbers', () => {
  const wps = metric();
  convertWpsUnits(wps, 'in', 'inFrac');
  expect(wps.rows[0]?.travel).toBe('30-35');
});
