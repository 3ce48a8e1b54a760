/*
 * Checks how keys follow a change of the courses, how they are read back, and how codes are filled
 * in and compared. Two mappings stand for the changes: one raises each course by one, the other
 * takes out course 1.
 */
import { expect, test } from 'vitest';
import { codeKey, fmtCode } from './codes.ts';
import { type CourseMapping, remapKey, remapRecord, seamOfSegment, tankKey, unitCourse } from './keys.ts';

const up: CourseMapping = (_family, course) => course + 1;
/** The second of several courses goes, with both seams that bound it. */
const without: CourseMapping = (family, course) => {
  // The seam H:0 lies above course 0 and so bounds course 1 from below; H:1 bounds it from above.
  // Both go, while H:2 becomes H:1.
  const isSeam = family === 'H' || family === 'HS';
  if (course === 1 || (isSeam && course === 0)) return undefined;
  return course > 1 ? course - 1 : course;
};

// biome-ignore format: a table is read by columns
test.each<[string, string, string | undefined]>([
  ['P:0:3',                      'P:1:3',                      'P:0:3'],
  ['V:2:5',                      'V:3:5',                      'V:1:5'],
  ['H:1',                        'H:2',                        undefined],
  ['HS:10:4',                    'HS:11:4',                    'HS:9:4'],
  ['C:0',                        'C:1',                        'C:0'],
  ['J:V:1:3:top',                'J:V:2:3:top',                undefined],
  ['manual:V:0:2:RT:1:T',        'manual:V:1:2:RT:1:T',        'manual:V:0:2:RT:1:T'],
  ['auto:en:H:2:VT',             'auto:en:H:3:VT',             'auto:en:H:1:VT'],
  ['auto:en:H:30:≤ 13:RT:1',     'auto:en:H:30:≤ 13:RT:1',     'auto:en:H:30:≤ 13:RT:1'],
  ['auto:en:H:31:8–13:RT:1:xL',  'auto:en:H:31:8–13:RT:1:xL',  'auto:en:H:31:8–13:RT:1:xL'],
  ['SBS:1',                      'SBS:1',                      'SBS:1'],
  ['BS:l:1:1:2',                 'BS:l:1:1:2',                 'BS:l:1:1:2'],
  ['AS:1',                       'AS:1',                       'AS:1'],
])('%s after a change of the courses', (key, raised, lowered) => {
  // The rows with "≤ 13" and "8–13" must come back unchanged, as their H:30 and H:31 are no
  // courses. In "auto:en:H:2:VT" a letter follows the number, so it is renumbered.
  expect([remapKey(key, up), remapKey(key, without)]).toEqual([raised, lowered]);
});

// V:2:1 moves to the very key that V:1:1 loses, so the orphan must keep its old key apart from the
// kept entries.
test('what loses its key becomes an orphan', () => {
  const orphans = {};
  expect(remapRecord({ 'V:2:1': 'a', 'V:1:1': 'b', SB: 'c' }, without, orphans)).toEqual({ 'V:1:1': 'a', SB: 'c' });
  expect(orphans).toEqual({ 'V:1:1': 'b' });
});

test('keys are read', () => {
  // V:0:1 is a whole seam and no segment, hence undefined.
  expect(['HS:2:1', 'SBS:1', 'RSS:3', 'V:0:1'].map(seamOfSegment)).toEqual(['H:2', 'SB', 'RS', undefined]);
  expect(['C:12', 'roof'].map(unitCourse)).toEqual([12, undefined]);
  expect(tankKey.junction(tankKey.vertical(1, 3), 'top')).toBe('J:V:1:3:top');
});

test('codes', () => {
  // The missing tag and k leave nothing, and 7 is padded to 007.
  expect(fmtCode('{H}/{h}-{n}{tag}{k}', { H: '$&', h: 3, n: 7 }, 3)).toBe('$&/3-007');
  // Upper case follows Turkish rules, where i becomes İ.
  expect(['  sb - 01 ', 'hi-1', undefined].map(codeKey)).toEqual(['SB-01', 'Hİ-1', '']);
});
