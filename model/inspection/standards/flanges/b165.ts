/*
 * Defines the B16.5 flange standard: its size table, the dimension checks and the context they are
 * judged in. Face imperfection limits are looked up row by row by the NPS text, while the
 * dimension tolerances are banded by NPS as a number. The class decides which raised face height
 * applies, and that in turn picks the tolerance of the face diameter. The exported definition puts
 * face, dimension and general checks into one list and offers exactly the sizes that have a table
 * row.
 */
import { bandsOf } from '#model/bands.ts';
import { inBoth } from '#model/language.ts';
import { cellIn, type SizeTable } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { deg, mm, opt, sel, T } from '../../check/inputs.ts';
import { atMost } from '../../check/limits.ts';
import { type PlusMinus, within, withinBy } from '../../check/nominal.ts';
import { mmText, npsValue } from '../../check/numbers.ts';
import type { CheckDef, CheckOutcome, StandardDef, Values } from '../../check/standardDef.ts';
import { type FaceTable, faceChecks } from './faceChecks.ts';
import { hubCheck, isRF, isWN, rtjGroove } from './flangeDimensions.ts';
import { FACINGS, TYPES, tolInputs } from './flangeInputs.ts';

/** Table 3, in mm. */
// biome-ignore format: one line is one printed row
export const B165_TABLE3_2020: SizeTable<string, 'A' | 'B' | 'depth B'> = {
  heads: ['NPS', 'A (mm)', 'B (mm)', T('Derinlik B (mm)', 'Depth B (mm)')],
  columns: ['A', 'B', 'depth B'],
  rows: [
    ['1/2', 3, 1.5, 1.5],
    ['3/4', 3, 1.5, 1.5],
    ['1', 3, 1.5, 1.5],
    ['1 1/4', 3, 1.5, 1.5],
    ['1 1/2', 3, 1.5, 1.5],
    ['2', 3, 1.5, 1.5],
    ['2 1/2', 3, 1.5, 1.5],
    ['3', 4.6, 1.5, 1.5],
    ['3 1/2', 6.4, 3, 3],
    ['4', 6.4, 3, 3],
    ['5', 6.4, 3, 3],
    ['6', 6.4, 3, 3],
    ['8', 7.9, 4.6, 4.6],
    ['10', 7.9, 4.6, 4.6],
    ['12', 7.9, 4.6, 4.6],
    ['14', 7.9, 4.6, 4.6],
    ['16', 9.6, 4.6, 4.6],
    ['18', 12.7, 6.4, 6.4],
    ['20', 12.7, 6.4, 6.4],
    ['22', 12.7, 6.4, 6.4],
    ['24', 12.7, 6.4, 6.4],
  ],
};

/**
 * Taken from the rows so that the size selection and the table can't drift apart; adding a row
 * also adds the choice.
 */
export const B165_NPS = B165_TABLE3_2020.rows.map(([nps]) => nps);

const at = citesBehind(17);

export const B165: FaceTable = {
  std: 'B16.5',
  name: T('Tablo 3', 'Table 3'),
  // The default keeps the lookup key a string when the context holds no size.
  row: ({ nps = '' }) => {
    // The cells come back in the order of columns, which must stay A, B, depth B. A swap there
    // would still pass the number test below but exchange the limits. NPS 3 gives 4.6, 1.5 and
    // 1.5.
    const [a, b, depth] = B165_TABLE3_2020.columns.map((column) => cellIn(B165_TABLE3_2020, nps, column));
    // A row counts only when all three cells are numbers; otherwise there are no limits at all,
    // not a partial set.
    return typeof a === 'number' && typeof b === 'number' && typeof depth === 'number' ? { a, b, depth } : undefined;
  },
  figure: 'b165-2020-table-3',
  tableCite: at('Table 3', 118),
  imperfCite: at('6.4.6', 28),
  finishCite: at('6.4.5', 27),
};

/**
 * Reads the context, so it fits both withinBy, which passes the context first, and atMostBy.
 */
const npsOf = ({ nps }: Values) => npsValue(nps);

/** At most so much, by size. */
const atMostBy =
  (key: string, upTo: number, small: number, large: number, unit?: string) =>
  (values: Values, context: Values): CheckOutcome => {
    const nps = npsOf(context);
    // NaN <= upTo is false, so without this line an unreadable size would quietly be judged by the
    // limit for large sizes.
    if (Number.isNaN(nps)) return { verdict: 'incomplete' };
    // Small and large refer to the pipe size, not to the limit, and upTo itself counts as small.
    // Concentricity allows 0.8 mm at NPS 2 1/2 and 1.5 mm at NPS 3, whereas perpendicularity gets
    // tighter with size: 1° at NPS 5, 0.5° at NPS 6.
    return atMost(values[key], nps <= upTo ? small : large, { unit });
  };

/** The raised face is 1.5 mm high up to Class 300, and 6.4 mm above. */
const isLowFace = ({ cls }: Values) => cls === '150' || cls === '300';

/**
 * Limits that depend on size use bands whose upper end is included and whose pairs read plus, then
 * minus. For the WN inside diameter NPS 10 has ±1, NPS 12 has ±1.5 and NPS 20 has +3 / −1.5. A
 * band ending at Infinity takes all larger sizes.
 */
const dimensions: CheckDef[] = [
  {
    id: 'dim.thk',
    label: T('Flanş kalınlığı (tf)', 'Flange thickness (tf)'),
    help: T(
      'Yükseltilmiş yüz yüksekliği hariç. Artı tolerans cıvata oturma yüzeyleri için de geçerlidir.',
      'Excluding the raised face. Plus tolerance also applies to bolting bearing surfaces.',
    ),
    inputs: tolInputs('kalınlık', 'thickness'),
    cite: at('7.4', 30),
    verified: true,
    evaluate: withinBy(npsOf, bandsOf<PlusMinus>([18, [3, 0]], [Infinity, [5, 0]])),
  },
  {
    id: 'dim.rfod',
    label: T('Yükseltilmiş yüz dış çapı', 'Raised face outside diameter'),
    inputs: tolInputs('RF çapı', 'RF diameter'),
    cite: at('7.3(b)(c)', 30),
    verified: true,
    applies: isRF,
    // The tolerance depends on the face height and so on the class, not on NPS: Class 300 has ±1
    // mm, Class 600 has ±0.5 mm. A missing class is treated as the higher face, which is the
    // tighter case. The detail is set after the spread so that it stands whatever the comparison
    // returns.
    evaluate: (values, context) =>
      isLowFace(context)
        ? {
            ...within(1, 1)(values),
            detail: T('1,5 mm yükseltilmiş yüz (Class 150/300)', '1.5 mm raised face (Class 150/300)'),
          }
        : {
            ...within(0.5, 0.5)(values),
            detail: T('6,4 mm yükseltilmiş yüz (Class ≥ 400)', '6.4 mm raised face (Class ≥ 400)'),
          },
  },
  {
    id: 'dim.rfh',
    label: T('Yükseltilmiş yüz yüksekliği', 'Raised face height'),
    help: T(
      'B16.5-2020 yükseklik için tolerans vermez; nominal değer bilgi içindir, sonucu elle işaretleyin. (2013 baskısında 2 / 7 mm idi.)',
      'B16.5-2020 gives no tolerance for the height; the nominal is for information, mark the result manually. (The 2013 edition had 2 / 7 mm.)',
    ),
    inputs: [mm('measured', 'Ölçülen yükseklik', 'Measured height')],
    cite: at('6.4.1', 27),
    verified: true,
    applies: isRF,
    // The measured height is left out of the judgement: with no tolerance to compare against, the
    // verdict is manual and the nominal is shown in place of a limit.
    evaluate: (_, context) => {
      // Formatted once per language, as the decimal sign differs: 1,5 in Turkish and 1.5 in
      // English.
      const height = inBoth((lang) => mmText(isLowFace(context) ? 1.5 : 6.4, lang));
      return {
        verdict: 'manual',
        limit: T(`nominal ${height.tr}, tolerans yok`, `nominal ${height.en}, no tolerance`),
      };
    },
  },
  {
    id: 'dim.bc',
    label: T('Cıvata delik çemberi çapı', 'Bolt circle diameter'),
    inputs: tolInputs('delik çemberi', 'bolt circle'),
    cite: at('7.8.1', 31),
    verified: true,
    evaluate: within(1.5, 1.5),
  },
  {
    id: 'dim.holes',
    label: T('Komşu cıvata delikleri merkez mesafesi', 'Centre-to-centre of adjacent bolt holes'),
    inputs: tolInputs('mesafe', 'distance'),
    cite: at('7.8.2', 31),
    verified: true,
    evaluate: within(0.8, 0.8),
  },
  {
    id: 'dim.conc',
    label: T('Delik çemberi – yüzey eş merkezliliği', 'Bolt circle to facing concentricity'),
    inputs: [mm('measured', 'Ölçülen kaçıklık', 'Measured eccentricity')],
    cite: at('7.8.3', 31),
    verified: true,
    evaluate: atMostBy('measured', 2.5, 0.8, 1.5),
  },
  {
    id: 'dim.perp',
    label: T('Yüzeyin deliğe diklik sapması', 'Facing perpendicularity to bore'),
    inputs: [deg('deg', 'Sapma', 'Deviation')],
    cite: at('7.3(e)', 30),
    verified: true,
    evaluate: atMostBy('deg', 5, 1, 0.5, '°'),
  },
  {
    id: 'dim.wnod',
    label: T('WN kaynak ucu dış çapı (A)', 'WN weld-end outside diameter (A)'),
    inputs: tolInputs('dış çap', 'OD'),
    cite: at('7.5.1', 30),
    verified: true,
    applies: isWN,
    evaluate: withinBy(npsOf, bandsOf<PlusMinus>([5, [2, 1]], [Infinity, [4, 1]])),
  },
  {
    id: 'dim.wnid',
    label: T('WN iç çap (B)', 'WN inside diameter (B)'),
    help: T(
      'Şekil 7, 8, 4 için. Şekil 9 (özel iç çap) toleransı farklıdır (+0 / −1,0 veya −1,5).',
      'For Figs. 7, 8, 4. Fig. 9 tolerance differs (+0 / −1.0 or −1.5).',
    ),
    inputs: tolInputs('iç çap', 'ID'),
    cite: at('7.5.2(a)', 30),
    verified: true,
    applies: isWN,
    evaluate: withinBy(npsOf, bandsOf<PlusMinus>([10, [1, 1]], [18, [1.5, 1.5]], [Infinity, [3, 1.5]])),
  },
  hubCheck(at('7.5.4', 30), { verdict: 'incomplete', limit: T('≥ %87,5 × nominal et', '≥ 87.5 % × nominal wall') }),
  {
    id: 'dim.bore',
    label: T('Geçme / serbest flanş iç çapı', 'Slip-on / lapped bore'),
    inputs: tolInputs('iç çap', 'bore'),
    cite: at('7.7.1', 31),
    verified: true,
    // Other flange types, and a context without a type, skip this check.
    applies: ({ type }) => type === 'SO' || type === 'LJ',
    evaluate: withinBy(npsOf, bandsOf<PlusMinus>([10, [1, 0]], [Infinity, [1.5, 0]])),
  },
  {
    id: 'dim.socket',
    label: T('Soket kaynak yuvası çapı', 'Socket-weld counterbore'),
    inputs: tolInputs('yuva çapı', 'counterbore'),
    cite: at('7.7.3', 31),
    verified: true,
    // The bands stop at NPS 3, so a larger socket-weld flange such as NPS 4 gets the fallback
    // verdict na instead of a tolerance. The other banded checks here end at Infinity and need no
    // such fallback.
    applies: ({ type }) => type === 'SW',
    evaluate: withinBy(npsOf, bandsOf<PlusMinus>([3, [0.25, 0.25]]), { verdict: 'na' }),
  },
  rtjGroove(at('Table 5', 131), 0.41),
];

/**
 * The class ids have to match the text compared in isLowFace; any class added to the list is
 * judged with the 6.4 mm face unless it is named there. The figure id of B165 is also the key of
 * its printed table, which keeps the two linked.
 */
export const ASME_B16_5: StandardDef = {
  id: 'b16.5',
  code: 'ASME B16.5',
  title: T('Boru flanşları ve flanşlı fittingler (NPS ½–24)', 'Pipe flanges and flanged fittings (NPS ½–24)'),
  edition: '2020',
  regime: 'ASME',
  families: ['flange'],
  status: 'ready',
  pdf: 'ASME B16.5-2020.pdf',
  scope: T(
    'Yüzey kusuru, pürüzlülük, kalınlık ve ölçü toleransları',
    'Facing imperfections, finish, thickness and dimensional tolerances',
  ),
  context: [
    sel('nps', 'NPS', 'NPS', opt('NPS', B165_NPS), '6'),
    sel('cls', 'Sınıf', 'Class', opt('Class', ['150', '300', '400', '600', '900', '1500', '2500']), '150'),
    sel('facing', 'Yüzey tipi', 'Facing', FACINGS, 'RF'),
    sel('type', 'Flanş tipi', 'Flange type', TYPES, 'WN'),
  ],
  checks: [
    ...faceChecks(B165),
    ...dimensions,
    ...generalChecks({ markingRef: 'Section 4', markingPage: 21, markingVerified: true }),
  ],
  tables: { [B165.figure]: B165_TABLE3_2020 },
};
