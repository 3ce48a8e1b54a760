import { expect, test } from 'vitest';
import { hasExt, safeFileName, sanitizeFileName, sanitizeSegment, withoutExt, zipFileName } from './fileName.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['a<b>:c',                        'a-b-c'],
  ['Hat  6"\t#150 . .',             'Hat 6-#150' ],
  ['con',                           '_con'],
  ['CON.txt',                       '_CON.txt'],
  ['console',                       'console'],
  ['...',                           '_'],
  ['-.-',                           '_'],
  [undefined,                       '_'],
  [`${'a'.repeat(79)}\u{1f525}`,    'a'.repeat(79)],
])('%j is %j in the archive', (raw, segment) => {
  expect(sanitizeSegment(raw)).toBe(segment);
});

// biome-ignore format: a table is read by columns
test.each([
  ['Report.PDF',                    'Report.pdf'],
  ['rapor.v2.taslak metin',         'rapor.v2.taslak metin'],
  [' .xlsx',                        'dosya.xlsx'],
  [`${'a'.repeat(200)}.xlsx`,       `${'a'.repeat(115)}.xlsx`],
])('the file %j keeps its extension: %j', (raw, name) => {
  expect(sanitizeFileName(raw)).toBe(name);
});

// biome-ignore format: a table is read by columns
test.each([
  ['Flans\u0327-1',                 'Flanş-1'],
  ['a<b>  c.',                      'a_b_ c'],
  ['3"/DN80\n*?\u007f',             '3__DN80____'],
  [' . . ',                         'cizim'],
  ['lpt1.v2',                       '_lpt1.v2'],
  [`${'a'.repeat(118)} .b`,         'a'.repeat(118)],
  [`${'a'.repeat(119)}\u{1f525}`,   'a'.repeat(119)],
])('a dialog proposes %j as %j', (name, proposed) => {
  expect(safeFileName(name)).toBe(proposed);
});

test('an extension is known in any case', () => {
  expect([
    hasExt('a.PDF', 'pdf'),
    hasExt('pdf', 'pdf'),
    withoutExt('a.b.PDF', 'pdf'),
    withoutExt('a.b', 'pdf'),
  ]).toEqual([true, false, 'a.b', 'a.b']);
  expect(zipFileName('a/b: c')).toBe('a-b- c');
});
