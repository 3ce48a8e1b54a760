import { expect, test } from 'vitest';
import { newWeld } from './record/weld.ts';
import { weldName } from './weldName.ts';

test('only where several welds have one number the line tells which is meant', () => {
  const welds = ['L1/S-1', 'L2/s-1', 'L2/S-2', '/S-1', 'L3/'].map((name) => {
    const [line = '', weldNo = ''] = name.split('/');
    return newWeld({ line, weldNo });
  });
  expect(welds.map((weld) => weldName({ welds }, weld))).toEqual(['L1 / S-1', 'L2 / s-1', 'S-2', 'S-1', '—']);
});
