// The positions of a text in any notation: "PF", "3G + 4G", "V/OH", "all". A slash separates here.
import { oncePerText } from '../perRecord.ts';
import type { Progression, WeldKind } from './certificate.ts';
import { convertPositionPart, isIsoPos, normPosCode, POSITION_LETTERS, type PositionLetter } from './positionCodes.ts';

/** "pf + PC", "2G and 5G" */
export const splitPositions = (text: string): string[] =>
  text
    .trim()
    .toUpperCase()
    .split(/\s*[+,/&]\s*|\s+AND\s+/)
    .filter(Boolean);

const lettersOf = (part: string) => POSITION_LETTERS[normPosCode(part)] ?? [];

export const requiredLetters = oncePerText((text): readonly PositionLetter[] => [
  ...new Set(splitPositions(text).flatMap(lettersOf)),
]);

const isoReader = (weld: WeldKind, progression: Progression) =>
  oncePerText((text): readonly string[] => {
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
  });
const ISO_READERS = {
  BW: { up: isoReader('BW', 'up'), down: isoReader('BW', 'down') },
  FW: { up: isoReader('FW', 'up'), down: isoReader('FW', 'down') },
};

/** Codes of ISO 6947. Where the text leaves it open, the progression decides whether a vertical weld is PF or PG. */
export const requiredIso = (text: string, weld: WeldKind, progression: Progression = 'up'): readonly string[] =>
  ISO_READERS[weld === 'FW' ? 'FW' : 'BW'][progression === 'down' ? 'down' : 'up'](text);
