// The positions of a text in any notation: "PF", "3G + 4G", "V/OH", "all". A slash separates here.
import type { Progression, WeldKind } from '../certificate.ts';
import {
  convertPositionPart,
  isIsoPos,
  normPosCode,
  POSITION_LETTERS,
  type PositionLetter,
} from '../codes/positionCodes.ts';

/** "pf + PC", "2G and 5G" */
export const splitPositions = (text: string): string[] =>
  text
    .trim()
    .toUpperCase()
    .split(/\s*[+,/&]\s*|\s+AND\s+/)
    .filter(Boolean);

const lettersOf = (part: string) => POSITION_LETTERS[normPosCode(part)] ?? [];

export const requiredLetters = (text: string): PositionLetter[] => [
  ...new Set(splitPositions(text).flatMap(lettersOf)),
];

/** Codes of ISO 6947. Where the text leaves it open, the progression decides whether a vertical weld is PF or PG. */
export function requiredIso(text: string, weld: WeldKind, progression?: Progression): string[] {
  const isFillet = weld === 'FW';
  const ofLetter = {
    F: 'PA',
    H: isFillet ? 'PB' : 'PC',
    V: progression === 'down' ? 'PG' : 'PF',
    O: isFillet ? 'PD' : 'PE',
  };
  const codes = splitPositions(text).flatMap((part) => {
    const code = convertPositionPart(part, 'ISO', weld, 'P', progression);
    return isIsoPos(code) ? code : lettersOf(part).map((letter) => ofLetter[letter]);
  });
  return [...new Set(codes)];
}
