// ISO 15614-1, Tables 5 and 6: the pairs of material groups that a test on two groups covers.

/** Rows and columns are the two groups of the test, the higher one first. */
type GroupTable = Readonly<Record<number, Readonly<Record<number, string>>>>;

/** Steels. */
// biome-ignore format: one line is one printed row
export const TABLE5: GroupTable = {
  1:  { 1: '1-1' },
  2:  { 1: '1-1, 2-1', 2: '1-1, 2-1, 2-2' },
  3:  { 1: '1-1, 2-1, 3-1', 2: '1-1, 2-1, 2-2, 3-1, 3-2', 3: '1-1, 2-1, 2-2, 3-1, 3-2, 3-3' },
  4:  { 1: '4-1', 2: '4-1, 4-2', 3: '4-1, 4-2, 4-3', 4: '4-1, 4-2, 4-3, 4-4' },
  5:  { 1: '5-1', 2: '5-2', 3: '5-3', 4: '5-4', 5: '5-1, 5-2, 5-5' },
  6:  { 1: '6-1', 2: '6-1, 6-2', 3: '6-1, 6-2, 6-3', 4: '6-1, 6-2, 6-3, 6-4', 5: '6-1, 6-2, 6-3, 6-4, 6-5', 6: '6-1, 6-2, 6-3, 6-4, 6-5, 6-6' },
  7:  { 1: '7-1', 2: '7-1, 7-2', 3: '7-1, 7-2, 7-3', 4: '7-4', 5: '7-5', 6: '7-5, 7-6', 7: '7-7' },
  8:  { 1: '8-1', 2: '8-1, 8-2', 3: '8-1, 8-2, 8-3', 4: '8-4', 5: '8-1, 8-2, 8-4, 8-5, 8-6', 6: '8-1, 8-2, 8-4, 8-5, 8-6', 7: '8-7', 8: '8-8' },
  9:  { 1: '9-1', 2: '9-1, 9-2', 3: '9-1, 9-2, 9-3', 4: '9-4', 5: '9-5', 6: '9-6', 7: '9-7', 8: '9-8', 9: '9-9' },
  10: { 1: '10-1', 2: '10-1, 10-2', 3: '10-1, 10-2, 10-3', 4: '10-4', 5: '10-1, 10-2, 10-3, 10-4, 10-5, 10-6', 6: '10-1, 10-2, 10-4, 10-6', 7: '10-7', 8: '10-8', 9: '10-9', 10: '10-10' },
  11: { 1: '11-1, 1-1', 2: '11-1, 11-2', 3: '11-1, 11-2, 11-3', 4: '11-4', 5: '11-5', 6: '11-6', 7: '11-7', 8: '11-8', 9: '11-9', 10: '11-10', 11: '1-1, 11-1, 11-11' },
};

const NI_GROUPS = [41, 42, 43, 44, 45, 46, 47, 48];

/** What a test within one nickel group covers besides that group. */
const T6_DIAGONAL_EXTRA: Readonly<Record<number, string>> = {
  43: ', 45-45, 47-47',
  45: ', 43-43',
  47: ', 43-43, 45-45',
};

/** Nickel with steel: the steels covered, by the steel group of the test. */
const T6_STEEL_ROWS: Readonly<Record<number, readonly number[]>> = {
  1: [1],
  2: [2, 1],
  3: [3, 2, 1],
  5: [5, 6, 4, 2, 1],
  6: [6, 4, 2, 1],
  8: [8],
  11: [11],
};

/** Nickel alloys, and steels (the rows) welded to them (the columns). */
export const TABLE6: GroupTable = Object.fromEntries([
  ...NI_GROUPS.map((row) => [
    row,
    Object.fromEntries(
      NI_GROUPS.filter((column) => column <= row).map((column) => [
        column,
        `${row}-${column}${row === column ? (T6_DIAGONAL_EXTRA[row] ?? '') : ''}`,
      ]),
    ),
  ]),
  ...Object.entries(T6_STEEL_ROWS).map(([row, steels]) => [
    row,
    Object.fromEntries(NI_GROUPS.map((nickel) => [nickel, steels.map((steel) => `${nickel}-${steel}`).join(', ')])),
  ]),
]);
