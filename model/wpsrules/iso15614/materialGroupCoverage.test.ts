/*
 * Checks materialGroupCoverage against pairs of test and production groups, typed as a user would
 * type them, then the shape of TABLE5 and the wording of two citations. The pairs exercise both
 * stages of the decision: whether the table lists the production pair, and whether the tested
 * sub-groups reach it. Steel pairs come first, then those with nickel, and swapped orders show
 * that the order of typing does not matter.
 */
import { expect, test } from 'vitest';
import { materialGroupCoverage } from './materialGroupCoverage.ts';
import { TABLE5 } from './materialGroupTables.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['1.2/1.1',   '1.3/1.1',   true,  'any sub-group of group 1'],
  ['2/1',       '1.1/1.2',   true,  ''],
  ['2/1',       '2.1/2.1',   false, '2-2 is not in the cell'],
  ['8.1/8.1',   '8.1/8.1',   true,  ''],
  ['8.1/8.1',   '8.2/8.1',   false, 'a higher sub-group'],
  ['8.1/8.1',   '8/8',       false, 'a whole group by a sub-group'],
  ['8/8',       '8.2/8.1',   true,  'sub-groups by a whole group'],
  ['7.1/7.1',   '7.2/7.2',   false, 'group 7 asks for the same sub-group'],
  ['8.2/5.1',   '8.1/4.1',   true,  'group 4 was not tested: the cell decides'],
  ['11.1/1.1',  '1.2/1.1',   true,  ''],
  ['12/1',      '1/1',       false, 'no cell'],
  ['P1/P1',     '1.1/1.1',   false, 'unreadable'],
  // Both test materials are of one group: each covers one of the production.
  ['8.1/8.2',   '8.1/8.2',   true,  ''],
  ['8.1/8.2',   '8.2/8.1',   true,  'in either order'],
  ['8.2/8.1',   '8.1/8.1',   true,  ''],
  ['8.1/8.2',   '8.2/8.2',   false, 'one of them was tested only'],
  ['5.1/5.2',   '1.1/5.2',   true,  ''],
  // Nickel alloys
  ['43/43',     '45/45',     true,  ''],
  ['43/43',     '47/43',     false, ''],
  ['43/8.1',    '8.1/43',    true,  'in either order'],
  ['43/8.1',    '43/8.2',    false, ''],
  ['45/5',      '45/6',      true,  ''],
  ['44/7',      '44/7',      false, 'no row for group 7'],
])('a test of %s, production %s: %s %s', (tested, production, covered) => {
  // The empty defaults satisfy the type checker, as split may return fewer parts. The fourth
  // column is a note for the test title and is not passed on.
  const [[a = '', b = ''], [x = '', y = '']] = [tested.split('/'), production.split('/')];
  expect(materialGroupCoverage(a, b, x, y).covered).toBe(covered);
});

test('every pair of steel groups has a cell', () => {
  // The higher group is the row, so row 3 has columns 1 to 3 and the table forms a triangle.
  for (let row = 1; row <= 11; row++) expect(Object.keys(TABLE5[row] ?? {})).toHaveLength(row);
});

test('the clause names the cell and the footnotes that applied', () => {
  // Row 8 is the steel although 43 was typed first. The pair 43-8 is listed, so it is sub-group
  // 8.2 above the tested 8.1 that fails.
  expect(materialGroupCoverage('43', '8.1', '43', '8.2').citation().detail.en).toBe(
    'Table 6 · row 8 (test material A), column 43 (test material B) cell. This test covers these group combinations: 43-8. Production 43/8.2 is not covered. Footnote b: the same sub-group and any lower sub-group within the same group are covered. Footnote c: for groups 41 to 48, a test with a solid solution or precipitation hardening alloy covers all solid solution or precipitation hardening alloys, respectively, in the same group.',
  );
  // One unreadable group out of four is enough.
  expect(materialGroupCoverage('1.2', '8.1', '1.2', 'x').citation().detail.tr).toBe(
    'Tablo 5 · Grup girişi çözümlenemedi. Grupları "1.2" veya "8-1" biçiminde girin.',
  );
});
