// How much of a shell EN 14015 has examined by films: table 30 for carbon and carbon-manganese steel, 31 for stainless.
import { FILM_EN } from '../../marks/films.ts';
import type { TankDefinition } from '../../record/tank.ts';
import { wholeUp } from '../places.ts';

export type EnOptions = NonNullable<TankDefinition['en14015']>;
export const EN_DEFAULT: EnOptions = { yield: 'lt355', material: 'carbon', process: 'manual' };

/** V1: vertical seams of the lowest course. Vr: of all others. T: their ends. H: horizontal seams. */
export type EnCategory = 'V1' | 'Vr' | 'T' | 'H';

interface Row {
  /** The greatest thickness in mm. */
  to: number;
  /** The thickness as printed; marks bear it in their keys. */
  cls: string;
  /** Per cent of their length; T: of their number. */
  pct: Readonly<Record<EnCategory, number>>;
  /** RTUT: either of them. */
  method: 'RT' | 'RTUT' | 'UT';
}

// biome-ignore format: one line is one printed row
const TABLE_31: readonly Row[] = [
  { to: 8,        cls: '≤ 8',   pct: { V1: 1, Vr: 1, T: 1,  H: 1 }, method: 'RT' },
  { to: 13,       cls: '8–13',  pct: { V1: 5, Vr: 1, T: 5,  H: 1 }, method: 'RT' },
  { to: Infinity, cls: '> 13',  pct: { V1: 5, Vr: 2, T: 10, H: 2 }, method: 'RT' },
];

/** The rows by the yield strength of the shell. */
// biome-ignore format: one line is one printed row
const TABLE_30: Readonly<Record<EnOptions['yield'], readonly Row[]>> = {
  lt355: [
    { to: 13,       cls: '≤ 13',  pct: { V1: 5,  Vr: 1,  T: 25,  H: 1 }, method: 'RT' },
    { to: 30,       cls: '13–30', pct: { V1: 10, Vr: 5,  T: 50,  H: 2 }, method: 'RTUT' },
    { to: Infinity, cls: '> 30',  pct: { V1: 20, Vr: 10, T: 100, H: 2 }, method: 'RTUT' },
  ],
  ge355: [
    { to: 13,       cls: '≤ 13',  pct: { V1: 10, Vr: 5,  T: 25,  H: 1 }, method: 'RT' },
    { to: 30,       cls: '13–30', pct: { V1: 20, Vr: 10, T: 50,  H: 2 }, method: 'RTUT' },
    { to: Infinity, cls: '> 30',  pct: { V1: 50, Vr: 20, T: 100, H: 5 }, method: 'UT' },
  ],
};

export interface EnRow extends Omit<Row, 'to'> {
  table: '30' | '31';
  page: number;
}

export function enTableRow(thickness: number, options: EnOptions): EnRow {
  const isStainless = options.material === 'stainless';
  const rows = isStainless ? TABLE_31 : TABLE_30[options.yield];
  const { to: _, ...row } = rows.find(({ to }) => thickness <= to) as Row;
  return { ...row, ...(isStainless ? { table: '31', page: 104 } : { table: '30', page: 103 }) };
}

export function enMethod(thickness: number, options: EnOptions): 'RT' | 'UT' {
  const { method } = enTableRow(thickness, options);
  const isThickAndSemiautomatic = options.process === 'semiauto' && thickness > 20;
  if (method === 'UT' || (options.material !== 'stainless' && isThickAndSemiautomatic)) return 'UT';
  return method === 'RTUT' && options.preferUt ? 'UT' : 'RT';
}

/** The films that cover so many per cent of a length. */
export const enFilms = (percent: number, length: number): number =>
  percent > 0 && length > 0 ? wholeUp(((percent / 100) * length) / FILM_EN) : 0;

/** One radial seam of the annular ring in so many. */
export const enAnnularEvery = (options: EnOptions, thickness: number): 2 | 4 =>
  options.yield === 'ge355' && thickness > 10 ? 2 : 4;
