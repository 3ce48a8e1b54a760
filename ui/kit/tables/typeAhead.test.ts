import { expect, test } from 'vitest';
import { typeAhead } from './typeAhead.ts';

const REPAIRS = ['Yok', 'Tamir gerekli', 'Tamir yapıldı', 'Repair OK', 'Kesildi', 'OK (Bitti)'];

test.each([
  ['t', 'Tamir gerekli'],
  ['tt', 'Tamir yapıldı'],
  ['ttt', 'Tamir gerekli'],
  ['tamir y', 'Tamir yapıldı'],
  ['K', 'Kesildi'],
  ['bi', 'OK (Bitti)'],
  ['x', undefined],
  ['xr', 'Repair OK'],
])('the letters "%s" find "%s"', (letters, found) => {
  const find = typeAhead();
  expect([...letters].map((letter, now) => find(REPAIRS, letter, now)).at(-1)).toBe(found);
  expect(find(REPAIRS, 'y', 5000)).toBe('Yok');
});
