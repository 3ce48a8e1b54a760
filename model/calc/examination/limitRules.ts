// Limits that several codes share, most of them from ASME VIII-1. Millimetres.
import { type Band, bandOf } from '#model/bands.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { roundDecimal } from '#model/rounding.ts';
import type { AcceptanceInput, LimitRule } from './acceptance.ts';
import { type Limit, limitNumber, MAX, needT } from './limit.ts';

/** A limit that follows from the thickness. While that is missing, the two texts tell the rule. */
export const byT =
  (tr: string, en: string, limit: (t: number, input: AcceptanceInput) => Limit): LimitRule =>
  (input) =>
    input.t > 0 ? limit(input.t, input) : needT(tr, en);

const elongated = (least: number, upTo: number): LimitRule => {
  const rule = `t ≤ ${upTo}: ${least} mm; ${upTo}–57: t/3; > 57: 19 mm`;
  return byT(rule, rule, (t) => {
    if (t <= upTo) return MAX(least, `t ≤ ${upTo} mm`);
    return t <= 57 ? MAX(t / 3, 't/3') : MAX(19, 't > 57 mm');
  });
};
/** The length of an elongated indication: in fabrication, and in a qualification test. */
export const elong6 = elongated(6, 19);
export const elong3 = elongated(3, 10);

/** The largest random rounded indication of ASME VIII-1, Appendix 4. */
export const app4Random = (factorOf: (t: number) => number = () => 1): LimitRule =>
  byT('min(t/4, 4 mm)', 'min(t/4, 4 mm)', (t) => {
    const factor = factorOf(t);
    const times = (lang: 'tr' | 'en') => (factor === 1 ? '' : ` × ${limitNumber(factor, lang)}`);
    return MAX(
      Math.min(t / 4, 4) * factor,
      `min(t/4, 4)${times('tr')}; tek başına (≥ 25 mm ara): min(t/3, 6), t > 50: 10`,
      `min(t/4, 4)${times('en')}; isolated (≥ 25 mm apart): min(t/3, 6), t > 50: 10`,
    );
  });

/** The length of a slag inclusion or cavity under spot radiography. */
export const spotSlag = byT('2t/3; < 6 mm kabul, > 19 mm RET', '2t/3; < 6 mm accept, > 19 mm reject', (t) =>
  MAX(
    Math.min(Math.max((2 * t) / 3, 6), 19),
    '2t/3, en az 6, en fazla 19; sıralı: toplam ≤ t / 6t, aralık ≥ 3L',
    '2t/3, min 6, max 19; aligned: sum ≤ t in 6t, spacing ≥ 3L',
  ),
);

/** All lengths together, in 300 mm of weld. */
export const per300 =
  (most: number): LimitRule =>
  ({ L }) =>
    L > 0 && L < 300
      ? MAX(Math.min(most, 0.08 * L), "kaynak < 300 mm: boyun %8'i", 'weld < 300 mm: 8 % of length')
      : MAX(most, "her sürekli 300 mm'de toplam", 'aggregate in any continuous 300 mm');

/** All lengths together, also as a part of the weld's length. */
export const atMostPart =
  (most: number, part: number, tr: string, en: string): LimitRule =>
  ({ L }) =>
    MAX(L > 0 ? Math.min(most, L * part) : most, tr, en);

/** A relevant rounded indication under magnetic-particle or penetrant testing. */
export const MTPT_ROUNDED = MAX(
  5,
  'ilgili gösterge > 1,5 mm; çizgide ≤ 1,5 mm aralıklı 4+ gösterge RET',
  'relevant > 1.5 mm; 4+ in line ≤ 1.5 mm apart reject',
);

/** A printed table whose rows hold up to a thickness. */
export const step = (bandsFor: (input: AcceptanceInput) => readonly Band<number>[], label: string): LimitRule =>
  byT(label, label, (t, input) => MAX(bandOf(bandsFor(input), t)?.value ?? Number.NaN, label));

/** Inches as millimetres, to one decimal. */
export const IN = (inches: number): number => roundDecimal(inches * MM_PER_INCH, 1);

/** Whether the joint of the tank is a vertical one. */
export const vert = ({ opt }: AcceptanceInput): boolean => opt.joint !== 'horizontal';
