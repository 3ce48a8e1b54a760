// The clauses from which a user may choose when he adds a mark to a seam by hand.
import type { Bilingual } from '#model/language.ts';
import type { SeamKind } from '../plates/tankLayout.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { cites } from './clauses.ts';
import type { MarkExtent } from './plannedMark.ts';

/**
 * One clause as it is offered for choice. The row tables below become such entries through
 * entries(), and ruleSourcesFor joins the lists that fit a tank. It doesn't filter by kind of
 * seam, so whoever shows the list for one seam has to compare its kind with the kinds here.
 */
export interface RuleSourceEntry {
  /**
   * Unique over all the tables. The rows of API 653 are offered in one list with those of the
   * tank's own standard, so an id used in both could not tell two entries apart. Prefixes such as
   * "en-", "620-" and "653-" keep them distinct; the rows of API 650 have none.
   */
  id: string;
  /**
   * One method even where the clause leaves a choice: "en-roof" has PT here, while its note names
   * PT, MT and VB.
   */
  method: string;
  /**
   * The kind of seam alone doesn't settle it: for a vertical seam "v10" is spot and "v25+" is
   * full. The thickness that decides between them stands only in the texts of the label and the
   * note, so nothing here can check it against a plate.
   */
  extent: MarkExtent;
  /**
   * Made by the cite function of the table's standard from the clause, the page and the note of
   * the row. The note is written in Turkish only; sourceLine passes a source through sourceIn
   * before it shows it.
   */
  source: MarkSource;
  /**
   * The short text in both languages, kept apart from the note, which says at more length what the
   * clause asks for.
   */
  label: Bilingual;
  /** The kinds of seams to which the rule applies. */
  kinds: readonly SeamKind[];
}

/** Id, method, extent, clause, page, kinds of seams, label in Turkish and English, and what the clause asks for. */
type Row = readonly [string, string, MarkExtent, string, number, string, string, string, string];

/**
 * Turns the rows of one standard into entries; cite fixes which standard they name. The values of
 * a row are told apart by their place alone, and its last three are all plain strings, so swapping
 * two of them still compiles. The kinds are split at single spaces: "A B SK AB" gives four kinds,
 * and a doubled space would give an empty one. The cast hides a misspelt kind from the compiler,
 * and such an entry would match no seam.
 */
const entries = (cite: (typeof cites)[keyof typeof cites], rows: readonly Row[]): readonly RuleSourceEntry[] =>
  rows.map(([id, method, extent, clause, page, kinds, tr, en, note]) => ({
    ...{ id, method, extent, source: cite(clause, page, note) },
    ...{ label: { tr, en }, kinds: kinds.split(' ') as SeamKind[] },
  }));

// biome-ignore format: one line is one rule
export const API650 = entries(cites.api650, [
  ['v10', 'RT', 'spot', '8.1.2.2 a', 179, 'V', 'Düşey dikiş t ≤ 10 mm', 'Vertical joint t ≤ 10 mm', 't ≤ 10 mm düşey dikiş — ilk 3 m’de 1, sonra her 30 m’de 1; en alt kuşakta her düşeyde 1'],
  ['v25', 'RT', 'spot', '8.1.2.2 b', 179, 'V', 'Düşey dikiş 10 < t ≤ 25 mm', 'Vertical joint 10 < t ≤ 25 mm', '10–25 mm düşey dikiş, her T-kesişim; en alt kuşakta 2 spot'],
  ['v25+', 'RT', 'full', '8.1.2.2 c', 179, 'V', 'Düşey dikiş t > 25 mm', 'Vertical joint t > 25 mm', 't > 25 mm düşey dikiş tam radyografi'],
  ['h', 'RT', 'spot', '8.1.2.3', 181, 'H', 'Yatay dikiş', 'Horizontal joint', 'yatay dikiş — ilk 3 m’de 1, sonra her 60 m’de 1'],
  ['ann', 'RT', 'spot', '8.1.2.9', 181, 'A', 'Annular radyal dikiş', 'Annular radial joint', 'annular radyal dikiş, dış kenarda ≥ 150 mm film'],
  ['vb', 'VB', 'full', '7.3.3.1 a / 8.6', 170, 'A B SK AB', 'Taban dikişi vakum kutusu', 'Bottom weld vacuum box', 'taban / annular dikişi vakum kutusu'],
  ['sb', 'MT', 'full', '7.2.4.1 a', 169, 'SB', 'Gövde–taban ilk paso', 'Shell-to-bottom initial pass', 'gövde–taban iç ilk paso VT + MT'],
  ['lt', 'LT', 'full', '7.3.8.1', 175, 'R RS', 'Çatı sızdırmazlık', 'Roof tightness', 'gaz sızdırmaz çatı: hava + sabun / vakum kutusu'],
]);

// biome-ignore format: one line is one rule
export const EN = entries(cites.en14015, [
  ['en-v1', 'RT', 'spot', 'Tablo 30', 103, 'V', 'V1 düşey (Tablo 30)', 'V1 vertical (Table 30)', 'V1 (ilk kuşak düşey) yüzdesi, 400 mm film'],
  ['en-t', 'RT', 'spot', 'Tablo 30 not 3', 103, 'V', 'T-birleşimi (Tablo 30)', 'T-joint (Table 30)', 'T-birleşimi, 400 mm film (%50 yatay / %50 düşey)'],
  ['en-h', 'RT', 'spot', 'Tablo 30', 103, 'H', 'Yatay dikiş (Tablo 30)', 'Horizontal (Table 30)', 'yatay dikiş yüzdesi, 400 mm film'],
  ['en-ut', 'UT', 'spot', 'Tablo 30 not 4', 103, 'V H', 'UT (yarı otomatik > 20 mm)', 'UT (semi-auto > 20 mm)', 'yarı otomatik > 20 mm: UT zorunlu'],
  ['en-ann', 'RT', 'spot', 'Tablo 29 c / d', 100, 'A', 'Annular radyal (Tablo 29)', 'Annular radial (Table 29)', 'annular radyal: 4’te 1 (≥ 355 ve > 10 mm: 2’de 1), 400 mm dış kenardan'],
  ['en-vb', 'VB', 'full', 'Tablo 29', 100, 'A B SK AB', 'Taban vakum kutusu (Tablo 29)', 'Bottom vacuum box (Table 29)', 'taban / annular: vakum kutusu %100 (pratik değilse PT / MT)'],
  ['en-sb', 'PT', 'full', 'Tablo 29 e–g', 100, 'SB', 'Taban–gövde (Tablo 29)', 'Bottom-to-shell (Table 29)', 'taban–gövde: VT iki taraf + PT / MT / VB / sabun %100'],
  ['en-roof', 'PT', 'full', 'Tablo 29 h', 100, 'R RS', 'Çatı (Tablo 29)', 'Roof (Table 29)', 'çatı: PT / MT / VB %100 tek taraf'],
  ['en-noz', 'MT', 'full', 'Tablo 29', 101, 'N', 'Nozul kaynağı (Tablo 29)', 'Nozzle weld (Table 29)', 'nozul–gövde / takviye: VT + PT / MT %100'],
]);

// biome-ignore format: one line is one rule
export const A620 = entries(cites.api620, [
  ['620-l', 'RT', 'spot', '7.17.3.2', 132, 'V', 'Boyuna birleşim (7.17.3.2)', 'Longitudinal joint (7.17.3.2)', 'boyuna birleşim: ilk 10 ft kaynakçı başına, sonra her 50 ft; ≥ %25 kesişimde'],
  ['620-full', 'RT', 'full', '5.26.3', 104, 'V H', 'Tam muayene (5.26.3)', 'Complete examination (5.26.3)', 't > 1¼ in.: tam muayene'],
  ['620-c', 'RT', 'spot', '7.17.3.4', 132, 'H', 'Çevresel birleşim (7.17.3.4)', 'Circumferential joint (7.17.3.4)', 'çevresel birleşim: ilk 10 ft, sonra her ~100 ft'],
  ['620-vb', 'VB', 'full', '7.18.2.4', 133, 'A B SK AB', 'Taban vakum kutusu (7.18.2.4)', 'Bottom vacuum box (7.18.2.4)', 'taban birleşimleri vakum kutusu ≥ 3 psi / iz gazı'],
  ['620-mt', 'MT', 'full', '7.18.2.2', 133, 'N', 'Açıklık kaynağı MT (7.18.2.2)', 'Opening weld MT (7.18.2.2)', 'açıklık / takviye kaynakları MT içten ve dıştan'],
  ['620-lt', 'LT', 'full', '7.18.2.6', 134, 'R RS', 'Hava + köpük (7.18.2.6)', 'Air + bubble (7.18.2.6)', 'sıvı seviyesi üstü birleşimler: hava + köpük'],
]);

// biome-ignore format: one line is one rule
export const A653 = entries(cites.api653, [
  ['653-v', 'RT', 'spot', '12.2.1.1 b', 96, 'V', 'Yeni–mevcut düşey (12.2.1.1 b)', 'New–existing vertical (12.2.1.1 b)', 'yeni–mevcut düşey birleşim: her birleşimde 1 ek film'],
  ['653-h', 'RT', 'spot', '12.2.1.2 b', 96, 'H', 'Yeni–mevcut yatay (12.2.1.2 b)', 'New–existing horizontal (12.2.1.2 b)', 'yeni–mevcut yatay: her 50 ft için 1 ek film'],
  ['653-rep', 'RT', 'full', '12.1.3.2', 94, 'V H A P', 'Onarım tam boy (12.1.3.2)', 'Repair full length (12.1.3.2)', 'onarılan alın kaynağı tam boy RT / UT'],
  ['653-p', 'RT', 'spot', '12.2.1.6', 96, 'P', 'Yama / kapı levhası (12.2.1.6)', 'Patch / door sheet (12.2.1.6)', 'yenileme / kapı levhası kaynağı ve mevcut dikiş kesişimi'],
  ['653-bp', 'MT', 'full', '12.1.7.2', 95, 'BP', 'Taban yaması (12.1.7.2)', 'Bottom patch (12.1.7.2)', 'kritik bölge yama kaynağı kök ve son paso MT / PT'],
  ['653-sb', 'VB', 'full', '12.1.6.1', 94, 'SB', 'Gövde–taban (12.1.6.1)', 'Shell-to-bottom (12.1.6.1)', 'yeni gövde–taban kaynağı: dik açılı vakum kutusu / dizel'],
]);

/**
 * Keyed by the standard of a tank, so a standard added to that type doesn't compile until it has a
 * list here. API 653 is absent because it is no standard of its own for a tank but comes on top of
 * one: an API 650 tank gets its 8 entries, and with api653 enabled the 6 of A653 after them, 14 in
 * all.
 */
const BY_STANDARD: Readonly<Record<TankDefinition['standard'], readonly RuleSourceEntry[]>> = {
  API650,
  EN14015: EN,
  API620: A620,
};

/** Offered for the seams of a tank; each applies to some kinds of them. */
export const ruleSourcesFor = ({ standard, api653 }: TankDefinition): readonly RuleSourceEntry[] => [
  ...BY_STANDARD[standard],
  ...(api653?.enabled ? A653 : []),
];
