import { freeze, produce } from 'immer';
import { expect, test, vi } from 'vitest';
import { oncePerRecord } from './perRecord.ts';

interface Row {
  cells: number[];
}
const total = ({ cells }: Row) => cells.reduce((sum, cell) => sum + cell, 0);

test('a frozen record is looked at once', () => {
  const compute = vi.fn(total);
  const remembered = oncePerRecord(compute);
  const row = freeze({ cells: [1, 2] }, true);
  expect([remembered(row), remembered(row)]).toEqual([3, 3]);
  expect(compute).toHaveBeenCalledTimes(1);
});

test('inside an edit the answer follows every change, and the old record keeps its own', () => {
  const remembered = oncePerRecord(total);
  const before = freeze({ rows: [{ cells: [1, 2] }] as Row[] }, true);
  const after = produce(before, ({ rows }) => {
    const draft = rows[0] as Row;
    expect(remembered(draft)).toBe(3);
    draft.cells.push(10);
    expect(remembered(draft)).toBe(13);
    // A record that is new to the document is a plain one, no draft, and may still change as well.
    const added: Row = { cells: [5] };
    rows.push(added);
    expect(remembered(added)).toBe(5);
    added.cells.push(1);
    expect(remembered(added)).toBe(6);
    draft.cells.push(100);
  });
  expect(before.rows.map(remembered)).toEqual([3]);
  expect(after.rows.map(remembered)).toEqual([113, 6]);
});
