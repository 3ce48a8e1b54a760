// ASME B31.3, process piping.
import { T } from '#model/inspection/check/inputs.ts';
import type { Bilingual } from '#model/language.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect, Method } from '../acceptance.ts';
import { NP, TXT } from '../limit.ts';
import { elong6, MTPT_ROUNDED } from '../limitRules.ts';
import { type B313Row, evalCrit } from './b313Criteria.ts';

/**
 * Builds the rows that come from Table 341.3.2-1, which share one reference and page range. The id
 * does double duty as the row's identity and as the key for evalCrit, and its type B313Row stops
 * an unknown key at compile time. Rows based on other clauses are written out in full because
 * their references differ.
 */
const row = (id: B313Row, methods: readonly Method[], name: Bilingual): AcceptanceDefect => ({
  id,
  name,
  methods,
  // The call is deferred until an input exists, so the same row can be evaluated again for another
  // thickness, service or weld type.
  limit: (input) => evalCrit(id, input),
  ref: 'Table 341.3.2-1',
  page: '88–90',
});

/**
 * Returned in place of a limit, so the surface porosity row stays in the list and tells why it has
 * no figure.
 */
const TOO_THICK = TXT('Yalnız Tw ≤ 5 mm kaynaklarda değerlendirilir', 'Evaluated only for welds Tw ≤ 5 mm');

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  row('crack',    ['VT', 'RT'], T('Çatlak', 'Crack')),
  row('lof',      ['VT', 'RT'], T('Ergime eksikliği (toplam boy)', 'Incomplete fusion (cumulative length)')),
  row('lop',      ['VT', 'RT'], T('Nüfuziyet eksikliği (toplam boy)', 'Incomplete penetration (cumulative length)')),
  row('rounded',  ['RT'],       T('Yuvarlak gösterge — gözenek/cüruf (boyut)', 'Rounded indication — pore/slag (size)')),
  row('linear',   ['RT'],       T('Doğrusal gösterge — cüruf vb. (tek boy)', 'Linear indication — slag etc. (individual length)')),
  row('undercut', ['VT', 'RT'], T('Yanma oluğu (derinlik, VT)', 'Undercut (depth, VT)')),
  { ...row('surfPor', ['VT'], T('Yüzey gözeneği / açık cüruf (Tw ≤ 5 mm)', 'Surface porosity / exposed slag (Tw ≤ 5 mm)')),
    // This limit has to come after the spread to replace the one set by row. A thickness of
    // exactly 5 mm is still evaluated; 5.1 mm gets the text. The key is repeated because the id
    // held inside row cannot be reached from here, so both must be changed together.
    limit: (input) => (input.t > 5 ? TOO_THICK : evalCrit('surfPor', input)) },
  row('finish',   ['VT'],       T('Yüzey pürüzlülüğü (Ra)', 'Surface finish (Ra)')),
  row('concave',  ['VT', 'RT'], T('İç bükey yüzey / kök / delinme (toplam kalınlık)', 'Concave surface / root / burn-through (total thickness)')),
  row('reinf',    ['VT'],       T('Kapak / kök takviyesi (yükseklik)', 'Face / root reinforcement (height)')),
  { id: 'ut',        methods: ['UT'],       ref: '344.6.2(a)',              page: '94',    name: T('UT — çatlak/IF/IP dışı süreksizlik (boy)', 'UT — discontinuity other than crack/IF/IP (length)'),
    limit: elong6 },
  { id: 'mtLinear',  methods: ['MT', 'PT'], ref: '344.3.2(b), 344.4.2(b)',  page: '93–94', name: T('MT/PT — ilgili doğrusal gösterge', 'MT/PT — relevant linear indication'),
    limit: NP('ilgili: > 1,5 mm', 'relevant: > 1.5 mm') },
  { id: 'mtRounded', methods: ['MT', 'PT'], ref: '344.3.2(b), 344.4.2(b)',  page: '93–94', name: T('MT/PT — ilgili yuvarlak gösterge (boyut)', 'MT/PT — relevant rounded indication (size)'),
    limit: MTPT_ROUNDED },
];

/**
 * The service and weld choices are not tested in this file: they travel inside the input to
 * evalCrit, so their values must match what the criteria there expect. The UT, MT and PT rows
 * bypass evalCrit. Of these, ut and mtRounded use the rules shared with the tank codes, so an edit
 * to elong6 or MTPT_ROUNDED reaches beyond this code. Crack, fusion and penetration rows list both
 * VT and RT, and one limit serves both methods.
 */
export const B313: AcceptanceCode = {
  id: 'b31.3',
  label: T('ASME B31.3 — proses borulama', 'ASME B31.3 — process piping'),
  source: {
    title: 'ASME B31.3-2024',
    ref: 'Table 341.3.2-1 (p. 88–90); 344.3.2, 344.4.2, 344.6.2 (p. 93–94)',
    note: T(
      'Tw: ince parçanın nominal et kalınlığı. "ve" ile bağlanan sınırlarda küçüğü, "veya" ile bağlananlarda büyüğü geçerlidir. Yuvarlak göstergeler ASME VIII-1 Ek 4\'e göredir; bu araç yalnız en büyük rastgele gösterge boyutunu verir.',
      'Tw is the nominal wall thickness of the thinner component. Where limits are joined by "and", the lesser governs, and where joined by "or", the larger. Rounded indications follow ASME VIII-1 Appendix 4, of which this tool gives only the largest random size.',
    ),
  },
  inputs: ['t', 'L'],
  options: [
    {
      id: 'service',
      label: T('Akışkan servisi', 'Fluid service'),
      choices: [
        I('normal', 'Normal / Category M'),
        I('severe', 'Şiddetli çevrimsel (Severe cyclic)', 'Severe cyclic'),
        I('catD', 'Category D'),
      ],
    },
    {
      id: 'weld',
      label: T('Kaynak tipi', 'Weld type'),
      choices: [
        I('girth', 'Çevresel alın / gönye', 'Girth / miter groove'),
        I('long', 'Boyuna alın', 'Longitudinal groove'),
        I('branch', 'Branş bağlantısı', 'Branch connection'),
        I('fillet', 'Köşe / soket / sızdırmazlık', 'Fillet / socket / seal'),
      ],
    },
  ],
  defects: DEFECTS,
};
