// How far pipe of ASTM A530 and A999 may be off in wall and diameter.
import { bandOf } from '#model/bands.ts';
import { T } from '../../check/inputs.ts';
import { SLACK } from '../../check/limits.ts';
import { rowsBySize } from '../../check/ranges.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

const ABOVE = Number.POSITIVE_INFINITY;
const SMALLEST = 1 / 8;

/** Thin-walled pipe: t/D is at most 5 %. */
const THIN = 0.05;

/**
 * How many % the wall may be above the ordered one. `average` is Table 1 of both standards; `minimum` is Table 2 of A999,
 * for pipe that was ordered to its minimum wall.
 */
// biome-ignore format: one line is one printed row
const WALLS = [
  { from: SMALLEST, upTo: 2.5,   made: 'any',      ratio: 'any',   average: 20,   minimum: 32.5 },
  { from: 3,        upTo: 18,    made: 'any',      ratio: 'thin',  average: 22.5, minimum: 35 },
  { from: 3,        upTo: 18,    made: 'any',      ratio: 'thick', average: 15,   minimum: 27.5 },
  { from: 20,       upTo: ABOVE, made: 'welded',   ratio: 'any',   average: 17.5, minimum: 30 },
  { from: 20,       upTo: ABOVE, made: 'seamless', ratio: 'thin',  average: 22.5, minimum: 35 },
  { from: 20,       upTo: ABOVE, made: 'seamless', ratio: 'thick', average: 15,   minimum: 27.5 },
] as const;

/** How many % it may be below the average wall. */
export const BELOW_AVERAGE = 12.5;

/** Nothing for sizes between the rows of the table. */
export function astmPipeWallPct(
  minWall: boolean,
  nps: number,
  ratio: number,
  welded: boolean,
): readonly [plus: number, minus: number] | undefined {
  const pipe: readonly string[] = ['any', welded ? 'welded' : 'seamless', ratio <= THIN + SLACK ? 'thin' : 'thick'];
  const row = bandOf(
    WALLS.filter((wall) => pipe.includes(wall.made) && pipe.includes(wall.ratio)),
    nps,
  );
  return row && (minWall ? [row.minimum, 0] : [row.average, BELOW_AVERAGE]);
}

/** How many mm the diameter may be above the ordered one, by NPS. Table 2 of A530, Table 3 of A999. */
const DIAMETERS = [
  { from: SMALLEST, upTo: 1.5, plus: 0.4 },
  { upTo: 4, plus: 0.8 },
  { upTo: 8, plus: 1.6 },
  { upTo: 18, plus: 2.4 },
  { upTo: 26, plus: 3.2 },
  { upTo: 34, plus: 4 },
  { upTo: ABOVE, plus: 4.8 },
];
const SMALLER = 0.8;
/** Where the table of A999 ends. */
const A999_LARGEST = 48;

export function astmPipeOdTol(spec: 'a530' | 'a999', nps: number): readonly [plus: number, minus: number] | undefined {
  if (nps < SMALLEST || (spec === 'a999' && nps > A999_LARGEST)) return undefined;
  const row = bandOf(DIAMETERS, nps);
  return row && [row.plus, SMALLER];
}

const MADE = { any: T('Tümü', 'All'), seamless: T('Dikişsiz', 'Seamless'), welded: T('Kaynaklı', 'Welded') };
const RATIO = { any: T('Tümü', 'All'), thin: '≤ 5', thick: '> 5' };

export const A530_TABLES: Readonly<Record<string, PrintedTable>> = {
  'a530-table-1': {
    heads: ['NPS', T('İmalat', 'Manufacture'), 't/D (%)', '+ %', '− %'],
    rows: rowsBySize('NPS', WALLS, ({ made, ratio, average }) => [MADE[made], RATIO[ratio], average, BELOW_AVERAGE]),
  },
  'a530-table-2': {
    heads: ['NPS', '+ mm', '− mm'],
    rows: rowsBySize('NPS', DIAMETERS, ({ plus }) => [plus, SMALLER]),
  },
};
