// Positions as AWS D1.1 writes them: those of tests ("3G+4G") and those asked for in production ("OH").
import { type Bilingual, inBoth } from '#model/language.ts';
import type { PositionLetter } from '../codes/positionCodes.ts';

export const AWS_ALL_POS: readonly PositionLetter[] = ['F', 'H', 'V', 'O'];

/** The code writes overhead as OH. */
const POS_NAMES: Readonly<Record<PositionLetter, Bilingual>> = {
  F: { tr: 'düz (F)', en: 'flat (F)' },
  H: { tr: 'yatay (H)', en: 'horizontal (H)' },
  V: { tr: 'düşey (V)', en: 'vertical (V)' },
  O: { tr: 'tavan (OH)', en: 'overhead (OH)' },
};

export function awsPosText(letters: readonly PositionLetter[]): Bilingual {
  if (letters.length === AWS_ALL_POS.length)
    return { tr: 'tüm pozisyonlar (F, H, V, OH)', en: 'all positions (F, H, V, OH)' };
  if (letters.length === 0) return { tr: 'yok', en: 'none' };
  return inBoth((lang) => letters.map((letter) => POS_NAMES[letter][lang]).join(', '));
}

/** What the cells of a table cover together: "FH" and "V" are F, H and V. */
export const lettersOf = (...cells: (string | undefined)[]): PositionLetter[] =>
  AWS_ALL_POS.filter((letter) => cells.some((cell) => cell?.includes(letter)));

export interface AwsTestPosition {
  kind: 'groove' | 'fillet';
  /** Each once, in order: "3G", "4G". */
  tests: readonly string[];
}

/** The codes of "4g / 3g", each once. */
function codesOf(text: string): string[] {
  const codes = text
    .toUpperCase()
    .replace(/\s/g, '')
    .split(/[+/&,]/);
  return [...new Set(codes)].filter(Boolean).sort();
}

/** Whether one of the positions is there for pipe only: "6GR", "2G+5G". Groove and fillet tests don't mix. */
export function isPipeTest(text: string): boolean {
  const tests = codesOf(text);
  const areAll = (kind: RegExp) => tests.every((test) => kind.test(test));
  return tests.some((test) => /^([56]|2FR)/.test(test)) && (areAll(/^([125]G|6GR?)$/) || areAll(/^([1245]F|2FR)$/));
}

/** "4g / 3g" is a groove test in 3G and 4G. Groove and fillet tests don't mix. */
export function parseAwsTestPosition(text: string): AwsTestPosition | null {
  const tests = codesOf(text);
  if (tests.length === 0) return null;
  if (tests.every((test) => /^[1-4]G$/.test(test))) return { kind: 'groove', tests };
  return tests.every((test) => /^[1-4]F$/.test(test)) ? { kind: 'fillet', tests } : null;
}

// biome-ignore format: one line is one position
const REQUIRED: Readonly<Record<string, string>> = {
  F: 'F',          '1G': 'F',
  H: 'H',          '2G': 'H',
  V: 'V',          '3G': 'V',
  O: 'O', OH: 'O', '4G': 'O',
  ALL: 'FHVO', TÜMÜ: 'FHVO', TUMU: 'FHVO',
};

/** The letters of one position that production asks for: "OH", "all", "3F". Anything else, "3G+4G" too, has none. */
export function awsRequiredToPositions(text: string): PositionLetter[] {
  const required = text.trim().toUpperCase();
  const digit = /^([1-4])\s*[GF]$/.exec(required)?.[1];
  return lettersOf(REQUIRED[digit ? `${digit}G` : required]);
}
