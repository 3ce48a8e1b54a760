/*
 * Checks the EN 14015 rules in two parts: the tables that give percentages and method, and the
 * marks that the rules make from them on a trial tank. The first test calls the table functions
 * directly. The others run en14015 through trialRun and compare keys, positions and pending
 * entries as strings. Their numbers follow from the trial shell, so changing its courses shifts
 * the expected positions.
 */
import { expect, test } from 'vitest';
import { spotsOf, trialCourse, trialRun, wholesOf } from '../trialRun.fixture.ts';
import { en14015 } from './en14015.ts';
import { EN_DEFAULT, type EnOptions, enFilms, enMethod, enTableRow } from './tables.ts';

// biome-ignore format: one line is one printed row
test.each<[number, Partial<EnOptions>, string]>([
  [8,    { material: 'stainless' }, '31 ≤ 8: 1 1 1 1 RT'],
  [13,   { material: 'stainless' }, '31 8–13: 5 1 5 1 RT'],
  [25,   { material: 'stainless', process: 'semiauto' }, '31 > 13: 5 2 10 2 RT'],
  [13,   {}, '30 ≤ 13: 5 1 25 1 RT'],
  [13,   { yield: 'ge355' }, '30 ≤ 13: 10 5 25 1 RT'],
  [13.1, {}, '30 13–30: 10 5 50 2 RT'],
  [20,   { process: 'semiauto' }, '30 13–30: 10 5 50 2 RT'],
  [20,   { preferUt: true }, '30 13–30: 10 5 50 2 UT'],
  [25,   { process: 'semiauto' }, '30 13–30: 10 5 50 2 UT'],
  [30,   { yield: 'ge355' }, '30 13–30: 20 10 50 2 RT'],
  [31,   {}, '30 > 30: 20 10 100 2 RT'],
  [35,   { yield: 'ge355' }, '30 > 30: 50 20 100 5 UT'],
])('%d mm with %j', (thickness, over, row) => {
  // Each row names only what differs from the defaults. Pairs such as 13 and 13.1 mm hold the
  // edges of the thickness classes: 13 still belongs to the lower one.
  const options = { ...EN_DEFAULT, ...over };
  const { table, cls, pct } = enTableRow(thickness, options);
  expect(`${table} ${cls}: ${pct.V1} ${pct.Vr} ${pct.T} ${pct.H} ${enMethod(thickness, options)}`).toBe(row);
});

const EN = { standard: 'EN14015', courses: [trialCourse({}), trialCourse({ startOffset: 5000 })] };

// Eight seams of 2400 mm make 19,200; 5 % of that is 960 mm, so 3 films of 400. Their centres are
// at 3200, 9600 and 16,000 along the row, thus 800 on the second seam and 1600 on the seventh. The
// one at 9600 falls where two seams meet and is moved half a film back, to 2200.
test('films lie evenly along all seams of a kind, whether they are welded or not', () => {
  const { drafts } = trialRun(en14015, EN);
  expect(spotsOf(drafts, ':≤ 13:')).toEqual([
    'auto:en:V1:30:≤ 13:RT:1 RT V:0:2 800',
    'auto:en:V1:30:≤ 13:RT:2 RT V:0:4 2200',
    'auto:en:V1:30:≤ 13:RT:3 RT V:0:7 1600',
    'auto:en:Vr:30:≤ 13:RT:1 RT V:1:4 2200',
    'auto:en:H:30:≤ 13:RT:1 RT H:0 20000',
    'auto:en:H:30:≤ 13:RT:2 RT H:0 60000',
  ]);
  // 16 ends, a quarter of them.
  const junctions = drafts.filter(({ role }) => role === 'junction');
  // The four films change between h and v, and are split evenly between top and bottom ends.
  expect(junctions.map(({ key, pos, orient }) => `${key} ${pos} ${orient}`)).toEqual([
    'auto:en:V:0:1:Ttop 2400 h',
    'auto:en:V:0:5:Ttop 2400 v',
    'auto:en:V:1:1:Tbot 0 h',
    'auto:en:V:1:5:Tbot 0 v',
  ]);
  // 5 % of 16,000 is 800 mm, exactly two films; one millimetre more needs a third. At 0 % there is
  // none.
  expect([enFilms(5, 16000), enFilms(5, 16001), enFilms(0, 9)]).toEqual([2, 3, 0]);
});

// A needs no spot, since a film already lies on the second seam. B gets one on the third, at 0.4 ×
// 2400 = 960, and counts as seen on the sixth, where only the new process SAW asks for a spot, at
// 1440. The seam without a welder ends up in pending.
test('each welder and each process is examined once, where no film shows them already', () => {
  const { drafts, pending } = trialRun(en14015, EN, {
    'V1-02': { welders: 'A', process: 'SMAW', date: '2025-01-01' },
    'V1-03': { welders: 'A B', process: 'SMAW', date: '2025-01-02' },
    'V1-06': { welders: 'B', process: 'SAW', date: '2025-01-03' },
    'V1-08': { welders: '', process: 'GTAW', date: '2025-01-04' },
  });
  const added = drafts.filter(({ role }) => role === 'enWelder' || role === 'enProcess');
  expect(added.map(({ key, pos, welders }) => `${key} ${pos} ${welders}`)).toEqual([
    'auto:en:V:0:3:welder 960 B',
    'auto:en:V:0:6:proc 1440 undefined',
  ]);
  expect(pending.map(({ key }) => key)).toEqual(['pend:V:0:8:welder']);
});

test('whole seams by table 29, and the annular ring', () => {
  const openings = [{ id: 'o', size: 600, padDia: 1200 }];
  // Stainless steel leads the vertical seam to table 31. The bottom test is set to LT, yet the
  // bottom seams are still expected with VB.
  const over = { openings, roof: {}, ndtRules: { bottomTest: 'LT' }, en14015: { material: 'stainless' } };
  const { drafts } = trialRun(en14015, { ...EN, ...over }, {}, (seam) => seam !== 'AS:5');
  // biome-ignore format: one line is one seam
  const expected = {
    'V:0:1': ['pt10 PT Tablo 31'], AB: ['VB VB Tablo 29'], 'AS:1': ['VB VB Tablo 29'], SB: ['MT MT Tablo 29 f / g'], RS: ['LT LT Tablo 29 h'],
    'N:o:1': ['MT MT Tablo 29'], 'N:o:2': ['LT LT Tablo 29'], 'N:o:3': ['MT MT Tablo 29'],
  };
  // Each seam's list has to end with the visual examination, added here once for all of them.
  for (const [seam, marks] of Object.entries(expected))
    expect(wholesOf(drafts, seam)).toEqual(
      [...marks, 'VT VT 19.4.3 / Tablo 29'].map((mark) => `auto:en:${seam}:${mark}`),
    );
  // One in four of 14; the fifth isn't there yet.
  expect(spotsOf(drafts, ':AS:')).toEqual(['AS:1', 'AS:9', 'AS:13'].map((seam) => `auto:en:${seam}:RT RT ${seam} 550`));
});
