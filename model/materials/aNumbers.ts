// ASME IX, Table QW-442: the analysis groups (A-numbers) of ferrous weld metal, and the group that the name of a filler
// stands for.

type Percent = readonly [min: number, max: number];
export interface ANumber {
  a: number;
  name: string;
  tr: string;
  /** The most carbon, in weight percent; the other elements have a range. */
  C: number;
  Cr: Percent;
  Mo: Percent;
  Ni: Percent;
  Mn: Percent;
  Si: Percent;
}

// biome-ignore format: one line is one printed row
export const A_NUMBERS: readonly ANumber[] = [
  { a: 1,  C: 0.20, Cr: [0, 0.2],   Mo: [0, 0.3],     Ni: [0, 0.5],    Mn: [0, 1.6],     Si: [0, 1], name: 'Mild Steel',                       tr: 'yumuşak çelik' },
  { a: 2,  C: 0.15, Cr: [0, 0.5],   Mo: [0.4, 0.65],  Ni: [0, 0.5],    Mn: [0, 1.6],     Si: [0, 1], name: 'Carbon-Molybdenum',                tr: 'karbon-molibden' },
  { a: 3,  C: 0.15, Cr: [0.4, 2],   Mo: [0.4, 0.65],  Ni: [0, 0.5],    Mn: [0, 1.6],     Si: [0, 1], name: 'Chrome (0.4% to 2%)-Molybdenum',   tr: 'krom (%0,4–2)-molibden' },
  { a: 4,  C: 0.15, Cr: [2, 4],     Mo: [0.4, 1.5],   Ni: [0, 0.5],    Mn: [0, 1.6],     Si: [0, 2], name: 'Chrome (2% to 4%)-Molybdenum',     tr: 'krom (%2–4)-molibden' },
  { a: 5,  C: 0.15, Cr: [4, 10.5],  Mo: [0.4, 1.5],   Ni: [0, 0.8],    Mn: [0, 1.2],     Si: [0, 2], name: 'Chrome (4% to 10.5%)-Molybdenum',  tr: 'krom (%4–10,5)-molibden' },
  { a: 6,  C: 0.15, Cr: [11, 15],   Mo: [0, 0.7],     Ni: [0, 0.8],    Mn: [0, 2],       Si: [0, 1], name: 'Chrome-Martensitic',               tr: 'martenzitik krom' },
  { a: 7,  C: 0.15, Cr: [11, 30],   Mo: [0, 1],       Ni: [0, 0.8],    Mn: [0, 1],       Si: [0, 3], name: 'Chrome-Ferritic',                  tr: 'ferritik krom' },
  { a: 8,  C: 0.15, Cr: [14.5, 30], Mo: [0, 4],       Ni: [7.5, 15],   Mn: [0, 2.5],     Si: [0, 1], name: 'Chromium-Nickel',                  tr: 'krom-nikel' },
  { a: 9,  C: 0.30, Cr: [19, 30],   Mo: [0, 6],       Ni: [15, 37],    Mn: [0, 2.5],     Si: [0, 1], name: 'Chromium-Nickel',                  tr: 'krom-nikel (yüksek nikel)' },
  { a: 10, C: 0.15, Cr: [0, 0.5],   Mo: [0, 0.55],    Ni: [0.8, 4],    Mn: [0, 1.7],     Si: [0, 1], name: 'Nickel to 4%',                     tr: '%4 nikele kadar' },
  { a: 11, C: 0.17, Cr: [0, 0.5],   Mo: [0.25, 0.75], Ni: [0, 0.85],   Mn: [1.25, 2.25], Si: [0, 1], name: 'Manganese-Molybdenum',             tr: 'mangan-molibden' },
  { a: 12, C: 0.15, Cr: [0, 1.5],   Mo: [0.25, 0.8],  Ni: [1.25, 2.8], Mn: [0.75, 2.25], Si: [0, 1], name: 'Nickel–Chrome–Molybdenum',         tr: 'nikel-krom-molibden' },
];

const numbersByName = (rows: [a: number, names: string][]): Readonly<Record<string, number>> =>
  Object.fromEntries(rows.flatMap(([a, names]) => names.split(' ').map((name) => [name, a])));

/** A-numbers by the alloy suffix of a low-alloy filler: B2 in E8018-B2. */
export const A_BY_ALLOY_SUFFIX = numbersByName([
  [2, 'A1'],
  [3, 'B1 B2 B2L'],
  [4, 'B3 B3L'],
  [5, 'B6 B6L B8 B8L B9'],
  [10, 'C1 C1L C2 C2L C3 C3L NI1 NI2 NI3'],
  [11, 'D1 D2 D3'],
]);

/** A-numbers by the grade of a stainless filler, in upper case: 308L in E308L-16. */
export const A_BY_STAINLESS = numbersByName([
  [
    8,
    '308 308L 308H 308LSI 308SI 308MO 308LMO 309 309L 309LSI 309MO 309LMO 316 316L 316H 316LSI 317 317L 318 347 347SI 321 2209',
  ],
  [9, '310 320 320LR 385'],
  [6, '410'],
  [7, '430'],
]);

/** A-numbers by the submerged-arc wire of low-alloy steel, in upper case: EA2 in F8A2-EA2-A2. */
export const A_BY_ARC_WIRE = numbersByName([
  [2, 'EA1 EA2'],
  [3, 'EB2 EB2R'],
  [4, 'EB3 EB3R'],
  [5, 'EB6 EB8 EB9'],
  [10, 'ENI1 ENI1K ENI2 ENI3'],
  [11, 'EA3'],
]);
