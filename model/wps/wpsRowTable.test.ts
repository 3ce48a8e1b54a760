import { expect, test } from 'vitest';
import { compressNumbers } from './passRuns.ts';
import { applyToGroup, groupRows, mergeRanges } from './wpsRowGroups.ts';
import { newWpsRow, type WpsRow } from './wpsRows.ts';
import { csvCell, wpsRowsTable } from './wpsRowTable.ts';

const point = { process: '135', voltage: '25', travel: '30' };
const ROWS: WpsRow[] = [
  newWpsRow({ ...point, layer: '2', pass: 2, layerIdx: 1, current: '100-120', timeSec: '40' }),
  newWpsRow({ ...point, layer: '3', pass: 3, layerIdx: 1, current: '110-130', timeSec: '55', process: '141' }),
  newWpsRow({ ...point, layer: '4', pass: 4, layerIdx: 1, current: '200', side: 'B' }),
];

test.each([
  [[1, 2, 3, 5], '', '1–3, 5'],
  [[5, 4, 4], 'P', 'P4–P5'],
])('the passes %j with the prefix "%s" read %s', (numbers, prefix, text) => {
  expect(compressNumbers(numbers, prefix)).toBe(text);
});

test.each([
  ['ranges span', ['100-120', '110-130', ' '], '100–130'],
  ['one text stays as typed', ['1,2', '1,2 '], '1,2'],
  ['equal numbers are one', ['1,2', '1.2'], '1.2'],
  ['words are listed', ['100', 'düşük'], '100 / düşük'],
  ['nothing', ['', ' '], ''],
])('merged values: %s', (_, texts, merged) => {
  expect(mergeRanges(texts)).toBe(merged);
});

test('the passes of one layer and side share a line', () => {
  const groups = groupRows(ROWS);
  expect(groups.map(({ key, label }) => [key, label])).toEqual([
    ['L1', 'A · 2–3'],
    ['BL1', 'B · 4'],
  ]);
  expect(groups[0]?.merged).toMatchObject({
    process: '135 / 141',
    current: '100–130',
    voltage: '25',
    timeSec: '40–55',
  });
});

test('typing into a group changes its rows only', () => {
  const rows = ROWS.map((row) => ({ ...row }));
  applyToGroup(rows, 'L1', 'voltage', '27');
  expect(rows.map(({ voltage }) => voltage)).toEqual(['27', '27', '25']);
});

test('the table of an inch drawing shows inches and only the columns that have values', () => {
  const row = newWpsRow({ layer: '1', lengthMm: '254', current: '200', voltage: '25', travel: '12' });
  const { columns, rows } = wpsRowsTable([row], 'inFrac', 'pass', '', 'en', 'ASME');
  const headers = Object.fromEntries(columns.map(({ key, header }) => [key, header]));
  expect(headers).toMatchObject({
    travel: 'Travel speed [in/min]',
    heat: 'Heat input [kJ/in]',
    lengthMm: 'Length [in]',
  });
  expect(Object.keys(headers)).not.toContain('timeSec');
  expect(Object.keys(headers)).not.toContain('side');
  expect(rows).toMatchObject([{ layer: '1', lengthMm: '10', heat: '25.00' }]);
});

test('a line of the layer table has the heat input of all its passes', () => {
  const { columns, rows } = wpsRowsTable(ROWS, 'mm', 'layer');
  expect(columns[0]).toEqual({ key: 'side', header: 'Taraf' });
  // 0.6 × 25 × 110 × 60 / 300000 with TIG, 0.8 × 25 × 120 × 60 / 300000 with MAG
  expect(rows.map(({ side, heat }) => [side, heat])).toEqual([
    ['A', '0.33–0.48'],
    ['B', '0.80'],
  ]);
});

test.each([
  ['200 A', '200 A'],
  ['a;b', '"a;b"'],
  ['1/2" \n', '"1/2"" \n"'],
])('a CSV cell: %j', (text, cell) => {
  expect(csvCell(text)).toBe(cell);
});
