// Limits that grow with the size of the product.
import type { Language } from '#model/language.ts';
import { fx } from '#model/rounding.ts';

/** In mm: a fixed value, or a share of the nominal size that stays within bounds. */
export type Allowance = number | { readonly share: number; readonly min?: number; readonly max?: number };

export function allowed(allowance: Allowance, nominal: number): number {
  if (typeof allowance === 'number') return allowance;
  const { share, min = 0, max = Number.POSITIVE_INFINITY } = allowance;
  return Math.min(max, Math.max(min, share * nominal));
}

/** "0.005 D (0.5 – 1.6)" */
export function allowanceText(allowance: Allowance, symbol: string, lang: Language): string {
  if (typeof allowance === 'number') return fx(allowance, 2, lang);
  const { share, min, max } = allowance;
  const text = `${fx(share, 4, lang)} ${symbol}`;
  if (min !== undefined && max !== undefined) return `${text} (${fx(min, 2, lang)} – ${fx(max, 2, lang)})`;
  if (min !== undefined) return `${text} (≥ ${fx(min, 2, lang)})`;
  return max === undefined ? text : `${text} (≤ ${fx(max, 2, lang)})`;
}
