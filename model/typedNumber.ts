// A number as people type it into a field. Others read what else a text may say: `model/wps/typedNumbers.ts` the ranges of
// a procedure, `model/lengths.ts` inches with fractions, `model/weldlog/columns/cellParsers.ts` a cell of the weld log,
// `model/import/cells/numbers.ts` one of a foreign list and `ui/tank/wizard/parts/typedNumbers.ts` the lengths of a tank.

export const DECIMAL = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

/** NaN for what is no number, or missing. The first comma counts as a point. */
export function n(value: unknown): number {
  const text = String(value ?? '')
    .trim()
    .replace(',', '.');
  const number = DECIMAL.test(text) ? Number(text) : Number.NaN;
  return Number.isFinite(number) ? number : Number.NaN;
}

/** The same with null for what is no number, for those who put something else in its place. */
export function numberFromText(text: string): number | null {
  const number = n(text);
  return Number.isNaN(number) ? null : number;
}

/** Some people write the unit that stands in the box already. */
export function withoutUnit(text: string, unit: string | undefined): string {
  const typed = text.trim();
  const written = unit === 'in' ? /(?:in|["″”])$/.exec(typed)?.[0] : unit;
  return written && typed.endsWith(written) ? typed.slice(0, -written.length).trim() : text;
}
