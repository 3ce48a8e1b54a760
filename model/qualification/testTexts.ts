// The tests that a standard asks for, in words: "Transverse tensile: 2 specimens".
import type { Bilingual, Language } from '#model/language.ts';

// biome-ignore format: one line is one test
export const TEST_NAMES: Readonly<Record<string, Bilingual>> = {
  VT: { tr: 'Gözle muayene (VT)', en: 'Visual testing (VT)' },
  'RT/UT': { tr: 'Radyografik veya ultrasonik muayene (RT/UT)', en: 'Radiographic or ultrasonic testing (RT/UT)' },
  'UT/RT': { tr: 'Ultrasonik veya radyografik muayene (UT/RT)', en: 'Ultrasonic or radiographic testing (UT/RT)' },
  'surface-crack': { tr: 'Yüzey çatlak muayenesi (PT/MT)', en: 'Surface crack detection (PT/MT)' },
  tensile: { tr: 'Enine çekme', en: 'Transverse tensile' },
  bend: { tr: 'Enine eğme', en: 'Transverse bend' },
  impact: { tr: 'Darbe (Charpy)', en: 'Impact (Charpy)' },
  hardness: { tr: 'Sertlik', en: 'Hardness' },
  macro: { tr: 'Makro muayene', en: 'Macroscopic examination' },
  tension: { tr: 'Çekme', en: 'Tension' },
  'side-bend': { tr: 'Yan eğme', en: 'Side bend' },
  'face-bend': { tr: 'Yüz eğme', en: 'Face bend' },
  'root-bend': { tr: 'Kök eğme', en: 'Root bend' },
  fracture: { tr: 'Kırma', en: 'Fracture' },
  'reduced-tension': { tr: 'İndirgenmiş kesitli çekme', en: 'Reduced-section tension' },
  'all-weld-tension': { tr: 'Tüm kaynak metali çekme', en: 'All-weld-metal tension' },
  'fillet-break': { tr: 'Köşe kaynağı kırma', en: 'Fillet weld break' },
  consumables: { tr: 'Sarf malzeme doğrulama testi', en: 'Consumables verification test' },
};

/** A required test and how much of it: "100 %", "required", "2", "1 set". */
export interface TestItem {
  /**
   * A key of TEST_NAMES such as "side-bend"; other text is allowed and is shown as it stands.
   */
  test: string;
  extent: string;
}

/**
 * The fallback to the code itself means that a test without a translation still shows up in the
 * sentence.
 */
export const testName = (test: string, lang: Language): string => TEST_NAMES[test]?.[lang] ?? test;
export const testLine = ({ test, extent }: TestItem, lang: Language): string =>
  `${testName(test, lang)}: ${extentText(extent, lang)}`;
/**
 * An empty list gives an empty string, not a text such as "none".
 */
export const testsSentence = (items: readonly TestItem[], lang: Language): string =>
  items.map((item) => testLine(item, lang)).join('; ');

/**
 * Knows two fixed phrases and the pattern of a whole number with an optional "set" or "sets".
 * Whatever else is given comes back trimmed but untranslated, so free text survives.
 */
export function extentText(extent: string, lang: Language): string {
  const given = extent.trim();
  const tr = lang === 'tr';
  if (given === '100 %') return tr ? '%100' : given;
  if (given === 'required') return tr ? 'gerekli' : given;
  // "2sets" gives count "2" and sets "sets"; "4" gives count "4" and no sets, which means
  // specimens. Without a match the empty list leaves count undefined.
  const [, count, sets] = /^(\d+)\s*(sets?)?$/.exec(given) ?? [];
  if (count === undefined) return given;
  // Turkish keeps the singular after a number, so one word is enough there.
  const [one, many, turkish] = sets === undefined ? ['specimen', 'specimens', 'numune'] : ['set', 'sets', 'set'];
  // The unit follows the count and not the wording given: "1 sets" reads "1 set" in English.
  return `${count} ${tr ? turkish : count === '1' ? one : many}`;
}

/**
 * Has no type annotation, so that the keys stay literal and TestPiece can be derived from them. A
 * piece added here widens that type.
 */
export const PIECE_NAMES = {
  BW: { tr: 'Tam nüfuziyetli alın kaynağı', en: 'Full-penetration butt weld' },
  FW: { tr: 'Köşe kaynağı', en: 'Fillet weld' },
  T: { tr: 'T birleştirme', en: 'T-joint' },
  branch: { tr: 'Dal bağlantısı', en: 'Branch connection' },
};
export type TestPiece = keyof typeof PIECE_NAMES;

const LEVEL = { tr: 'Seviye', en: 'Level' };
const SELECTED = { tr: 'seçili', en: 'selected' };
const DEFAULT = { tr: 'varsayılan', en: 'default' };

/** The level of the procedure test, and whether somebody chose it. */
export const levelText = (level: number, explicit: boolean, lang: Language): string =>
  `${LEVEL[lang]} ${level} (${(explicit ? SELECTED : DEFAULT)[lang]})`;

/**
 * Leaving out explicit is not the same as false: omitted gives "T-joint (Level 1)", while false
 * gives "Köşe kaynağı — Seviye 2 (varsayılan)", which says that the level is the default.
 */
export function pieceText(piece: TestPiece, level: number, lang: Language, explicit?: boolean): string {
  const name = PIECE_NAMES[piece][lang];
  return explicit === undefined ? `${name} (${LEVEL[lang]} ${level})` : `${name} — ${levelText(level, explicit, lang)}`;
}
