// The vocabulary of ASME B16.20: what gaskets are made of, and how that is marked on them.
import type { Bilingual } from '#model/language.ts';
import { T } from '../../check/inputs.ts';
import type { PrintedTable } from '../../check/standardDef.ts';

interface Coloured {
  id: string;
  color: Bilingual;
}

/** Table SW-3-1: the colour on the outer edge of the centering ring names the winding metal. */
// biome-ignore format: one line is one printed row
export const SW_METAL_COLOR: readonly (Coloured & { name: string; mark: string })[] = [
  { id: '304', name: '304', color: T('Sarı', 'Yellow'), mark: '304' },
  { id: '309', name: '309', color: T('Renksiz', 'No color'), mark: '309' },
  { id: '310', name: '310', color: T('Renksiz', 'No color'), mark: '310' },
  { id: '321', name: '321', color: T('Turkuaz', 'Turquoise'), mark: '321' },
  { id: '347', name: '347', color: T('Mavi', 'Blue'), mark: '347' },
  { id: '430', name: '430', color: T('Renksiz', 'No color'), mark: '430' },
  { id: 'CS', name: 'Carbon steel', color: T('Gümüş', 'Silver'), mark: 'CRS' },
  { id: '304L', name: '304L', color: T('Renksiz', 'No color'), mark: '304 L' },
  { id: '316L', name: '316L', color: T('Yeşil', 'Green'), mark: '316 L' },
  { id: '317L', name: '317L', color: T('Bordo', 'Maroon'), mark: '317 L' },
  { id: 'MON', name: 'Monel 400', color: T('Turuncu', 'Orange'), mark: 'MON' },
  { id: 'NI', name: 'Nickel 200', color: T('Kırmızı', 'Red'), mark: 'NI' },
  { id: 'TI', name: 'Titanium', color: T('Mor', 'Purple'), mark: 'TI' },
  { id: 'A20', name: 'Alloy 20 (20Cb-3)', color: T('Siyah', 'Black'), mark: 'A-20' },
  { id: 'HASTB', name: 'Hastelloy B (B2)', color: T('Kahverengi', 'Brown'), mark: 'HAST B' },
  { id: 'HASTC', name: 'Hastelloy C (C-276)', color: T('Bej', 'Beige'), mark: 'HAST C' },
  { id: 'INC600', name: 'Inconel 600', color: T('Altın', 'Gold'), mark: 'INC 600' },
  { id: 'INC625', name: 'Inconel 625', color: T('Altın', 'Gold'), mark: 'INC 625' },
  { id: 'INX', name: 'Inconel X-750', color: T('Renksiz', 'No color'), mark: 'INX' },
  { id: 'IN800', name: 'Incoloy 800', color: T('Beyaz', 'White'), mark: 'IN 800' },
  { id: 'IN825', name: 'Incoloy 825', color: T('Beyaz', 'White'), mark: 'IN 825' },
  { id: 'ZIRC', name: 'Zirconium', color: T('Renksiz', 'No color'), mark: 'ZIRC' },
];

/** Table SW-3-1: the stripes name the filler. */
// biome-ignore format: one line is one printed row
export const SW_FILLER_COLOR: readonly (Coloured & { name: Bilingual })[] = [
  { id: 'PTFE', name: T('PTFE', 'PTFE'), color: T('Beyaz', 'White') },
  { id: 'FG', name: T('Esnek grafit', 'Flexible graphite'), color: T('Gri', 'Gray') },
  { id: 'VERM', name: T('Vermikülit', 'Vermiculite'), color: T('Açık mavi', 'Light blue') },
  { id: 'MICA', name: T('Flogopit (mika)', 'Phlogopite (mica)'), color: T('Açık mavi', 'Light blue') },
  { id: 'CER', name: T('Seramik', 'Ceramic'), color: T('Açık yeşil', 'Light green') },
];

export const TABLE_SW_3_1: PrintedTable = {
  heads: [T('Malzeme', 'Material'), T('İşaret', 'Marking'), T('Renk', 'Colour')],
  rows: [
    ...SW_METAL_COLOR.map(({ name, mark, color }) => [name, mark, color]),
    ...SW_FILLER_COLOR.map(({ name, color }) => [name, null, color]),
  ],
};

/** Table RJ-3.2-1: the largest hardness of a ring. The id is the mark on the ring. */
// biome-ignore format: one line is one printed row
export const RJ_HARDNESS = [
  { id: 'D', name: 'Soft iron', hb: 90, hrb: 56 },
  { id: 'S', name: 'Low-carbon steel', hb: 120, hrb: 68 },
  { id: 'F5', name: '4–6 Cr ½Mo', hb: 130, hrb: 72 },
  { id: 'S410', name: 'Type 410', hb: 170, hrb: 86 },
  { id: 'S304', name: 'Type 304', hb: 160, hrb: 83 },
  { id: 'S316', name: 'Type 316', hb: 160, hrb: 83 },
  { id: 'S347', name: 'Type 347', hb: 160, hrb: 83 },
] as const;

export const TABLE_RJ_3_2_1: PrintedTable = {
  heads: [
    T('Halka malzemesi', 'Ring material'),
    T('İşaret', 'Mark'),
    T('En çok HB', 'Max. HB'),
    T('En çok HRB', 'Max. HRB'),
  ],
  rows: RJ_HARDNESS.map(({ name, id, hb, hrb }) => [name, id, hb, hrb]),
};
