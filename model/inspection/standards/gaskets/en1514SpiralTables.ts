// The tables of EN 1514-2:2005, spiral wound gaskets.
import type { SizeTable } from '../../check/cells.ts';
import { T } from '../../check/inputs.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

/** Table 1: diameters and widths in mm. The guide ring's outside diameter d4 stands under its PN. */
// biome-ignore format: one line is one printed row
export const EN1514_2_T1: SizeTable<number, SpiralColumn> = {
  heads: ['DN', 'd1', 'bIR min.', 'd2 min.', 'bD min. PN 10–40', 'd3 min. PN 10–40', 'bD min. PN 63–160', 'd3 min. PN 63–160',
    'd4 PN 10', 'd4 PN 25', 'd4 PN 40', 'd4 PN 63', 'd4 PN 100', 'd4 PN 160'],
  columns: ['d1', 'bIR', 'd2', 'bD', 'd3', 'bD high', 'd3 high', '10', '25', '40', '63', '100', '160'],
  rows: [
    [  10,   18,   3,   24,   5,  34,    5,   34,   46,   46,   46,   56,  56,  56],
    [  15,   23,   3,   29,   5,  39,  '?',  '?',   51,   51,   51,   61,  61,  61],
    [  20,   28,   3,   34,   6,  46, null, null,   61,   61,   61],
    [  25,   35,   3,   41,   6,  53,  '?',  '?',   71,   71,   71,   82,  82,  82],
    [  32,   43,   3,   49,   6,  61, null, null,   82,   82,   82],
    [  40,   50,   3,   56,   6,  68,  '?',  '?',   92,   92,   92,  '?', '?', '?'],
    [  50,   61, 4.5,   70,   8,  86,  '?',  '?',  107,  107,  107,  '?', '?', '?'],
    [  65,   77, 4.5,   86,   8, 102,  '?',  '?',  127,  127,  127,  '?', '?', '?'],
    [  80,   90, 4.5,   99,   8, 115,  '?',  '?',  142,  142,  142,  '?', '?', '?'],
    [ 100,  115,   6,  127,   8, 143,  '?',  '?',  162,  '?',  '?',  '?', 180, 180],
    [ 125,  140,   6,  152,  10, 172,  '?',  '?',  192,  '?',  '?',  210, 217, 217],
    [ 150,  167,   6,  179,  10, 199,  '?',  '?',  '?',  '?',  '?',  247, 257, 257],
    [ 200,  216,   6,  228,  10, 248,  '?',  '?',  '?',  '?',  290,  309, 324, 324],
    [ 250,  267,   6,  279,  12, 303,  '?',  '?',  '?',  340,  352,  364, 391, 388],
    [ 300,  318,   6,  330,  12, 354,  '?',  '?',  '?',  400,  417,  424, 458, 458],
    [ 350,  360,   8,  376,  12, 400,   14,  404,  437,  457,  474,  486, 512],
    [ 400,  410,   6,  422,  14, 450,  '?',  '?',  '?',  514,  546,  543, 572],
    [ 500,  510,   6,  522,  14, 550,  '?',  '?',  '?',  624,  628,  657, '?'],
    [ 600,  610,   6,  622,  14, 650,  '?',  '?',  695,  731,  747,  764, '?'],
    [ 700,  710,   6,  722,  17, 756,  '?',  '?',  810,  833,  852,  879, '?'],
    [ 800,  810,  10,  830, '?', '?',  '?',  '?',  917,  942,  974,  988],
    [ 900,  910,  10,  930, '?', '?',  '?',  '?', 1017, 1042, 1084, 1108],
    [1000, 1010,  10, 1030, '?', '?',  '?',  '?', 1124, 1154, 1194],
  ],
};

/**
 * The PNs that have a d4 column of their own. The literals feed the types below and the search in
 * d4Column, but the table spells out its columns by hand. A further PN therefore has to be added
 * here, in columns, in heads and in the rows at the same position; this list alone makes the name
 * valid without giving it any cells.
 */
const GUIDE_RING_PN = ['10', '25', '40', '63', '100', '160'] as const;
/**
 * Derived from the list, so the two cannot drift apart. Because d4Column returns this type, its
 * result can serve directly as a column of EN1514_2_T1 once undefined has been ruled out.
 */
export type GuideRingPn = (typeof GUIDE_RING_PN)[number];
/**
 * Names the cells that follow the DN in a row. The values d1, bIR and d2 depend on DN alone, while
 * bD and d3 come twice: the plain name holds for PN 10–40 and the "high" one for PN 63–160. At DN
 * 350 that means bD 12 and d3 400 mm, against 14 and 404 mm. The guide ring's outside diameter has
 * no name of its own and is looked up by PN. Since T1_DOUBT uses this type too, a misspelt column
 * there fails to compile.
 */
export type SpiralColumn = 'd1' | 'bIR' | 'd2' | 'bD' | 'd3' | 'bD high' | 'd3 high' | GuideRingPn;

/** The column of d4; PN 16 and those below 10 have none. */
export const d4Column = (pn: string | undefined): GuideRingPn | undefined =>
  GUIDE_RING_PN.find((known) => known === pn);

/** Cells that break the order of the printed table. */
export const T1_DOUBT: readonly (readonly [dn: number, SpiralColumn])[] = [
  [250, '100'],
  [250, '160'],
  [350, 'bIR'],
  [400, '63'],
];

/** Table 2: the continuous colour of the guide ring's edge names the winding metal. */
// biome-ignore format: one line is one printed row
export const EN1514_2_METAL = [
  { id: '304', name: 'X4CrNi18-10 1.4301 (304)', color: T('Sarı', 'Yellow') },
  { id: '309', name: 'X15CrNiSi20-12 1.4828 (309)', color: T('Renksiz', 'No colour') },
  { id: '310', name: 'X15CrNiSi25-20 1.4841 (310)', color: T('Renksiz', 'No colour') },
  { id: '316', name: 'X5CrNiMo17-12-2 1.4401 (316)', color: T('Yeşil', 'Green') },
  { id: '321', name: 'X6CrNiTi18-10 1.4541 (321)', color: T('Turkuaz', 'Turquoise') },
  { id: '347', name: 'X6CrNiNb18-10 1.4550 (347)', color: T('Mavi', 'Blue') },
  { id: '430', name: 'X6Cr17 1.4016 (430)', color: T('Renksiz', 'No colour') },
  { id: 'CRS', name: 'Carbon steel (CRS)', color: T('Gümüş', 'Silver') },
  { id: '304L', name: 'X2CrNi19-11 1.4306 (304 L)', color: T('Renksiz', 'No colour') },
  { id: '316L', name: 'X2CrNiMo17-12-2 1.4404 (316 L)', color: T('Yeşil', 'Green') },
  { id: 'MON', name: 'NiCu30Fe 2.4360 (MON)', color: T('Turuncu', 'Orange') },
  { id: 'NI', name: 'Ni99.2 2.4066 (NI)', color: T('Kırmızı', 'Red') },
  { id: 'TI', name: 'Titanium (TI)', color: T('Mor', 'Purple') },
  { id: 'A20', name: 'NiCr20CuMo 2.4660 (A-20)', color: T('Siyah', 'Black') },
  { id: 'HASTB', name: 'NiMo28 2.4617 (HAST B)', color: T('Kahverengi', 'Brown') },
  { id: 'HASTC', name: 'NiMo16Cr15W 2.4819 (HAST C)', color: T('Bej', 'Beige') },
  { id: 'INC600', name: 'NiCr15Fe 2.4816 (INC 600)', color: T('Altın', 'Gold') },
  { id: 'INC625', name: 'NiCr22Mo9Nb 2.4856 (INC 625)', color: T('Altın', 'Gold') },
  { id: 'INX', name: 'NiCr15Fe7TiAl 2.4669 (INX)', color: T('Renksiz', 'No colour') },
  { id: 'IN800', name: 'X10NiCrAlTi32-20 1.4876 (IN 800)', color: T('Beyaz', 'White') },
  { id: 'IN825', name: 'NiCr21Mo 2.4858 (IN 825)', color: T('Beyaz', 'White') },
  { id: 'ZIRC', name: 'Zirconium (ZIRC)', color: T('Renksiz', 'No colour') },
];

/** Table 2: the stripes name the filler. */
// biome-ignore format: one line is one printed row
export const EN1514_2_FILLER = [
  { id: 'ASB', name: T('Krizotil asbest (ASB)', 'Chrysotile asbestos (ASB)'), stripe: T('Şerit yok', 'No stripe') },
  { id: 'PTFE', name: T('PTFE', 'PTFE'), stripe: T('Beyaz şerit', 'White stripe') },
  { id: 'MICA', name: T('Mika-grafit', 'Mica-graphite'), stripe: T('Pembe şerit', 'Pink stripe') },
  { id: 'FG', name: T('Esnek grafit (F.G.)', 'Flexible graphite (F.G.)'), stripe: T('Gri şerit', 'Grey stripe') },
  { id: 'CER', name: T('Seramik (CER)', 'Ceramic (CER)'), stripe: T('Açık yeşil şerit', 'Light green stripe') },
];

/**
 * Puts metals and fillers under one pair of headings, metals first, so a filler's stripe appears
 * in the colour column. The ids are left out, as they serve only for lookup. The rows come from
 * the same lists that colourCode reads, so a colour changed there changes both the displayed table
 * and the expected marking. The table reads reliably only from material to colour, not back: 316
 * and 316L are both green, and several metals share "No colour".
 */
export const TABLE_2_COLOURS: PrintedTable = {
  heads: [T('Malzeme', 'Material'), T('Renk', 'Colour')],
  rows: [
    ...EN1514_2_METAL.map(({ name, color }) => [name, color]),
    ...EN1514_2_FILLER.map(({ name, stripe }) => [name, stripe]),
  ],
};
