// The texts of a cutting template.
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import type { Bilingual, Language } from '#model/language.ts';
import { numText, shortNumber } from '#model/rounding.ts';

/** At most one decimal, with a point in both languages. */
export const plain = (value: number): string => shortNumber(value, 1);
export const localized = (value: number, lang: Language): string => numText(value, lang, 1);

export const STR = {
  title: { tr: 'Kurt ağzı şablonu', en: 'Fish-mouth (cope) template' },
  ref: {
    tr: 'REFERANS ÇİZGİSİ — boru ekseninde dik, boruya sarılır',
    en: 'REFERENCE LINE — square to the tube axis, wrap around the tube',
  },
  cut: { tr: 'KESİM ÇİZGİSİ', en: 'CUT LINE' },
  waste: { tr: 'atılacak kısım (uç tarafı)', en: 'waste (end side)' },
  heel: { tr: 'TOPUK', en: 'HEEL' },
  side: { tr: 'YAN', en: 'SIDE' },
  toe: { tr: 'BURUN', en: 'TOE' },
  tab: { tr: 'bindirme', en: 'overlap' },
  hole: {
    tr: 'Ana boru delik şablonu (ana boruya sarılır)',
    en: 'Main pipe hole template (wrap around the main pipe)',
  },
  holeAxis: { tr: 'ana boru ekseni boyunca', en: 'along main pipe axis' },
  params: { tr: 'Parametreler', en: 'Parameters' },
  notcher: { tr: 'Kurt ağzı makinesi ayarı', en: 'Tube notcher setup' },
  scale: { tr: '100 mm kontrol ölçeği', en: '100 mm check scale' },
  print: {
    tr: 'Yazdırırken %100 ölçek seçin ("sayfaya sığdır" kapalı). Ölçeği 100 mm çizgisiyle kontrol edin.',
    en: 'Print at 100 % scale ("fit to page" off). Check the scale with the 100 mm bar.',
  },
  align: {
    tr: 'Komşu sayfaları + işaretlerinden üst üste hizalayın.',
    en: 'Overlap neighbouring pages on the + marks.',
  },
  rows: {
    main: { tr: 'Ana boru D × T', en: 'Main pipe D × T' },
    branch: { tr: 'Dal d × t', en: 'Branch d × t' },
    theta: { tr: 'Dal açısı θ', en: 'Branch angle θ' },
    e: { tr: 'Kaçıklık e', en: 'Offset e' },
    fit: { tr: 'Tip', en: 'Type' },
    prep: { tr: 'Ağız hazırlığı', en: 'Preparation' },
    gap: { tr: 'Kök aralığı g', en: 'Root gap g' },
    seam: { tr: 'Dikiş boyu (dış / kök)', en: 'Seam length (outer / root)' },
    depth: { tr: 'Kurt ağzı derinliği', en: 'Cope depth' },
    psi: { tr: 'Yerel dihedral açı Ψ', en: 'Local dihedral angle Ψ' },
    wrap: { tr: 'Şablon genişliği π·d', en: 'Template width π·d' },
    area: { tr: 'Ort. kaynak kesiti', en: 'Avg. weld section' },
  },
  fit: {
    setOn: { tr: 'Oturtma (set-on)', en: 'Set-on' },
    setIn: { tr: 'Geçirme (set-in)', en: 'Set-in (set-through)' },
  },
  prep: {
    fillet: { tr: 'Köşe kaynağı', en: 'Fillet weld' },
    cjp: { tr: 'Tam nüfuziyet (CJP)', en: 'Complete joint penetration (CJP)' },
    pjp: { tr: 'Kısmi nüfuziyet (PJP)', en: 'Partial joint penetration (PJP)' },
  },
  cutRef: {
    inner: { tr: 'iç çapı', en: 'inside diameter' },
    mean: { tr: 'orta çapı', en: 'mean diameter' },
    outer: { tr: 'dış çapı', en: 'outside diameter' },
  },
  nAngle: (theta: number): Bilingual => ({
    tr: `Dal açısı θ = ${plain(theta)}°  (açı skalası 0° = dik T ise ${plain(90 - theta)}°)`,
    en: `Branch angle θ = ${plain(theta)}°  (if the scale reads 0° for a square T: ${plain(90 - theta)}°)`,
  }),
  nOffset: (e: number): Bilingual => ({
    tr: `Eksen kaçıklığı e = ${plain(e)} mm${e === 0 ? ' (merkezli)' : ''}`,
    en: `Axis offset e = ${plain(e)} mm${e === 0 ? ' (centred)' : ''}`,
  }),
  /** The end of a set-in branch lies on the bore. */
  nCutter: ({ fit, D, T }: BranchParams): Bilingual =>
    fit === 'setIn'
      ? {
          tr: `Bant / freze / delik testere çapı = ana boru iç çapı = Ø${plain(D - 2 * T)} mm`,
          en: `Band / mill / hole-saw diameter = main pipe ID = Ø${plain(D - 2 * T)} mm`,
        }
      : {
          tr: `Bant / freze / delik testere çapı = ana boru OD = Ø${plain(D)} mm`,
          en: `Band / mill / hole-saw diameter = main pipe OD = Ø${plain(D)} mm`,
        },
  nRef: (cutRef: BranchParams['cutRef']): Bilingual => ({
    tr: `Kesim yarıçapı: dal ${STR.cutRef[cutRef].tr} (et kalınlığı düzeltmesi)`,
    en: `Cut radius: branch ${STR.cutRef[cutRef].en} (wall thickness correction)`,
  }),
  page: (i: number, n: number, row: number, col: number): Bilingual => ({
    tr: `Sayfa ${i}/${n} — satır ${row}, sütun ${col}`,
    en: `Page ${i}/${n} — row ${row}, column ${col}`,
  }),
};
