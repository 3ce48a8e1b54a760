/*
 * Checks which positions a test covers, first for single positions, then for several together, and
 * last the wording of the citations. The combined cases build on the single ones: their lists are
 * merged without duplicates, and a pair such as PH with PC adds an inclined position for butt
 * welds only.
 */
import { expect, test } from 'vitest';
import { combinedPositions, positionsQualified } from './positions.ts';

test.each<[string, 'BW' | 'FW', string[] | undefined]>([
  ['PC', 'BW', ['PA', 'PC']],
  ['ph', 'BW', ['PA', 'PE', 'PF', 'PH']],
  ['h l045', 'BW', ['PA', 'PC', 'PE', 'PF', 'H-L045']],
  ['PB', 'BW', undefined],
  ['PD', 'FW', ['PA', 'PB', 'PC', 'PD', 'PE']],
  ['PJ', 'FW', ['PA', 'PB', 'PD', 'PE', 'PG', 'PJ']],
  ['H-L045', 'FW', undefined],
])('a test in %s (%s)', (position, weld, covered) => {
  // The tested position stands last where its row doesn't name it, as with PH. A position without
  // a row gives undefined through the optional chain.
  expect(positionsQualified(position, weld)?.value).toEqual(covered);
});

// The order follows first appearance: PH brings PA, PE, PF, PH, then PC adds itself, then the pair
// adds H-L045. PX has no row and adds nothing, without spoiling the result of PA.
test.each<[string[], 'BW' | 'FW', string[]]>([
  [['PH', 'PC'], 'BW', ['PA', 'PE', 'PF', 'PH', 'PC', 'H-L045']],
  [['PJ', 'PC', 'PH'], 'BW', ['PA', 'PE', 'PG', 'PJ', 'PC', 'PF', 'PH', 'H-L045', 'J-L045']],
  [['PH', 'PC'], 'FW', ['PA', 'PB', 'PC', 'PD', 'PE', 'PF', 'PH']],
  [['PX', 'PA'], 'BW', ['PA']],
])('tests in %s (%s)', (positions, weld, covered) => {
  expect(combinedPositions(positions, weld).value).toEqual(covered);
});

test('the citations name the tested positions and what they cover', () => {
  // The list in this text comes from the table row, so PH is missing from it and gets a sentence
  // of its own. The combined citation lists the whole value instead.
  expect(positionsQualified('PH', 'BW')?.citation().detail).toEqual({
    tr: 'Tablo 9 · PH (boru, düşey yukarı) test satırı. Kapsanan pozisyonlar: PA (yatay oluk), PE (tavan), PF (düşey yukarı). Test pozisyonu PH de kapsanır.',
    en: 'Table 9 · test row PH (pipe, vertical up). Positions qualified: PA (flat), PE (overhead), PF (vertical up). The test position PH itself is also qualified.',
  });
  expect(combinedPositions(['PH', 'PC'], 'BW').citation().detail.en).toBe(
    'Clause 5.8 · Test positions PH + PC. PH with PC also qualifies H-L045. Positions qualified: PA (flat), PE (overhead), PF (vertical up), PH (pipe, vertical up), PC (horizontal), H-L045 (45° inclined pipe, upward).',
  );
});
