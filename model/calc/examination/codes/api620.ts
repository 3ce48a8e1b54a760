// API 620, large tanks under low pressure. The standard gives inches.
import { bandsOf } from '#model/bands.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect } from '../acceptance.ts';
import { MAX, NP } from '../limit.ts';
import { elong6, IN, MTPT_ROUNDED, step, vert } from '../limitRules.ts';
import { UT_AGREED } from './api650.ts';

// The reinforcement of butt welds by thickness: Table 6-3, and Table 7-1 where a radiograph is taken.
const VERTICAL = bandsOf([12.7, IN(3 / 32)], [25.4, IN(1 / 8)], [Infinity, IN(3 / 16)]);
/**
 * Bounds are written directly in millimetres (12.7 is half an inch, 25.4 one inch) while the
 * heights go through IN. Rows must stay in ascending order and end with Infinity, so that thick
 * plate still finds a row. For t = 20 the middle row gives 3/16 in, about 4.76 mm, where VERTICAL
 * gives 1/8 in, about 3.18 mm.
 */
const HORIZONTAL = bandsOf([12.7, IN(1 / 8)], [25.4, IN(3 / 16)], [Infinity, IN(1 / 4)]);
/**
 * Stricter than both tables above in each band, and exactly half of HORIZONTAL: at t = 20 it gives
 * 3/32 in, about 2.38 mm. The rtReinf row takes it without looking at the joint, so the choice of
 * vertical or horizontal does not change that limit.
 */
const RADIOGRAPHED = bandsOf([12.7, IN(1 / 16)], [25.4, IN(3 / 32)], [Infinity, IN(1 / 8)]);

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'vtCrack',    methods: ['VT'],       ref: '7.15.5.3 a)',            page: '7-5',      name: T('Krater / yüzey çatlağı', 'Crater / surface crack'),
    limit: NP() },
  { id: 'vtUndercut', methods: ['VT'],       ref: '6.13; 7.15.5.3 b)',      page: '6-7, 7-5', name: T('Yanma oluğu (derinlik)', 'Undercut (depth)'),
    // A function is needed here because the depth depends on the joint. The converted values are
    // about 0.397 mm and 0.794 mm, slightly below the rounded 0.4 and 0.8 of API 650, so the two
    // codes should not share these numbers.
    limit: (input) => (vert(input) ? MAX(IN(1 / 64), '1/64 in') : MAX(IN(1 / 32), '1/32 in')) },
  { id: 'vtPor',      methods: ['VT'],       ref: '7.15.5.3 c)',            page: '7-5',      name: T('Yüzey gözeneği (küme çapı)', 'Surface porosity (cluster diameter)'),
    limit: MAX(IN(3 / 32), '3/32 in; her 4 in boyda en fazla 1 küme', '3/32 in; max 1 cluster per 4 in') },
  { id: 'vtFusion',   methods: ['VT'],       ref: '7.15.5.3 d)',            page: '7-5',      name: T('Ergime / nüfuziyet eksikliği', 'Lack of fusion / penetration'),
    limit: NP() },
  { id: 'vtReinf',    methods: ['VT'],       ref: 'Table 6-3',              page: '6-7',      name: T('Alın kaynağı takviyesi (her yüzey)', 'Butt weld reinforcement (each side)'),
    limit: step((input) => (vert(input) ? VERTICAL : HORIZONTAL), 'Table 6-3') },
  { id: 'rtReinf',    methods: ['RT'],       ref: '7.15.1.1, Table 7-1',    page: '7-3',      name: T('RT yerinde takviye', 'Reinforcement at RT location'),
    limit: step(() => RADIOGRAPHED, 'Table 7-1') },
  { id: 'rtCrack',    methods: ['RT'],       ref: '7.15.1.3 → UW-51(b)',    page: '7-3',      name: T('RT — çatlak / ergime / nüfuziyet eksikliği', 'RT — crack / incomplete fusion / penetration'),
    limit: NP('UW-51(b)(1)') },
  { id: 'rtElong',    methods: ['RT'],       ref: '7.15.1.3 → UW-51(b)(2)', page: '7-3',      name: T('RT — uzun gösterge (boy)', 'RT — elongated indication (length)'),
    limit: elong6 },
  { id: 'mtRounded',  methods: ['MT', 'PT'], ref: '7.15.2.4, 7.15.4.4',     page: '7-4',      name: T('MT/PT — ilgili yuvarlak gösterge (boyut)', 'MT/PT — relevant rounded indication (size)'),
    limit: MTPT_ROUNDED },
  { id: 'ut',         methods: ['UT'],       ref: '7.15.3.2.2',             page: '7-4',      name: T("UT (RT'ye ek)", 'UT (not in lieu of RT)'),
    limit: UT_AGREED },
];

/**
 * The joint choice affects two rows, vtUndercut and vtReinf; both reinforcement rows need t for
 * their band. The ut row reuses the text exported by api650.ts, so a change of wording there shows
 * here too. DEFECTS is typed as a tuple with a first element, so an empty table does not compile.
 */
export const API620: AcceptanceCode = {
  id: 'api620',
  label: T('API 620 — düşük basınçlı büyük tank', 'API 620 — large low-pressure tank'),
  source: {
    title: 'API 620, 12th ed. (2013) + Addendum 3 (2021)',
    ref: '6.12–6.13, Table 6-3 (p. 6-7); 7.15 (p. 7-3 – 7-5)',
    note: T(
      "Standart sınırları inç olarak verir; milimetre değerleri çevrilmiştir. Radyografik kabul ASME VIII-1 UW-51(b)'ye göredir (7.15.1.3); MT için Ek 6, PT için Ek 8 geçerlidir.",
      'The standard gives its limits in inches; the millimetre values are converted. Radiographic acceptance follows ASME VIII-1 UW-51(b) (7.15.1.3); MT follows Appendix 6 and PT Appendix 8.',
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
          'Boyuna / meridyen alın, nozul, menhol, iç gövde-taban',
          'Longitudinal / meridional butt, nozzle, manhole, inside shell-to-bottom',
        ),
        I('horizontal', 'Çevresel / enlem alın, anüler', 'Circumferential / latitudinal butt, annular'),
      ],
    },
  ],
  defects: DEFECTS,
};
