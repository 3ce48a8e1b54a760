import { expect, test } from 'vitest';
import { cellsOf } from './pastedCells.ts';

test('blank lines at the end of pasted cells empty the rows that are there, and make no new ones', () => {
  const text = '1\t2\r\n\t\r\n3\t\r\n\t\r\n\t\r\n';
  const linesOver = (rows: number) => cellsOf(text, rows).map((line) => line.join('|'));
  expect([linesOver(1), linesOver(4)]).toEqual([
    ['1|2', '|', '3|'],
    ['1|2', '|', '3|', '|'],
  ]);
});
