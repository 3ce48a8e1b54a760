// The tables of EN 1092-1:2001.
import { type Band, bandsOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { type PlusMinus, plusMinusText } from '../../check/nominal.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

type Span = readonly [low: number, high: number];

/** Table 2: roughness of the jointing face in µm. */
export const FINISH: Record<'rough' | 'smooth', { facings: readonly string[]; ra: Span; rz: Span }> = {
  rough: { facings: ['A', 'B1', 'E', 'F'], ra: [3.2, 12.5], rz: [12.5, 50] },
  smooth: { facings: ['B2', 'C', 'D', 'G', 'H'], ra: [0.8, 3.2], rz: [3.2, 12.5] },
};

const spanText = ([low, high]: Span) => inBoth((lang) => `${fx(low, 2, lang)} – ${fx(high, 2, lang)}`);

export const TABLE_2: PrintedTable = {
  heads: [T('Yüzey tipi', 'Facing type'), 'Ra (µm)', 'Rz (µm)'],
  rows: Object.values(FINISH).map(({ facings, ra, rz }) => [facings.join(', '), spanText(ra), spanText(rz)]),
};

/** A dimension of Table 14: its tolerance, or the most that it may be, in each band of a size. */
interface Tolerated<Limit extends PlusMinus | number = PlusMinus> {
  what: Bilingual;
  /** What the bands are measured by. */
  by: string;
  bands: readonly Band<Limit>[];
}

const tolerated = (what: Bilingual, by: string, ...rows: (readonly [upTo: number, PlusMinus])[]): Tolerated => ({
  what,
  by,
  bands: bandsOf(...rows),
});

// biome-ignore format: one line is one printed row
export const OUTSIDE = tolerated(T('Dış çap D', 'Outside diameter D'), 'DN',
  [150,      [2, 2]],
  [500,      [3, 3]],
  [1200,     [5, 5]],
  [1800,     [7, 7]],
  [Infinity, [10, 10]],
);
// biome-ignore format: one line is one printed row
export const OUTSIDE_INTEGRAL = tolerated(T('Dış çap D (tip 21)', 'Outside diameter D (type 21)'), 'D',
  [250,      [4, 4]],
  [500,      [5, 5]],
  [800,      [6, 6]],
  [1200,     [7, 7]],
  [1600,     [8, 8]],
  [2000,     [10, 10]],
  [Infinity, [12, 12]],
);
// biome-ignore format: one line is one printed row
export const THICKNESS_BOTH = tolerated(T('Kalınlık C (iki yüz işlenmiş)', 'Thickness C (both faces machined)'), 'C',
  [18,       [1, 1]],
  [50,       [1.5, 1.5]],
  [Infinity, [2, 2]],
);
// biome-ignore format: one line is one printed row
export const THICKNESS_FRONT = tolerated(T('Kalınlık C (yalnız ön yüz / işlenmemiş)', 'Thickness C (front face only / unmachined)'), 'C',
  [18,       [2, 1.3]],
  [50,       [4, 1.5]],
  [Infinity, [7, 2]],
);
// biome-ignore format: one line is one printed row
export const BORE = tolerated(T('Delik çapı B (tip 01, 02, 04, 12, 32)', 'Bore B (types 01, 02, 04, 12, 32)'), 'DN',
  [100,      [0.5, 0]],
  [400,      [1, 0]],
  [600,      [1.5, 0]],
  [Infinity, [3, 0]],
);
// biome-ignore format: one line is one printed row
export const NECK = tolerated(T('Boyun dış çapı A (tip 11, 21, 34)', 'Neck outside diameter A (types 11, 21, 34)'), 'DN',
  [125,      [3, 0]],
  [1200,     [4.5, 0]],
  [Infinity, [6, 0]],
);
// biome-ignore format: one line is one printed row
export const HUB = tolerated(T('Boyun boyu H (tip 11, 12, 13)', 'Length through hub H (types 11, 12, 13)'), 'DN',
  [80,       [1.5, 1.5]],
  [250,      [2, 2]],
  [Infinity, [3, 3]],
);

// biome-ignore format: one line is one printed row
export const FACING_DIAMETER = tolerated(T('Conta yüzeyi çapı d1', 'Facing diameter d1'), 'DN',
  [250,      [2, 1]],
  [Infinity, [3, 1]],
);
/** The nominal f1, in mm. */
export const FACE_HEIGHT = 2;

/** Heights of raised faces, tongues and grooves; f3 has its own one for the O-ring groove. */
export const HEIGHTS: Record<'f1' | 'f2' | 'f3' | 'f3H' | 'f4', PlusMinus> = {
  f1: [0, 1],
  f2: [0.5, 0],
  f3: [0.5, 0],
  f3H: [0.2, 0],
  f4: [0.5, 0],
};

/** Bolt circle and distance of adjacent holes, by the bolt size. */
export const HOLES: Record<'small' | 'big', PlusMinus> = { small: [1, 1], big: [1.5, 1.5] };

export const ECCENTRICITY: Tolerated<number> = {
  what: T('Eksen kaçıklığı', 'Eccentricity'),
  by: 'DN',
  bands: bandsOf([100, 1], [Infinity, 2]),
};
/** In degrees. */
export const PARALLELISM = { machined: 1, unmachined: 2 };

type Row = PrintedTable['rows'][number];

const rowsOf = ({ what, by, bands }: Tolerated<PlusMinus | number>): Row[] =>
  rowsBySize(by, bands, ({ value }) => [
    typeof value === 'number' ? inBoth((lang) => `≤ ${fx(value, 2, lang)}`) : plusMinusText(value),
  ]).map((cells, index) => [index === 0 ? what : null, ...cells]);

const rowOf = (what: Bilingual, range: string | null, limit: PlusMinus): Row => [what, range, plusMinusText(limit)];

const HEADS = [T('Ölçü', 'Dimension'), T('Aralık', 'Range'), T('Tolerans (mm)', 'Tolerance (mm)')];

export const TABLE_14: PrintedTable = {
  heads: HEADS,
  rows: [OUTSIDE, OUTSIDE_INTEGRAL, THICKNESS_BOTH, THICKNESS_FRONT, BORE, NECK, HUB].flatMap(rowsOf),
};

const BOLT_HOLES = T('Cıvata delik çemberi K, komşu delikler', 'Bolt circle K, adjacent bolt holes');
const PARALLEL = T('Paralellik', 'Parallelism');

export const TABLE_14_CONTINUED: PrintedTable = {
  heads: HEADS,
  rows: [
    ...rowsOf(FACING_DIAMETER),
    rowOf(T('Yükseltilmiş yüz yüksekliği f1', 'Raised face height f1'), `${FACE_HEIGHT} mm`, HEIGHTS.f1),
    rowOf(T('Yükseklik f2', 'Height f2'), 'C, E, G', HEIGHTS.f2),
    rowOf(T('Yükseklik f3', 'Height f3'), 'D, F', HEIGHTS.f3),
    rowOf(T('Yükseklik f3', 'Height f3'), 'H', HEIGHTS.f3H),
    rowOf(T('Yükseklik f4', 'Height f4'), 'H', HEIGHTS.f4),
    rowOf(BOLT_HOLES, 'M10–M24', HOLES.small),
    rowOf(BOLT_HOLES, 'M27–M45', HOLES.big),
    ...rowsOf(ECCENTRICITY),
    [PARALLEL, T('İşlenmiş', 'Machined'), `≤ ${PARALLELISM.machined}°`],
    [PARALLEL, T('İşlenmemiş', 'Unmachined'), `≤ ${PARALLELISM.unmachined}°`],
  ],
};
