// How easily a ferritic steel hardens, as one number of its analysis (EN 1011-2).
import { type Citation, citationsOf } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { exactText, roundTo } from '#model/rounding.ts';

/**
 * The literal types come from "as const". Through Element they limit the keys of a composition, of
 * the divisors and of CET_LIMITS to these symbols.
 */
export const ELEMENTS = ['C', 'Mn', 'Si', 'Cr', 'Mo', 'V', 'Ni', 'Cu', 'B'] as const;
export type Element = (typeof ELEMENTS)[number];
/** In mass %. An element that is missing counts as 0. */
export type Composition = { readonly [Name in Element]?: number | undefined };

/** Upper limits of their standards. */
// biome-ignore format: a table is read by columns
export const KNOWN_STEELS: readonly { name: string; composition: Composition }[] = [
  { name: 'S235JR',     composition: { C: 0.17, Mn: 1.4,  Si: 0.3,                                      Cu: 0.55 } },
  { name: 'S355J2',     composition: { C: 0.2,  Mn: 1.6,  Si: 0.55,                                     Cu: 0.55 } },
  { name: 'P265GH',     composition: { C: 0.2,  Mn: 1.4,  Si: 0.4,  Cr: 0.3, Mo: 0.08, V: 0.02, Ni: 0.3, Cu: 0.3 } },
  { name: 'A106 Gr.B',  composition: { C: 0.3,  Mn: 1.06, Si: 0.1,  Cr: 0.4, Mo: 0.15, V: 0.08, Ni: 0.4, Cu: 0.4 } },
  { name: '16Mo3',      composition: { C: 0.2,  Mn: 0.9,  Si: 0.35, Cr: 0.3, Mo: 0.35,          Ni: 0.3, Cu: 0.3 } },
];

/** The number by which each element is divided. */
const DIVISORS = {
  CEV: { C: 1, Mn: 6, Cr: 5, Mo: 5, V: 5, Ni: 15, Cu: 15 },
  Pcm: { C: 1, Si: 30, Mn: 20, Cu: 20, Cr: 20, Ni: 60, Mo: 15, V: 10, B: 0.2 },
  CET: { C: 1, Mn: 10, Mo: 10, Cr: 20, Cu: 20, Ni: 40 },
} as const satisfies Record<string, Partial<Record<Element, number>>>;
/**
 * A formula added to DIVISORS widens this type, and the compiler then asks for its citation and
 * its entry in NOTES.
 */
export type CarbonFormula = keyof typeof DIVISORS;

/**
 * NaN and infinite shares count as 0 like missing ones, so that one unusable entry does not turn
 * the whole sum into NaN.
 */
const shareOf = (composition: Composition, element: Element): number => {
  const share = composition[element];
  return share !== undefined && Number.isFinite(share) ? share : 0;
};
/**
 * Binds the divisors of one formula and returns the function that sums a composition. With C 0.18,
 * Mn 1.4 and Si 0.3, CEV is 0.18 + 1.4/6 = 0.413; Si has no divisor there and adds nothing.
 */
const equivalentBy = (formula: CarbonFormula) => (composition: Composition) => {
  // Object.entries gives plain string keys. The cast brings back the element names that
  // "satisfies" has checked on the table.
  const divisors = Object.entries(DIVISORS[formula]) as [Element, number][];
  // Every weight is a divisor, so the 5B of Pcm is written as B ÷ 0.2.
  const sum = divisors.reduce((total, [element, divisor]) => total + shareOf(composition, element) / divisor, 0);
  return roundTo(sum, 9); // 0.3 must not lie below 0.3 because of the sum
};
export const cev = equivalentBy('CEV');
export const pcm = equivalentBy('Pcm');
/**
 * Also called by cetPreheat when it is given a composition and no CET.
 */
export const cet = equivalentBy('CET');

/** The composition for which method B holds, both ends included. */
export const CET_LIMITS: readonly (readonly [element: Element, least: number, most: number])[] = [
  ['C', 0.05, 0.32],
  ['Si', 0, 0.8],
  ['Mn', 0.5, 1.9],
  ['Cr', 0, 1.5],
  ['Cu', 0, 0.7],
  ['Mo', 0, 0.75],
  ['Ni', 0, 2.5],
  ['V', 0, 0.18],
  ['B', 0, 0.005],
];

const C = citationsOf('EN1011-2');
export const CE_CITATIONS: Readonly<Record<CarbonFormula, Citation>> = {
  CEV: C(
    'C.2',
    'Ek C.2 · Yöntem A, karbon eşdeğeri CEV (IIW) = C + Mn/6 + (Cr+Mo+V)/5 + (Ni+Cu)/15. Geçerlilik aralığı 0,30 ≤ CEV ≤ 0,70.',
    'Annex C.2 · Method A, carbon equivalent CEV (IIW) = C + Mn/6 + (Cr+Mo+V)/5 + (Ni+Cu)/15. Valid for 0.30 ≤ CEV ≤ 0.70.',
  ),
  Pcm: C(
    'C.2',
    'Ek C.2 · Çatlama parametresi Pcm (Ito–Bessyo) = C + Si/30 + Mn/20 + Cu/20 + Ni/60 + Cr/20 + Mo/15 + V/10 + 5B. Düşük karbonlu çelikler içindir (C ≤ yaklaşık %0,12).',
    'Annex C.2 · Cracking parameter Pcm (Ito–Bessyo) = C + Si/30 + Mn/20 + Cu/20 + Ni/60 + Cr/20 + Mo/15 + V/10 + 5B. For low-carbon steels (C ≤ about 0.12 %).',
  ),
  CET: C(
    'C.3',
    'Ek C.3 · Yöntem B, karbon eşdeğeri CET = C + (Mn+Mo)/10 + (Cr+Cu)/20 + Ni/40. Geçerlilik aralığı: C %0,05–0,32; CET 0,2–0,5.',
    'Annex C.3 · Method B, carbon equivalent CET = C + (Mn+Mo)/10 + (Cr+Cu)/20 + Ni/40. Valid range: C 0.05–0.32 %; CET 0.2–0.5.',
  ),
};

/**
 * The value is given even where the formula does not apply, so read it together with applicable.
 */
export interface CarbonEquivalent {
  formula: CarbonFormula;
  /** To three decimals. */
  value: number;
  /**
   * True exactly when notes is empty.
   */
  applicable: boolean;
  /** Why it does not apply. */
  notes: Bilingual[];
  citation: Citation;
}

/**
 * Computes the value, lets the formula's entry in NOTES judge it and derives applicable from the
 * result. NOTES is declared further down, which works because it is read only when this function
 * is called, after the module has loaded.
 */
export function carbonEquivalent(formula: CarbonFormula, composition: Composition): CarbonEquivalent {
  const value = { CEV: cev, Pcm: pcm, CET: cet }[formula](composition);
  // Gets the value before it is cut to three decimals: a CEV of 0.2996 is shown as 0.3 but still
  // lies outside the range.
  const notes = NOTES[formula](value, composition);
  return { formula, value: roundTo(value, 3), applicable: notes.length === 0, notes, citation: CE_CITATIONS[formula] };
}

/**
 * Both ends count as inside, so a CEV of exactly 0.3 applies.
 */
const isOutside = (value: number, least: number, most: number) => value < least || value > most;

/**
 * Each entry returns the reasons against its formula, and an empty list means that it applies.
 */
const NOTES: Record<CarbonFormula, (value: number, composition: Composition) => Bilingual[]> = {
  CEV: (value) =>
    isOutside(value, 0.3, 0.7)
      ? [
          {
            tr: 'CEV değeri 0,30–0,70 aralığının dışında, Yöntem A uygulanamaz.',
            en: 'CEV is outside 0.30–0.70, Method A does not apply.',
          },
        ]
      : [],
  // Judged by the carbon content alone, not by Pcm. Missing carbon counts as 0, so an empty
  // composition passes here while CEV and CET refuse it.
  Pcm: (_, composition) =>
    shareOf(composition, 'C') > 0.12
      ? [
          {
            tr: 'Pcm yalnızca düşük karbonlu çelikler içindir (C ≤ %0,12).',
            en: 'Pcm is for low-carbon steels only (C ≤ 0.12 %).',
          },
        ]
      : [],
  // Can return several reasons: first the elements in the order of CET_LIMITS, then the CET value.
  CET(value, composition) {
    // A missing element is judged as 0. That is inside where the least is 0, as for Si, but
    // outside for C and Mn: without Mn, 0 lies below 0.5 and gives a note.
    const notes = CET_LIMITS.filter(([element, least, most]) =>
      isOutside(shareOf(composition, element), least, most),
    ).map(([element, least, most]) => {
      // Formatted once per language because the decimal mark differs: 0,5–1,9 in Turkish, 0.5–1.9
      // in English.
      const { tr, en } = inBoth((lang) => `${exactText(least, lang)}–${exactText(most, lang)}`);
      return {
        tr: `${element} miktarı %${tr} aralığının dışında, Yöntem B uygulanamaz.`,
        en: `${element} is outside ${en} %, Method B does not apply.`,
      };
    });
    // Needed besides the element limits: C 0.05 and Mn 0.5 are both inside their own ranges, yet
    // CET is only 0.05 + 0.05 = 0.1. The push goes to the new array from map and leaves CET_LIMITS
    // alone.
    if (isOutside(value, 0.2, 0.5))
      notes.push({
        tr: 'CET değeri 0,20–0,50 aralığının dışında, Yöntem B uygulanamaz.',
        en: 'CET is outside 0.20–0.50, Method B does not apply.',
      });
    return notes;
  },
};
