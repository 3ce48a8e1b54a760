import { expect, test } from 'vitest';
import { nextSort, RowSorter, type SortValue } from './sortRows.ts';

const sorted = (values: SortValue[], descending = false) =>
  new RowSorter<{ value: SortValue; place: number }>().sort(
    values.map((value, place) => ({ value, place })),
    (row) => row.value,
    descending,
  );

test.each([
  ['the Turkish alphabet', ['z', 'ı', 'i', 'ç', 'c', 'h'], ['c', 'ç', 'h', 'ı', 'i', 'z']],
  ['numbers inside codes', ['W-10', 'W-9', 'W-100'], ['W-9', 'W-10', 'W-100']],
  ['numbers by size, empty ones first', [10, 9.5, undefined, 100], [undefined, 9.5, 10, 100]],
])('sorts by %s', (_, values, order) => {
  expect(sorted(values).map((row) => row.value)).toEqual(order);
});

test('equal rows keep their order in both directions', () => {
  const values = ['B', 'A', 'B', 'A'];
  expect(sorted(values).map((row) => row.place)).toEqual([1, 3, 0, 2]);
  expect(sorted(values, true).map((row) => row.place)).toEqual([0, 2, 1, 3]);
});

test('values that come later find their place, however close they lie', () => {
  const sorter = new RowSorter<number>();
  const own = (value: number) => value;
  const values = [0, 1];
  for (let step = 1; step <= 300; step++) {
    values.push(1 / (step + 1)); // always between 0 and the one before
    expect(sorter.sort([...values], own, false)).toEqual(values.toSorted((a, b) => a - b));
  }
});

test('a header sorts up, then down, then not at all', () => {
  const up = nextSort({ column: 'line', descending: true }, 'weldNo');
  const down = nextSort(up, 'weldNo');
  expect([up, down, nextSort(down, 'weldNo')]).toEqual([
    { column: 'weldNo', descending: false },
    { column: 'weldNo', descending: true },
    undefined,
  ]);
});
