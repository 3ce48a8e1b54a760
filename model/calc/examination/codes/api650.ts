// API 650, atmospheric storage tanks.
import { bandsOf } from '#model/bands.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { elong6, MTPT_ROUNDED, step, vert } from '../limitRules.ts';

/**
 * A text stands in for a number because the limit is a matter of agreement and there is no figure
 * to compare with. It must be declared above DEFECTS, which reads it while the module loads; below
 * it, the read would throw. api620.ts imports it for its own ut row, so an import in the opposite
 * direction would form a cycle in which this constant could be read before it is set.
 */
export const UT_AGREED = TXT(
  'Alıcı ile imalatçı arasında kararlaştırılır; RT yerine UT: Ek U',
  'By purchaser–manufacturer agreement; UT in lieu of RT: Annex U',
);

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'vtCrack',    methods: ['VT'],       ref: '8.5.2 a)',            page: '8-6',       name: T('Krater / yüzey çatlağı, ark izi', 'Crater / surface crack, arc strike'),
    limit: NP('kaynakta ve bitişiğinde', 'in or adjacent to welds') },
  { id: 'vtUndercut', methods: ['VT'],       ref: '8.5.2 b)',            page: '8-6',       name: T('Yanma oluğu (derinlik)', 'Undercut (depth)'),
    // The limits are plain millimetres, unlike the converted inch values in api620.ts. An undercut
    // 0.6 mm deep is over the limit on a vertical joint and within it on a horizontal one. The
    // note names the joint that was applied, so the user can see which of the two cases produced
    // the figure.
    limit: (input) => (vert(input) ? MAX(0.4, 'düşey birleşim', 'vertical') : MAX(0.8, 'yatay birleşim', 'horizontal')) },
  { id: 'vtPor',      methods: ['VT'],       ref: '8.5.2 c)',            page: '8-6',       name: T('Yüzey gözeneği (küme çapı)', 'Surface porosity (cluster diameter)'),
    limit: MAX(2.5, "her 100 mm'de en fazla 1 küme", 'max 1 cluster per 100 mm') },
  { id: 'vtReinf',    methods: ['VT'],       ref: '8.5.2 d)',            page: '8-6 – 8-7', name: T('Alın kaynağı takviyesi (her yüzey, VT)', 'Butt weld reinforcement (each side, VT)'),
    limit: step((input) => (vert(input) ? bandsOf([13, 2.5], [25, 3], [Infinity, 5]) : bandsOf([13, 3], [25, 5], [Infinity, 6])), '8.5.2 d)') },
  { id: 'rtReinf',    methods: ['RT'],       ref: '8.1.3.4',             page: '8-4',       name: T('RT yerinde takviye', 'Reinforcement at RT location'),
    limit: step(() => bandsOf([13, 1.5], [25, 2.5], [Infinity, 3]), '8.1.3.4') },
  { id: 'rtCrack',    methods: ['RT'],       ref: '8.1.5 → UW-51(b)',    page: '8-4',       name: T('RT — çatlak / ergime / nüfuziyet eksikliği', 'RT — crack / incomplete fusion / penetration'),
    limit: NP('UW-51(b)(1)') },
  { id: 'rtElong',    methods: ['RT'],       ref: '8.1.5 → UW-51(b)(2)', page: '8-4',       name: T('RT — uzun gösterge (boy)', 'RT — elongated indication (length)'),
    limit: elong6 },
  { id: 'mtLinear',   methods: ['MT', 'PT'], ref: '8.2.4, 8.4.4',        page: '8-5, 8-6',  name: T('MT/PT — ilgili doğrusal gösterge', 'MT/PT — relevant linear indication'),
    limit: NP('VIII-1 6-4 / 8-4') },
  { id: 'mtRounded',  methods: ['MT', 'PT'], ref: '8.2.4, 8.4.4',        page: '8-5, 8-6',  name: T('MT/PT — ilgili yuvarlak gösterge (boyut)', 'MT/PT — relevant rounded indication (size)'),
    limit: MTPT_ROUNDED },
  { id: 'ut',         methods: ['UT'],       ref: '8.3.2.5',             page: '8-5',       name: T("UT (RT'ye ek)", 'UT (not in lieu of RT)'),
    limit: UT_AGREED },
];

/**
 * A weld has two separate reinforcement rows. With t = 20, the visual row gives 3 mm for a
 * vertical joint and 5 mm for a horizontal one, while the row for the radiographed spot gives 2.5
 * mm for either. The shell-to-bottom weld is split between the choices: its inside belongs to
 * vertical, its outside to horizontal. The rules here and in api620.ts go through the same vert
 * helper, so the option id and choice values of both codes should be changed together.
 */
export const API650: AcceptanceCode = {
  id: 'api650',
  label: T('API 650 — atmosferik depolama tankı', 'API 650 — atmospheric storage tank'),
  source: {
    title: 'API 650, 14th ed. (2025)',
    ref: '8.1.5, 8.1.3.4, 8.2.4, 8.3.2.5, 8.4.4, 8.5.2 (p. 8-4 – 8-7)',
    note: T(
      "Radyografik kabul ASME VIII-1 UW-51(b)'ye göredir; MT için Ek 6, PT için Ek 8 geçerlidir. RT yerine UT Ek U'ya göre yapılır; diğer UT, alıcı ile imalatçı arasında kararlaştırılır (8.3.2.5).",
      'Radiographic acceptance follows ASME VIII-1 UW-51(b); MT follows its Appendix 6 and PT its Appendix 8. UT in lieu of RT follows Annex U; other UT is by purchaser–manufacturer agreement (8.3.2.5).',
    ),
  },
  inputs: ['t'],
  options: [
    {
      id: 'joint',
      label: T('Birleşim', 'Joint'),
      choices: [
        I(
          'vertical',
          'Düşey alın / düşey ek / nozul, menhol / iç gövde-taban',
          'Vertical butt / vertical attachment / nozzle, manhole / inside shell-to-bottom',
        ),
        I(
          'horizontal',
          'Yatay alın / yatay ek / çatı, taban / dış gövde-taban / anüler',
          'Horizontal butt / horizontal attachment / roof, bottom / outside shell-to-bottom / annular',
        ),
      ],
    },
  ],
  defects: DEFECTS,
};
