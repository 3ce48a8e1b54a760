// The tables of MSS SP-97-2012. Lengths in mm, by the DN of the outlet.
import { bandOf, bandsOf } from '#model/bands.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { fx } from '#model/rounding.ts';
import { T } from '../../check/inputs.ts';
import type { PrintedTable } from '../../check/standardDef.ts';
import { fittingTable } from './fittingTable.ts';
import { type NpsBand, npsBand } from './npsBand.ts';

export type Outlet = 'bw' | 'sw' | 'thd';

/** The DN of each outlet size. */
// biome-ignore format: a list is read in rows
export const SP97_DN: ReadonlyMap<string, number> = new Map([
  ['1/8', 6], ['1/4', 8], ['3/8', 10], ['1/2', 15], ['3/4', 20], ['1', 25], ['1 1/4', 32], ['1 1/2', 40],
  ['2', 50], ['2 1/2', 65], ['3', 80], ['3 1/2', 90], ['4', 100], ['5', 125], ['6', 150], ['8', 200],
  ['10', 250], ['12', 300], ['14', 350], ['16', 400], ['18', 450], ['20', 500], ['24', 600],
]);

/** STD and XS exist in the same sizes. */
const USUAL = npsBand('1/8', '24');

/** Table 1: in which sizes each class exists. */
// biome-ignore format: one line is one printed row
export const SP97_T1: readonly (NpsBand & { ends: readonly Outlet[]; cls: string })[] = [
  { cls: 'STD',  ends: ['bw'],        ...USUAL },
  { cls: 'XS',   ends: ['bw'],        ...USUAL },
  { cls: 'S160', ends: ['bw'],        ...npsBand('1/2', '6') },
  { cls: '3000', ends: ['sw', 'thd'], ...npsBand('1/8', '4') },
  { cls: '6000', ends: ['sw', 'thd'], ...npsBand('1/2', '2') },
];

/** Table A2: A of 90° butt-weld outlets, reducing and size-on-size. */
// biome-ignore format: one line is one printed row
export const SP97_A2 = fittingTable<number, string>(
  'DN',
  ['STD reducing', 'STD full', 'XS reducing', 'XS full', 'S160 reducing', 'S160 full'],
  [
    [  6,  15.7,  null,  15.7,  null,  null,  null],
    [  8,  15.7,  null,  15.7,  null,  null,  null],
    [ 10,  19.1,  null,  19.1,  null,  null,  null],
    [ 15,  19.1,  19.1,  19.1,  19.1,  28.4,  28.4],
    [ 20,  22.4,  22.4,  22.4,  22.4,  31.8,  31.8],
    [ 25,  26.9,  26.9,  26.9,  26.9,  38.1,  38.1],
    [ 32,  31.8,  31.8,  31.8,  31.8,  44.4,  44.4],
    [ 40,  33.3,  33.3,  33.3,  33.3,  50.8,  50.8],
    [ 50,  38.1,  38.1,  38.1,  38.1,  55.4,  55.4],
    [ 65,  41.1,  41.1,  41.1,  41.1,    62,    62],
    [ 80,  44.4,  44.4,  44.4,  44.4,  73.2,  73.2],
    [ 90,  47.8,  50.8,  47.8,  50.8,  null,  null],
    [100,  50.8,  50.8,  50.8,  50.8,  84.1,  84.1],
    [125,  57.2,  57.2,  57.2,  57.2,  93.7,  93.7],
    [150,  60.4,  60.4,  77.7,  77.7, 104.6, 104.6],
    [200,  69.8,  69.8,  98.6,  98.6,  null,  null],
    [250,  77.7,  77.7,  93.7,  88.9,  null,  null],
    [300,  85.9,  85.9, 103.1, 100.1,  null,  null],
    [350,  88.9,  88.9, 100.1, 104.6,  null,  null],
    [400,  93.7,  93.7, 106.2, 112.8,  null,  null],
    [450,  96.8, 103.1, 111.2, 119.1,  null,  null],
    [500, 101.6, 117.3, 119.1,   127,  null,  null],
    [600, 115.8, 136.6, 139.7, 139.7,  null,  null],
  ],
);

/** Table A3: A of 90° threaded outlets. */
// biome-ignore format: one line is one printed row
export const SP97_A3 = fittingTable<number, string>(
  'DN',
  ['A 3000', 'A 6000'],
  [
    [  6,   19, null],
    [  8,   19, null],
    [ 10, 20.6, null],
    [ 15, 25.4, 31.8],
    [ 20, 26.9, 36.6],
    [ 25, 33.3, 39.6],
    [ 32, 33.3, 41.1],
    [ 40,   35, 42.3],
    [ 50, 38.1, 52.3],
    [ 65,   46, null],
    [ 80, 50.8, null],
    [100, 57.2, null],
  ],
);

/** Table A4: 90° socket outlets. */
// biome-ignore format: one line is one printed row
export const SP97_A4 = fittingTable<number, string>(
  'DN',
  ['B min', 'C max 3000', 'C max 6000'],
  [
    [  6,  9.5, 11, null],
    [  8,  9.5, 11, null],
    [ 10,  9.5, 13, null],
    [ 15,  9.5, 16,   24],
    [ 20, 12.5, 16,   26],
    [ 25, 12.5, 23,   29],
    [ 32, 12.5, 23,   31],
    [ 40, 12.5, 24,   32],
    [ 50,   16, 24,   37],
    [ 65,   16, 26, null],
    [ 80,   16, 31, null],
    [100,   19, 31, null],
  ],
);

/** Table A5: 45° butt-weld outlets, STD and XS. */
// biome-ignore format: one line is one printed row
export const SP97_A5 = fittingTable<number, string>(
  'DN',
  ['A min', 'A max'],
  [
    [ 8, 38.1, 42.9],
    [10, 38.1, 42.9],
    [15, 38.1, 42.9],
    [20, 44.5, 50.8],
    [25,   54, 65.1],
    [32,   54, 65.1],
    [40, 63.5, 69.9],
    [50,   73, 88.9],
  ],
);

/** Table A6: 45° threaded outlets. */
// biome-ignore format: one line is one printed row
export const SP97_A6 = fittingTable<number, string>(
  'DN',
  ['A min 3000', 'A max 3000', 'A min 6000', 'A max 6000'],
  [
    [ 8, 38.1, 42.9, 38.9,  47.6],
    [10, 38.1, 42.9, 38.9,  47.6],
    [15, 38.1, 44.5,   46,  55.6],
    [20,   46, 50.8,   54,  63.5],
    [25,   54, 63.5, 61.1,    73],
    [32, 61.1, 76.2, 65.1,  77.8],
    [40, 63.5, 76.2, 78.6,  85.7],
    [50, 76.2, 84.1, 78.6, 104.8],
  ],
);

/** Table A7: 45° socket outlets. */
// biome-ignore format: one line is one printed row
export const SP97_A7 = fittingTable<number, string>(
  'DN',
  ['B min', 'A min 3000', 'A max 3000', 'A min 6000', 'A max 6000'],
  [
    [ 8,  9.5, 38.1, 42.9, 38.9,  47.6],
    [10,  9.5, 38.1, 42.9, 38.9,  47.6],
    [15,  9.5, 38.1, 44.5,   46,  55.6],
    [20, 12.5,   46, 50.8,   54,  63.5],
    [25, 12.5,   54, 63.5, 61.1,    73],
    [32, 12.5, 61.1, 76.2, 65.1,  77.8],
    [40, 12.5, 63.5, 76.2, 78.6,  85.7],
    [50,   16, 76.2, 84.1, 78.6, 104.8],
  ],
);

const LARGEST_THREADED = 100;
const A_TOLERANCES = bandsOf([20, 0.8], [100, 1.6], [300, 3.2], [600, 4.8]);

/** How far the A dimension of a 90° outlet may be off, in mm. Nothing for sizes without a tolerance. */
export const sp97ATol = (dn: number, end: Outlet): number | undefined =>
  end === 'thd' && dn > LARGEST_THREADED ? undefined : bandOf(A_TOLERANCES, dn)?.value;

/** "±0.8 (DN 6–20), ±1.6 mm (DN 25–100)" */
export const sp97ATolText = (end: Outlet): Bilingual => {
  const sizes = [...SP97_DN.values()];
  const bands = A_TOLERANCES.filter(({ upTo }) => sp97ATol(upTo, end) !== undefined);
  return inBoth((lang) =>
    bands
      .map(({ upTo, value }, index) => {
        const first = sizes.find((dn) => dn > (bands[index - 1]?.upTo ?? 0));
        const unit = index === bands.length - 1 ? ' mm' : '';
        return `±${fx(value, 2, lang)}${unit} (DN ${first}–${upTo})`;
      })
      .join(', '),
  );
};

const END_LABEL: Readonly<Record<Outlet, string>> = { bw: 'BW', sw: 'SW', thd: 'THD' };

export const SP97_TABLES: Readonly<Record<string, PrintedTable>> = {
  'sp97-table-1': {
    heads: [T('Sınıf', 'Class'), T('Bağlantı', 'End'), 'NPS'],
    rows: SP97_T1.map(({ cls, ends, nps }) => [cls, ends.map((end) => END_LABEL[end]).join(', '), nps]),
  },
  'sp97-table-a2': SP97_A2,
  'sp97-table-a3': SP97_A3,
  'sp97-table-a4': SP97_A4,
  'sp97-table-a5': SP97_A5,
  'sp97-table-a6': SP97_A6,
  'sp97-table-a7': SP97_A7,
};
