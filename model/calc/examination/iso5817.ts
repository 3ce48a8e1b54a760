// The quality levels of ISO 5817 for the imperfections of fusion-welded joints.
import { T } from '#model/inspection/check/inputs.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import type { CalcSource } from '../calcSource.ts';
import { type Limit, limitNumber, NP, TXT } from './limit.ts';

/** From the most stringent. */
export const LEVELS = ['B', 'C', 'D'] as const;
/**
 * Also the keys of the cells in each row of the table, so a further level would require a cell in
 * every row.
 */
export type Level = (typeof LEVELS)[number];

/** In mm, NaN for what is not entered: thickness, width of the weld, throat, thickness of the butt weld. */
export type WeldDimensions = Readonly<Record<'t' | 'b' | 'a' | 's', number>>;

/** h ≤ c + k·dimension, and never more than `max`. */
interface Formula {
  /**
   * Left out, it counts as 0 and does not appear in the written formula.
   */
  c?: number;
  /**
   * Required, because the presence of k is how evalLimit tells a formula from a finished limit.
   */
  k: number;
  /**
   * Left out, there is no cap: the limit of 512 keeps growing with the throat.
   */
  max?: number;
  /** It holds for short imperfections only. */
  short?: true;
}

/**
 * One row of the table, with a cell for each level. A cell is either a finished limit, used as it
 * is, or a formula that evalLimit works out. The formulas of a row share one dimension.
 */
interface Imperfection extends Readonly<Record<Level, Limit | Formula>> {
  /** ISO 6520-1. */
  ref: string;
  /**
   * Needed as soon as one cell of the row is a formula. Rows with finished limits only, such as
   * 100 or 505, have none.
   */
  dim?: keyof WeldDimensions;
  name: Bilingual;
  /** The row of the table, and the pages on which it stands. */
  item: string | Bilingual;
  /**
   * Text and not a number, as a row may stand on a range of pages or on two separate ones.
   */
  pages: string;
  /**
   * Conditions that the cells cannot express, such as another dimension for fillet welds. They are
   * only shown in the note; evalLimit does not take them into account.
   */
  remark?: Bilingual;
}

/**
 * One object shared by all cells that permit nothing. evalLimit hands it out as it is, so a caller
 * that altered it would change each of those cells.
 */
const NO = NP();
/**
 * The infinite maximum makes this a limit that accepts any measured number. With the text alone,
 * the judgement would be left to a person.
 */
const UNLIMITED: Limit = { ...TXT('Sınırsız', 'Unlimited'), max: Infinity };

// Table 1, the rows for t > 3 mm.
// biome-ignore format: a table is read by columns
export const ISO5817_IMPERFECTIONS: readonly Imperfection[] = [
  { ref: '100',                 B: NO,                                 C: NO,                                      D: NO,
    name: T('Çatlak', 'Crack'), item: '1.1 / 2.1', pages: '5, 11' },
  { ref: '104',                 B: NO,                                 C: NO,                                      D: NO,
    name: T('Krater çatlağı', 'Crater crack'), item: '1.2', pages: '5' },
  { ref: '2011/2012', dim: 's', B: { k: 0.2, max: 3 },                 C: { k: 0.3, max: 4 },                      D: { k: 0.4, max: 5 },
    name: T('Gaz gözeneği (tek gözenek çapı d)', 'Gas pore (single pore diameter d)'), item: '2.3', pages: '11–12',
    remark: T('Köşe kaynağında s yerine aA. Yüzey alanı oranı: tek paso B %1, C %1,5, D %2,5; çok paso B %2, C %3, D %5 (RT izdüşümü).', 'Fillet welds: aA instead of s. Area fraction: single layer B 1 %, C 1.5 %, D 2.5 %; multi-layer B 2 %, C 3 %, D 5 % (RT projection).') },
  { ref: '2017',      dim: 's', B: NO,                                 C: { k: 0.2, max: 2 },                      D: { k: 0.3, max: 3 },
    name: T('Yüzey gözeneği (çap d)', 'Surface pore (diameter d)'), item: '1.3', pages: '5',
    remark: T('Köşe kaynağında s yerine aA.', 'Fillet welds: aA instead of s.') },
  { ref: '2025',      dim: 's', B: NO,                                 C: { k: 0.1, max: 1 },                      D: { k: 0.2, max: 2 },
    name: T('Açık krater boşluğu (h)', 'End crater pipe (h)'), item: '1.4', pages: '5',
    remark: T('Köşe kaynağında s yerine aA.', 'Fillet welds: aA instead of s.') },
  { ref: '300',       dim: 's', B: { k: 0.2, max: 2 },                 C: { k: 0.3, max: 3 },                      D: { k: 0.4, max: 4 },
    name: T('Katı kalıntı / cüruf (h)', 'Solid / slag inclusion (h)'), item: '2.9', pages: '14',
    remark: T('Uzunluk l ≤ s; maks B 25, C 50, D 75 mm. Köşe kaynağında s yerine a.', 'Length l ≤ s; max B 25, C 50, D 75 mm. Fillet welds: a instead of s.') },
  { ref: '401',       dim: 's', B: NO,                                 C: NO,                                      D: { k: 0.4, max: 4, short: true },
    name: T('Ergime yetersizliği', 'Lack of fusion'), item: T('2.12 (iç) / 1.5 (yüzey)', '2.12 (internal) / 1.5 (surface)'), pages: '15, 6',
    remark: T('D: yalnız kısa kusur, yüzeye açılmayan; yüzeyde hiçbir seviyede izin yok.', 'D: short imperfections only, not surface-breaking; not permitted at the surface at any level.') },
  { ref: '4021',      dim: 't', B: NO,                                 C: NO,                                      D: { k: 0.2, max: 2, short: true },
    name: T('Kök nüfuziyet yetersizliği (tek taraflı alın, h)', 'Incomplete root penetration (single-side butt, h)'), item: '1.6', pages: '6' },
  { ref: '5011/5012', dim: 't', B: { k: 0.05, max: 0.5 },              C: { k: 0.1, max: 0.5 },                    D: { k: 0.2, max: 1 },
    name: T('Yanma oluğu (h)', 'Undercut (h)'), item: '1.7', pages: '6',
    remark: T('Düzgün geçişli olmalı; sistematik kusur sayılmaz.', 'Smooth transition required; not regarded as systematic.') },
  { ref: '502',       dim: 'b', B: { c: 1, k: 0.1, max: 5 },           C: { c: 1, k: 0.15, max: 7 },               D: { c: 1, k: 0.25, max: 10 },
    name: T('Fazla kaynak metali — alın kaynağı (h)', 'Excess weld metal — butt weld (h)'), item: '1.9', pages: '7' },
  { ref: '503',       dim: 'b', B: { c: 1, k: 0.1, max: 3 },           C: { c: 1, k: 0.15, max: 4 },               D: { c: 1, k: 0.25, max: 5 },
    name: T('Aşırı dışbükeylik — köşe kaynağı (h)', 'Excessive convexity — fillet weld (h)'), item: '1.10', pages: '7' },
  { ref: '504',       dim: 'b', B: { c: 1, k: 0.2, max: 3 },           C: { c: 1, k: 0.45, max: 4 },               D: { c: 1, k: 1, max: 5 },
    name: T('Fazla nüfuziyet (h)', 'Excess penetration (h)'), item: '1.11', pages: '7',
    remark: T('b: kök genişliği.', 'b: root width.') },
  { ref: '505',                 B: TXT('α ≥ 150°', 'α ≥ 150°'),        C: TXT('α ≥ 110°', 'α ≥ 110°'),             D: TXT('α ≥ 90°', 'α ≥ 90°'),
    name: T('Hatalı kaynak geçiş açısı (α, alın)', 'Incorrect weld toe angle (α, butt)'), item: '1.12', pages: '7–8',
    remark: T('Köşe kaynağında: B ≥ 110°, C ≥ 100°, D ≥ 90°.', 'Fillet weld: B ≥ 110°, C ≥ 100°, D ≥ 90°.') },
  { ref: '507',       dim: 't', B: { k: 0.1, max: 3 },                 C: { k: 0.15, max: 4 },                     D: { k: 0.25, max: 5 },
    name: T('Doğrusal kaçıklık — levha (h)', 'Linear misalignment — plate (h)'), item: '3.1 (5071 / 5072)', pages: '16–17',
    remark: T('Boru çevresel dikişte: B 0,5t (maks 2), C 0,5t (maks 3), D 0,5t (maks 4).', 'Pipe circumferential: B 0.5t (max 2), C 0.5t (max 3), D 0.5t (max 4).') },
  { ref: '511',       dim: 't', B: { k: 0.05, max: 0.5, short: true }, C: { k: 0.1, max: 1, short: true },         D: { k: 0.25, max: 2, short: true },
    name: T('Tam doldurulmamış ağız (h)', 'Incompletely filled groove (h)'), item: '1.14 (509 / 511)', pages: '8' },
  { ref: '512',       dim: 'a', B: { c: 1.5, k: 0.15 },                C: { c: 2, k: 0.15 },                       D: { c: 2, k: 0.2 },
    name: T('Aşırı bacak farkı — köşe (h)', 'Excessive asymmetry — fillet (h)'), item: '1.16', pages: '8–9',
    remark: T('Asimetrik köşe kaynağı öngörülmemişse.', 'Where an asymmetric fillet weld has not been prescribed.') },
  { ref: '515',       dim: 't', B: { k: 0.05, max: 0.5, short: true }, C: { k: 0.1, max: 1, short: true },         D: { k: 0.2, max: 2, short: true },
    name: T('Kök iç bükeyliği (h)', 'Root concavity (h)'), item: '1.17', pages: '9' },
  { ref: '5213',      dim: 'a', B: NO,                                 C: { c: 0.3, k: 0.1, max: 1, short: true }, D: { c: 0.3, k: 0.1, max: 2, short: true },
    name: T('Yetersiz boğaz kalınlığı (h)', 'Insufficient throat thickness (h)'), item: '1.20', pages: '10' },
  { ref: '5214',      dim: 'a', B: { c: 1, k: 0.15, max: 3 },          C: { c: 1, k: 0.2, max: 4 },                D: UNLIMITED,
    name: T('Aşırı boğaz kalınlığı (h)', 'Excessive throat thickness (h)'), item: '1.21', pages: '10' },
  { ref: '601',                 B: NO,                                 C: NO,                                      D: TXT('Esas metal özellikleri etkilenmiyorsa kabul', 'Permitted if base metal properties are not affected'),
    name: T('Ark izi (ark çarpması)', 'Stray arc'), item: '1.22', pages: '10' },
  { ref: '617',       dim: 'a', B: { c: 0.5, k: 0.1, max: 2 },         C: { c: 0.5, k: 0.2, max: 3 },              D: { c: 1, k: 0.3, max: 4 },
    name: T('Köşe kaynağında hatalı kök aralığı (h)', 'Incorrect root gap, fillet (h)'), item: '3.2', pages: '17' },
];

/**
 * Says where a row stands in the table, followed by its remark. For 504 the English text is "Table
 * 1 no. 1.11, p. 7. b: root width."
 */
export const noteOf = ({ item, pages, remark }: Imperfection): Bilingual => {
  // An item that is a plain string reads the same in both languages; only one with words in it, as
  // for 401, is given as a pair.
  const { tr, en } = typeof item === 'string' ? T(item, item) : item;
  // The space before the remark belongs to the remark, so a row without one ends at the full stop.
  return {
    tr: `Tablo 1 no. ${tr}, s. ${pages}.${remark ? ` ${remark.tr}` : ''}`,
    en: `Table 1 no. ${en}, p. ${pages}.${remark ? ` ${remark.en}` : ''}`,
  };
};

/** In mm: thinner plates have rows of their own, most of them stricter. */
const THIN = 3;

/** While its dimension is missing, a limit tells only its formula; in a thin plate, too. */
export function evalLimit(imperfection: Imperfection, level: Level, dimensions: WeldDimensions): Limit {
  const cell = imperfection[level];
  const { dim } = imperfection;
  // Finished limits leave here, before the thickness is looked at, so a crack is not permitted in
  // a thin plate either. The cast relies on the table: each row that contains a formula also names
  // its dimension.
  if (!('k' in cell) || !dim) return cell as Limit;
  // The defaults make the missing parts neutral: adding 0 changes nothing, and the smaller of a
  // value and Infinity is the value.
  const { c = 0, k, max = Infinity, short } = cell;
  // Writes the formula in each language from the same numbers that are used for the calculation,
  // so the two cannot drift apart. 5213 at level C becomes "0.3 + 0.1·a, max 1" in English and
  // "0,3 + 0,1·a, maks 1" in Turkish.
  const formula = inBoth((lang) => {
    const number = (value: number) => limitNumber(value, lang);
    // Without a cap the part is dropped, as "max Infinity" would tell the reader nothing.
    const most = Number.isFinite(max) ? `, ${lang === 'tr' ? 'maks' : 'max'} ${number(max)}` : '';
    return `${c ? `${number(c)} + ` : ''}${number(k)}·${dim}${most}`;
  });
  // The thickness counts even where the formula uses b, a or s, because the whole table is for
  // plates above 3 mm. A missing thickness is NaN and makes this false, so 502 still gets a number
  // from b alone.
  const isThin = dimensions.t <= THIN;
  const remark = short ? T(' — yalnız kısa kusur', ' — short imperfections only') : T('', '');
  // A limit has at most one suffix. In a thin plate the formula does not apply at all, so that
  // message takes the place of the one on short imperfections.
  const suffix = isThin ? T(' — yalnız t > 3 mm', ' — t > 3 mm only') : remark;
  const size = dimensions[dim];
  // Written as a negation so that NaN is caught together with 0 and negative sizes; size <= 0
  // would be false for NaN. The result has no max, and judge answers 'manual' instead of comparing
  // with a number that does not hold.
  if (isThin || !(size > 0)) return { text: inBoth((lang) => `h ≤ ${formula[lang]}${suffix[lang]}`) };
  // The cap comes last, after the constant is added: 502 at level B with b = 50 gives 1 + 5 = 6
  // and is cut to 5.
  const most = Math.min(c + k * size, max);
  // The text shows the number as formatted for the language, while max keeps the unrounded value
  // for the comparison.
  return { text: inBoth((lang) => `≤ ${limitNumber(most, lang)} mm (${formula[lang]})${suffix[lang]}`), max: most };
}

/**
 * The note tells the user what the table leaves out and what "short" means in the suffix of
 * evalLimit. It repeats two facts from the code, the 3 mm of THIN and the factor 0.45 of 504 at
 * level C, so they have to be changed together.
 */
export const ISO5817_SOURCE: CalcSource = {
  title: 'ISO 5817:2023',
  ref: 'Table 1 (p. 5–19)',
  note: {
    tr: "t > 3 mm satırlarının kısaltılmış özetidir; 4. baskı (2023-02). Kısa kusur (3.2–3.3, s. 2): 100 mm kaynakta toplam boyu en fazla 25 mm, 100 mm'den kısa kaynaklarda kaynak boyunun en fazla %25'i olan kusur. 2014 baskısına göre değişikliğe örnek: 504, seviye C'de 0,6·b yerine 0,45·b. Sözleşme 2014 baskısını istiyorsa o baskının tablosunu kullanın.",
    en: 'An abridged summary of the rows for t > 3 mm; 4th edition (2023-02). Short imperfection (3.2–3.3, p. 2): a total length of at most 25 mm per 100 mm of weld, or 25 % of the weld length for welds shorter than 100 mm. An example of a change from the 2014 edition: 504 at level C, 0.45·b instead of 0.6·b. Where a contract calls for the 2014 edition, use its table.',
  },
};
