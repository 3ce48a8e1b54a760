// The sizes and lengths written beside a weld symbol, in each standard's own notation.
import { mixedNumber, type Units } from '#model/lengths.ts';
import { isFiniteNumber } from '#model/read.ts';
import { shortNumber } from '#model/rounding.ts';
import type { WeldSide, WeldSize } from './weldSymbol.ts';

export type NumberFormat = (value: number) => string;

export const formatNumber = (v: number, maxDecimals = 2): string => shortNumber(v, maxDecimals);

/** "1 1/2", without inch mark. Without a denominator: in 64ths, or as a decimal when none of them is near. */
export function formatFraction(v: number, den?: number): string {
  if (!Number.isFinite(v)) return '';
  const magnitude = Math.abs(v);
  const parts = den ?? 64;
  const total = Math.round(magnitude * parts);
  if (den === undefined && Math.abs(total / parts - magnitude) > 0.0005) return formatNumber(v, 3);
  const text = total === 0 ? formatNumber(magnitude, 3) : mixedNumber(total, parts, ' ');
  return v < 0 && text !== '0' ? `-${text}` : text;
}

export function lengthFormatter(units: Units, den?: number): NumberFormat {
  if (units === 'inFrac') return (value) => formatFraction(value, den);
  return (value) => formatNumber(value, units === 'in' ? 3 : 2);
}

const millimetres = lengthFormatter('mm');
export const wholeNumber: NumberFormat = (value) => formatNumber(value, 0);

/** The written value between its marks; empty when it is not given. */
export function marked(before: string, value: number | undefined, f: NumberFormat, after = ''): string {
  return isFiniteNumber(value) ? before + f(value) + after : '';
}

/** "c2s8a6z10" */
export function isoSizeText(size: WeldSize | undefined, f = millimetres, rootFace?: number): string {
  const penetration = marked('s', size?.s ?? size?.depth, f);
  const throat = marked('a', size?.a ?? (penetration === '' ? size?.throat : undefined), f);
  const leg = marked('z', size?.z, f) || marked('z', size?.leg1, f, marked('×', size?.leg2, f));
  return marked('c', rootFace, f) + penetration + throat + leg;
}

/** "3×50(100)": number, length and gap of the elements. */
export function isoLengthText(side: WeldSide, f = millimetres): string {
  return marked('', side.n, wholeNumber, '×') + marked('', side.l, f) + marked('(', side.e, f, ')');
}

/** "3/8×1/2(5/16)": the legs or the depth of preparation, and the throat. */
export function awsSizeText(size: WeldSize | undefined, units: Units = 'inFrac', den?: number): string {
  const f = lengthFormatter(units, den);
  const legs = marked('', size?.leg1 ?? size?.z, f, marked('×', size?.leg2, f));
  const base = legs || marked('', size?.depth ?? size?.s, f);
  return base + marked('(', size?.throat ?? size?.a, f, ')');
}

/** "2-6 (4)": length, pitch and number of the elements. */
export function awsLengthText(side: WeldSide, units: Units = 'inFrac', den?: number): string {
  const f = lengthFormatter(units, den);
  const extent = marked('', side.l, f) + marked('-', side.e, f);
  return [extent, marked('(', side.n, wholeNumber, ')')].filter((text) => text !== '').join(' ');
}

export const asSizeText = (size: WeldSize | undefined): string => awsSizeText(size, 'mm');
export const asLengthText = (side: WeldSide): string => awsLengthText(side, 'mm');
