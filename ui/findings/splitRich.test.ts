import { expect, test } from 'vitest';
import { splitRich } from './splitRich.ts';

test.each([
  ['Bir için. (İki.) Üç.', [{ text: 'Bir için.' }, { text: '(İki.)' }, { text: 'Üç.' }]],
  [
    'Row "3/8 – 3/4 in. (10 – 19 mm)". PWHT (b) None.',
    [{ text: 'Row "3/8 – 3/4 in. (10 – 19 mm)".' }, { text: 'PWHT (b) None.' }],
  ],
  ['A test of P-No. A to P-No. B qualifies A to B.', [{ text: 'A test of P-No. A to P-No. B qualifies A to B.' }]],
  ['Up to 2.5 mm (see a) row 3.', [{ text: 'Up to 2.5 mm (see a) row 3.' }]],
  [
    'ISO 6947 · Positions: PA flat; PB horizontal.',
    [{ text: 'ISO 6947 · Positions:', items: ['PA flat', 'PB horizontal'] }],
  ],
  ['PA: flat; PB: horizontal', [{ text: '', items: ['PA: flat', 'PB: horizontal'] }]],
  ['Tablo 6: a: 1; b: 2', [{ text: 'Tablo 6:', items: ['a: 1', 'b: 2'] }]],
  [' ', []],
])('%s', (text, parts) => expect(splitRich(text)).toEqual(parts));
