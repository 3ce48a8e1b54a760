/*
 * Checks that numbers put into help sentences follow the language, and that a table of limits by
 * pipe size is told as one short sentence.
 */
import { expect, test } from 'vitest';
import { npsBand } from '../standards/fittings/npsBand.ts';
import { eachSize, upToSize } from '../standards/fittings/toldSizes.ts';
import { plusMinusText } from './nominal.ts';
import { en, shareText, tr } from './told.ts';

test('a help tells the limits of its table as each language writes them', () => {
  // Bare numbers are written by the tag itself, whereas the share arrives in both languages and
  // the tag picks one.
  expect(tr`≤ ${1.5} mm, ${shareText(0.125)}`).toBe('≤ 1,5 mm, %12,5');
  expect(en`≤ ${1.5} mm, ${shareText(0.125)}`).toBe('≤ 1.5 mm, 12.5 %');

  const table = [
    { ...npsBand('1/2', '2 1/2'), off: 1 },
    { ...npsBand('3', '10'), off: 1 },
    { ...npsBand('12', '24'), off: 2.5 },
    { ...npsBand('26'), off: 3 },
  ];
  const limit = ({ off }: { off: number }) => plusMinusText([off, off]);
  // The first two bands have the same limit and are told as one span, ½–10; the unit stands only
  // after the first limit.
  expect(eachSize(table, limit).en).toBe('NPS ½–10: ±1 mm; 12–24: ±2.5; 26: ±3');
  expect(upToSize(table, limit)).toEqual({
    tr: 'NPS 10’a kadar ±1 mm, 12–24 ±2,5, üstünde ±3',
    en: '±1 mm up to NPS 10, ±2.5 for 12–24, ±3 above',
  });
});
