// For which sizes a row of a table holds, as it is printed.
import type { Ends } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import type { Label, PrintedTable } from './standardDef.ts';

/** "3 ≤ t < 8"; an end that a range doesn't have is left out. */
export function rangeText(symbol: string, { from, upTo, bound = 'included' }: Ends, fromSign = '≤'): Bilingual {
  const open = !Number.isFinite(upTo);
  return inBoth((lang) => {
    if (open && from !== undefined) return `${symbol} ${fromSign === '≤' ? '≥' : '>'} ${numText(from, lang, 3)}`;
    const lower = from === undefined ? '' : `${numText(from, lang, 3)} ${fromSign} `;
    return `${lower}${symbol}${open ? '' : ` ${bound === 'included' ? '≤' : '<'} ${numText(upTo, lang, 3)}`}`;
  });
}

/** The rows of a drawn table; each begins with the sizes for which it holds. */
export const rowsBySize = <Of extends Ends>(
  symbol: string,
  ranges: readonly Of[],
  cells: (row: Of) => readonly (Label | number | null)[],
): PrintedTable['rows'] =>
  ranges.map((range, index) => {
    const before = range.from === undefined ? ranges[index - 1] : undefined;
    const size = before
      ? rangeText(symbol, { ...range, from: before.upTo }, before.bound === 'excluded' ? '≤' : '<')
      : rangeText(symbol, range);
    return [size, ...cells(range)];
  });
