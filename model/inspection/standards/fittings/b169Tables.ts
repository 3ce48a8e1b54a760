// The tolerances of ASME B16.9-2018, in mm.
import { inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import { type PlusMinus, plusMinusText } from '../../check/nominal.ts';
import { percent } from '../../check/numbers.ts';
import type { PrintedTable } from '../../check/standardDef.ts';
import { type NpsBand, npsBand } from './npsBand.ts';

interface Tolerances extends NpsBand {
  /** Outside diameter at the bevel. */
  od: PlusMinus;
  /** Inside diameter at the end. */
  id: number;
  /** Centre to end: A, B, C and M; of 3D elbows. */
  cte: number;
  cte3d: number;
  /** Overall length F and H; E of caps. */
  fh: number;
  e: number;
  /** 180° returns. */
  ret?: readonly [o: number, k: number, u: number];
  /** Lap-joint stub ends: lap diameter, fillet radius, lap thickness. */
  stub?: readonly [g: number, r: number, lap: number];
}

/** Table 11-1. */
// biome-ignore format: one line is one printed row
export const B169_T11_1: readonly Tolerances[] = [
  { ...npsBand('1/2', '2 1/2'), od: [1.6, 0.8], id: 0.8, cte: 2, cte3d: 3, fh: 2, e:  3, ret: [ 6, 6, 1], stub: [1, 1, 1.6] },
  { ...npsBand('3', '3 1/2'),   od: [1.6, 1.6], id: 1.6, cte: 2, cte3d: 3, fh: 2, e:  3, ret: [ 6, 6, 1], stub: [1, 1, 1.6] },
  { ...npsBand('4'),            od: [1.6, 1.6], id: 1.6, cte: 2, cte3d: 3, fh: 2, e:  3, ret: [ 6, 6, 1], stub: [1, 2, 1.6] },
  { ...npsBand('5', '8'),       od: [2.4, 1.6], id: 1.6, cte: 2, cte3d: 3, fh: 2, e:  6, ret: [ 6, 6, 1], stub: [1, 2, 1.6] },
  { ...npsBand('10', '18'),     od:   [4, 3.2], id: 3.2, cte: 2, cte3d: 3, fh: 2, e:  6, ret: [10, 6, 2], stub: [2, 2, 3.2] },
  { ...npsBand('20', '24'),     od: [6.4, 4.8], id: 4.8, cte: 2, cte3d: 3, fh: 2, e:  6, ret: [10, 6, 2], stub: [2, 2, 3.2] },
  { ...npsBand('26', '30'),     od: [6.4, 4.8], id: 4.8, cte: 3, cte3d: 6, fh: 5, e: 10 },
  { ...npsBand('32', '48'),     od: [6.4, 4.8], id: 4.8, cte: 5, cte3d: 6, fh: 5, e: 10 },
];

/** Table 11-1, continued: how far an end may be off its angle (Q) and off its plane (P). */
// biome-ignore format: one line is one printed row
export const B169_ANG: readonly (NpsBand & { q: number; p: number })[] = [
  { ...npsBand('1/2', '4'), q: 1, p:  2 },
  { ...npsBand('5', '8'),   q: 2, p:  4 },
  { ...npsBand('10', '12'), q: 3, p:  5 },
  { ...npsBand('14', '16'), q: 3, p:  6 },
  { ...npsBand('18', '24'), q: 4, p: 10 },
  { ...npsBand('26', '30'), q: 5, p: 10 },
  { ...npsBand('32', '42'), q: 5, p: 13 },
  { ...npsBand('44', '48'), q: 5, p: 19 },
];

/** Table 11-1, Note 2: of the nominal wall, so much must be there. */
export const LEAST_WALL = 0.875;

/** Table 8-1: the angles in degrees. A thin wall is cut square, a thick one has two bevels. */
export const B169_BEVEL = {
  squareBelow: { cs: 5, aus: 3 },
  angle: [35, 40],
  compoundAbove: 22,
  upper: [7.5, 12.5],
  root: [0.5, 2.5],
} as const;

const { squareBelow, angle, compoundAbove, upper, root } = B169_BEVEL;

const rangeText = ([low, high]: readonly [number, number]) =>
  inBoth((lang) => `${fx(low, 1, lang)} – ${fx(high, 1, lang)}`);

export const B169_TABLES: Readonly<Record<string, PrintedTable>> = {
  'b169-table-8-1': {
    heads: [
      't (mm)',
      T('Ağız', 'Bevel'),
      T('Açı (°)', 'Angle (°)'),
      T('Üst açı (°)', 'Upper angle (°)'),
      T('Kök yüzü (mm)', 'Root face (mm)'),
    ],
    rows: [
      [
        T(
          `t < ${squareBelow.cs}; östenitik / demir dışı t < ${squareBelow.aus}`,
          `t < ${squareBelow.cs}; austenitic / nonferrous t < ${squareBelow.aus}`,
        ),
        T('Düz kesim veya hafif pah', 'Square cut or slightly chamfered'),
      ],
      [`t ≤ ${compoundAbove}`, T('Düz ağız', 'Plain bevel'), rangeText(angle), null, rangeText(root)],
      [
        `t > ${compoundAbove}`,
        T('Bileşik ağız', 'Compound bevel'),
        rangeText(angle),
        rangeText(upper),
        rangeText(root),
      ],
    ],
  },
  'b169-table-11-1': {
    heads: [
      'NPS',
      T('Ağızda dış çap', 'OD at bevel'),
      T('Uçta iç çap ±', 'ID at end ±'),
      T('A, B, C, M ±', 'A, B, C, M ±'),
      T('3D dirsek ±', '3D elbows ±'),
      'F, H ±',
      'E ±',
      'O ±',
      'K ±',
      'U ≤',
      'G −',
      'R −',
      T('Bindirme kalınlığı +', 'Lap thickness +'),
    ],
    rows: B169_T11_1.map(({ nps, od, id, cte, cte3d, fh, e, ret = [], stub = [] }) => [
      nps,
      plusMinusText(od),
      id,
      cte,
      cte3d,
      fh,
      e,
      ...ret,
      ...stub,
    ]),
  },
  'b169-table-11-1b': {
    heads: ['NPS', 'Q ≤', 'P ≤', T('En az et (Not 2)', 'Minimum wall (Note 2)')],
    rows: B169_ANG.map(({ nps, q, p }) => [nps, q, p, inBoth((lang) => `${percent(100 * LEAST_WALL, lang)} × t`)]),
  },
};
