/*
 * Pins down the path from typed text to verdict: how numbers are read, how limits are rounded and
 * written, and how single outcomes are combined into one. The cases sit mostly on the edges, where
 * a value equals its limit, reads like it after rounding, or is not there yet. Limits are expected
 * even without a measured value, since they are shown before anything is entered.
 */
import { expect, test } from 'vitest';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { unknownLimit } from './cells.ts';
import { atMost, between, combine, tblLimit, tolerance } from './limits.ts';
import { atLeast } from './minimum.ts';
import { mmText, npsValue, tolText } from './numbers.ts';

// Comma and point both serve as the decimal sign, so a text with the two together is refused
// rather than guessed at, even though `fx` writes thousands that way.
test.each([
  [' 12,5 ', 12.5],
  ['1e-3', 0.001],
  ['1.234,5', Number.NaN],
  ['1,2,3', Number.NaN],
  ['12 mm', Number.NaN],
  ['0x10', Number.NaN],
  ['', Number.NaN],
  [undefined, Number.NaN],
])('%j reads as %d', (typed, number) => expect(n(typed)).toBe(number));

test('numbers are written as the language does, rounded as people round them', () => {
  // In binary 1.4 × 1.75 falls just short of 2.45, yet it has to round up to 2,5; −0.001 loses its
  // sign along with its digits.
  expect([fx(Number.NaN), fx(1234.5), fx(2), fx(0.125, 2, 'en'), fx(1.4 * 1.75, 1), fx(-0.001)]).toEqual([
    '—',
    '1.234,5',
    '2',
    '0.13',
    '2,5',
    '0',
  ]);
  expect([mmText(0.76, 'tr'), mmText(0.76, 'en')]).toEqual(['0,76 mm (0.030 in)', '0.76 mm (0.030 in)']);
  // Only a minus of zero is shortened to "0 in". A plus of zero goes through `inch`, which gives
  // three decimals to anything below 0.1 in.
  expect([tolText(0.2, 0, 'tr'), tolText(0, 0.15, 'tr'), tolText(1.5, 1.5, 'tr')]).toEqual([
    '+0,2 / −0 mm (+0.008 / −0 in)',
    '+0 / −0,15 mm (+0.000 / −0.006 in)',
    '±1,5 mm (±0.059 in)',
  ]);
});

// The pieces between spaces are added up, 1 + 1/2 = 1.5, and a single unreadable piece makes the
// whole sum NaN.
test.each([
  ['1 1/2', 1.5],
  ['3/4', 0.75],
  ['2.5', 2.5],
  ['1,5', Number.NaN],
  ['', Number.NaN],
])('NPS %j is %d', (typed, size) => expect(npsValue(typed)).toBe(size));

test('a value on its limit is within it, in spite of how machines reckon', () => {
  const within = tolerance({ m: '10,2', nom: '10' }, 'm', 'nom', 0.2, 0);
  expect(within).toEqual({
    verdict: 'ok',
    limit: { tr: '+0,2 / −0 mm (+0.008 / −0 in)', en: '+0.2 / −0 mm (+0.008 / −0 in)' },
    detail: { tr: 'Sapma +0,2 mm · aralık 10 … 10,2 mm', en: 'Deviation +0.2 mm · range 10 … 10.2 mm' },
  });
  expect(tolerance({ m: '10,3', nom: '10' }, 'm', 'nom', 0.2, 0).verdict).toBe('nok');
  // The limit needs only plus and minus, so it is there although the missing nominal value leaves
  // no deviation to judge.
  expect(tolerance({ m: '10,3' }, 'm', 'nom', 0.2, 0)).toMatchObject({ verdict: 'incomplete', limit: {} });
  expect(between('22,75', 22.75, 23.25, '°')).toMatchObject({ verdict: 'ok', limit: { tr: '22,75 – 23,25 °' } });
});

test('a refused value never reads like the limit that refuses it', () => {
  // The lower end is 7.11 − 0.88875 = 6.22125, which two decimals would write as 6,22, just like
  // the refused value. `digitsBeside` therefore asks for three.
  expect(tolerance({ m: '6,22', t: '7,11' }, 'm', 't', 1.0665, 0.88875)).toMatchObject({
    verdict: 'nok',
    limit: { tr: '+1,067 / −0,889 mm (+0.042 / −0.035 in)' },
    detail: { tr: 'Sapma −0,89 mm · aralık 6,221 … 8,177 mm' },
  });
  expect(atMost('0,89', 0.88875)).toMatchObject({ verdict: 'nok', limit: { en: '≤ 0.889 mm (0.035 in)' } });
  expect(atLeast('6,22', 6.22125)).toMatchObject({ verdict: 'nok', limit: { en: '≥ 6.221 mm' } });
  // 6.23 and 6.22 differ with two decimals already, so the same limit stays short here.
  expect(atLeast('6,23', 6.22125)).toMatchObject({ verdict: 'ok', limit: { en: '≥ 6.22 mm' } });
});

// A negative size counts as not entered, which is why −9 is incomplete instead of passing as less
// than 0.8.
test.each([
  ['0,8', {}, 'ok'],
  ['0,8', { strict: true }, 'nok'],
  ['0,81', {}, 'nok'],
  ['', {}, 'incomplete'],
  ['-9', {}, 'incomplete'],
])('%j against at most 0.8 %o is %s', (typed, options, verdict) => {
  expect(atMost(typed, 0.8, options).verdict).toBe(verdict);
});

test('parts that nobody has measured yet neither pass nor fail', () => {
  const part = (name: string, typed: string) => ({ name, out: atMost(typed, 1) });
  expect(combine([part('H', ''), part('W', '')]).verdict).toBe('incomplete');
  // One measured part that passes is enough for "ok"; the empty one is left out of the verdict but
  // still shows its limit.
  expect(combine([part('H', '1'), part('W', '')]).verdict).toBe('ok');
  expect(combine([part('H', '2'), part('W', '')])).toMatchObject({
    verdict: 'nok',
    limit: { en: 'H ≤ 1 mm (0.039 in) · W ≤ 1 mm (0.039 in)' },
    detail: { tr: 'Sınır dışı: H' },
  });
});

test('a measured part whose limit is unknown is decided by a person, unless another part fails', () => {
  const unknown = (typed: string) => ({ name: 'W', out: unknownLimit(typed) });
  const height = (typed: string) => ({ name: 'H', out: atMost(typed, 1) });
  expect(combine([height('1'), unknown('')]).verdict).toBe('ok');
  // The detail comes from the undecided part, while its own limit gives way to the joined one of
  // both parts.
  expect(combine([height('1'), unknown('3')])).toMatchObject({
    verdict: 'manual',
    limit: { en: 'H ≤ 1 mm (0.039 in) · W ≥ ?' },
    detail: { en: 'This value is not in the program: check the standard and decide manually.' },
  });
  // `combine` looks for failed parts before undecided ones, so this order must stay.
  expect(combine([height('2'), unknown('3')]).verdict).toBe('nok');
});

test('flange limits bear the inches of the printed table', () => {
  // 5 is not among the printed inches, so it is converted: 5 / 25.4 = 0.197, written 0.20.
  expect([tblLimit(12.7, 'B16.5').tr, tblLimit(5, 'B16.5').tr, tblLimit(3, 'B16.47', 'Çap').tr]).toEqual([
    '≤ 12,7 mm (0.50 in)',
    '≤ 5 mm (0.20 in)',
    'Çap ≤ 3 mm (0.12 in)',
  ]);
});
