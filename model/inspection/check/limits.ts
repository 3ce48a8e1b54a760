// The limits of which nearly every check is made. Each tells its limit before anything is measured.
import { type Bilingual, inBoth, inLanguage } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { mmText, signed, size, tolText } from './numbers.ts';
import type { CheckOutcome, Label, Values, Verdict } from './standardDef.ts';

/** 10.2 − 10 is not exactly 0.2. */
export const SLACK = 1e-9;

/** The decimals of a limit beside what was measured. With two, 6.22 would be refused by a limit that reads 6.22, too. */
export function digitsBeside(measured: number, ...limits: number[]): number {
  const readsAlike = (limit: number) => Math.abs(measured - limit) > SLACK && fx(measured) === fx(limit);
  return limits.some(readsAlike) ? 3 : 2;
}

export const judged = (isWithin: boolean): Verdict => (isWithin ? 'ok' : 'nok');

/** A measured value against its nominal one; plus and minus are millimetres. */
export function tolerance(
  values: Values,
  measuredKey: string,
  nominalKey: string,
  plus: number,
  minus: number,
): CheckOutcome {
  const measured = n(values[measuredKey]);
  const nominal = n(values[nominalKey]);
  const [least, most] = [nominal - minus, nominal + plus];
  const digits = digitsBeside(measured, least, most);
  const limit = inBoth((lang) => tolText(plus, minus, lang, digits));
  const deviation = measured - nominal;
  if (Number.isNaN(deviation)) return { verdict: 'incomplete', limit };
  const detail = inBoth((lang) => {
    const [off, range] = lang === 'tr' ? ['Sapma', 'aralık'] : ['Deviation', 'range'];
    return `${off} ${signed(deviation, lang, digits)} mm · ${range} ${fx(least, digits, lang)} … ${fx(most, digits, lang)} mm`;
  });
  return { verdict: judged(-minus - SLACK <= deviation && deviation <= plus + SLACK), limit, detail };
}

export function atMost(value: unknown, max: number, { unit = 'mm', strict = false } = {}): CheckOutcome {
  const number = size(value);
  const digits = digitsBeside(number, max);
  const limit = inBoth((lang) => {
    const text = unit === 'mm' ? mmText(max, lang, digits) : `${fx(max, digits, lang)} ${unit}`;
    return `${strict ? '<' : '≤'} ${text}`;
  });
  if (Number.isNaN(number)) return { verdict: 'incomplete', limit };
  return { verdict: judged(strict ? number < max - SLACK : number <= max + SLACK), limit };
}

export function between(value: unknown, low: number, high: number, unit: string): CheckOutcome {
  const number = n(value);
  const digits = digitsBeside(number, low, high);
  const limit = inBoth((lang) => `${fx(low, digits, lang)} – ${fx(high, digits, lang)} ${unit}`);
  if (Number.isNaN(number)) return { verdict: 'incomplete', limit };
  return { verdict: judged(low - SLACK <= number && number <= high + SLACK), limit };
}

export interface Part {
  name: Label;
  out: CheckOutcome;
}

/**
 * Parts that are not filled in yet don't count. One that only a person can decide leaves the whole to them, unless
 * another one fails.
 */
export function combine(parts: readonly Part[]): CheckOutcome {
  const limit = inBoth((lang) =>
    parts.map(({ name, out }) => `${inLanguage(name, lang)} ${out.limit?.[lang] ?? ''}`.trim()).join(' · '),
  );
  const failed = parts.filter(({ out }) => out.verdict === 'nok');
  if (failed.length > 0) {
    const detail = inBoth((lang) => {
      const names = failed.map(({ name }) => inLanguage(name, lang)).join(', ');
      return `${lang === 'tr' ? 'Sınır dışı' : 'Out of limit'}: ${names}`;
    });
    return { verdict: 'nok', limit, detail };
  }
  const open = parts.find(({ out }) => out.verdict === 'manual');
  if (open) return { ...open.out, limit };
  return { verdict: parts.some(({ out }) => out.verdict !== 'incomplete') ? 'ok' : 'incomplete', limit };
}

/** The inches that the flange standards print beside these millimetres. */
const PRINTED_INCHES = new Map([
  [1.5, '0.06'],
  [3, '0.12'],
  [4.5, '0.18'],
  [4.6, '0.18'],
  [6, '0.25'],
  [6.4, '0.25'],
  [7, '0.28'],
  [7.9, '0.31'],
  [8, '0.31'],
  [9.6, '0.38'],
  [10, '0.38'],
  [12, '0.50'],
  [12.5, '0.50'],
  [12.7, '0.50'],
  [14, '0.56'],
  [16, '0.62'],
]);

/** A limit as ASME B16.5 and B16.47 print it. */
export const tblLimit = (mm: number, _standard: 'B16.5' | 'B16.47', prefix = ''): Bilingual =>
  inBoth((lang) => `${prefix} ≤ ${fx(mm, 1, lang)} mm (${PRINTED_INCHES.get(mm) ?? (mm / 25.4).toFixed(2)} in)`.trim());
