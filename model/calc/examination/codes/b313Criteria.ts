// ASME B31.3, Table 341.3.2-1: a letter for each imperfection, fluid service and kind of weld, and what it allows.
import { bandOf, bandsOf } from '#model/bands.ts';
import { inBoth } from '#model/language.ts';
import type { AcceptanceInput, LimitRule } from '../acceptance.ts';
import { type Limit, limitNumber, MAX, MIN, NP, TXT } from '../limit.ts';
import { app4Random, atMostPart, byT } from '../limitRules.ts';

/**
 * The position of a service here is its column in the LETTERS rows, so both must keep the same
 * order.
 */
const SERVICES = ['normal', 'severe', 'catD'];
/**
 * The position of a kind is the character within a group of four letters: for lof in normal
 * service, 'CAAC' gives a fillet weld, index 2, the letter A.
 */
const KINDS = ['girth', 'long', 'fillet', 'branch'];

/** The letters of the four kinds for each service; "-" is no criterion. */
// biome-ignore format: one line is one printed row
const LETTERS = {
  //         normal  severe  catD
  crack:     ['AAAA', 'AAAA', 'AAAA'],
  lof:       ['CAAC', 'AAAA', 'CA-C'],
  lop:       ['CA-C', 'AA-A', 'CA-C'],
  rounded:   ['EE-E', 'DD-D', '----'],
  linear:    ['GG-G', 'FF-F', '----'],
  undercut:  ['HAHH', 'AAAA', 'IAHH'],
  surfPor:   ['AAAA', 'AAAA', 'AAAA'],
  finish:    ['----', 'JJJJ', '----'],
  concave:   ['KK-K', 'KK-K', 'KK-K'],
  reinf:     ['LLLL', 'LLLL', 'MMMM'],
} as const;
export type B313Row = keyof typeof LETTERS;

/**
 * A service or weld that is not in the lists has index -1, which finds nothing in an array or a
 * string, so the result is undefined instead of another weld's letter.
 */
const crit = (row: B313Row, { opt }: AcceptanceInput): string | undefined =>
  LETTERS[row][SERVICES.indexOf(opt.service ?? '')]?.[KINDS.indexOf(opt.weld ?? '')];

/**
 * Each pair is the upper end of a thickness band and its height in mm. The end belongs to its
 * band: 25 gives 4, while 26 gives 5.
 */
const HEIGHTS = bandsOf([6, 1.5], [13, 3], [25, 4], [Infinity, 5]);
/**
 * Without a band the height is NaN, which stays NaN when M doubles it.
 */
const reinfL = (Tw: number): number => bandOf(HEIGHTS, Tw)?.value ?? Number.NaN;
/**
 * These words repeat the numbers of HEIGHTS, so a change in one needs the same change in the
 * other.
 */
const HEIGHT_RULE = {
  tr: 'Tw ≤ 6: 1,5; ≤ 13: 3; ≤ 25: 4; > 25: 5 mm',
  en: 'Tw ≤ 6: 1.5; ≤ 13: 3; ≤ 25: 4; > 25: 5 mm',
};

/**
 * The keys are the letters of LETTERS. "-" has no entry on purpose: the lookup then finds nothing,
 * and the imperfection has no criterion.
 */
const CRITERIA: Readonly<Record<string, LimitRule>> = {
  A: () => NP(),
  C: atMostPart(
    38,
    0.25,
    "toplam IF + IP, her 150 mm'de 38 mm ya da kaynak boyunun %25'i, küçüğü; dış yüzeyde IF yok",
    'cumulative IF + IP, 38 mm in any 150 mm or 25 % of weld length, lesser; no IF on external surface',
  ),
  D: app4Random(),
  E: app4Random((Tw) => (Tw > 6 ? 1.5 : 1)),
  F: byT(
    'uzunluk ≤ Tw/3; genişlik ≤ min(2,5, Tw/3); toplam ≤ Tw / 12Tw',
    'length ≤ Tw/3; width ≤ min(2.5, Tw/3); cumulative ≤ Tw in 12Tw',
    (Tw) => {
      // The width stands only in the text, while the measured value is compared with the length
      // Tw/3. For Tw = 10 the length is 3.33 and the width min(2.5, 3.33) = 2.5. It is written per
      // language because the decimal sign differs.
      const width = inBoth((lang) => limitNumber(Math.min(2.5, Tw / 3), lang));
      return MAX(
        Tw / 3,
        `Tw/3; genişlik ≤ ${width.tr}; toplam ≤ Tw her 12Tw'de`,
        `Tw/3; width ≤ ${width.en}; cumulative ≤ Tw in 12Tw`,
      );
    },
  ),
  G: byT(
    'uzunluk ≤ 2Tw; genişlik ≤ min(3, Tw/2); toplam ≤ min(4Tw/150 mm, %8)',
    'length ≤ 2Tw; width ≤ min(3, Tw/2); cumulative ≤ min(4Tw per 150 mm, 8 %)',
    (Tw) => {
      // As in F, the width is only told, not judged: Tw = 5 gives a length of 10 and a width of
      // min(3, 2.5) = 2.5.
      const width = inBoth((lang) => limitNumber(Math.min(3, Tw / 2), lang));
      return MAX(
        2 * Tw,
        `2Tw; genişlik ≤ ${width.tr}; toplam ≤ 4Tw her 150 mm'de ya da %8, küçüğü`,
        `2Tw; width ≤ ${width.en}; cumulative ≤ 4Tw per 150 mm or 8 %, lesser`,
      );
    },
  ),
  H: byT('derinlik ≤ min(1 mm, Tw/4)', 'depth ≤ min(1 mm, Tw/4)', (Tw) =>
    MAX(
      Math.min(1, Tw / 4),
      'min(1, Tw/4); toplam boy 38 mm/150 mm ya da %25',
      'min(1, Tw/4); cumulative 38 mm/150 mm or 25 %',
    ),
  ),
  I: byT('derinlik ≤ min(1,5, max(Tw/4, 1))', 'depth ≤ min(1.5, max(Tw/4, 1))', (Tw) =>
    MAX(Math.min(1.5, Math.max(Tw / 4, 1)), 'min(1,5, max(Tw/4, 1))', 'min(1.5, max(Tw/4, 1))'),
  ),
  J: () => MAX(12.5, 'Ra, ASME B46.1', 'Ra, ASME B46.1', 'µm'),
  // The one lower bound among the criteria: the joint must be at least as thick as Tw. The
  // comparison is false for NaN as well as for 0, so without a thickness only the rule in words
  // remains.
  K: ({ t: Tw }) =>
    Tw > 0
      ? MIN(Tw, 'takviye dahil toplam kalınlık ≥ Tw', 'total thickness incl. reinforcement ≥ Tw')
      : TXT('Takviye dahil toplam kalınlık ≥ Tw', 'Total joint thickness incl. reinforcement ≥ Tw'),
  L: byT(HEIGHT_RULE.tr, HEIGHT_RULE.en, (Tw) => MAX(reinfL(Tw), 'L tablosu', 'table L')),
  M: byT(`${HEIGHT_RULE.tr} (× 2)`, `${HEIGHT_RULE.en} (× 2)`, (Tw) =>
    MAX(2 * reinfL(Tw), 'L tablosunun 2 katı', 'twice table L'),
  ),
};

/** What the table allows of an imperfection; the text begins with the letter. */
export function evalCrit(row: B313Row, input: AcceptanceInput): Limit | undefined {
  const letter = crit(row, input) ?? '';
  const limit = CRITERIA[letter]?.(input);
  // The spread keeps the bound and the unit and replaces only the text, so the letter has no
  // influence on the judgement.
  return limit && { ...limit, text: inBoth((lang) => `[${letter}] ${limit.text[lang]}`) };
}
