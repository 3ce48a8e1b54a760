// ASME VIII Division 1, pressure vessels.
import { type Band, bandOf, type Ends } from '#model/bands.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { app4Random, byT, elong6, MTPT_ROUNDED, spotSlag } from '../limitRules.ts';

/** Indications in line, together. */
export const ALIGNED = byT('toplam ≤ t / 12t', 'aggregate ≤ t in 12t', (t) =>
  MAX(t, 't, 12t boyunda; aralık > 6L ise hariç', 't in 12t; unless spacing > 6L'),
);

/** Table UW-35-1: the reinforcement of butt welds of category B and C, and of other welds. */
// biome-ignore format: one line is one printed row
const UW35: readonly (Band<readonly [butt: number, other: number]> & Ends)[] = [
  { upTo: 2.4,      value: [2.5, 0.8], bound: 'excluded' },
  { upTo: 4.8,      value: [3,   1.5] },
  { upTo: 13,       value: [4,   2.5] },
  { upTo: 25,       value: [5,   2.5] },
  { upTo: 51,       value: [6,   3]   },
  { upTo: 76,       value: [6,   4]   },
  { upTo: 102,      value: [6,   5.5] },
  { upTo: 127,      value: [6,   6]   },
  { upTo: Infinity, value: [8,   8]   },
];

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'vtUndercut',  methods: ['VT'],       ref: 'UW-35(c)',               page: '146',      name: T('Yanma oluğu / kalınlık azalması', 'Undercut / thickness reduction'),
    limit: byT('min(0,8 mm; %10·t)', 'min(0.8 mm, 10 %·t)', (t) =>
      MAX(Math.min(0.8, 0.1 * t), 'min(0,8; %10·t); tasarım kalınlığının altına inmemeli', 'min(0.8, 10 %·t); not below design thickness')) },
  { id: 'vtReinf',     methods: ['VT'],       ref: 'Table UW-35-1',          page: '147',      name: T('Takviye (her yüzey)', 'Reinforcement (each face)'),
    limit: byT('Tablo UW-35-1', 'Table UW-35-1', (t, { opt }) => {
      // Takes the pair of the band in which t lies and then one side of it: t = 30 lies in the
      // band up to 51 with [6, 3], which gives 6 for a category B or C butt weld and 3 for the
      // others. The end of a band belongs to it, except the first: 4.8 still gives 1.5 for other
      // welds, but 2.4 already counts as the second band and gives 3 for a butt weld. The zeros
      // only stand in if no band is found, so that MAX still gets a number. Any category but
      // 'other' is read as butt.
      const [butt = 0, other = 0] = bandOf(UW35, t)?.value ?? [];
      return MAX(opt.cat === 'other' ? other : butt, 'Tablo UW-35-1', 'Table UW-35-1');
    }) },
  { id: 'rtCrack',     methods: ['RT', 'UT'], ref: 'UW-51(b)(1), 12-3(a)',   page: '151, 445', name: T('Çatlak / ergime / nüfuziyet eksikliği', 'Crack / incomplete fusion / penetration'),
    limit: NP() },
  { id: 'rtElong',     methods: ['RT', 'UT'], ref: 'UW-51(b)(2), 12-3(b)',   page: '151, 445', name: T('Uzun gösterge (boy) — tam RT / UT', 'Elongated indication (length) — full RT / UT'),
    limit: elong6 },
  { id: 'rtGroup',     methods: ['RT'],       ref: 'UW-51(b)(3)',            page: '151',      name: T('Sıralı göstergeler (toplam boy, 12t)', 'Aligned indications (aggregate in 12t)'),
    limit: ALIGNED },
  { id: 'rtRounded',   methods: ['RT'],       ref: 'UW-51(b)(4); 4-3(c)',    page: '151, 425', name: T('Yuvarlak gösterge (boyut, Ek 4)', 'Rounded indication (size, App. 4)'),
    limit: app4Random() },
  { id: 'spotSlag',    methods: ['RT'],       ref: 'UW-52(c)(2)',            page: '152',      name: T('Nokta RT — cüruf / boşluk (boy)', 'Spot RT — slag / cavity (length)'),
    limit: spotSlag },
  { id: 'spotRounded', methods: ['RT'],       ref: 'UW-52(c)(3)',            page: '152',      name: T('Nokta RT — yuvarlak gösterge', 'Spot RT — rounded indication'),
    limit: TXT('Kabulde etken değil (tam RT istenmeyen kaynak)', 'Not a factor (weld not required to be fully radiographed)') },
  { id: 'mtLinear',    methods: ['MT', 'PT'], ref: '6-4(a), 8-4(a)',         page: '434, 439', name: T('MT/PT — ilgili doğrusal gösterge', 'MT/PT — relevant linear indication'),
    limit: NP('ilgili: > 1,5 mm', 'relevant: > 1.5 mm') },
  { id: 'mtRounded',   methods: ['MT', 'PT'], ref: '6-4(b)–(c), 8-4(b)–(c)', page: '434, 439', name: T('MT/PT — ilgili yuvarlak gösterge (boyut)', 'MT/PT — relevant rounded indication (size)'),
    limit: MTPT_ROUNDED },
];

/**
 * The thickness is the only dimension, and the category is the only option. Within this module
 * just the reinforcement limit reads that option, by comparing it with the string 'other', so the
 * id of the choice and the comparison must change together. Without an entry the category B and C
 * values apply. Full and spot radiography have separate defects because their limits differ: a
 * rounded indication has a size limit in the first and none in the second. Some defect ids, such
 * as rtRounded, occur in Section IX too with another rule, so an id means something only together
 * with its code.
 */
export const VIII1: AcceptanceCode = {
  id: 'viii-1',
  label: T('ASME VIII Div.1 — basınçlı kap', 'ASME VIII Div.1 — pressure vessel'),
  source: {
    title: 'ASME BPVC VIII Div.1 (2025)',
    ref: 'UW-35, UW-51, UW-52; App. 4, 6, 8, 12',
    note: T(
      't: takviye hariç kaynak kalınlığı; parçaların kalınlığı farklıysa ince olan alınır. Köşe kaynağı eklenmiş tam nüfuziyetli kaynakta köşe kaynağının boğazı t içindedir.',
      't is the weld thickness without reinforcement; where the members differ in thickness, the thinner counts. For a full-penetration weld with an added fillet, the fillet throat is part of t.',
    ),
  },
  inputs: ['t'],
  options: [
    {
      id: 'cat',
      label: T('Kaynak kategorisi (takviye)', 'Weld category (reinforcement)'),
      choices: [I('bc', 'Kategori B ve C alın', 'Category B and C butt'), I('other', 'Diğer kaynaklar', 'Other welds')],
    },
  ],
  defects: DEFECTS,
};
