// Welding positions in words: "PF (vertical up)". Each of the three systems has its own codes.
import type { Bilingual, Language } from '#model/language.ts';

type Names = Readonly<Record<string, Bilingual>>;

/** ISO 6947. */
export const ISO_POSITION_NAMES: Names = {
  PA: { tr: 'yatay oluk', en: 'flat' },
  PB: { tr: 'yatay köşe', en: 'horizontal-vertical' },
  PC: { tr: 'korniş', en: 'horizontal' },
  PD: { tr: 'tavan köşe', en: 'horizontal-overhead' },
  PE: { tr: 'tavan', en: 'overhead' },
  PF: { tr: 'düşey yukarı', en: 'vertical up' },
  PG: { tr: 'düşey aşağı', en: 'vertical down' },
  PH: { tr: 'boru, düşey yukarı', en: 'pipe, vertical up' },
  PJ: { tr: 'boru, düşey aşağı', en: 'pipe, vertical down' },
  'H-L045': { tr: '45° eğik boru, yukarı', en: '45° inclined pipe, upward' },
  'J-L045': { tr: '45° eğik boru, aşağı', en: '45° inclined pipe, downward' },
};

export function isoPos(code: string, lang: Language): string {
  const name = ISO_POSITION_NAMES[code.trim().toUpperCase()]?.[lang];
  return name === undefined ? code : `${code} (${name})`;
}
export const isoPosList = (codes: readonly string[], lang: Language): string =>
  codes.map((code) => isoPos(code, lang)).join(', ');

/** Test positions of ASME IX and AWS D1.1. */
export const TEST_POSITION_NAMES: Names = {
  '1G': { tr: 'düz oluk', en: 'flat groove' },
  '2G': { tr: 'yatay oluk', en: 'horizontal groove' },
  '3G': { tr: 'düşey oluk', en: 'vertical groove' },
  '4G': { tr: 'tavan oluk', en: 'overhead groove' },
  '5G': { tr: 'yatay sabit boru, oluk', en: 'horizontal fixed pipe, groove' },
  '6G': { tr: '45° eğik sabit boru, oluk', en: '45° inclined fixed pipe, groove' },
  '1F': { tr: 'düz köşe', en: 'flat fillet' },
  '2F': { tr: 'yatay köşe', en: 'horizontal fillet' },
  '2FR': { tr: 'yatay köşe, döner boru', en: 'horizontal fillet, rotated pipe' },
  '3F': { tr: 'düşey köşe', en: 'vertical fillet' },
  '4F': { tr: 'tavan köşe', en: 'overhead fillet' },
  '5F': { tr: 'yatay sabit boru, köşe', en: 'horizontal fixed pipe, fillet' },
};

/** The name of one position or several: "2G, 3G", "2G AND 3G". With one that is not known the text stays as it is. */
export function testPos(text: string, lang: Language): string {
  const codes = text
    .trim()
    .toUpperCase()
    .split(/\s*[+/&,]\s*|\s+AND\s+/)
    .filter(Boolean);
  if (codes.length === 0 || codes.some((code) => TEST_POSITION_NAMES[code] === undefined)) return text;
  return codes.map((code) => `${code} (${TEST_POSITION_NAMES[code]?.[lang]})`).join(' + ');
}

/** Positions that ASME IX qualifies. */
export const ASME_LETTER_NAMES: Names = {
  F: { tr: 'düz (F)', en: 'flat (F)' },
  H: { tr: 'yatay (H)', en: 'horizontal (H)' },
  V: { tr: 'düşey (V)', en: 'vertical (V)' },
  O: { tr: 'tavan (O)', en: 'overhead (O)' },
};

export function asmeLetters(letters: readonly string[], lang: Language): string {
  if (letters.length === 4) return lang === 'tr' ? 'tüm pozisyonlar (F, H, V, O)' : 'all positions (F, H, V, O)';
  if (letters.length === 0) return lang === 'tr' ? 'kapsanmaz' : 'not qualified';
  return letters.map((letter) => ASME_LETTER_NAMES[letter]?.[lang] ?? letter).join(', ');
}
