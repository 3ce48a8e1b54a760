/*
 * Follows a weld through the calculation with numbers that can be worked out by hand: the area of
 * its section, then the filler, gas, time and cost for a length, then the seam lengths of a tank,
 * and last the finished row of the list. The total area of the first section is the input of the
 * later tests for one metre. Input that can't be calculated is expected to give null or undefined,
 * not zeros.
 */
import { expect, test } from 'vitest';
import { type ConsumablesInput, computeConsumables } from './consumables.ts';
import { listRow, readRows, totalsOf } from './listRow.ts';
import { type JointSection, sectionArea, sectionFromRegions } from './sectionArea.ts';
import { circularPlateSeams, tankSeams } from './tankSeams.ts';
import { pipeWeldLength } from './weldLengths.ts';

/**
 * Sizes in mm, shared by the butt joints below, which add their own angle or replace some of them.
 */
const PLATE = { t: 12, gap: 2, rootFace: 2, cap: 2, rootReinf: 1 };

// biome-ignore format: a table is read by columns
test.each<[section: JointSection, groove: number, reinforcement: number, topWidth: number]>([
  [{ ...PLATE, joint: 'V', angle: 60 },                             81.735, 25.396, 13.547],
  [{ ...PLATE, joint: 'Y', angle: 60, capOverlap: -1 },             81.735, 25.396, 13.547],
  [{ ...PLATE, joint: 'HV', angle: 45 },                            74,     23.333, 12],
  [{ ...PLATE, joint: 'X', split: 0.5 },                            52.868, 28.729, 7.774],
  [{ ...PLATE, joint: 'U', cap: 0, rootReinf: 0 },                  131.37, 0,      15.411],
  [{ ...PLATE, joint: 'J', cap: 0, rootReinf: 0 },                  77.685, 0,      8.705],
  [{ joint: 'U', t: 4, radius: 6 },                                 8 * Math.PI, 0, 8],
  [{ joint: 'V', t: 12, gap: 2, rootFace: 20 },                     24,     0,      2],
  [{ joint: 'I', t: 6, gap: 2, cap: 3, capOverlap: 0 },             12,     4,      2],
  [{ joint: 'fillet', leg: 6, convexity: 1 },                       18,     5.657,  8.485],
  [{ joint: 'fillet', throat: 5, convexity: 1, bothSides: true },   50,     13.333, 10],
])('the section of %j', (section, groove, reinforcement, topWidth) => {
  // The first row by hand: the gap gives 12 × 2 = 24 and the bevels 10² × tan 30° = 57.735,
  // together 81.735. The top is 2 + 2 × 10 × tan 30° = 13.547 wide.
  const result = sectionArea(section);
  expect(result?.groove).toBeCloseTo(groove, 3);
  // Cap and root count as two thirds of width times height, with 1.5 mm of overlap on both sides
  // unless given. For the first row that is 2/3 × 16.547 × 2 + 2/3 × 5 × 1 = 25.396.
  expect(result?.reinforcement).toBeCloseTo(reinforcement, 3);
  expect(result?.topWidth).toBeCloseTo(topWidth, 3);
  // One decimal less, because the two rounded figures of the table are added and so are their
  // errors.
  expect(result?.total).toBeCloseTo(groove + reinforcement, 2);
});

// A fillet needs a leg or a throat, the thickness alone won't do. A bevel of 91° leans away and
// never reaches the surface.
test('a joint without a size, or whose bevel never ends, has no section', () => {
  const sections: JointSection[] = [
    { joint: 'fillet', t: 12 },
    { joint: 'V', t: -1 },
    { joint: 'HV', t: 12, angle: 91 },
    { joint: '?', t: 12 },
  ];
  expect(sections.map(sectionArea)).toEqual([null, null, null, null]);
  expect(sectionFromRegions([[], [{ x: 0, y: 0 }]])).toBeNull();
});

test('drawn grooves add up, whichever way they run', () => {
  // The corners are (0,0), (4,0), (4,5) and (0,5), an area of 20. Its reversed copy has the
  // opposite sign in a sum over the corners and must still add 20, not cancel the first.
  const square = [0, 1, 2, 3].map((corner) => ({ x: corner === 1 || corner === 2 ? 4 : 0, y: corner > 1 ? 5 : 0 }));
  const result = sectionFromRegions([square, square.toReversed(), []], 1, 0);
  expect(result).toMatchObject({ groove: 40, topWidth: 4 });
  expect(result?.reinforcement).toBeCloseTo(16 / 3);
});

/**
 * The area is 81.735 + 25.396 from the first section above. One metre of it weighs 107.131 × 7.85
 * / 1000 = 0.841 kg.
 */
const METRE = { process: '135', area: 107.131, length: 1, density: 7.85 };

// biome-ignore format: a table is read by columns
test.each<[input: Partial<ConsumablesInput>, result: object]>([
  [{}, { deposit: 0.841, filler: 0.995, packs: 1, arcHours: 0.28, manHours: 0.701, gasM3: 0.278, cylinders: 1, electrodes: null, flux: 0, cost: null }],
  [{ process: '99' }, { packKg: 15, efficiency: 0.93 }],
  [{ process: '111', electrodeDia: 3.2, electrodeLen: 350, depositionRate: 1.1 },
    { electrodeMassG: 29.831, filler: 1.542, electrodes: 52, packs: 1, arcHours: 0.765, manHours: 2.548, gasM3: 0, cylinders: 0 }],
  [{ process: '121', efficiency: 1.2, waste: 0 }, { efficiency: 0.99, filler: 0.849, flux: 1.019 }],
  [{ priceLabor: 100 }, { cost: { filler: 0, gas: 0, flux: 0, labor: 70.082, total: 70.082 } }],
])('consumables of a metre with %j', (input, expected) => {
  // The trip through JSON lets the reviver round numbers at any depth, the nested costs included,
  // to three decimals; null stays null.
  const rounded = JSON.parse(JSON.stringify(computeConsumables({ ...METRE, ...input })), (_, value) =>
    typeof value === 'number' ? Math.round(value * 1000) / 1000 : value,
  );
  // For process 111 the core wire weighs 22.097 g and with its covering 29.831 g, so 1.542 kg take
  // 51.7 electrodes, rounded up to 52. An efficiency of 1.2 is no share and falls back to 0.99,
  // while a waste of 0 is taken as given.
  expect(rounded).toMatchObject(expected);
});

test('a pack that is full but for the arithmetic is no further pack', () => {
  // An area of 1000 over one metre makes the deposit equal to the density, and without loss the
  // filler too. The packs hold 15 kg: 30.000000005 is still two of them, 30.00002 needs a third.
  const packs = (filler: number) =>
    computeConsumables({ ...METRE, area: 1000, density: filler, efficiency: 1, waste: 0 })?.packs;
  expect([30, 30.000000005, 30.00002].map(packs)).toEqual([2, 2, 3]);
});

test('the seams of a tank', () => {
  const sizes = { diameter: 10, height: 10, plateWidth: 2, plateLength: 6 };
  const shell = tankSeams(sizes);
  expect(shell).toMatchObject({ courses: 5, platesPerCourse: 6, lastCourse: 2, count: 1 });
  expect(shell?.seams.map(({ id, pieces }) => [id, pieces])).toEqual([
    ['vertical', 30],
    ['circumferential', 4],
    ['shellBottom', 2],
  ]);
  // Six plates round the shell give 60 m of vertical seams, four joints between courses 125.664 m,
  // and the two seams at the bottom 62.832 m.
  expect(shell?.total).toBeCloseTo(248.496, 3);
  const whole = tankSeams({ ...sizes, bottom: true, roof: true, roofSlopeDeg: 10, count: 2.4 });
  // A count of 2.4 is taken as 2 tanks. The 115.249 m that each has beyond its shell are 41.596
  // for the bottom, 42.237 for the roof, which is the same divided by cos 10°, and one more
  // circumference of 31.416.
  expect(whole?.total).toBeCloseTo(2 * 363.745, 2);
  expect(circularPlateSeams(10, 2, 6)).toEqual({ length: expect.closeTo(41.596, 3), pieces: 7 });
  // 16.8 / 2.4 is 7 on paper; a quotient a hair above it must not add an eighth course.
  expect(tankSeams({ ...sizes, height: 16.8, plateWidth: 2.4 })?.courses).toBe(7);
  expect(tankSeams({ ...sizes, plateLength: Number.NaN })).toBeNull();
});

test('a row of the list', () => {
  const section = { joint: 'V', t: 10.97, gap: 2, rootFace: 1.5, angle: 75, cap: 2, rootReinf: 1 };
  // The length is π × 0.1683 × 20 = 10.575 m, and with the area of 120.13 mm² it gives the 9.97 kg
  // of deposit. The index 0 shows up in the id as 1.
  const row = listRow({ label: 'a', process: '111', section, length: pipeWeldLength(168.3, 20), electrodeDia: 3.2 }, 0);
  expect(row).toEqual({
    id: 'demo-row-1',
    label: 'a',
    process: '111',
    joint: 'V — Tek V',
    area: expect.closeTo(120.13, 2),
    length: expect.closeTo(10.575, 3),
    deposit: expect.closeTo(9.97, 2),
    filler: expect.closeTo(18.28, 2),
    unitCount: '613 adet',
    gasM3: 0,
    flux: 0,
    arcHours: expect.closeTo(6.65, 2),
    manHours: expect.closeTo(22.16, 2),
    cost: null,
  });
  // Without a thickness there is no section, and then no row at all instead of one with zeros.
  expect(listRow({ label: 'a', process: '111', section: { joint: 'V' }, length: 1 }, 0)).toBeUndefined();
});

test('a damaged list keeps its sound rows', () => {
  // Entries that are no records are dropped. In the others a value of the wrong type gets its
  // default, so the text "3" counts as length 0 and the cost "y" as null.
  const rows = readRows([null, 'x', { label: 'a', length: 2, cost: 'y' }, { id: 'b', length: '3', cost: 4 }]);
  expect(rows).toMatchObject([
    { label: 'a', length: 2, deposit: 0, cost: null },
    { id: 'b', label: '', length: 0, cost: 4 },
  ]);
  // A row without a cost does not spoil the sum: null and 4 make 4.
  expect(totalsOf(rows)).toMatchObject({ length: 2, cost: 4 });
  expect(readRows({ rows })).toEqual([]);
});
