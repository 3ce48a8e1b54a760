// ASME B31.1, power piping.
import { bandOf, bandsOf } from '#model/bands.ts';
import { T } from '#model/inspection/check/inputs.ts';
import { I } from '#model/optionItem.ts';
import type { AcceptanceCode, AcceptanceDefect, AcceptanceInput } from '../acceptance.ts';
import { MAX, NP, TXT } from '../limit.ts';
import { atMostPart, byT, elong6 } from '../limitRules.ts';

/**
 * Weld values other than 'long' are handled as girth welds.
 */
const isLong = ({ opt }: AcceptanceInput) => opt.weld === 'long';
/**
 * Shared by the visual and the radiographic undercut rows, so both refuse undercut on longitudinal
 * welds in the same words.
 */
const NOT_ON_LONG = NP('boyuna alın kaynağında', 'on longitudinal butt welds');

/**
 * Both conditions have to hold, so the smaller one governs. On a 240 mm weld a sixth is 40 mm and
 * decides; at 300 mm the two meet, and on longer welds the 50 mm decides.
 */
const undercutLength = atMostPart(
  50,
  1 / 6,
  "her 300 mm'de 50 mm ve kaynak boyunun 1/6'sı",
  '50 mm in any 300 mm and 1/6 of weld length',
);

/** Table 127.4.2-1: up to which thickness, the height above 400 °C and the one below. */
// biome-ignore format: one line is one printed row
const REINF = bandsOf<readonly [hot: number, cold?: number]>(
  [3,        [1.5, 2.5]],
  [5,        [1.5, 3]],
  [13,       [1.5, 4]],
  [25,       [2.5, 5]],
  [50,       [3,   6]],
  [Infinity, [4]],
);

/**
 * The height depends on both thickness and temperature. For t = 20 the row up to 25 applies: 2.5
 * mm above 400 °C and 5 mm below. For t = 60 the last row gives 4 mm when hot and no fixed figure
 * when cold.
 */
const reinforcement = byT('Tablo 127.4.2-1', 'Table 127.4.2-1', (t, { opt }) => {
  // The empty array keeps the destructuring from throwing when no band is found; both heights are
  // then undefined and the text below is returned.
  const [hot, cold] = bandOf(REINF, t)?.value ?? [];
  // Temperature values other than 'hot' read the cold column, which has the larger heights.
  const height = opt.temp === 'hot' ? hot : cold;
  // The last row of REINF leaves out the cold height on purpose of this test, because above 50 mm
  // that limit depends on the weld width, which is not among the inputs. The user works it out
  // from the text: a 40 mm wide weld gives 5, so 6 mm applies, while a 60 mm wide one gives 7.5
  // mm.
  return height === undefined
    ? TXT('max(6 mm, kaynak genişliği/8)', 'max(6 mm, weld width/8)')
    : MAX(height, 'Tablo 127.4.2-1; çift taraflıda her yüzeye ayrı', 'Table 127.4.2-1; each surface for double-sided');
});

// biome-ignore format: a table is read by columns
const DEFECTS: readonly [AcceptanceDefect, ...AcceptanceDefect[]] = [
  { id: 'vtCrack',    methods: ['VT'],       ref: '136.4.2(b)(1)',                page: '116',     name: T('Çatlak (dış yüzey)', 'Crack (external surface)'),
    limit: NP() },
  { id: 'vtUndercut', methods: ['VT'],       ref: '136.4.2(b)(2)–(3)',            page: '116',     name: T('Yanma oluğu (derinlik)', 'Undercut (depth)'),
    // The weld type decides before any depth is considered: a longitudinal weld may have no
    // undercut at all. For the others, 0.8 mm covers only the depth; whether the undercut eats
    // into the required section is left to the user through the note.
    limit: (input) => (isLong(input) ? NOT_ON_LONG : MAX(0.8, 'gerekli en az kesite girmemeli', 'must not encroach on minimum required section')) },
  { id: 'vtReinf',    methods: ['VT'],       ref: 'Table 127.4.2-1',              page: '91',      name: T('Kaynak takviyesi (yükseklik)', 'Weld reinforcement (height)'),
    limit: reinforcement },
  { id: 'vtLof',      methods: ['VT'],       ref: '136.4.2(b)(5)',                page: '116',     name: T('Yüzeyde ergime eksikliği', 'Lack of fusion on surface'),
    limit: NP() },
  { id: 'vtLop',      methods: ['VT'],       ref: '136.4.2(b)(6)',                page: '116',     name: T('Nüfuziyet eksikliği (iç yüzey erişilebilirse)', 'Incomplete penetration (inside accessible)'),
    limit: NP() },
  { id: 'vtLinear',   methods: ['VT'],       ref: '136.4.2(b)(7)',                page: '116',     name: T('Diğer doğrusal gösterge (boy)', 'Other linear indication (length)'),
    limit: MAX(5) },
  { id: 'vtPor',      methods: ['VT'],       ref: '136.4.2(b)(8)',                page: '116',     name: T('Yüzey gözeneği (yuvarlak gösterge boyutu)', 'Surface porosity (rounded indication size)'),
    limit: MAX(5, '≤ 1,5 mm aralıklı 4+ gösterge RET', '4+ indications ≤ 1.5 mm apart reject') },
  { id: 'vtArc',      methods: ['VT'],       ref: '136.4.2(b)(9)',                page: '116',     name: T('Kaynak ağzı dışında ark izi', 'Arc strike outside weld joint'),
    limit: NP() },
  { id: 'rtCrack',    methods: ['RT', 'UT'], ref: '136.4.5(b)(1), 136.4.6(b)(1)', page: '118–119', name: T('Çatlak / ergime / nüfuziyet eksikliği', 'Crack / incomplete fusion / penetration'),
    limit: NP() },
  { id: 'rtElong',    methods: ['RT', 'UT'], ref: '136.4.5(b)(2), 136.4.6(b)(2)', page: '118–119', name: T('Diğer uzun gösterge (boy)', 'Other elongated indication (length)'),
    limit: elong6 },
  { id: 'rtGroup',    methods: ['RT'],       ref: '136.4.5(b)(3)',                page: '119',     name: T('Sıralı göstergeler (toplam boy, 12t içinde)', 'Aligned indications (aggregate in 12t)'),
    limit: byT('toplam ≤ t, 12t boyunda', 'aggregate ≤ t in 12t', (t) => MAX(t, 't, 12t boyunda; ardışık aralık > 6L ise hariç', 't in 12t; unless spacing > 6L')) },
  { id: 'rtPor',      methods: ['RT'],       ref: '136.4.5(b)(4)',                page: '119',     name: T('Gözenek (RT)', 'Porosity (RT)'),
    limit: TXT('ASME BPVC Section I, Ek A, A-250 çizelgeleri', 'ASME BPVC Section I, App. A, A-250 charts') },
  { id: 'rtUndercut', methods: ['RT'],       ref: '136.4.5(b)(5)–(6)',            page: '119',     name: T('Yanma oluğu EU + IU (toplam boy, RT)', 'Undercut EU + IU (aggregate length, RT)'),
    // Unlike vtUndercut, this row limits a total length, not a depth, so the two figures cannot be
    // compared with each other. The weld length matters only when the weld is not longitudinal.
    limit: (input) => (isLong(input) ? NOT_ON_LONG : undercutLength(input)) },
  { id: 'rtRoot',     methods: ['RT'],       ref: '136.4.5(b)(7)',                page: '119',     name: T('Kök iç bükeyliği (RT)', 'Root concavity (RT)'),
    limit: TXT('Görüntü esas metalden koyu ise RET', 'Reject if image darker than adjacent base metal') },
  { id: 'mtLinear',   methods: ['MT', 'PT'], ref: '136.4.3(b), 136.4.4(b)',       page: '118',     name: T('MT/PT — çatlak / doğrusal gösterge', 'MT/PT — crack / linear indication'),
    limit: NP('ilgili: > 1,5 mm', 'relevant: > 1.5 mm') },
  { id: 'mtRounded',  methods: ['MT', 'PT'], ref: '136.4.3(b), 136.4.4(b)',       page: '118',     name: T('MT/PT — yuvarlak gösterge (boyut)', 'MT/PT — rounded indication (size)'),
    limit: { ...MAX(5), text: T("≤ 5 mm; çizgide ≤ 1,5 mm aralıklı 4+ ya da 3870 mm²'de 10+ gösterge RET", '≤ 5 mm; 4+ in line ≤ 1.5 mm apart or 10+ in 3870 mm² reject') } },
];

/**
 * The temp choice acts on the reinforcement row alone, and the weld choice on the two undercut
 * rows. In rtGroup the limit is the thickness itself: with t = 10, aligned indications may total
 * 10 mm within 120 mm. The mtRounded row spreads MAX(5) first and then sets its own text, so the
 * numeric limit stays while the wording is replaced; in the reverse order the text from MAX could
 * overwrite it. The conditions on the number and spacing of indications are text only and are not
 * computed.
 */
export const B311: AcceptanceCode = {
  id: 'b31.1',
  label: T('ASME B31.1 — güç borulama (kazan dışı)', 'ASME B31.1 — power piping'),
  source: {
    title: 'ASME B31.1-2024',
    ref: '136.4.2–136.4.6 (p. 116–119); Table 127.4.2-1 (p. 91)',
    note: T(
      "Hangi kaynağa hangi muayenenin yapılacağını Tablo 136.4.1-1 (s. 117) verir; örneğin 400 °C'nin üzerinde ve NPS 2'den büyük alın kaynaklarına RT ya da UT uygulanır. Bütün kaynaklar ayrıca gözle muayene edilir. t: ince parçanın kalınlığı.",
      'Table 136.4.1-1 (p. 117) gives the examination of each weld; for example, butt welds above 400 °C and over NPS 2 get RT or UT. All welds are also examined visually. t is the thickness of the thinner member.',
    ),
  },
  inputs: ['t', 'L'],
  options: [
    {
      id: 'weld',
      label: T('Kaynak tipi', 'Weld type'),
      choices: [I('girth', 'Çevresel alın', 'Girth butt'), I('long', 'Boyuna alın', 'Longitudinal butt')],
    },
    {
      id: 'temp',
      label: T('Tasarım sıcaklığı', 'Design temperature'),
      choices: [I('cold', '≤ 400 °C'), I('hot', '> 400 °C')],
    },
  ],
  defects: DEFECTS,
};
