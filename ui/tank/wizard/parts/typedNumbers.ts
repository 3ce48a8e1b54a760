// Numbers as users type them into the wizard: "2 400" and "2,5".
import { plainNumber, roundTo } from '#model/rounding.ts';
import { numberFromText } from '#model/typedNumber.ts';

/** An empty text is 0; undefined for what is no number. */
export function numberOrZero(text: string): number | undefined {
  const typed = text.replaceAll(/\s/g, '');
  return typed === '' ? 0 : (numberFromText(typed) ?? undefined);
}

const GROUPED = /^([1-9]\d{0,2}([.,])\d{3}(?:\2\d{3})*)(?:(?!\2)[.,](\d+))?$/;

/** A length of metres, in mm: "24.000" and "24,000.5" are grouped, as tables write them. "18 m" is one too. */
export function parseLong(text: string): number | undefined {
  const [, typed = '', unit] = /^(.*?)(mm|m)?$/i.exec(text.replaceAll(/\s/g, '')) ?? [];
  if (unit?.toLowerCase() === 'm') {
    const metres = numberFromText(typed);
    return metres === null ? undefined : roundTo(1000 * metres, 6);
  }
  if (unit && typed === '') return undefined;
  const [, grouped, , decimals = ''] = GROUPED.exec(typed) ?? [];
  return numberOrZero(grouped ? `${grouped.replaceAll(/[.,]/g, '')}.${decimals}` : typed);
}

/** The comma stands between the numbers, so they have a decimal point in both languages. */
export const listText = (numbers: readonly number[]): string => numbers.map(plainNumber).join(', ');

const piecesOf = (text: string): string[] => text.split(/[;,\s]+/).filter((piece) => piece !== '');

/** `parse` reads each of them: `parseLong` where they are lengths of metres. */
export const parseList = (text: string, parse = numberOrZero): number[] =>
  piecesOf(text)
    .map((piece) => parse(piece) ?? 0)
    .filter((number) => number > 0);

/** Whether nothing in it would get lost. */
export const isList = (text: string, parse = numberOrZero): boolean =>
  piecesOf(text).every((piece) => parse(piece) !== undefined);
