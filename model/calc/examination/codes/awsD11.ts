// AWS D1.1, structural steel: the visual criteria of Table 8.1.
import { T } from '#model/inspection/check/inputs.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect, AcceptanceInput, LimitRule } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { byT } from '../limitRules.ts';

/**
 * A load value other than 'cyclic', or none at all, counts as static, which selects the static
 * undercut and porosity rules below.
 */
const isCyclic = ({ opt }: AcceptanceInput) => opt.load === 'cyclic';

/** How much smaller than its size S a fillet weld may be. */
const undersize: LimitRule = ({ s }) => {
  // The negated test also catches NaN, which s <= 0 would let through. Without it, s = 0 would get
  // a 2 mm decrease and NaN would get 3 mm. The text states the whole rule until a size is
  // entered.
  if (!(s > 0))
    return TXT('S ≤ 5: 2; S = 6: 2,5; S ≥ 8: 3 mm (S girin)', 'S ≤ 5: 2; S = 6: 2.5; S ≥ 8: 3 mm (enter S)');
  // Sizes between the printed ones are covered too: 5.5 and 7 both give 2.5, and 8 gives 3.
  const decrease = s <= 5 ? 2 : s < 8 ? 2.5 : 3;
  // The number limits only the decrease in size. The share of length stays in the note for the
  // user to check: on a 400 mm weld, at most 40 mm may be undersize.
  return MAX(decrease, "eksik bölüm kaynak boyunun ≤ %10'u", 'undersize portion ≤ 10 % of weld length');
};

/**
 * Exactly 25 mm already belongs to the 2 mm case. The allowance for short stretches below 25 mm is
 * only told in the note and does not raise the limit of 1; for a 200 mm weld it covers 200 × 0.16
 * = 32 mm.
 */
const staticUndercut = byT(
  "t < 25: 1 mm (300 mm'de 50 mm'ye kadar 2 mm); t ≥ 25: 2 mm",
  't < 25: 1 mm (2 mm for up to 50 mm per 300 mm); t ≥ 25: 2 mm',
  (t) =>
    t < 25
      ? MAX(
          1,
          "300 mm'de toplam 50 mm'ye kadar 2 mm; kaynak < 300 mm: boy × 0,16",
          'up to 50 mm per 300 mm may be 2 mm; weld < 300 mm: length × 0.16',
        )
      : MAX(2, 't ≥ 25 mm'),
);
const undercut: LimitRule = (input) => {
  // Static loading is settled first, so the member choice has no effect on it. The cyclic limits
  // below do not depend on thickness.
  if (!isCyclic(input)) return staticUndercut(input);
  // A member value other than 'transverse' gets the wider limit: a depth of 0.5 mm passes there
  // but not on a transverse weld.
  return input.opt.member === 'transverse'
    ? MAX(0.25, 'çevrimsel, ana eleman, gerilmeye dik', 'cyclic, primary member, transverse')
    : MAX(1, 'çevrimsel, diğer', 'cyclic, other');
};

const piping: LimitRule = (input) => {
  // This test must stay ahead of the load test, since it holds for static and cyclic loading
  // alike. After it, a cyclic CJP butt would be allowed a 2.5 mm pore.
  if (input.opt.joint === 'cjpT') return NP('CJP alın, çekmeye dik', 'CJP butt, transverse to tension');
  if (isCyclic(input)) return MAX(2.5, "çap; her 100 mm'de en fazla 1 gözenek", 'diameter; max 1 pore per 100 mm');
  // Here 10 is a sum of diameters, not the size of one pore as in the cyclic case. Pores of 2, 3
  // and 4 mm within 25 mm add up to 9 and pass; those under 1 mm are not counted.
  return MAX(
    10,
    "≥ 1 mm gözeneklerin çap toplamı her 25 mm'de; 300 mm'de ≤ 20 mm; kaynak < 300 mm: boy × 0,06",
    'sum of ≥ 1 mm pores per 25 mm; ≤ 20 mm per 300 mm; weld < 300 mm: length × 0.06',
  );
};

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'crack',     methods: ['VT'], ref: 'Table 8.1 (1)', page: '246–247', name: T('Çatlak', 'Crack'),
    limit: NP('boyut ve konumdan bağımsız', 'regardless of size or location') },
  { id: 'fusion',    methods: ['VT'], ref: 'Table 8.1 (2)', page: '246–247', name: T('Kaynak / esas metal ergime eksikliği', 'Weld / base metal lack of fusion'),
    limit: NP() },
  { id: 'crater',    methods: ['VT'], ref: 'Table 8.1 (3)', page: '246–247', name: T('Krater kesiti', 'Crater cross section'),
    limit: TXT('Tüm kraterler belirtilen kaynak boyutuna doldurulmalı (aralıklı köşe kaynağı etkin boy dışı hariç)', 'All craters filled to specified weld size (except intermittent fillet ends outside effective length)') },
  { id: 'undersize', methods: ['VT'], ref: 'Table 8.1 (6)', page: '246–247', name: T('Eksik köşe kaynağı (azalma U)', 'Undersized fillet (decrease U)'),
    limit: undersize },
  { id: 'undercut',  methods: ['VT'], ref: 'Table 8.1 (7)', page: '246–247', name: T('Yanma oluğu (derinlik)', 'Undercut (depth)'),
    limit: undercut },
  { id: 'piping',    methods: ['VT'], ref: 'Table 8.1 (8)', page: '246–247', name: T('Boru tipi gözenek (piping porosity)', 'Piping porosity'),
    limit: piping },
];

/**
 * The rules compare the choice values as literal strings, so a renamed choice that is not renamed
 * there falls into the other branch: without 'cyclic', the static limits would apply.
 */
export const AWSD11: AcceptanceCode = {
  id: 'aws-d1.1',
  label: T('AWS D1.1 — çelik yapı (görsel, Tablo 8.1)', 'AWS D1.1 — structural steel (visual, Table 8.1)'),
  source: {
    title: 'AWS D1.1/D1.1M:2025',
    ref: 'Table 8.1 (p. 246–247)',
    note: T(
      'Satırlar boru olmayan (nontubular) birleşimler içindir; boru birleşimlerinde Tablo 10.14 geçerlidir. Sütunlar statik ve çevrimsel yüklü birleşimler içindir.',
      'The rows cover nontubular connections; tubular connections follow Table 10.14. The columns are those for statically and for cyclically loaded connections.',
    ),
  },
  inputs: ['t', 'L', 's'],
  options: [
    {
      id: 'load',
      label: T('Yükleme', 'Loading'),
      choices: [I('static', 'Statik', 'Statically loaded'), I('cyclic', 'Çevrimsel', 'Cyclically loaded')],
    },
    {
      id: 'member',
      label: T('Kaynak konumu (çevrimsel)', 'Weld location (cyclic)'),
      choices: [
        I('transverse', 'Ana elemanda, çekme gerilmesine dik', 'Primary member, transverse to tensile stress'),
        I('other', 'Diğer', 'Other'),
      ],
    },
    {
      id: 'joint',
      label: T('Birleşim (gözenek)', 'Joint (porosity)'),
      choices: [
        I('cjpT', 'CJP alın, çekme gerilmesine dik', 'CJP butt, transverse to tensile stress'),
        I('other', 'Köşe / diğer oluk kaynakları', 'Fillet / other groove welds'),
      ],
    },
  ],
  defects: DEFECTS,
};
