/*
 * Describes the B16.11 checks as data: socket-welding, axis alignment, threaded, and those an
 * inspector answers by hand. The context decides through `applies` whether an entry is put to the
 * user, and `evaluate` then hands the entered values to a rule of `b1611Rules.ts`. Input ids are
 * the link between the two, since the rules pick values out by the same names. The last step joins
 * the groups and sets `verified` on all of them.
 */
import { type Bilingual, inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { mm, num, T } from '../../check/inputs.ts';
import { between } from '../../check/limits.ts';
import type { CheckDef } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { is1611, isSW, isTHD, only } from './b169Context.ts';
import {
  AXIS_LENGTH,
  axisAlignment,
  capEnd,
  centreToSocket,
  concentricity,
  FLAT_SHARE,
  layingLength,
  mainDimensions,
  OFF_CENTRE,
  socketBore,
  socketDepth,
  socketFlat,
  socketWall,
  threadedWall,
  threadLength,
} from './b1611Rules.ts';

/**
 * Used for the citations below, except in two of the hand checks, which write their reference out.
 * The one for Annex B states page 23 and label '17' itself, so don't move it to `cite` without
 * comparing the result.
 */
const cite = citesBehind(8);
const [T4, T5] = [cite('B16.11-1996 Table 4', 14), cite('B16.11-1996 Table 5', 15)];
/**
 * P6 serves both the socket finish and the thread checks, and P7 both concentricity and axis
 * alignment, so a change here shows in each of them.
 */
const [P6, P7] = [cite('B16.11-1996 6.2–6.3', 12), cite('B16.11-1996 7.1', 13)];
const T4_FIGURES = ['b1611-table-4'];
/**
 * The wall, thread and main dimension checks cite Table 5 but show Table 6 as well, because caps
 * and couplings take values from there.
 */
const T56_FIGURES = ['b1611-table-5', 'b1611-table-6'];
/**
 * For inputs that may stay blank. The rule still runs without them, so it has to cope with a
 * missing value, as `axisAlignment` does by taking 200 mm.
 */
const optional = { optional: true };

/** The values come from an older edition. */
const ED96 = T(
  'B16.11-1996 baskısı (güncel 2021); sınır yakınındaki değerleri güncel baskıyla teyit edin.',
  'B16.11-1996 edition (current is 2021); confirm values near the limit against the current edition.',
);
/**
 * Adds the edition notice to a help text, so it belongs on checks whose limits come from the
 * tables. The parameters hide the imported tags `tr` and `en`, so a text with figures in it must
 * be tagged by the caller, as `sw.flat` does.
 */
const byTable = (tr: string, en: string): Bilingual => {
  const rule = T(tr, en);
  return inBoth((lang) => `${rule[lang]} ${ED96[lang]}`);
};

/**
 * `verified` is left out of the type because the final map supplies it. Where a check is narrowed
 * with `only`, the list of kinds matters to the result: `centreToSocket` reads the 90° column for
 * whatever is not a 45° elbow, and `layingLength` the coupling column for whatever is not a half
 * coupling. A kind added to such a list without a matching branch in the rule would be judged by
 * the wrong column.
 */
const sockets: Omit<CheckDef, 'verified'>[] = [
  {
    id: 'sw.bore',
    label: T('Soket çapı B ve fitting deliği D', 'Socket bore B and bore of fitting D'),
    help: byTable(
      'B her sınıfta, D sınıfa göre Tablo 4’teki en az ve en çok değerler arasında olmalı.',
      'B (all classes) and D (by class) between the minimum and maximum of Table 4.',
    ),
    inputs: [mm('b', 'Soket çapı B', 'Socket bore B'), mm('d', 'Delik D', 'Bore D', optional)],
    cite: T4,
    figures: T4_FIGURES,
    applies: isSW,
    evaluate: socketBore,
  },
  {
    id: 'sw.wall',
    label: T(
      'Soket et kalınlığı C (ortalama ve en az) ve gövde eti G',
      'Socket wall C (average and minimum) and body wall G',
    ),
    help: byTable(
      'Soket eti hem ortalamada hem en ince yerde, gövde eti her yerde Tablo 4 değerine ulaşmalı.',
      'The socket wall reaches the values of Table 4 on average and at its thinnest, the body wall everywhere.',
    ),
    inputs: [
      mm('cavg', 'Soket eti ortalama', 'Socket wall average'),
      mm('cmin', 'Soket eti en ince', 'Socket wall thinnest'),
      mm('g', 'Gövde eti en ince', 'Body wall thinnest', optional),
    ],
    cite: T4,
    figures: T4_FIGURES,
    applies: isSW,
    evaluate: socketWall,
  },
  {
    id: 'sw.depth',
    label: T('Soket derinliği J', 'Socket depth J'),
    help: byTable('En az derinlik Tablo 4’te.', 'Minimum depth per Table 4.'),
    inputs: [mm('j', 'Soket derinliği', 'Socket depth')],
    cite: T4,
    figures: T4_FIGURES,
    applies: isSW,
    evaluate: socketDepth,
  },
  {
    id: 'sw.a',
    label: T('Merkez – soket dibi A (dirsek, te, haç)', 'Center to bottom of socket A (elbows, tees, crosses)'),
    help: byTable('Nominal A ve toleransı Tablo 4’ten alınır.', 'Nominal A and its tolerance come from Table 4.'),
    inputs: [mm('a', 'Ölçülen A', 'Measured A')],
    cite: T4,
    figures: T4_FIGURES,
    applies: only(isSW, 'elbow90', 'elbow45', 'tee', 'cross'),
    evaluate: centreToSocket,
  },
  {
    id: 'sw.len',
    label: T('Döşeme boyu: manşon E / yarım manşon F', 'Laying length: coupling E / half coupling F'),
    help: byTable(
      'Nominal boy ve toleransı Tablo 4’ten alınır.',
      'Nominal length and its tolerance come from Table 4.',
    ),
    inputs: [mm('l', 'Ölçülen boy', 'Measured length')],
    cite: T4,
    figures: T4_FIGURES,
    applies: only(isSW, 'coupling', 'half'),
    evaluate: layingLength,
  },
  {
    id: 'sw.cap',
    label: T('Kep uç et kalınlığı K', 'Cap end-wall thickness K'),
    help: byTable('En az et sınıfa göre Tablo 4’te.', 'Minimum wall by class per Table 4.'),
    inputs: [mm('k', 'Ölçülen K', 'Measured K')],
    cite: T4,
    figures: T4_FIGURES,
    applies: only(isSW, 'cap'),
    evaluate: capEnd,
  },
  {
    id: 'sw.flat',
    label: T('Soket ucu düzlük genişliği', 'Socket end flat width'),
    help: byTable(
      tr`En az ${FLAT_SHARE} × Tablo 4’teki en az soket eti C.`,
      en`At least ${FLAT_SHARE} × the minimum socket wall C of Table 4.`,
    ),
    inputs: [mm('w', 'Düzlük genişliği', 'Flat width')],
    cite: cite('B16.11-1996 6.2, Fig. 2', 13),
    figures: ['b1611-fig-2', 'b1611-table-4'],
    applies: isSW,
    evaluate: socketFlat,
  },
  byHand(
    'sw.finish',
    T(
      'Soket yüzeyi düzgün, çapaksız; uç düzlükleri soket eksenine dik',
      'Socket bore workmanlike, free of burrs; end flats square to socket axis',
    ),
    P6,
    {
      applies: isSW,
      help: T(
        'Boru ucu ile soket dibi arasında önerilen yaklaşık 1,5 mm boşluk bir kabul ölçütü değildir.',
        'The recommended gap of about 1.5 mm between pipe end and socket bottom is no acceptance criterion.',
      ),
    },
  ),
  {
    id: 'sw.conc',
    label: T('Eş merkezlilik: soket – delik, karşılıklı soketler', 'Concentricity: socket to bore, opposite sockets'),
    help: T(
      tr`Soket ile delik arasında ≤ ${OFF_CENTRE.bore} mm, karşılıklı soketler arasında ≤ ${OFF_CENTRE.opposite} mm.`,
      en`Socket to bore ≤ ${OFF_CENTRE.bore} mm, opposite sockets ≤ ${OFF_CENTRE.opposite} mm.`,
    ),
    inputs: [
      mm('sb', 'Soket – delik kaçıklığı', 'Socket to bore offset'),
      mm('ss', 'Karşılıklı soketler kaçıklığı', 'Opposite sockets offset', optional),
    ],
    cite: P7,
    applies: isSW,
    evaluate: concentricity,
  },
];

/**
 * Stands apart from the two groups because it applies to socket-welding and threaded fittings
 * alike. Only the length in the help follows the constant; the 1.0 mm is typed out here, and the
 * rule has it only implicitly as length divided by 200. To allow another deviation, change the
 * texts and the rule together.
 */
const AXIS: Omit<CheckDef, 'verified'> = {
  id: 'b1611.axis',
  label: T('Eksen çakışıklığı (delik – soket / diş eksenleri)', 'Axis coincidence (bore to socket / thread axes)'),
  help: T(
    `${AXIS_LENGTH} mm boyda en çok 1,0 mm, başka boylarda orantılı. Ölçüm boyu boşsa ${AXIS_LENGTH} mm alınır.`,
    `At most 1.0 mm in ${AXIS_LENGTH} mm, in proportion for other lengths. If the length is blank, ${AXIS_LENGTH} mm is taken.`,
  ),
  inputs: [mm('dev', 'Sapma', 'Deviation'), mm('len', 'Ölçüm boyu', 'Measuring length', optional)],
  cite: P7,
  applies: is1611,
  evaluate: axisAlignment,
};

/**
 * `thd.wall` covers caps but neither couplings nor half couplings, because its rule would read
 * those from Table 5. `thd.nom` applies to every threaded kind, yet it never passes or fails
 * anything: the rule ignores the measured value, which is there for the record, and only shows the
 * nominal sizes.
 */
const threads: Omit<CheckDef, 'verified'>[] = [
  {
    id: 'thd.wall',
    label: T('Dişli fitting en az et kalınlığı G', 'Threaded fitting minimum wall G'),
    help: byTable(
      'En az et sınıfa göre Tablo 5’te, keplerde Tablo 6’da.',
      'Minimum wall by class per Table 5, for caps per Table 6.',
    ),
    inputs: [mm('g', 'Ölçülen en ince et', 'Measured thinnest wall')],
    cite: T5,
    figures: T56_FIGURES,
    applies: only(isTHD, 'elbow90', 'elbow45', 'tee', 'cross', 'cap'),
    evaluate: threadedWall,
  },
  {
    id: 'thd.thread',
    label: T(
      'Diş boyu: tam diş B ve kullanılabilir diş ≥ L2',
      'Thread length: perfect thread B and useful thread ≥ L2',
    ),
    help: byTable('En az boylar Tablo 5’te.', 'Minimum lengths per Table 5.'),
    inputs: [
      mm('b', 'Tam diş boyu B', 'Perfect thread length B'),
      mm('l2', 'Kullanılabilir diş boyu', 'Useful thread length', optional),
    ],
    cite: T5,
    figures: T56_FIGURES,
    applies: isTHD,
    evaluate: threadLength,
  },
  {
    id: 'thd.gauge',
    label: T('NPT diş kalibrasyonu (±1 tur)', 'NPT thread gauging (±1 turn)'),
    inputs: [num('tur')('turns', 'Sapma (tur, ±)', 'Deviation (turns, ±)')],
    cite: P6,
    applies: isTHD,
    // Both ends count as allowed, so exactly −1 turn is still ok. Class and size play no part, so
    // this check also gives a verdict where the table checks answer that the class is not covered.
    evaluate: ({ turns }) => between(turns, -1, 1, 'tur / turn'),
  },
  {
    id: 'thd.nom',
    label: T(
      'Dişli fitting ana ölçüleri (A, C, H / W, P, D) — bilgi',
      'Threaded fitting main dimensions (A, C, H / W, P, D) — information',
    ),
    help: byTable(
      'Standart bu ölçülere tolerans vermez; nominal değerler Tablo 5 ve 6’dan.',
      'The standard gives no tolerances for these; nominal values per Tables 5 and 6.',
    ),
    inputs: [mm('measured', 'Ölçülen (kayıt için)', 'Measured (for record)', optional)],
    cite: T5,
    figures: T56_FIGURES,
    applies: isTHD,
    evaluate: mainDimensions,
  },
  byHand(
    'thd.chamfer',
    T(
      'Havşa ve pah: iç diş ≥ ½ hatve ~45°, dış diş 30–45°',
      'Countersink and chamfer: internal ≥ ½ pitch at ~45°, external 30–45°',
    ),
    P6,
    { applies: isTHD },
  ),
];

/**
 * These have no measured value and no rule, so the inspector decides. They are full `CheckDef`
 * objects, like the `byHand` entries among the sockets and threads, and the map below overwrites
 * the `verified` they bring: it is set after the spread, and that order must stay.
 */
const papers: CheckDef[] = [
  byHand(
    'b1611.mark',
    T(
      'İşaretleme (B16.11 §4): üretici, malzeme, WP… veya B16, sınıf, ölçü',
      'Marking (B16.11 §4): manufacturer, material, WP… or B16, class, size',
    ),
    cite('B16.11-1996 Section 4', 11),
    { applies: is1611 },
  ),
  byHand(
    'b1611.mat',
    T(
      'Malzeme: dövme, çubuk, dikişsiz boru / tüp (B16.34 Tablo 1 dövme ürün formu)',
      'Material: forgings, bar, seamless pipe / tube (B16.34 Table 1 forging product form)',
    ),
    { ref: 'B16.11-1996 Section 5' },
    { applies: is1611 },
  ),
  byHand(
    'b1611.proof',
    T('Basınç dayanımı / proof test bilgisi', 'Pressure rating / proof test information'),
    { ref: 'B16.11-1996 8.1, Annex B', page: 23, label: '17' },
    {
      applies: is1611,
      help: T(
        'Ek B’ye göre proof test basıncı P = 2·S·F·t / D, F = 1,125.',
        'Proof pressure per Annex B: P = 2·S·F·t / D, F = 1.125.',
      ),
    },
  ),
];

/** None of these checks was compared with the current edition. */
export const b1611Checks: readonly CheckDef[] = [...sockets, AXIS, ...threads, ...papers].map((check) => ({
  ...check,
  verified: false,
}));
