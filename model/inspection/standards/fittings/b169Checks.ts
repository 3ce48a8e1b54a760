import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { deg, mm, T } from '../../check/inputs.ts';
import type { CheckDef, Values } from '../../check/standardDef.ts';
import { is169, only } from './b169Context.ts';
import {
  angularity,
  centreToEnd,
  insideDiameter,
  outsideDiameter,
  overallLength,
  return180,
  stubEnd,
  wallThickness,
  weldingBevel,
} from './b169Rules.ts';
import { envelopeCheck } from './weldingEnd.ts';

const cite = citesBehind(11);
const T11 = cite('B16.9 Table 11-1', 37);
const T11_FIGURES = ['b169-table-11-1', 'b169-table-11-1b'];
const optional = { optional: true };

/** Unless the purchaser wants the ends as B16.25 has them. */
const ownEnd = (context: Values): boolean => is169(context) && context.bwend !== 'b1625';

const dimensions: CheckDef[] = [
  {
    id: 'b169.od',
    label: T('Kaynak ağzında dış çap D ve ovallik', 'Outside diameter at bevel D and out-of-round'),
    help: T(
      'NPS ½–2½: +1,6 / −0,8 mm; 3–4: ±1,6; 5–8: +2,4 / −1,6; 10–18: +4 / −3,2; 20–48: +6,4 / −4,8. Ovallik: en büyük ve en küçük çapın farkı, artı ve eksi toleransın toplamını aşmamalı.',
      'NPS ½–2½: +1.6 / −0.8 mm; 3–4: ±1.6; 5–8: +2.4 / −1.6; 10–18: +4 / −3.2; 20–48: +6.4 / −4.8. Out-of-round: the max and min diameter differ by no more than the sum of the plus and minus tolerances.',
    ),
    inputs: [
      mm('measured', 'Ölçülen D', 'Measured D'),
      mm('nominal', 'Nominal D', 'Nominal D'),
      mm('dmax', 'En büyük çap', 'Max diameter', optional),
      mm('dmin', 'En küçük çap', 'Min diameter', optional),
    ],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: is169,
    evaluate: outsideDiameter,
  },
  {
    id: 'b169.id',
    label: T('Uçta iç çap', 'Inside diameter at end'),
    help: T(
      'NPS ½–2½: ±0,8 mm; 3–8: ±1,6; 10–18: ±3,2; 20–48: ±4,8. Nominal ID boşsa nominal OD − 2 × t alınır.',
      'NPS ½–2½: ±0.8 mm; 3–8: ±1.6; 10–18: ±3.2; 20–48: ±4.8. If the nominal ID is blank, nominal OD − 2 × t is taken.',
    ),
    inputs: [
      mm('measured', 'Ölçülen ID', 'Measured ID'),
      mm('nominal', 'Nominal ID', 'Nominal ID', optional),
      mm('od0', 'Nominal OD (ID boşsa)', 'Nominal OD (if ID blank)', optional),
    ],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: is169,
    evaluate: insideDiameter,
  },
  {
    id: 'b169.cte',
    label: T('Merkez–uç A, B, C, M (dirsek, te, haç)', 'Center-to-end A, B, C, M (elbows, tees, crosses)'),
    help: T(
      'NPS ½–24: ±2 mm; 26–30: ±3; 32–48: ±5. 3D dirsekte NPS 24’e kadar ±3 mm, üstünde ±6.',
      'NPS ½–24: ±2 mm; 26–30: ±3; 32–48: ±5. 3D elbows ±3 mm up to NPS 24, ±6 above.',
    ),
    inputs: [
      mm('a', 'A / B / C (ölçülen)', 'A / B / C (measured)'),
      mm('a0', 'A / B / C (nominal)', 'A / B / C (nominal)'),
      mm('m', 'M (ölçülen)', 'M (measured)', optional),
      mm('m0', 'M (nominal)', 'M (nominal)', optional),
    ],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: only(is169, 'elbow90', 'elbow45', 'elbow3d', 'tee', 'cross'),
    evaluate: centreToEnd,
  },
  {
    id: 'b169.len',
    label: T(
      'Toplam boy F, H (redüksiyon, stub end) / E (kep)',
      'Overall length F, H (reducers, stub ends) / E (caps)',
    ),
    help: T(
      'F, H: NPS 24’e kadar ±2 mm, üstünde ±5. Kep boyu E: NPS ½–4 ±3 mm; 5–24 ±6; 26–48 ±10.',
      'F, H: ±2 mm up to NPS 24, ±5 above. Cap length E: NPS ½–4 ±3 mm; 5–24 ±6; 26–48 ±10.',
    ),
    inputs: [mm('measured', 'Ölçülen boy', 'Measured length'), mm('nominal', 'Nominal boy', 'Nominal length')],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: only(is169, 'reducer', 'stub', 'cap'),
    evaluate: overallLength,
  },
  {
    id: 'b169.ret',
    label: T('180° dönüş dirseği O, K, U', '180° return O, K, U'),
    help: T(
      'O: NPS 8’e kadar ±6 mm, 10–24 ±10. K: ±6 mm. U kaçıklığı: NPS 8’e kadar ≤ 1 mm, 10–24 ≤ 2. NPS 26 ve üstü için tolerans yok.',
      'O: ±6 mm up to NPS 8, ±10 for 10–24. K: ±6 mm. Offset U: ≤ 1 mm up to NPS 8, ≤ 2 for 10–24. No tolerances from NPS 26.',
    ),
    inputs: [
      mm('o', 'O (ölçülen)', 'O (measured)'),
      mm('o0', 'O (nominal)', 'O (nominal)'),
      mm('k', 'K (ölçülen)', 'K (measured)', optional),
      mm('k0', 'K (nominal)', 'K (nominal)', optional),
      mm('u', 'U kaçıklık', 'U offset', optional),
    ],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: only(is169, 'return'),
    evaluate: return180,
  },
  {
    id: 'b169.stub',
    label: T(
      'Lap-joint stub end: bindirme dış çapı G, köşe yarıçapı R, bindirme kalınlığı',
      'Lap-joint stub end: lap OD G, fillet radius R, lap thickness',
    ),
    help: T(
      'G: NPS 8’e kadar +0 / −1 mm, 10–24 +0 / −2. R: NPS 3½’ye kadar +0 / −1 mm, 4–24 +0 / −2. Bindirme kalınlığı: NPS 8’e kadar +1,6 / −0 mm, 10–24 +3,2 / −0. NPS 26 ve üstü için tolerans yok.',
      'G: +0 / −1 mm up to NPS 8, +0 / −2 for 10–24. R: +0 / −1 mm up to NPS 3½, +0 / −2 for 4–24. Lap thickness: +1.6 / −0 mm up to NPS 8, +3.2 / −0 for 10–24. No tolerances from NPS 26.',
    ),
    inputs: [
      mm('g', 'G (ölçülen)', 'G (measured)'),
      mm('g0', 'G (nominal)', 'G (nominal)'),
      mm('r', 'R (ölçülen)', 'R (measured)', optional),
      mm('r0', 'R (nominal)', 'R (nominal)', optional),
      mm('lap', 'Bindirme kalınlığı (ölçülen)', 'Lap thickness (measured)', optional),
      mm('lap0', 'Bindirme kalınlığı (nominal)', 'Lap thickness (nominal)', optional),
    ],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: only(is169, 'stub'),
    evaluate: stubEnd,
  },
  {
    id: 'b169.ang',
    label: T('Açısallık: Q uç açı sapması, P düzlem dışılık', 'Angularity: Q off-angle, P off-plane'),
    help: T(
      'Q / P en çok: NPS ½–4 1 / 2 mm; 5–8 2 / 4; 10–12 3 / 5; 14–16 3 / 6; 18–24 4 / 10; 26–30 5 / 10; 32–42 5 / 13; 44–48 5 / 19.',
      'Q / P at most: NPS ½–4 1 / 2 mm; 5–8 2 / 4; 10–12 3 / 5; 14–16 3 / 6; 18–24 4 / 10; 26–30 5 / 10; 32–42 5 / 13; 44–48 5 / 19.',
    ),
    inputs: [mm('q', 'Q', 'Q'), mm('p', 'P', 'P', optional)],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: is169,
    evaluate: angularity,
  },
];

const walls: CheckDef[] = [
  {
    id: 'b169.wall',
    label: T('En az et kalınlığı (gövde ve uçlar)', 'Minimum wall thickness (body and ends)'),
    help: T(
      'Et hiçbir yerde nominal etin %87,5’inden ince olmamalı. Siparişte en az et verildiyse onu girin.',
      'Nowhere thinner than 87.5 % of the nominal wall. If the PO gives a minimum wall, enter it.',
    ),
    inputs: [
      mm('measured', 'Ölçülen (en ince)', 'Measured (thinnest)'),
      mm('tmin', 'Siparişteki en az et (isteğe bağlı)', 'PO minimum wall (optional)', optional),
    ],
    cite: cite('B16.9 Table 11-1 Note 2', 37),
    verified: true,
    figures: ['b169-table-11-1b', 'b169-fig-8-1'],
    applies: is169,
    evaluate: wallThickness,
  },
  {
    id: 'b169.bevel',
    label: T('Kaynak ağzı ve kök yüzü (B16.9 Tablo 8-1)', 'Welding bevel and root face (B16.9 Table 8-1)'),
    help: T(
      't < 5 mm (östenitik / demir dışı < 3 mm): düz kesim veya hafif pah, üretici seçer. 22 mm’ye kadar düz ağız 35–40°, kök yüzü 0,5–2,5 mm; t > 22 mm: bileşik ağız, üst açı 7,5–12,5°.',
      't < 5 mm (austenitic / nonferrous < 3 mm): square cut or slightly chamfered, manufacturer’s option. Up to 22 mm plain bevel 35–40°, root face 0.5–2.5 mm; t > 22 mm: compound bevel, upper angle 7.5–12.5°.',
    ),
    inputs: [
      deg('ang', 'Ağız açısı (alt)', 'Bevel angle (lower)'),
      mm('rf', 'Kök yüzü', 'Root face'),
      deg('up', 'Üst ağız açısı (t > 22)', 'Upper bevel angle (t > 22)', optional),
    ],
    cite: cite('B16.9 Table 8-1', 34),
    verified: true,
    figures: ['b169-table-8-1', 'b169-fig-8-1'],
    applies: ownEnd,
    evaluate: weldingBevel,
  },
  envelopeCheck('b169.env', cite('B16.9 Fig. 8-1', 35), ownEnd, 'B16.9'),
];

const byEye: CheckDef[] = [
  byHand(
    'b169.surface',
    T(
      'Dış yüzey konturu: keskin kesişim veya çökük yay yok',
      'External surface contours: no sharp intersections or collapsed arcs',
    ),
    { ref: 'B16.9 Section 7' },
    {
      applies: is169,
      help: T(
        'B16.9-2018’de kaynakla tamir maddesi yoktur; tamir ASTM malzeme şartnamesine göre yapılır.',
        'B16.9-2018 has no clause on repair by welding; repair follows the ASTM material specification.',
      ),
    },
  ),
  byHand(
    'b169.mat',
    T(
      'Malzeme: A234, A403, A420, A815, B361, B363, B366 (veya BPVC II eşdeğeri)',
      'Material: A234, A403, A420, A815, B361, B363, B366 (or BPVC II equivalent)',
    ),
    cite('B16.9 Section 5', 14),
    {
      applies: is169,
      help: T('Blok dövme yalnız anlaşmayla.', 'Block forgings only by agreement.'),
    },
  ),
  byHand(
    'b169.mark',
    T(
      'İşaretleme (B16.9 §4): üretici, malzeme sınıfı, schedule / et, NPS, WP öneki / ek',
      'Marking (B16.9 §4): manufacturer, grade, schedule / wall, NPS, WP prefix / suffix',
    ),
    cite('B16.9 Section 4', 13),
    {
      applies: is169,
      help: T(
        '(a) üretici adı veya markası; (b) malzeme sınıfı; (c) schedule veya nominal et; (d) NPS; (e) "WP" öneki ve ekleri. Özel ölçülü parçada ek: S58, S8 veya SPLD. Yer yoksa işaretler ters sırayla atlanır.',
        '(a) manufacturer’s name or trademark; (b) material grade; (c) schedule or nominal wall; (d) NPS; (e) "WP" prefix and suffixes. Suffix for special dimensions: S58, S8 or SPLD. Marks are omitted in reverse order when there is no room.',
      ),
    },
  ),
  byHand(
    'b169.proof',
    T(
      'Tasarım doğrulama (analiz / proof test / FEA) belgesi',
      'Design verification (analysis / proof test / FEA) record',
    ),
    cite('B16.9 2.2, 9, 10', 14),
    {
      applies: is169,
      help: T(
        'Proof test basıncı P = 2·S·f·t / D, 0,2 MPa’ya yuvarlanır ve en az 180 s tutulur. f: bir testte 1,10; iki testte 1,05; üç veya daha çok testte 1,0.',
        'Proof-test pressure P = 2·S·f·t / D, rounded to 0.2 MPa and held for at least 180 s. f: 1.10 for one test, 1.05 for two, 1.0 for three or more.',
      ),
    },
  ),
];

export const b169Checks: readonly CheckDef[] = [...dimensions, ...walls, ...byEye];
