// The tables of line pipe as they are drawn.
import { type Bilingual, inBoth } from '#model/language.ts';
import { type Allowance, allowanceText } from '../../check/allowance.ts';
import { T } from '../../check/inputs.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { Label, PrintedTable } from '../../check/standardDef.ts';
import { LINE_PIPE_TABLES, type LinePipeTables, sides, type Tolerance } from './linePipeTables.ts';

/**
 * Writes an allowance per side, with `symbol` standing for the size that a share refers to.
 */
const toleranceText = (tolerance: Tolerance, symbol: string): Bilingual =>
  inBoth((lang) => {
    const { plus, minus } = sides(tolerance);
    const [above, below] = [plus, minus].map((allowance) => allowanceText(allowance, symbol, lang));
    // The texts are compared, not the numbers, so two sides that read alike are drawn as one ±.
    return above === below ? `±${above}` : `+${above} / −${below}`;
  });

/**
 * A limit that the table doesn't have becomes null, which keeps the cell and so the columns in
 * line.
 */
const limitText = (limit: Allowance | undefined, symbol: string): Label | null =>
  limit === undefined ? null : inBoth((lang) => allowanceText(limit, symbol, lang));

/**
 * The cells are built by position: seamless before welded, body before end, and then the four
 * ovality limits. The heads must stay in that order, as nothing ties a cell to its head by name.
 */
const diameterTable = ({ diameters }: LinePipeTables): PrintedTable => ({
  heads: [
    'D (mm)',
    T('Dikişsiz, gövde', 'Seamless, body'),
    T('Kaynaklı, gövde', 'Welded, body'),
    T('Dikişsiz, uç', 'Seamless, end'),
    T('Kaynaklı, uç', 'Welded, end'),
    T('Ovallik, gövde', 'Out-of-roundness, body'),
    T('Ovallik, uç', 'Out-of-roundness, end'),
    T('D/t > 75: ovallik, gövde', 'D/t > 75: out-of-roundness, body'),
    T('D/t > 75: ovallik, uç', 'D/t > 75: out-of-roundness, end'),
  ],
  rows: rowsBySize('D', diameters, ({ body, end, oval, thin }) => [
    ...[...body, ...end].map((tolerance) => toleranceText(tolerance, 'D')),
    ...[oval?.[0], oval?.[1], thin?.[0], thin?.[1]].map((limit) => limitText(limit, 'D')),
  ]),
});

/**
 * Seamless and welded pipe have size bands of their own, so their rows are listed one after the
 * other, and the second column tells them apart.
 */
const wallTable = ({ walls: [seamless, welded] }: LinePipeTables): PrintedTable => ({
  heads: ['t (mm)', T('Boru', 'Pipe'), T('Tolerans (mm)', 'Tolerance (mm)')],
  rows: [
    ...rowsBySize('t', seamless, (row) => [T('Dikişsiz', 'Seamless'), toleranceText(row, 't')]),
    ...rowsBySize('t', welded, (row) => [T('Kaynaklı', 'Welded'), toleranceText(row, 't')]),
  ],
});

/**
 * The largest offset may depend on t, so it goes through limitText; bead heights below are plain
 * values in mm.
 */
const offsetTable = ({ offsets }: LinePipeTables): PrintedTable => ({
  heads: ['t (mm)', T('En büyük kaçıklık (mm)', 'Largest offset (mm)')],
  rows: rowsBySize('t', offsets, ({ max }) => [limitText(max, 't')]),
});

const beadTable = ({ beads }: LinePipeTables): PrintedTable => ({
  heads: ['t (mm)', T('İç kep (mm)', 'Inside bead (mm)'), T('Dış kep (mm)', 'Outside bead (mm)')],
  rows: rowsBySize('t', beads, ({ inside, outside }) => [inside, outside]),
});

const { api, iso } = LINE_PIPE_TABLES;

/**
 * The keys are what a check lists in `figures`, for example `api5l-table-14` for the seam offset,
 * so both places have to change together.
 */
export const API_5L_TABLES = {
  'api5l-table-10': diameterTable(api),
  'api5l-table-11': wallTable(api),
  'api5l-table-14': offsetTable(api),
  'api5l-table-16': beadTable(api),
};

/**
 * The same four builders draw these from the ISO data.
 */
export const ISO_3183_TABLES = {
  'iso3183-table-a3': diameterTable(iso),
  'iso3183-table-a4': wallTable(iso),
  'iso3183-table-a5': offsetTable(iso),
  'iso3183-table-a6': beadTable(iso),
};
