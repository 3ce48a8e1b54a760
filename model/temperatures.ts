// Temperatures are stored in °C. Drawings in inches show and take them in °F.
import type { Language } from './language.ts';
import { isInch, type Units } from './lengths.ts';
import { numText, shortNumber } from './rounding.ts';

export const toFahrenheit = (celsius: number) => (celsius * 9) / 5 + 32;
const toCelsius = (fahrenheit: number) => ((fahrenheit - 32) * 5) / 9;

/** A difference of 100 °F in °C. The limits of ASME and AWS rest on it, so that they read "100 °F" again. */
export const HUNDRED_F = 100 / 1.8;

/** A hyphen after a number is a range dash, "100 - 150"; any other one is the minus sign of the number after it. */
const EVERY_TEMPERATURE = /(?:(?<![\d.,]\s*)-)?(?<![\d.,])\d+(?:[.,]\d+)?/g;

const convertNumbers = (text: string, convert: (value: number) => number, decimals: number) =>
  text.replace(EVERY_TEMPERATURE, (digits) => shortNumber(convert(Number(digits.replace(',', '.'))), decimals));

/** The stored text as the drawing's fields show it; words and dashes stay. */
export function tempToInput(celsius: string | undefined, units: Units): string {
  return isInch(units) ? convertNumbers(celsius ?? '', toFahrenheit, 0) : (celsius ?? '');
}

/** The text to store for a typed one. */
export const tempFromInput = (typed: string, units: Units): string =>
  isInch(units) ? convertNumbers(typed, toCelsius, 1) : typed;

export const tempLabel = (label: string, units: Units): string =>
  isInch(units) ? label.replaceAll('°C', '°F') : label;

export const tempText = (celsius: number, imperial: boolean, lang: Language = 'tr'): string =>
  imperial ? `${numText(toFahrenheit(celsius), lang, 0)} °F` : `${numText(celsius, lang, 1)} °C`;

/** A difference between two temperatures, which has no zero point. */
export const tempDeltaText = (celsius: number, imperial: boolean, lang: Language = 'tr'): string =>
  imperial ? `${numText(celsius * 1.8, lang, 0)} °F` : `${numText(celsius, lang, 1)} °C`;
