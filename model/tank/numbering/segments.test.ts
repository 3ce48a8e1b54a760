/*
 * Looks up segments of the long seams on one small two-course layout by position and by key, and
 * checks the junctions and sample codes of that same layout.
 */
import { expect, test } from 'vitest';
import { buildLayout } from '../layout/buildLayout.ts';
import { defaultTank } from '../record/tank.ts';
import { junctions } from './junctions.ts';
import { schemeSample } from './schemeSample.ts';
import { segAt, segSeam } from './segments.ts';

/** The upper course is open from 15,000 to 18,868. */
const plates = { height: 2000, plateLength: 7500, plateCount: 2, thickness: 6, startOffset: 0 };
/**
 * π × (6000 + 6) is about 18,868, and two plates of 7500 leave 3868.
 */
const lower = { ...plates, closureLength: 3868, closure: 'closed' as const };
const layout = buildLayout(
  defaultTank({ diameter: 6000, courses: [lower, { ...plates, closureLength: 0, closure: 'gap' as const }] }),
);

// At 18,800 the start of the first segment is nearer around the shell, but segAt doesn't wrap:
// with no stretch to the right it returns the last one.
test.each([
  [0, 'HS:0:1'],
  [7499.9, 'HS:0:1'],
  [7500, 'HS:0:2'],
  [16000, 'HS:0:2'],
  [18800, 'HS:0:2'],
])('the horizontal seam at %d', (x, key) => {
  expect(segAt(layout, 'H:0', x)?.key).toBe(key);
});

test('a segment as a seam lies between the plates on both its sides', () => {
  // P:0:1 and P:0:3 only touch the span from 7500 to 15,000 at its ends, so they aren't listed.
  expect(segSeam(layout, 'HS:0:2')).toMatchObject({ length: 7500, course: 0, plates: ['P:1:2', 'P:0:2'] });
  expect(segSeam(layout, 'SBS:3')).toMatchObject({ kind: 'SB', length: 3868, plates: ['P:0:3'] });
  expect(segSeam(layout, 'HS:0:9')).toBeUndefined();
});

test('where vertical seams end on a horizontal one', () => {
  expect(junctions(layout).find(({ id }) => id === 'J:V:1:1:bot')).toMatchObject({ x: 7500, y: 2000, seg: 'HS:0:2' });
});

test('a sample shows the first codes of each kind that there is', () => {
  expect(schemeSample(layout).map(({ kind, codes }) => `${kind} ${codes}`)).toEqual([
    'plate T1-01,T1-02,T1-03C',
    'V V1-01,V1-02,V1-03',
    'H H1-01,H1-02',
    'SB SB-01,SB-02,SB-03',
  ]);
});
