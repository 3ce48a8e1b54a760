import { expect, test } from 'vitest';
import { matches } from './search.ts';

test.each([
  ['isci', 'İŞÇİ', true],
  ['IŞIL', 'ışıl işlem', true],
  ['gtaw ', '141 · GTAW (TIG)', true],
  ['k-04 kaynakci', 'K-04', false],
])('"%s" in "%s": %s', (typed, text, found) => {
  expect(matches(typed, text)).toBe(found);
});
