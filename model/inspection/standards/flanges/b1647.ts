/*
 * Defines the B16.47 flange standard: the context a flange is described by, and the checks that
 * judge its measurements. Surface imperfections go through a size table handed to the shared face
 * checks, while dimensions are compared with a nominal the user enters or with a fixed limit. Each
 * evaluate gets the entered values first and the context second, and returns an outcome. The
 * exported definition joins both groups with the general checks and prints the same table that the
 * limits are read from.
 */
import { bandOf, bandsOf } from '#model/bands.ts';
import { n } from '#model/typedNumber.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, opt, sel, T } from '../../check/inputs.ts';
import { atMost } from '../../check/limits.ts';
import { type PlusMinus, tolNom, within, withinBy } from '../../check/nominal.ts';
import { npsValue } from '../../check/numbers.ts';
import type { CheckDef, PrintedTable, StandardDef } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { type FaceTable, faceChecks, type Imperfections } from './faceChecks.ts';
import { hubCheck, isRF, isWN, rtjGroove } from './flangeDimensions.ts';
import { FACINGS, only, TYPES, tolInputs } from './flangeInputs.ts';

/**
 * Runs from 26 to 26 + 2 × 17 = 60, as text, because the ids of a selection are strings.
 */
const B1647_NPS = Array.from({ length: 18 }, (_, index) => String(26 + 2 * index));

/** Table 30, in mm. It limits depth and radial projection alike. */
const TABLE_30 = bandsOf([36, { a: 12.5, b: 6 }], [48, { a: 14, b: 7 }], [60, { a: 16, b: 8 }]);
/**
 * Each band stores just its upper end, so the printed lower end is the previous end plus the size
 * step of 2: 24 + 2 gives 26 – 36, then 38 – 48 and 50 – 60. A different step in B1647_NPS would
 * make these ranges wrong.
 */
const TABLE_30_PRINTED: PrintedTable = {
  heads: ['NPS', 'A (mm)', 'B (mm)'],
  rows: TABLE_30.map(({ upTo, value: { a, b } }, index) => [
    `${(TABLE_30[index - 1]?.upTo ?? 24) + 2} – ${upTo}`,
    a,
    b,
  ]),
};

export function b1647Table30(nps: number): Imperfections | undefined {
  // The first band has no lower end, so without this guard NPS 24 would be given the limits meant
  // for 26 to 36.
  const limits = nps < 26 ? undefined : bandOf(TABLE_30, nps)?.value;
  // The radial limit b doubles as the depth limit: NPS 40 falls in the band up to 48 and gives a
  // 14, b 7 and depth 7.
  return limits && { ...limits, depth: limits.b };
}

const at = citesBehind(13);

export const B1647: FaceTable = {
  std: 'B16.47',
  name: T('Tablo 30', 'Table 30'),
  row: ({ nps }) => b1647Table30(npsValue(nps)),
  figure: 'b1647-table-30',
  tableCite: at('Table 30 / I-28', 52),
  imperfCite: at('6.1.5', 18),
  finishCite: at('6.1.4', 18),
};

/**
 * Any other class, a missing one included, counts as a low face.
 */
const hasHighFace = (cls: string | undefined) => cls === '400' || cls === '600' || cls === '900';

/**
 * Kept apart so that the last entry of dimensions can spread it and set its own applies, which
 * leaves Series B out.
 */
const GROOVE = rtjGroove(at('Table 29', 52));

/** Height of the raised face, and how far it may be off, in mm: up to Class 300, and above. */
const LOW_FACE = { height: 2, either: 0.5 };
/**
 * Both records feed the help text as well as the verdict of dim.rfh, so a changed number moves the
 * two together.
 */
const HIGH_FACE = { height: 7, either: 2 };

/**
 * The size picker given to withinBy receives the context first and the values second, the reverse
 * of evaluate. Thickness is banded by its own nominal and not by NPS, with the upper end included:
 * nominal 50 mm allows +5 / 0, nominal 51 mm allows +8 / 0.
 */
const dimensions: CheckDef[] = [
  {
    id: 'dim.thk',
    label: T('Flanş kalınlığı (tf)', 'Flange thickness (tf)'),
    inputs: tolInputs('kalınlık', 'thickness'),
    cite: at('7.2', 19),
    verified: true,
    evaluate: withinBy(
      (_, { nominal }) => n(nominal),
      bandsOf<PlusMinus>([25, [3, 0]], [50, [5, 0]], [75, [8, 0]], [Infinity, [10, 0]]),
    ),
  },
  {
    id: 'dim.rfod',
    label: T('Yükseltilmiş yüz dış çapı', 'Raised face outside diameter'),
    inputs: tolInputs('RF çapı', 'RF diameter'),
    cite: at('7.1(a)', 19),
    verified: true,
    applies: isRF,
    evaluate: within(2, 2),
  },
  {
    id: 'dim.rfh',
    label: T('Yükseltilmiş yüz yüksekliği', 'Raised face height'),
    help: T(
      tr`${LOW_FACE.height} mm yüz ±${LOW_FACE.either} mm. ${HIGH_FACE.height} mm yüz için basılı tolerans ±${HIGH_FACE.either} mm (${LOW_FACE.height} mm yüzden geniş; errata kontrol edilmeli).`,
      en`${LOW_FACE.height} mm face ±${LOW_FACE.either} mm. For the ${HIGH_FACE.height} mm face the printed tolerance is ±${HIGH_FACE.either} mm (wider than the ${LOW_FACE.height} mm face; check errata).`,
    ),
    inputs: [mm('measured', 'Ölçülen yükseklik', 'Measured height')],
    cite: at('7.1(b)(c)', 19),
    verified: false,
    applies: isRF,
    evaluate: ({ measured }, { cls }) => {
      // The nominal height follows from the class, so just the measured height is asked for. Class
      // 600 accepts 5 to 9 mm, Class 300 accepts 1.5 to 2.5 mm.
      const { height, either } = hasHighFace(cls) ? HIGH_FACE : LOW_FACE;
      const classes = hasHighFace(cls) ? 'Class 400–900' : 'Class 75–300';
      return {
        ...tolNom(measured, height, either, either),
        detail: T(`${height} mm yüz (${classes})`, `${height} mm face (${classes})`),
      };
    },
  },
  {
    id: 'dim.bc',
    label: T('Cıvata delik çemberi çapı', 'Bolt circle diameter'),
    inputs: tolInputs('delik çemberi', 'bolt circle'),
    cite: at('7.5.1', 20),
    verified: true,
    evaluate: within(1.5, 1.5),
  },
  {
    id: 'dim.holes',
    label: T('Komşu cıvata delikleri merkez mesafesi', 'Centre-to-centre of adjacent bolt holes'),
    inputs: tolInputs('mesafe', 'distance'),
    cite: at('7.5.2', 20),
    verified: true,
    evaluate: within(0.8, 0.8),
  },
  {
    id: 'dim.conc',
    label: T('Delik çemberi – yüzey eş merkezliliği', 'Bolt circle to facing concentricity'),
    inputs: [mm('measured', 'Ölçülen kaçıklık', 'Measured eccentricity')],
    cite: at('7.5.3', 20),
    verified: true,
    // An eccentricity has no nominal, hence a plain maximum, the same for all sizes; exactly 1.5
    // mm still passes.
    evaluate: ({ measured }) => atMost(measured, 1.5),
  },
  {
    id: 'dim.wnod',
    label: T('WN kaynak ucu dış çapı (A)', 'WN weld-end outside diameter (A)'),
    inputs: tolInputs('dış çap', 'OD'),
    cite: at('7.3.1', 19),
    verified: true,
    applies: isWN,
    evaluate: within(5, 2),
  },
  {
    id: 'dim.wnid',
    label: T('WN iç çap (B)', 'WN inside diameter (B)'),
    help: T('Şekil 1. Şekil 2 için +0 / −2,0 mm.', 'Fig. 1. For Fig. 2: +0 / −2.0 mm.'),
    inputs: tolInputs('iç çap', 'ID'),
    cite: at('7.3.2', 19),
    verified: true,
    applies: isWN,
    evaluate: within(3, 2),
  },
  hubCheck(at('7.3.4', 19)),
  { ...GROOVE, applies: (context) => context.facing === 'RTJ' && context.series !== 'B' },
];

/**
 * The size list ends where the last band of the table ends, so a selected size finds its limits;
 * extend both together. A new class also has to be sorted in hasHighFace, or it is judged as a low
 * face. Keying tables by B1647.figure keeps the printed table under the id that the face checks
 * are given.
 */
export const ASME_B16_47: StandardDef = {
  id: 'b16.47',
  code: 'ASME B16.47',
  title: T(
    'Büyük çaplı çelik flanşlar (NPS 26–60, Seri A / B)',
    'Large diameter steel flanges (NPS 26–60, Series A / B)',
  ),
  edition: '2017',
  regime: 'ASME',
  families: ['flange'],
  status: 'ready',
  pdf: 'asme_b16.47.pdf',
  scope: T(
    'Seri A ve B için yüzey ve tolerans kuralları aynıdır; RTJ yalnız Seri A.',
    'Facing and tolerance rules are the same for Series A and B; RTJ only Series A.',
  ),
  context: [
    sel('nps', 'NPS', 'NPS', opt('NPS', B1647_NPS), '36'),
    sel(
      'series',
      'Seri',
      'Series',
      [
        { id: 'A', label: 'Series A (MSS SP-44)' },
        { id: 'B', label: 'Series B (API 605)' },
      ],
      'A',
    ),
    sel('cls', 'Sınıf', 'Class', opt('Class', ['75', '150', '300', '400', '600', '900']), '150'),
    sel('facing', 'Yüzey tipi', 'Facing', only(FACINGS, 'RF', 'FF', 'RTJ'), 'RF'),
    sel('type', 'Flanş tipi', 'Flange type', only(TYPES, 'WN', 'BL'), 'WN'),
  ],
  checks: [...faceChecks(B1647), ...dimensions, ...generalChecks({ markingRef: 'Section 4' })],
  tables: { [B1647.figure]: TABLE_30_PRINTED },
};
