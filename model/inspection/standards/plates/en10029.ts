/*
 * Describes the checks of EN 10029 as data: an entry ties input fields, a citation and drawn
 * tables to a function that judges them. Sizes and choices that hold for the plate, such as
 * thickness and class, sit in the context and are shared; readings belong to a single check. The
 * two meet in `evaluate`, which gives the verdict with its limit and detail, while checks made
 * with `byHand` name no such function here. Field ids are the link to the rules, which read their
 * inputs by these names, so an id must change in both places.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, NO_YES, sel, T } from '../../check/inputs.ts';
import type { CheckDef, StandardDef, Values } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { EN10029_TABLES } from './en10029Drawn.ts';
import { camber, difference, flatness, length, outOfSquare, thickness, width } from './en10029Rules.ts';
import { EN10029_T1, LONGEST_TEXT, THICKNESS_CLASSES } from './en10029Tables.ts';

/**
 * The 3 is set once for all citations of this standard, so a change here moves them together. A
 * call adds the place in the standard and a number of its own, as in 'Table 2, 7.2' with 8.
 */
const cite = citesBehind(3);
/**
 * Marks fields that a check can do without. The thickness check judges the lowest or the highest
 * reading alone, so both are optional there; the difference check asks for the same two without
 * this mark, since it needs both. The distance between contact points matters just for the short
 * span, and a blank actual length or width falls back on the nominal one from the context.
 */
const optional = { optional: true };
/**
 * Decides whether edge camber and out-of-squareness apply at all; they share it, so they switch on
 * and off together. It reads the context, not the readings, and anything but 'yes', a missing
 * choice included, turns them off: a camber of 1 mm without the option gives 'na' and not a pass.
 */
const optionG = ({ optG }: Values) => optG === 'yes';

/** In class B every row of Table 1 has the same minus tolerance. */
const THINNER_B = -(EN10029_T1[0]?.value[1][0] ?? 0);

/**
 * `tmin` and `tmax` occur in two checks under the same names but are judged differently: against
 * the class limits in the first, against each other in the second. `figures` refers to drawn
 * tables by key, such as 'en10029-table-1', so a renamed table has to be renamed here too. The
 * help of the first check takes the minus tolerance of class B from Table 1 with its sign turned,
 * so text and verdict can't drift apart: at 10 mm that class allows 9.7 mm, hence 0.3. The basic
 * rule on edge shape is judged by hand; the measured versions need option G.
 */
export const en10029Checks: readonly CheckDef[] = [
  {
    id: 'pl.thk',
    label: T('Kalınlık toleransı (sınıf A / B / C / D)', 'Thickness tolerance (class A / B / C / D)'),
    help: T(
      tr`Kenarlardan > 25 mm içeride, taşlanmış bölgeler dışında ölçülür (NK kenarda anlaşmaya göre). A: eksi tolerans kalınlığa bağlı; B: sabit −${THINNER_B}; C: eksi 0; D: simetrik. Sınıf siparişte yoksa üretici sormalıdır.`,
      en`Measured > 25 mm from the edges, outside ground areas (mill edge NK: by agreement). A: minus tolerance depends on t; B: fixed −${THINNER_B}; C: minus 0; D: symmetrical. If the class is not ordered the supplier must refer back.`,
    ),
    inputs: [
      mm('tmin', 'En düşük okuma', 'Lowest reading', optional),
      mm('tmax', 'En yüksek okuma', 'Highest reading', optional),
    ],
    cite: cite('Table 1, 7.1, 10', 7),
    verified: true,
    figures: ['en10029-table-1'],
    evaluate: thickness,
  },
  {
    id: 'pl.diff',
    label: T('Bir levhada en büyük kalınlık farkı', 'Maximum thickness difference within one plate'),
    help: T('Tüm sınıflar için; en yüksek − en düşük okuma.', 'All classes; highest − lowest reading.'),
    inputs: [mm('tmin', 'En düşük okuma', 'Lowest reading'), mm('tmax', 'En yüksek okuma', 'Highest reading')],
    cite: cite('Table 1, 7.1.1', 7),
    verified: true,
    figures: ['en10029-table-1'],
    evaluate: difference,
  },
  {
    id: 'pl.width',
    label: T('Genişlik toleransı (kesilmiş kenar)', 'Width tolerance (trimmed edges)'),
    help: T(
      'Plaka eksenine dik ölçülür. Haddeleme kenarlı (NK) levhada tolerans anlaşmaya göredir (seçenek 1).',
      'Measured perpendicular to the plate axis. Mill edge (NK): tolerance by agreement (option 1).',
    ),
    inputs: [mm('measured', 'Ölçülen', 'Measured')],
    cite: cite('Table 2, 7.2', 8),
    verified: true,
    figures: ['en10029-table-2'],
    evaluate: width,
  },
  {
    id: 'pl.length',
    label: T('Uzunluk toleransı', 'Length tolerance'),
    help: T(
      `Uzunluk = içine çizilebilen en büyük dikdörtgenin uzunluğu. > ${LONGEST_TEXT} anlaşmaya göre (seçenek 4).`,
      `Length = length of the largest inscribed rectangle. > ${LONGEST_TEXT} by agreement (option 4).`,
    ),
    inputs: [mm('measured', 'Ölçülen', 'Measured')],
    cite: cite('Table 3, 7.3', 8),
    verified: true,
    figures: ['en10029-table-3'],
    evaluate: length,
  },
  {
    id: 'pl.flat',
    label: T('Düzlemsellik (sınıf N Tablo 4 / sınıf S Tablo 5)', 'Flatness (class N Table 4 / class S Table 5)'),
    help: T(
      'Levha düz zemine konur; 1000 veya 2000 mm cetvel herhangi bir yönde, yalnız iki temas noktası arasında ölçülür; uzun kenarlardan ≥ 25 mm, uçlardan ≥ 200 mm (N) / ≥ 100 mm (S) içeride. Çelik tipi L: en az akma ≤ 460 N/mm², su verilmemiş / Q+T değil; H: 460 < en az akma < 700 N/mm² ve tüm Q / Q+T. S sınıfında tip H anlaşmaya göre (seçenek 6).',
      'Plate on a flat surface; 1000 or 2000 mm straight-edge in any direction, only between two contact points; ≥ 25 mm from long edges, ≥ 200 mm (N) / ≥ 100 mm (S) from ends. Steel type L: min yield ≤ 460 N/mm², not quenched / Q+T; H: 460 < min yield < 700 N/mm² and all Q / Q+T. Class S type H by agreement (option 6).',
    ),
    inputs: [
      mm('dev', 'Sapma', 'Deviation'),
      sel(
        'span',
        'Ölçü uzunluğu',
        'Measuring length',
        [
          ['1000', '1000 mm cetvel', '1000 mm straight-edge'],
          ['2000', '2000 mm cetvel', '2000 mm straight-edge'],
          ['short', 'Temas noktaları < 1000 mm', 'Contact points < 1000 mm'],
        ],
        '1000',
      ),
      mm('dist', 'Temas noktaları arası (kısa)', 'Contact point distance (short)', optional),
    ],
    cite: cite('Tables 4, 5, 8.2, 10', 9),
    verified: true,
    figures: ['en10029-table-4', 'en10029-table-5'],
    evaluate: flatness,
  },
  byHand(
    'pl.rect',
    T(
      'Kenar eğriliği / gönyesizlik (temel): sipariş ölçüsündeki dikdörtgen levhaya sığmalı',
      'Edge camber / out-of-squareness (basic): a rectangle of the ordered size must be inscribable',
    ),
    cite('8.1', 8),
  ),
  {
    id: 'pl.camber',
    label: T('Kenar eğriliği q (seçenek G)', 'Edge camber q (option G)'),
    help: T(
      'q: uzun kenarın uçlarını birleştiren doğrudan en büyük sapma (iç bükey kenarda).',
      'q: maximum deviation of a long edge from the straight line joining its ends (on the concave edge).',
    ),
    inputs: [
      mm('q', 'q', 'q'),
      mm('lact', 'Gerçek uzunluk (boşsa bağlam)', 'Actual length (blank = context)', optional),
    ],
    cite: cite('8.1 option 2, 10.4, Figure 1', 8),
    verified: true,
    applies: optionG,
    evaluate: camber,
  },
  {
    id: 'pl.square',
    label: T('Gönyesizlik u (seçenek G)', 'Out-of-squareness u (option G)'),
    help: T(
      'u: enine kenarın uzun kenar üzerine dik izdüşümü.',
      'u: orthogonal projection of a transverse edge on a long edge.',
    ),
    inputs: [
      mm('u', 'u', 'u'),
      mm('wact', 'Gerçek genişlik (boşsa bağlam)', 'Actual width (blank = context)', optional),
    ],
    cite: cite('8.1 option 2, 10.5, Figure 1', 8),
    verified: true,
    applies: optionG,
    evaluate: outOfSquare,
  },
  byHand(
    'pl.mass',
    T(
      'Kütle (Tablo 6): aşım anlaşma yoksa ret nedeni değildir',
      'Mass (Table 6): excess is not a rejection reason unless agreed',
    ),
    cite('Table 6, 9.4', 11),
    {
      help: T(
        'Tablo 6 fazla kütle yüzdeleri 25–75 t partiler içindir; yoğunluk 7,85 kg/dm³. Siparişte seçenek 7 varsa değerlendirin, yoksa U/D.',
        'Table 6 excess mass percentages are for 25–75 t lots; density 7.85 kg/dm³. Evaluate only if option 7 is in the order, otherwise N/A.',
      ),
      figures: ['en10029-table-6'],
    },
  ),
  byHand(
    'pl.surface',
    T(
      'Yüzey kusurları ve tamir EN 10163-1/-2’ye göre (toleranslar taşlanmış alan dışında)',
      'Surface imperfections and repair per EN 10163-1/-2 (tolerances apply outside ground areas)',
    ),
    cite('7.1.2', 7),
  ),
];

/**
 * The context fields are read by all the checks, and the last argument of a `sel` is its default:
 * class A, flatness N, steel L, trimmed edges and no option G. With these a 20 mm plate under the
 * 1000 mm straight-edge may deviate by 7 mm. The thickness classes come from `THICKNESS_CLASSES`,
 * which also heads the columns of the drawn Table 1, so choice and table stay in step. The general
 * checks are appended here and not to `en10029Checks`, so whoever imports that list alone gets
 * just the checks of this standard.
 */
export const EN_10029: StandardDef = {
  id: 'en10029',
  code: 'EN 10029',
  title: T(
    '3 mm ve üzeri sıcak haddelenmiş çelik levhalar: ölçü, şekil ve kütle toleransları',
    'Hot rolled steel plates 3 mm thick or above: tolerances on dimensions, shape and mass',
  ),
  edition: '1991 (BS EN 10029:1991)',
  regime: 'EN',
  families: ['plate'],
  status: 'ready',
  pdf: 'BS EN 10029-1991.pdf',
  scope: T(
    't 3–250 mm, genişlik ≥ 600 mm, en az akma < 700 N/mm². DİKKAT: 1991 baskısı; sipariş daha yeni EN 10029 baskısını istiyorsa değerler o baskıyla kontrol edilmeli.',
    't 3–250 mm, width ≥ 600 mm, min yield < 700 N/mm². NOTE: 1991 edition; if the order calls up a later EN 10029 edition, check the values against it.',
  ),
  context: [
    mm('t', 'Nominal kalınlık t', 'Nominal thickness t'),
    mm('w', 'Nominal genişlik', 'Nominal width'),
    mm('l', 'Nominal uzunluk', 'Nominal length'),
    sel(
      'cls',
      'Kalınlık tolerans sınıfı',
      'Thickness tolerance class',
      THICKNESS_CLASSES.map((cls) => [cls, cls, cls]),
      'A',
    ),
    sel(
      'flat',
      'Düzlemsellik sınıfı',
      'Flatness class',
      [
        ['N', 'N — normal', 'N — normal'],
        ['S', 'S — özel', 'S — special'],
      ],
      'N',
    ),
    sel(
      'steel',
      'Çelik tipi (düzlemsellik)',
      'Steel type (flatness)',
      [
        ['L', 'L — akma ≤ 460, Q / Q+T değil', 'L — yield ≤ 460, not Q / Q+T'],
        ['H', 'H — 460 < akma < 700 veya Q / Q+T', 'H — 460 < yield < 700 or Q / Q+T'],
      ],
      'L',
    ),
    sel(
      'edge',
      'Kenar',
      'Edge',
      [
        ['trim', 'Kesilmiş (makas / alev)', 'Trimmed (sheared / flame cut)'],
        ['NK', 'Haddeleme kenarı (NK)', 'Mill edge (NK)'],
      ],
      'trim',
    ),
    sel('optG', 'Seçenek G (sınırlı eğrilik / gönye)', 'Option G (limited camber / squareness)', NO_YES, 'no'),
  ],
  checks: [...en10029Checks, ...generalChecks()],
  tables: EN10029_TABLES,
};
