/*
 * Describes the surface checks that an inspector fills in: labels, help, inputs and sources. The
 * judging itself is done by functions from the rules module, each handed over as `evaluate`, while
 * the first and the last check are decided by hand. Limits quoted in the help come from the same
 * constants that module exports, so the numbers in the text are not typed a second time. The
 * checks follow the course of the work, from finding a discontinuity through grinding and welding
 * to verifying the repair.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, pct, T } from '../../check/inputs.ts';
import type { CheckDef, InputDef } from '../../check/standardDef.ts';
import { en, shareText, tr } from '../../check/told.ts';
import { REPAIR_DONE } from '../../check/weldRepair.ts';
import {
  belowMinimum,
  discontinuity,
  GROUND,
  grinding,
  LEFT_AREA,
  REMAINING,
  remaining,
  SECTION_AREA,
  WELDED,
  welding,
} from './en10163Rules.ts';

/**
 * The place is a plain string where it reads the same in both languages, and a `T` pair where
 * "Tablo" and "Table" differ.
 */
const cite = citesBehind(0);
/**
 * For percentages that matter only in some cases, such as the affected area, which is needed
 * between Tables 1 and 2. The area in `s.belowmin` does without it: that check stays incomplete
 * until a value is entered, and 0 is a valid answer.
 */
const optional = { optional: true };

/**
 * Input for an area in m², always optional, so callers pass no option for it. Inside this function
 * `tr` and `en` are the two label strings and hide the imported template tags of the same names; a
 * tagged text cannot be written here without renaming the parameters.
 */
const squareMetres = (id: string, tr: string, en: string): InputDef => ({
  id,
  label: T(tr, en),
  kind: 'num',
  unit: 'm²',
  optional: true,
});

/**
 * The order is the order of the list in the standard's definition, where the general checks
 * follow. Input ids are the link to the rules, and the same id can mean different things: `area`
 * is the affected area in `s.depth`, the area below minimum thickness in `s.belowmin` and the
 * total of such ground areas in `s.grind`. Mind the units in the help texts: `GROUND.area` and
 * `SECTION_AREA` hold percentages and are divided by 100 before `shareText`, whereas
 * `WELDED.share` is already a fraction and is passed as it is.
 */
export const en10163Checks: readonly CheckDef[] = [
  byHand(
    's.crack',
    T(
      'Çatlak, kabuk (shell) ve dikiş (seam) yok — varsa tamir edilmiş',
      'No cracks, shells or seams — repaired if found',
    ),
    cite('10163-2 4.2.2.3', 4),
    {
      help: T(
        'Çatlak, kabuk ve dikiş derinliği ve sayısı ne olursa olsun kusurdur (defect) ve tamir edilir.',
        'Cracks, shells and seams are defects whatever their depth or number and shall be repaired.',
      ),
    },
  ),
  {
    id: 's.depth',
    label: T('Yüzey süreksizliği derinliği', 'Depth of surface discontinuity'),
    help: T(
      `Derinlik, süreksizlik taşlanarak giderildikten sonra ürün yüzeyinden ölçülür. Levha: Tablo 1 sınırına kadar "kusur değil" (sayı sınırsız); Tablo 1–2 arası, etkilenen alan toplamı ≤ %${LEFT_AREA} ise tamirsiz bırakılabilir; üstü tamir edilir.`,
      `Depth is measured from the product surface after removing the discontinuity by grinding. Plate: up to Table 1 it is an imperfection (any number); between Tables 1 and 2 it may be left if the affected area total is ≤ ${LEFT_AREA} %; above that it is repaired.`,
    ),
    inputs: [
      mm('depth', 'Derinlik', 'Depth'),
      pct(
        'area',
        'Etkilenen alan toplamı (levha, Tablo 1–2 arası)',
        'Affected area total (plate, between Tables 1–2)',
        optional,
      ),
    ],
    cite: cite(T('10163-2 Tablo 1/2 · 10163-3 Tablo 1/2', '10163-2 Table 1/2 · 10163-3 Table 1/2'), 3),
    verified: true,
    figures: ['en10163-2-table-1', 'en10163-2-table-2', 'en10163-3-table-1', 'en10163-3-table-2'],
    evaluate: discontinuity,
  },
  {
    id: 's.belowmin',
    label: T('En az kalınlığın altında kalan alan', 'Area with remaining thickness below minimum'),
    help: T(
      'Süreksizlik / taşlama altında kalan kalınlığın, tolerans standardındaki (EN 10029 vb.) en az kalınlığın altına indiği alanların toplamı (incelenen yüzeyin %si). Sınıf B levhada hiç olmamalı.',
      'Total area where the remaining thickness under discontinuities / grinding falls below the minimum thickness of the tolerance standard (EN 10029 etc.), as % of the inspected surface. None allowed for Class B plate.',
    ),
    inputs: [pct('area', 'Alan', 'Area')],
    cite: cite('10163-2 4.2.1 · 10163-3', 3),
    verified: true,
    evaluate: belowMinimum,
  },
  {
    id: 's.grind',
    label: T('Taşlama: en az kalınlığın altına iniş ve alan', 'Grinding: depth below minimum thickness and area'),
    help: T(
      tr`Tüm yüzey en az kalınlığa kadar taşlanabilir. Levha Sınıf A: Tablo 3 kadar altına inilebilir, bu alanların toplamı tek yüzde ≤ ${shareText(GROUND.area / 100)}; ürün > ${GROUND.large} m² ise tek alan ≤ ${GROUND.single} m². Karşılıklı iki taşlamada sınır kalan kalınlığa uygulanır.`,
      en`The whole surface may be ground down to the minimum thickness. Plate Class A: up to Table 3 below it, total of such areas ≤ ${shareText(GROUND.area / 100)} per side; if the product is > ${GROUND.large} m², a single area ≤ ${GROUND.single} m². For opposite ground areas the limit applies to the remaining thickness.`,
    ),
    inputs: [
      mm('below', 'En az kalınlığın altına iniş', 'Depth below minimum thickness'),
      pct('area', 'Bu alanların toplamı', 'Total of such areas', optional),
      squareMetres('single', 'En büyük tek alan (levha)', 'Largest single area (plate)'),
      squareMetres('prod', 'Ürün yüzey alanı', 'Product area'),
    ],
    cite: cite(T('10163-2 5.1, Tablo 3 · 10163-3 Tablo 3', '10163-2 5.1, Table 3 · 10163-3 Table 3'), 4),
    verified: true,
    figures: ['en10163-2-table-3', 'en10163-3-table-3'],
    evaluate: grinding,
  },
  {
    id: 's.weld',
    label: T('Kaynakla tamir', 'Repair by welding'),
    help: T(
      tr`Alt sınıf 1: kaynakla tamire izin var. Levha: tek kaynaklı alan ≤ ${WELDED.area} m², toplam ≤ max(${WELDED.area} m²; ${shareText(WELDED.share)}). Profil: toplam ≤ ${shareText(SECTION_AREA.C / 100)} (C) / ${shareText(SECTION_AREA.D / 100)} (D). Alt sınıf 2: yalnız anlaşmayla. Alt sınıf 3: yasak. Ortalama genişliğinden yakın alanlar tek alan sayılır.`,
      en`Subclass 1: weld repair permitted. Plate: single welded area ≤ ${WELDED.area} m², total ≤ max(${WELDED.area} m²; ${shareText(WELDED.share)}). Section: total ≤ ${shareText(SECTION_AREA.C / 100)} (C) / ${shareText(SECTION_AREA.D / 100)} (D). Subclass 2: only by agreement. Subclass 3: not allowed. Areas closer than their mean width count as one.`,
    ),
    inputs: [
      REPAIR_DONE,
      squareMetres('single', 'En büyük tek alan (levha)', 'Largest single area (plate)'),
      squareMetres('total', 'Toplam alan (levha)', 'Total area (plate)'),
      squareMetres('prod', 'İncelenen yüzey (levha)', 'Inspected surface (plate)'),
      pct('pct', 'Toplam (profil)', 'Total (section)', optional),
    ],
    cite: cite('10163-2 5.2 · 10163-3', 4),
    verified: true,
    evaluate: welding,
  },
  {
    id: 's.remain',
    label: T('Kaynak tamiri öncesi kalan kalınlık', 'Remaining thickness before weld repair'),
    help: T(
      `Kusur giderildikten sonra kalan kalınlık nominal kalınlığın en az %${REMAINING[2004]}’i (EN 10163-1:2004; 1991 baskısında %${REMAINING[1991]}). Kenarda oluk derinliği ≤ nominal kalınlık, en çok 30 mm.`,
      `After removing the defect the remaining thickness is at least ${REMAINING[2004]} % of nominal (EN 10163-1:2004; ${REMAINING[1991]} % in the 1991 edition). At edges the groove depth ≤ nominal thickness, max 30 mm.`,
    ),
    inputs: [mm('rem', 'Kalan kalınlık', 'Remaining thickness')],
    cite: cite('10163-1:2004 6.3', 6),
    verified: true,
    evaluate: remaining,
  },
  byHand(
    's.repairndt',
    T('Tamir doğrulandı (UT / RT / MT / PT) ve rapor', 'Repair verified (UT / RT / MT / PT) and reported'),
    cite('10163-1:2004 6.3', 7),
    {
      help: T(
        'Kaynak metali yüzeyin üstünde bırakılıp taşlanarak düzeltilir; ergime eksikliği, yanma oluğu, çatlak olmamalı. İstenirse tamir raporu (kroki, prosedür, sarf, PWHT, NDT).',
        'Weld metal stands proud, then ground flush; no lack of fusion, undercut or cracks. Repair report on request (sketch, procedure, consumables, PWHT, NDT).',
      ),
      // Subclass 3 forbids repair by welding, so there is no weld to verify and the check is
      // reported as not applicable. A blank subclass keeps it in force, as do 1 and 2.
      applies: ({ sub }) => sub !== '3',
    },
  ),
];
