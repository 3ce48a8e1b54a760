/*
 * Runs the API 620 rules on one small trial tank and compares the drafted marks with lists written
 * out in full. A shared weld log feeds the cases about spots, since these depend on who welded
 * which seam to which procedure. Thick seams are tried without a log, because their examination
 * does not wait for welding. A changed key, clause, position or order therefore fails a case.
 */
import { expect, test } from 'vitest';
import { spotsOf, trialCourse, trialRun, wholesOf } from '../trialRun.fixture.ts';
import { api620 } from './api620.ts';
import { api620CircExtra, api620LongExtra } from './quotas.ts';

// biome-ignore format: one line is one length
test.each([
  [3048,   0, 0],
  [18_288, 1, 1],
  [20_000, 2, 1],
  [70_000, 5, 3],
])('%d mm of joint have so many more spots', (length, along, around) => {
  expect([api620LongExtra(length), api620CircExtra(length)]).toEqual([along, around]);
});

/**
 * At 32 mm the first course is just over the 31.75 mm limit, so its vertical seams are examined
 * whole and take no part in the spot counts.
 */
const courses = [trialCourse({ thickness: 32 }), trialCourse({ startOffset: 5000 }), trialCourse({})];
const TANK = { standard: 'API620', courses };

/** All seams of the second course, and the horizontal one above it. */
const WELDS = {
  ...Object.fromEntries(
    [1, 2, 3, 4, 5, 6, 7, 8].map((n) => [`V2-0${n}`, { welders: n === 1 ? 'A B' : 'A', wps: 'P1' }]),
  ),
  H2: { welders: 'B C', wps: 'P2', date: '2025-02-01' },
  'V3-01': { welders: '', wps: 'P3', date: '2025-03-01' },
};

test('spots follow the welds, and some of them move to junctions', () => {
  const { drafts, pending } = trialRun(api620, TANK, WELDS);
  // Four spots count towards the junction share: three vertical ones and the first on H:1. A
  // quarter is one, the tank's minimum makes it two, and the last two vertical spots move to 2400
  // and 0, while the first stays at mid-seam, 1200.
  expect(spotsOf(drafts, 'auto:620')).toEqual([
    'auto:620:V:1:1:first10 RT V:1:1 1200',
    // 21.6 m are welded: the spots aim at 10,668 and, at most, 21,600 mm.
    'auto:620:vg:t12:add:1 RT V:1:5 2400',
    'auto:620:vg:t12:add:2 RT V:2:1 0',
    'auto:620:H:1:first10 RT H:1 5000',
    'auto:620:hg:t12:add:1 RT H:1 15000',
    'auto:620:hg:t12:add:2 RT H:1 45000',
    'auto:620:hg:t12:add:3 RT H:1 75000',
  ]);
  // B welded on V:1:1 already, so C alone is new on the horizontal seam.
  expect(drafts.find(({ key }) => key.endsWith('H:1:first10'))?.welders).toEqual(['C']);
  expect(pending.map(({ key }) => key)).toEqual(['pend:V:2:1:welder']);
});

test('without horizontal seams around them no spot can lie on a junction', () => {
  const { pending } = trialRun(api620, TANK, WELDS, (seam) => !seam.startsWith('H:'));
  expect(pending.at(-1)?.text.en).toBe('API 620: 2 junction spots required, 0 placed');
});

test('thick seams are examined whole; under full efficiency all vertical ones', () => {
  const over = { openings: [{ id: 'o', size: 600, padDia: 1200 }], api620: { backingStrips: true } };
  const spot = trialRun(api620, { ...TANK, ...over }).drafts;
  expect(wholesOf(spot, 'V:0:1')).toEqual([
    'auto:620:V:0:1:full RT 5.26.3',
    'auto:620:V:0:1:MTbk MT 7.17.1.3',
    'auto:620:V:0:1:VT VT 7.16.1',
  ]);
  expect(wholesOf(spot, 'H:0')).toEqual(['auto:620:H:0:MTbk MT 7.17.1.3', 'auto:620:H:0:VT VT 7.16.1']);
  expect(wholesOf(spot, 'N:o:2').map((mark) => mark.slice(15))).toEqual([
    'LT LT 7.18.2.3',
    'MT MT 7.18.2.2',
    'VT VT 7.16.2',
  ]);

  const full = { api620: { efficiency: 'full', uniformBottom: false } };
  const { drafts } = trialRun(api620, { ...TANK, ...full }, WELDS);
  expect(wholesOf(drafts, 'V:1:1')[0]).toBe('auto:620:V:1:1:full RT Tablo 5-2 Not 3 / 5.26.4');
  expect(spotsOf(drafts, 'V:1:1:j')).toEqual(['auto:620:V:1:1:jtop RT V:1:1 2400', 'auto:620:V:1:1:jbot RT V:1:1 0']);
  // P1 and P3 were used on vertical seams, which full efficiency covers; P2 still needs its spot.
  expect(spotsOf(drafts, ':wps')).toEqual(['auto:620:H:1:wps RT H:1 5000']);
  expect(spotsOf(drafts, ':AS:1:')).toEqual(['auto:620:AS:1:RT RT AS:1 674']);
});
