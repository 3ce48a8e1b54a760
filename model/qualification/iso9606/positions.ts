// ISO 9606-1: the welding positions that a test covers.
import { workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import type { CitedValue } from '../citedRange.ts';
import { normPosCode } from '../codes/positionCodes.ts';
import { isoPos, isoPosList } from '../codes/positionNames.ts';
import { C_POSITIONS, T9, T10 } from './clauses.ts';
import { BUTT_POSITIONS, FILLET_POSITIONS } from './tables.ts';

/** A code in the writing of the tables: "h l045" is H-L045. */
export const normPos = (code: string): string => normPosCode(code.replace(/\s/g, ''));

const qualified = (positions: readonly string[]): Bilingual => ({
  tr: `Kapsanan pozisyonlar: ${isoPosList(positions, 'tr')}`,
  en: `Positions qualified: ${isoPosList(positions, 'en')}`,
});

/** Null when the table has no row for the position. Any weld but "BW" is a fillet weld. */
export function positionsQualified(testPosition: string, weld: string): CitedValue | null {
  const tested = normPos(testPosition);
  const [table, clause] = weld === 'BW' ? [BUTT_POSITIONS, T9] : [FILLET_POSITIONS, T10];
  const row = table.get(tested);
  if (row === undefined) return null;
  // The rows of pipe positions name only those of plates.
  const namesItself = row.includes(tested);
  const itself = {
    tr: `Test pozisyonu ${tested} de kapsanır`,
    en: `The test position ${tested} itself is also qualified`,
  };
  return {
    value: namesItself ? row : [...row, tested],
    citation: () =>
      workedCitation(
        clause,
        { tr: `${isoPos(tested, 'tr')} test satırı`, en: `test row ${isoPos(tested, 'en')}` },
        qualified(row),
        ...(namesItself ? [] : [itself]),
      ),
  };
}

/** Butt welds in both positions of a pair cover the inclined pipe too. */
const PAIRS = [
  { fixed: 'PH', inclined: 'H-L045' },
  { fixed: 'PJ', inclined: 'J-L045' },
];

/** What a test covers that was made in several positions. */
export function combinedPositions(testPositions: readonly string[], weld: string): CitedValue {
  const tested = testPositions.map(normPos);
  const pairs = PAIRS.filter(({ fixed }) => weld === 'BW' && tested.includes(fixed) && tested.includes('PC'));
  const value = [
    ...new Set([
      ...tested.flatMap((position) => positionsQualified(position, weld)?.value ?? []),
      ...pairs.flatMap(({ inclined }) => [inclined, ...(BUTT_POSITIONS.get(inclined) ?? [])]),
    ]),
  ];
  return {
    value,
    citation: () =>
      workedCitation(
        C_POSITIONS,
        { tr: `Test pozisyonları ${tested.join(' + ')}`, en: `Test positions ${tested.join(' + ')}` },
        ...pairs.map(({ fixed, inclined }) => ({
          tr: `${fixed} ile PC birlikte ${inclined} pozisyonunu da kapsar`,
          en: `${fixed} with PC also qualifies ${inclined}`,
        })),
        qualified(value),
      ),
  };
}
