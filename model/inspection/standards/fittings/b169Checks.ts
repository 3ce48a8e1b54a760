/*
 * Declares the B16.9 checks as data: the label, the help, the input fields, the source, the
 * contexts in which a check applies and the rule that judges it. The applies test looks only at
 * the context; the evaluate function gets the typed values together with that context. Tolerance
 * figures in the help of the dimension checks are built on loading from the tables that the rules
 * read, so the text follows a changed figure. Checks on dimensions, on walls and ends, and those
 * left to a person are kept in three lists and joined at the end for the combined standard.
 */
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { deg, mm, T } from '../../check/inputs.ts';
import { plusMinusText } from '../../check/nominal.ts';
import type { CheckDef, Values } from '../../check/standardDef.ts';
import { en, shareText, spanText, tr } from '../../check/told.ts';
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
import { B169_ANG, B169_BEVEL, B169_T11_1, LEAST_WALL } from './b169Tables.ts';
import { eachSize, upToSize } from './toldSizes.ts';
import { envelopeCheck } from './weldingEnd.ts';

const cite = citesBehind(11);
/**
 * One source for the whole dimensions list, as its limits all come from Table 11-1 and its
 * continuation for angularity.
 */
const T11 = cite('B16.9 Table 11-1', 37);
/**
 * Both names are keys of B169_TABLES, so a rename there has to be made here too. The second one
 * holds Q and P, the first one the other tolerances.
 */
const T11_FIGURES = ['b169-table-11-1', 'b169-table-11-1b'];
/**
 * Shared by the fields that may stay blank. Some stand in for another field, as od0 does for a
 * missing nominal ID; others belong to a second dimension that is judged beside the main one, such
 * as M beside A / B / C.
 */
const optional = { optional: true };

/** Unless the purchaser wants the ends as B16.25 has them. */
const ownEnd = (context: Values): boolean => is169(context) && context.bwend !== 'b1625';

/**
 * Taken from the object that weldingBevel judges by, so the thicknesses and angles quoted in the
 * help are the ones applied.
 */
const { squareBelow, angle, compoundAbove, upper, root } = B169_BEVEL;

/**
 * Equal room in both directions; the pair is ordered plus first, then minus, as in the od column.
 * In these one-line helpers the parameter mm hides the imported mm that builds input fields.
 */
const either = (mm: number) => plusMinusText([mm, mm]);
/**
 * Room upwards only, used for the lap thickness: the lap may be thicker than nominal but not
 * thinner.
 */
const plus = (mm: number) => plusMinusText([mm, 0]);
/**
 * Room downwards only, used for G and R, which may fall short of nominal but not exceed it.
 */
const minus = (mm: number) => plusMinusText([0, mm]);
/**
 * For the offset U, which has no nominal value to deviate from, only a largest amount.
 */
const most = (mm: number) => inBoth((lang) => `≤ ${fx(mm, 2, lang)}`);

/**
 * The column follows the order of the ret tuple: 0 is O, 1 is K, 2 is U. Rows without returns hand
 * on undefined instead of a text, which is how the sizes from NPS 26 drop out. Column 0, for
 * example, has 6 mm up to NPS 8 and 10 mm from NPS 10 to 24.
 */
const returns = (column: 0 | 1 | 2, written: (mm: number) => Bilingual) =>
  upToSize(B169_T11_1, ({ ret }) => ret && written(ret[column]));
/**
 * Works like returns, with 0 for G, 1 for R and 2 for the lap thickness. Column 1 is the reason
 * why NPS 4 has a row of its own: R may be 1 mm short up to NPS 3 1/2 and 2 mm from NPS 4 on,
 * while the other figures of the two rows agree.
 */
const stubs = (column: 0 | 1 | 2, written: (mm: number) => Bilingual) =>
  upToSize(B169_T11_1, ({ stub }) => stub && written(stub[column]));

/** From this size on, the table has no returns and no stub ends. */
const NONE_FROM = B169_T11_1.find(({ ret }) => !ret)?.from ?? 0;

/**
 * Q and P are told as one pair per size, such as 1 / 2 for NPS 4 and 4 / 10 for NPS 18 to 24. The
 * text is made for both languages at once, so the Turkish and the English help can share this
 * constant.
 */
const OFF_ANGLE = eachSize(B169_ANG, ({ q, p }) => inBoth((lang) => `${fx(q, 2, lang)} / ${fx(p, 2, lang)}`), '');

/**
 * The first argument of an input is the key under which the rule finds the typed value, so keys
 * here and in the rules must change together. A key ending in 0 holds the nominal value of the key
 * without it: a is compared with a0. The fitting type selects among the length checks: a cap has
 * no centre-to-end check and gets its length E judged by b169.len, while a stub end gets both
 * b169.len and b169.stub. Diameters and angularity are asked of B16.9 fittings of whatever type.
 */
const dimensions: CheckDef[] = [
  {
    id: 'b169.od',
    label: T('Kaynak ağzında dış çap D ve ovallik', 'Outside diameter at bevel D and out-of-round'),
    help: T(
      tr`${eachSize(B169_T11_1, ({ od }) => plusMinusText(od))}. Ovallik: en büyük ve en küçük çapın farkı, artı ve eksi toleransın toplamını aşmamalı.`,
      en`${eachSize(B169_T11_1, ({ od }) => plusMinusText(od))}. Out-of-round: the max and min diameter differ by no more than the sum of the plus and minus tolerances.`,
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
      tr`${eachSize(B169_T11_1, ({ id }) => either(id))}. Nominal ID boşsa nominal OD − 2 × t alınır.`,
      en`${eachSize(B169_T11_1, ({ id }) => either(id))}. If the nominal ID is blank, nominal OD − 2 × t is taken.`,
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
      tr`${eachSize(B169_T11_1, ({ cte }) => either(cte))}. 3D dirsekte ${upToSize(B169_T11_1, ({ cte3d }) => either(cte3d))}.`,
      en`${eachSize(B169_T11_1, ({ cte }) => either(cte))}. 3D elbows ${upToSize(B169_T11_1, ({ cte3d }) => either(cte3d))}.`,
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
      tr`F, H: ${upToSize(B169_T11_1, ({ fh }) => either(fh))}. Kep boyu E: ${eachSize(B169_T11_1, ({ e }) => either(e), '')}.`,
      en`F, H: ${upToSize(B169_T11_1, ({ fh }) => either(fh))}. Cap length E: ${eachSize(B169_T11_1, ({ e }) => either(e), '')}.`,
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
      tr`O: ${returns(0, either)}. K: ${returns(1, either)}. U kaçıklığı: ${returns(2, most)}. NPS ${NONE_FROM} ve üstü için tolerans yok.`,
      en`O: ${returns(0, either)}. K: ${returns(1, either)}. Offset U: ${returns(2, most)}. No tolerances from NPS ${NONE_FROM}.`,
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
      tr`G: ${stubs(0, minus)}. R: ${stubs(1, minus)}. Bindirme kalınlığı: ${stubs(2, plus)}. NPS ${NONE_FROM} ve üstü için tolerans yok.`,
      en`G: ${stubs(0, minus)}. R: ${stubs(1, minus)}. Lap thickness: ${stubs(2, plus)}. No tolerances from NPS ${NONE_FROM}.`,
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
    help: T(tr`Q / P en çok: ${OFF_ANGLE}.`, en`Q / P at most: ${OFF_ANGLE}.`),
    inputs: [mm('q', 'Q', 'Q'), mm('p', 'P', 'P', optional)],
    cite: T11,
    verified: true,
    figures: T11_FIGURES,
    applies: is169,
    evaluate: angularity,
  },
];

/**
 * The wall check holds for B16.9 fittings under either end rule, because the purchaser's choice of
 * B16.25 concerns the ends only. Bevel and envelope use ownEnd instead and step aside when bwend
 * is 'b1625'; otherwise one end could be judged by two sets of limits. The upper angle is optional
 * since it plays no part up to 22 mm, and its label takes that thickness from the table.
 */
const walls: CheckDef[] = [
  {
    id: 'b169.wall',
    label: T('En az et kalınlığı (gövde ve uçlar)', 'Minimum wall thickness (body and ends)'),
    help: T(
      tr`Et hiçbir yerde nominal etin ${shareText(LEAST_WALL)}’inden ince olmamalı. Siparişte en az et verildiyse onu girin.`,
      en`Nowhere thinner than ${shareText(LEAST_WALL)} of the nominal wall. If the PO gives a minimum wall, enter it.`,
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
      tr`t < ${squareBelow.cs} mm (östenitik / demir dışı < ${squareBelow.aus} mm): düz kesim veya hafif pah, üretici seçer. ${compoundAbove} mm’ye kadar düz ağız ${spanText(angle)}°, kök yüzü ${spanText(root)} mm; t > ${compoundAbove} mm: bileşik ağız, üst açı ${spanText(upper)}°.`,
      en`t < ${squareBelow.cs} mm (austenitic / nonferrous < ${squareBelow.aus} mm): square cut or slightly chamfered, manufacturer’s option. Up to ${compoundAbove} mm plain bevel ${spanText(angle)}°, root face ${spanText(root)} mm; t > ${compoundAbove} mm: compound bevel, upper angle ${spanText(upper)}°.`,
    ),
    inputs: [
      deg('ang', 'Ağız açısı (alt)', 'Bevel angle (lower)'),
      mm('rf', 'Kök yüzü', 'Root face'),
      deg('up', `Üst ağız açısı (t > ${compoundAbove})`, `Upper bevel angle (t > ${compoundAbove})`, optional),
    ],
    cite: cite('B16.9 Table 8-1', 34),
    verified: true,
    figures: ['b169-table-8-1', 'b169-fig-8-1'],
    applies: ownEnd,
    evaluate: weldingBevel,
  },
  envelopeCheck('b169.env', cite('B16.9 Fig. 8-1', 35), ownEnd, 'B16.9'),
];

/**
 * These points carry no input fields and no rule of their own here; byHand turns each into a check
 * that a person decides. Their help is plain text. The proof pressure formula and its factors in
 * particular are there to be read and are not calculated, so a change to them alters no verdict.
 */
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

/**
 * The combined standard spreads this list ahead of those for B16.25 and B16.11, and the order
 * inside it is kept. The ids are what the tests call the checks by, so moving a check between the
 * three lists is harmless to them but renaming one is not.
 */
export const b169Checks: readonly CheckDef[] = [...dimensions, ...walls, ...byEye];
