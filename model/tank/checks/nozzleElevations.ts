// API 650 Table 5.6a: how high above the bottom the centre of a shell nozzle lies at least, in millimetres.
export interface NozzleRow {
  nps: number;
  /** Outside diameter of the neck. */
  od: number;
  /** Column 8, regular type: H_N. */
  hn: number;
  /** Column 9, low type: dimension D of Figure 5.6. None for the smallest. */
  c?: number;
}

// biome-ignore format: one line is one printed row
export const TABLE_56A: readonly NozzleRow[] = [
  { nps: 60, od: 1524, hn: 1641, c: 1534 },
  { nps: 54, od: 1371.6, hn: 1488, c: 1382 },
  { nps: 52, od: 1320.8, hn: 1437, c: 1331 },
  { nps: 50, od: 1270, hn: 1387, c: 1280 },
  { nps: 48, od: 1219.2, hn: 1334, c: 1230 },
  { nps: 46, od: 1168.4, hn: 1284, c: 1180 },
  { nps: 44, od: 1117.6, hn: 1234, c: 1125 },
  { nps: 42, od: 1066.8, hn: 1184, c: 1075 },
  { nps: 40, od: 1016, hn: 1131, c: 1025 },
  { nps: 38, od: 965.2, hn: 1081, c: 975 },
  { nps: 36, od: 914.4, hn: 1031, c: 925 },
  { nps: 34, od: 863.6, hn: 979, c: 875 },
  { nps: 32, od: 812.8, hn: 929, c: 820 },
  { nps: 30, od: 762, hn: 879, c: 770 },
  { nps: 28, od: 711.2, hn: 826, c: 720 },
  { nps: 26, od: 660.4, hn: 776, c: 670 },
  { nps: 24, od: 609.6, hn: 734, c: 630 },
  { nps: 22, od: 558.8, hn: 684, c: 580 },
  { nps: 20, od: 508, hn: 634, c: 525 },
  { nps: 18, od: 457.2, hn: 581, c: 475 },
  { nps: 16, od: 406.4, hn: 531, c: 425 },
  { nps: 14, od: 355.6, hn: 481, c: 375 },
  { nps: 12, od: 323.8, hn: 449, c: 345 },
  { nps: 10, od: 273, hn: 399, c: 290 },
  { nps: 8, od: 219.1, hn: 349, c: 240 },
  { nps: 6, od: 168.3, hn: 306, c: 200 },
  { nps: 4, od: 114.3, hn: 259, c: 150 },
  { nps: 3, od: 88.9, hn: 239, c: 135 },
  { nps: 2, od: 60.3, hn: 175 },
  { nps: 1.5, od: 48.3, hn: 150 },
  { nps: 1, od: 33.4, hn: 150 },
];

/** The row of that neck, to the millimetre; else the next larger size. */
export const nozzleRow = (diameter: number): NozzleRow | undefined =>
  TABLE_56A.findLast(({ od }) => Math.abs(od - diameter) <= 1) ?? TABLE_56A.findLast(({ od }) => od >= diameter);
