// The lowest preheat temperature by EN 1011-2, Annex C.3, method B.
import { type Citation, withDetail } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { plainNumber, roundTo } from '#model/rounding.ts';
import { CE_CITATIONS, type Composition, cet } from './carbonEquivalent.ts';

/** Diffusible hydrogen of the weld metal; HD is what counts in the formula (ml/100 g). */
// biome-ignore format: a table is read by columns
export const HYDROGEN_SCALES: readonly { id: string; HD: number; label: Bilingual }[] = [
  { id: 'A', HD: 20, label: { tr: 'A: > 15 ml/100 g (rutil SMAW vb.)',           en: 'A: > 15 ml/100 g (rutile SMAW etc.)' } },
  { id: 'B', HD: 15, label: { tr: 'B: 10–15 ml/100 g',                           en: 'B: 10–15 ml/100 g' } },
  { id: 'C', HD: 10, label: { tr: 'C: 5–10 ml/100 g (bazik SMAW H10, özlü tel)', en: 'C: 5–10 ml/100 g (basic SMAW H10, flux-cored)' } },
  { id: 'D', HD: 5,  label: { tr: 'D: 3–5 ml/100 g (H5, MAG dolu tel, SAW)',     en: 'D: 3–5 ml/100 g (H5, solid-wire MAG, SAW)' } },
  { id: 'E', HD: 3,  label: { tr: 'E: ≤ 3 ml/100 g (TIG, H4)',                   en: 'E: ≤ 3 ml/100 g (TIG, H4)' } },
];

interface PreheatInput {
  /** Else it follows from the composition. */
  cet?: number | undefined;
  composition?: Composition | undefined;
  /** In mm. */
  thickness: number;
  /** In ml/100 g. */
  hydrogen: number;
  /** In kJ/mm. */
  heatInput: number;
}

export interface CetPreheat {
  /** To three decimals. */
  cet: number;
  /** In °C, as it comes out. */
  tp: number;
  /** Whole degrees, never below 0. */
  display: number;
  inRange: boolean;
  warnings: Bilingual[];
  citation: Citation;
}

/** The values for which the formula was found. */
// biome-ignore format: a table is read by columns
const RANGES: readonly { of: 'CET' | 'd' | 'HD' | 'Q'; least: number; most: number; warning: Bilingual }[] = [
  { of: 'CET', least: 0.2, most: 0.5, warning: { tr: 'CET 0,20–0,50 aralığı dışında.', en: 'CET outside 0.20–0.50.' } },
  { of: 'd',   least: 10,  most: 90,  warning: { tr: 'Kalınlık 10–90 mm aralığı dışında.', en: 'Thickness outside 10–90 mm.' } },
  { of: 'HD',  least: 1,   most: 20,  warning: { tr: 'Difüze hidrojen 1–20 ml/100 g aralığı dışında.', en: 'Diffusible hydrogen outside 1–20 ml/100 g.' } },
  { of: 'Q',   least: 0.5, most: 4,   warning: { tr: 'Isı girdisi 0,5–4,0 kJ/mm aralığı dışında.', en: 'Heat input outside 0.5–4.0 kJ/mm.' } },
];

/** None when a value is missing. */
export function cetPreheat(input: PreheatInput): CetPreheat | undefined {
  const { composition, thickness: d, hydrogen: HD, heatInput: Q } = input;
  const CET = input.cet ?? (composition ? cet(composition) : Number.NaN);
  if (![CET, d, HD, Q].every(Number.isFinite) || d <= 0 || HD <= 0 || Q <= 0) return undefined;
  const tp = 697 * CET + 160 * Math.tanh(d / 35) + 62 * HD ** 0.35 + (53 * CET - 32) * Q - 328;
  const values = { CET, d, HD, Q };
  const warnings = RANGES.filter(({ of, least, most }) => values[of] < least || values[of] > most);
  const whole = roundTo(tp, 0);
  const used = `CET ${roundTo(CET, 3)}, d ${plainNumber(d)} mm, HD ${HD} ml/100 g, Q ${plainNumber(Q)} kJ/mm → ${whole} °C.`;
  return {
    cet: roundTo(CET, 3),
    tp,
    display: Math.max(0, whole),
    inRange: warnings.length === 0,
    warnings: warnings.map(({ warning }) => warning),
    citation: withDetail(
      CE_CITATIONS.CET,
      `Ek C.3 · Yöntem B. Tp = 697·CET + 160·tanh(d/35) + 62·HD^0,35 + (53·CET − 32)·Q − 328. ${used}`,
      `Annex C.3 · Method B. Tp = 697·CET + 160·tanh(d/35) + 62·HD^0.35 + (53·CET − 32)·Q − 328. ${used}`,
    ),
  };
}
