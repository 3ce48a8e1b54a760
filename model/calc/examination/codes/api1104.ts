// API 1104, girth welds of pipelines. ASME B31.4 and B31.8 refer to it.
import { T } from '#model/inspection/check/inputs.ts';
import type { AcceptanceCode, AcceptanceDefect, AcceptanceInput, LimitRule } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { atMostPart, byT, per300 } from '../limitRules.ts';

/** Slag counts otherwise in a smaller pipe. */
const isSmall = ({ od }: AcceptanceInput) => od > 0 && od < 60.3;

/**
 * Puts two rules into one, so that a single entry of the table serves both ranges of pipe. The
 * choice is made anew at each call, from the diameter in the input. A diameter of exactly 60.3
 * takes the usual rule, and 48.3 the small one. One that isn't entered is NaN, which fails both
 * comparisons in isSmall, so the usual rule holds then too.
 */
const slag =
  (usual: LimitRule, small: LimitRule): LimitRule =>
  (input) =>
    isSmall(input) ? small(input) : usual(input);

/**
 * The number is the length of one indication. In a usual pipe it is 50 whatever the thickness, so
 * that branch works without t. In a small pipe it grows with the wall: with an outside diameter of
 * 48.3 and t = 5 it is 3 · 5 = 15. The limits on width and on the sum in 300 mm stand in the text
 * alone, for the reader to check, because a limit carries one number to compare.
 */
const elongatedSlag = slag(
  () =>
    MAX(
      50,
      "OD ≥ 60,3: tek ≤ 50, 300 mm'de toplam ≤ 50, genişlik ≤ 1,6",
      'OD ≥ 60.3: individual ≤ 50, ≤ 50 per 300 mm, width ≤ 1.6',
    ),
  byT('OD < 60,3: 3·t', 'OD < 60.3: 3·t', (t) =>
    MAX(3 * t, 'OD < 60,3: 3·t; genişlik ≤ 1,6', 'OD < 60.3: 3·t; width ≤ 1.6'),
  ),
);
/**
 * Here the number is the width, not the length as for elongated slag, so the two entries need
 * different measurements. A usual pipe has a fixed 3, while a small one has half the wall: t = 5
 * gives 2.5, and t = 8 gives 4, which is more than the usual pipe gets. The total length and the
 * count of indications are told in the text. Changing the number means changing both texts with
 * it, as they repeat it in words.
 */
const isolatedSlag = slag(
  () =>
    MAX(
      3,
      "300 mm'de toplam boy ≤ 13 mm, 3 mm genişlikte en fazla 4 adet",
      'aggregate ≤ 13 mm per 300 mm, max 4 of 3 mm width',
    ),
  byT('OD < 60,3: t/2', 'OD < 60.3: t/2', (t) =>
    MAX(t / 2, 'OD < 60,3: genişlik ≤ t/2, toplam boy ≤ 2t', 'OD < 60.3: width ≤ t/2, aggregate ≤ 2t'),
  ),
);

// Section 9.
// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'ip',       methods: ['RT'],                   ref: '9.3.1 a)',                        page: '46',    name: T('IP — nüfuziyet eksikliği, kaçıklıksız (tek boy)', 'IP — inadequate penetration w/o high-low (individual)'),
    limit: MAX(25) },
  { id: 'ipAgg',    methods: ['RT'],                   ref: '9.3.1 b)–c)',                     page: '46',    name: T('IP — toplam boy', 'IP — aggregate length'),
    limit: per300(25) },
  { id: 'ipd',      methods: ['RT'],                   ref: '9.3.2',                           page: '46',    name: T('IPD — kaçıklık kaynaklı nüfuziyet eksikliği (tek / 300 mm toplam)', 'IPD — inadequate penetration due to high-low (individual / per 300 mm)'),
    limit: MAX(50, "her 300 mm'de toplam ≤ 75 mm", 'aggregate ≤ 75 mm per 300 mm') },
  { id: 'icp',      methods: ['RT'],                   ref: '9.3.3',                           page: '47',    name: T('ICP — çapraz nüfuziyet eksikliği (tek / 300 mm toplam)', 'ICP — inadequate cross penetration (individual / per 300 mm)'),
    limit: MAX(50, "her 300 mm'de toplam ≤ 50 mm", 'aggregate ≤ 50 mm per 300 mm') },
  { id: 'if',       methods: ['RT'],                   ref: '9.3.4 a)',                        page: '47',    name: T('IF — ergime eksikliği (tek boy)', 'IF — incomplete fusion (individual)'),
    limit: MAX(25) },
  { id: 'ifAgg',    methods: ['RT'],                   ref: '9.3.4 b)–c)',                     page: '47',    name: T('IF — toplam boy', 'IF — aggregate length'),
    limit: per300(25) },
  { id: 'ifd',      methods: ['RT'],                   ref: '9.3.5',                           page: '47–48', name: T('IFD — soğuk bindirme (tek / 300 mm toplam)', 'IFD — cold lap (individual / per 300 mm)'),
    limit: MAX(50, "her 300 mm'de toplam ≤ 50 mm; toplam ≤ %8", 'aggregate ≤ 50 mm per 300 mm; total ≤ 8 %') },
  { id: 'ic',       methods: ['RT'],                   ref: '9.3.6',                           page: '48',    name: T('IC — iç bükeylik (RT)', 'IC — internal concavity (RT)'),
    limit: TXT('Her boyda kabul; görüntü en ince esas metalden koyu ise RET', 'Any length; reject if image denser than thinnest adjacent parent metal') },
  { id: 'bt',       methods: ['RT'],                   ref: '9.3.7',                           page: '48',    name: T('BT — delinme', 'BT — burn-through'),
    limit: TXT('Herhangi bölgesi en ince esas metalden ince ise RET', 'Reject if any portion thinner than thinnest adjacent parent metal') },
  { id: 'esi',      methods: ['RT'],                   ref: '9.3.8.2 a)–d), 9.3.8.3',          page: '49',    name: T('ESI — uzun cüruf (boy)', 'ESI — elongated slag (length)'),
    limit: elongatedSlag },
  { id: 'isi',      methods: ['RT'],                   ref: '9.3.8.2 e)–g), 9.3.8.3 d)',       page: '49',    name: T('ISI — ayrık cüruf (genişlik)', 'ISI — isolated slag (width)'),
    limit: isolatedSlag },
  { id: 'pore',     methods: ['RT', 'MT', 'PT'],       ref: '9.3.9.2',                         page: '49–50', name: T('Gözenek — tek gözenek çapı', 'Porosity — individual pore'),
    limit: byT('min(3 mm; %25·t)', 'min(3 mm, 25 %·t)', (t) =>
      MAX(Math.min(3, 0.25 * t), 'min(3 mm; %25·t); dağılım Şekil 20/21', 'min(3 mm, 25 %·t); distribution Fig. 20/21')) },
  { id: 'hb',       methods: ['RT'],                   ref: '9.3.9.3',                         page: '51',    name: T('HB — boş kök (tek boy)', 'HB — hollow bead (individual)'),
    limit: MAX(25, "300 mm'de toplam ≤ 50; toplam ≤ %8", '≤ 50 per 300 mm; total ≤ 8 %') },
  { id: 'crack',    methods: ['RT', 'MT', 'PT', 'UT'], ref: '9.3.10 a), 9.4.2 b), 9.6.2.1 a)', page: '51–54', name: T('Çatlak (krater / yıldız dışı)', 'Crack (other than crater / star)'),
    limit: NP() },
  { id: 'crater',   methods: ['RT', 'MT', 'PT'],       ref: '9.3.10 b), 9.4.2 a), 9.5.2 a)',   page: '51–53', name: T('Krater / yıldız çatlağı (boy)', 'Crater / star crack (length)'),
    limit: MAX(4) },
  { id: 'ucRt',     methods: ['RT'],                   ref: '9.3.11',                          page: '52',    name: T('Yanma oluğu EU + IU (toplam boy, RT)', 'Undercut EU + IU (aggregate, RT)'),
    limit: atMostPart(50, 1 / 6, "her 300 mm'de 50 mm ve kaynak boyunun 1/6'sı", '50 mm per 300 mm and 1/6 of weld length') },
  { id: 'accum',    methods: ['RT'],                   ref: '9.3.12',                          page: '52',    name: T('Birikim — toplam gösterge boyu (IPD ve yanma oluğu hariç)', 'Accumulation — aggregate (excl. IPD and undercut)'),
    limit: atMostPart(50, 0.08, "300 mm'de 50 mm; toplam ≤ %8", '50 mm per 300 mm; total ≤ 8 %') },
  { id: 'mtIf',     methods: ['MT', 'PT'],             ref: '9.4.2 c), 9.5.2 c)',              page: '53',    name: T("MT/PT — IF doğrusal gösterge (300 mm'de toplam)", 'MT/PT — IF linear indications (per 300 mm)'),
    limit: MAX(25, "ya da kaynak boyunun %8'i", 'or 8 % of weld length') },
  { id: 'utHeight', methods: ['UT'],                   ref: '9.6.2.1 b)–c)',                   page: '54',    name: T('UT — gösterge yüksekliği (et boyunca)', 'UT — indication through-wall height'),
    limit: byT('t/4', 't/4', (t) => MAX(t / 4, 't/4; aynı konumdaki toplam yükseklik de ≤ t/4', 't/4; summed height at same location ≤ t/4')) },
  { id: 'utLs',     methods: ['UT'],                   ref: '9.6.2.2',                         page: '54–55', name: T('UT — yüzeye açık doğrusal (LS, 300 mm toplam)', 'UT — linear surface (LS, per 300 mm)'),
    limit: MAX(25, 'toplam ≤ %8', 'total ≤ 8 %') },
  { id: 'utLb',     methods: ['UT'],                   ref: '9.6.2.3',                         page: '55',    name: T('UT — gömülü doğrusal (LB, 300 mm toplam)', 'UT — linear buried (LB, per 300 mm)'),
    limit: MAX(50, 'toplam ≤ %8', 'total ≤ 8 %') },
  { id: 'utVc',     methods: ['UT'],                   ref: '9.6.2.5',                         page: '55',    name: T('UT — hacimsel küme (VC)', 'UT — volumetric cluster (VC)'),
    limit: MAX(13) },
  { id: 'utVi',     methods: ['UT'],                   ref: '9.6.2.6',                         page: '55',    name: T('UT — hacimsel tekil (VI)', 'UT — volumetric individual (VI)'),
    limit: MAX(3) },
  { id: 'utVr',     methods: ['UT'],                   ref: '9.6.2.7',                         page: '55',    name: T('UT — hacimsel kök (VR)', 'UT — volumetric root (VR)'),
    // Unlike its neighbours this rule doesn't go through byT, so it gives a number even when no
    // thickness is entered. The test for t > 0 is what makes that work: Math.min(6, NaN) would be
    // NaN, and a limit of NaN can't be compared with a measurement. So t = 4 gives 4, t = 9 gives
    // 6, and a missing or zero t gives 6 as well. The sum in 300 mm is in the text.
    limit: ({ t }) => MAX(t > 0 ? Math.min(6, t) : 6, "min(6, t); 300 mm'de toplam ≤ 13", 'min(6, t); ≤ 13 per 300 mm') },
  { id: 'vtUc',     methods: ['VT'],                   ref: '9.7.2, Table 8',                  page: '56',    name: T('Görsel yanma oluğu (derinlik)', 'Visual undercut (depth)'),
    limit: byT('min(0,8 mm; %12,5·t)', 'min(0.8 mm, 12.5 %·t)', (t) => MAX(Math.min(0.8, 0.125 * t),
      "min(0,8; %12,5·t); > min(0,4; %6·t) ise 300 mm'de ≤ 50 mm ve boyun 1/6'sı", 'min(0.8, 12.5 %·t); above min(0.4, 6 %·t): ≤ 50 mm per 300 mm and 1/6 of length')) },
  { id: 'vtIc',     methods: ['VT'],                   ref: '9.8.2',                           page: '56',    name: T('Görsel iç bükeylik (derinlik)', 'Visual internal concavity (depth)'),
    limit: TXT('Derinlik aynı noktadaki kapak yüksekliğinden büyükse RET', 'Reject if depth exceeds cap height at the same location') },
];

/**
 * Makes a code from the three things in which the pipeline codes differ: id, label and source. All
 * of them share the same DEFECTS array, not copies, so a limit changed there changes in each of
 * these codes. The inputs are asked for in this order, thickness first. Fillet size is not among
 * them, so a rule added to the table can't count on s. With no options, optionsOf gives an empty
 * object, and no rule here may look for a choice in opt. The first defect, ip, is the one chosen
 * at the start.
 */
const pipeline = (code: Pick<AcceptanceCode, 'id' | 'label' | 'source'>): AcceptanceCode => ({
  ...code,
  inputs: ['t', 'L', 'od'],
  options: [],
  defects: DEFECTS,
});

/**
 * The code that the other two refer to, and whose clauses and pages the ref and page of each
 * defect name. The weld length in the note matters to entries such as ucRt and accum, which hand a
 * share of it, 1/6 and 0.08, to atMostPart next to the fixed 50. Entries with a plain MAX keep
 * their number whatever the length, and any share of it is then part of their text.
 */
export const API1104 = pipeline({
  id: 'api1104',
  label: T('API 1104 — boru hattı çevresel kaynak', 'API 1104 — pipeline girth weld'),
  source: {
    title: 'API 1104, 22nd ed. (2021)',
    ref: '9.3–9.8 (p. 46–56)',
    note: T(
      't: belirtilen et kalınlığı (ince parça). Kaynak boyu girilirse %8 ve 1/6 sınırları uygulanır. Errata 1 (2023) arşivde ayrı dosyadır.',
      't is the specified wall thickness (the thinner member). When the weld length is given, the 8 % and 1/6 limits are applied. Errata 1 (2023) is a separate file in the archive.',
    ),
  },
});

export const B314 = pipeline({
  id: 'b31.4',
  label: T('ASME B31.4 — sıvı boru hattı (→ API 1104)', 'ASME B31.4 — liquid pipeline (→ API 1104)'),
  source: {
    title: 'ASME B31.4-2025 → API 1104 (2021)',
    ref: '434.8.5(b) (p. 46)',
    note: T(
      "Kaynaklar API 1104 kabul ölçütlerini ya da API 1104 Zorunlu Ek I'deki alternatif çevresel kaynak ölçütlerini karşılamalıdır. Listelenen sınırlar API 1104 Bölüm 9'unkilerdir.",
      'Welds shall meet the API 1104 acceptance standards or the alternative girth-weld criteria of API 1104 Mandatory Appendix I. The limits listed are those of API 1104 Section 9.',
    ),
  },
});

/**
 * The condition on hoop stress, 20 % of SMYS or more, is told in the note alone. No input asks for
 * the stress, so the limits are given for whatever weld is entered, and the user has to know
 * whether they apply. A criterion that held for B31.8 alone could not go into DEFECTS, as it would
 * then show up under the other two codes too.
 */
export const B318 = pipeline({
  id: 'b31.8',
  label: T('ASME B31.8 — gaz iletim / dağıtım (→ API 1104)', 'ASME B31.8 — gas transmission (→ API 1104)'),
  source: {
    title: 'ASME B31.8-2025 → API 1104 (2021)',
    ref: '821.3 (p. 20)',
    note: T(
      "Çevresel gerilmesi SMYS'nin %20'si ve üzerinde olan boru sistemlerinde API 1104 kabul ölçütleri geçerlidir. Listelenen sınırlar API 1104 Bölüm 9'unkilerdir.",
      'For pipe systems operated at a hoop stress of 20 % SMYS or more the API 1104 acceptance standards apply. The limits listed are those of API 1104 Section 9.',
    ),
  },
});
