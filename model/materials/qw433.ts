// ASME IX, Table QW-433: the filler groups (F-numbers) that a welder's test covers.
import type { Bilingual } from '#model/language.ts';

/** Tests with F-number 1 to 5: the number and B (with backing) or N (without). */
export const QW433_MATRIX: Readonly<Record<string, readonly string[]>> = {
  F1B: ['F1B'],
  F1N: ['F1B', 'F1N'],
  F2B: ['F1B', 'F2B'],
  F2N: ['F1B', 'F2B', 'F2N'],
  F3B: ['F1B', 'F2B', 'F3B'],
  F3N: ['F1B', 'F2B', 'F3B', 'F3N'],
  F4B: ['F1B', 'F2B', 'F3B', 'F4B'],
  F4N: ['F1B', 'F2B', 'F3B', 'F4B', 'F4N'],
  F5B: ['F1B', 'F5B'],
  F5N: ['F1B', 'F5B', 'F5N'],
};

export interface Qw433Group extends Bilingual {
  /** The tested F-numbers that the row is for. */
  with: readonly number[];
  /** The F-numbers covered; "same": only the tested one. */
  for: readonly number[] | 'same';
}

const ALUMINIUM = [21, 22, 23, 24, 25, 26];
const NICKEL = [34, 41, 42, 43, 44, 45, 46];
const TITANIUM = [51, 52, 53, 54, 55];

export const QW433_GROUPS: readonly Qw433Group[] = [
  {
    with: [6],
    for: [6],
    tr: 'Herhangi F-No 6 → tüm F-No 6 [Not (1): SFA dışı, QW-442 analizine uyan çıplak dolu tel F-No 6 sayılır]',
    en: 'Any F-No. 6 → all F-No. 6 [Note (1): a bare solid filler not covered by an SFA spec conforming to a QW-442 analysis is F-No. 6]',
  },
  {
    with: ALUMINIUM,
    for: ALUMINIUM,
    tr: 'Herhangi F-No 21–26 → tüm F-No 21–26',
    en: 'Any F-No. 21 through 26 → all F-No. 21 through 26',
  },
  {
    with: [31, 32, 33, 35, 36, 37],
    for: 'same',
    tr: 'F-No 31, 32, 33, 35, 36, 37 → yalnız testteki F-No',
    en: 'F-No. 31, 32, 33, 35, 36 or 37 → only the same F-No. as used in the test',
  },
  {
    with: NICKEL,
    for: NICKEL,
    tr: 'F-No 34 veya herhangi 41–46 → F-No 34 ve tüm 41–46',
    en: 'F-No. 34 or any F-No. 41 through 46 → F-No. 34 and all F-No. 41 through 46',
  },
  {
    with: TITANIUM,
    for: TITANIUM,
    tr: 'Herhangi F-No 51–55 → tüm F-No 51–55',
    en: 'Any F-No. 51 through 55 → all F-No. 51 through 55',
  },
  { with: [61], for: [61], tr: 'Herhangi F-No 61 → tüm F-No 61', en: 'Any F-No. 61 → all F-No. 61' },
  {
    with: [71, 72],
    for: 'same',
    tr: 'F-No 71–72 → yalnız testteki F-No',
    en: 'F-No. 71 through 72 → only the same F-No. as used in the test',
  },
];
