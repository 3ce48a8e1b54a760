// The examinations that a weld symbol asks for. AWS and AS write them on the reference line, ISO 2553 into the tail.
import { textOf } from '#model/read.ts';
import type { SymbolSetting } from './symbolSetting.ts';
import { formatNumber, marked, wholeNumber } from './symbolTexts.ts';
import type { WeldSymbol } from './weldSymbol.ts';

type Ndt = WeldSymbol['ndt'];

/** The texts of a stored list; none for anything that is no list. */
export const textsOf = (stored: unknown): string[] => (Array.isArray(stored) ? stored.map(textOf) : []);

/** "MT+UT 50 10% (3)": methods, length, share and number of the tests; empty without methods. */
function ndtText(methods: string[], ndt: Ndt, { format }: SymbolSetting): string {
  if (methods.length === 0) return '';
  const scope = [
    marked('', ndt?.length, format),
    marked('', ndt?.percent, formatNumber, '%'),
    marked('(', ndt?.count, wholeNumber, ')'),
  ];
  return [methods.join('+'), ...scope].filter((text) => text !== '').join(' ');
}

export type NdtTexts = Record<'arrow' | 'other' | 'both', string>;

export function ndtOnLine(ndt: Ndt, setting: SymbolSetting): NdtTexts {
  const text = (methods: unknown) => (setting.isIso ? '' : ndtText(textsOf(methods), ndt, setting));
  return { arrow: text(ndt?.arrow), other: text(ndt?.other), both: text(ndt?.both) };
}

export function ndtInTail(ndt: Ndt, setting: SymbolSetting): string {
  if (!setting.isIso) return '';
  const methods = new Set([ndt?.arrow, ndt?.other, ndt?.both].flatMap(textsOf));
  return ndtText([...methods], ndt, setting);
}
