/*
 * Runs the api653 rules on a small trial shell and compares the drafts with lists of short
 * strings. Each test sets origins, patches or welds through run, lets the rules make their marks
 * and then picks out spots or whole-seam marks. Keys are compared without their common prefix,
 * mostly followed by method and position or clause. The order of the lists matters too, since it
 * follows the order in which the rules add their marks.
 */
import { expect, test } from 'vitest';
import { spotsOf, trialCourse, trialRun, wholesOf } from '../trialRun.fixture.ts';
import { api653 } from './api653.ts';

/**
 * The second course is shifted by 5 m, so its vertical seams don't stand above those of the first.
 */
const courses = [trialCourse({}), trialCourse({ startOffset: 5000 })];
/**
 * The tank's own fields are spread last, so a test can replace the api653 settings as a whole, as
 * the one for a rebuilt tank does.
 */
const run = (tank: object, welds = {}, isActive?: (seam: string) => boolean) =>
  trialRun(api653, { courses, api653: { enabled: true }, ...tank }, welds, isActive);
const onlyOf = (marks: readonly string[]) => marks.map((mark) => mark.replace('auto:653:', ''));

// On the 2400 mm seam the extra film lies at 0.45 × 2400 = 1080 and the junction film at the top
// end. The 80,000 mm horizontal seam needs 80,000 / 15,240 = 5.25, so 6 films, each in the middle
// of its sixth.
test('an old tank needs nothing; new and repaired joints do', () => {
  expect(run({}).drafts).toEqual([]);
  const origin = (origin: string) => ({ origin });
  const seamData = {
    ...{ 'V:0:1': origin('newExisting'), 'V:0:2': origin('newNew'), 'V:0:3': origin('repaired') },
    ...{ 'H:0': origin('newExisting'), SB: origin('newExisting'), 'AS:1': origin('repaired') },
  };
  const { drafts } = run({ seamData });
  expect(onlyOf(spotsOf(drafts))).toEqual([
    'V:0:1:v RT V:0:1 1080',
    'V:0:1:jtop RT V:0:1 2400',
    ...[1, 2, 3, 4, 5, 6].map((film) => `H:0:h:${film} RT H:0 ${Math.round(((film - 0.5) * 80000) / 6)}`),
  ]);
  // Marks for a full length carry no film size, hence the two alternatives.
  expect(drafts.every(({ extent, film }) => extent === 'full' || film === 152)).toBe(true);
  expect(onlyOf(wholesOf(drafts, 'V:0:3'))).toEqual(['V:0:3:full RT 12.1.3.2', 'V:0:3:VT VT 12.1.1.5']);
  expect(onlyOf(wholesOf(drafts, 'SB'))).toEqual(['SB:VB VB 12.1.6.1', 'SB:LT LT 12.1.6.1']);
  // The first two marks are the full radiography and the visual examination that any repaired butt
  // joint gets; those of the annular ring follow.
  expect(onlyOf(wholesOf(drafts, 'AS:1')).slice(2)).toEqual(['AS:1:UT UT 12.3.3.4 b', 'AS:1:MTcz MT 12.3.3.4 b']);
});

test('new and repaired stretches of an old horizontal seam', () => {
  const origins = ['newExisting', 'newExisting', 'newExisting', 'repaired', 'newNew'];
  const seamData = Object.fromEntries(origins.map((origin, at) => [`HS:0:${at + 1}`, { origin }]));
  const { drafts } = run({ seamData });
  // 30 m in three stretches: two films, on the first and the third.
  expect(onlyOf(spotsOf(drafts))).toEqual(['H:0:hs:1 RT H:0 10000', 'H:0:hs:2 RT H:0 30000', 'H:0:hsnn RT H:0 50000']);
  expect(onlyOf(wholesOf(drafts, 'H:0'))).toEqual(['H:0:hsfull RT 12.1.3.2', 'H:0:hsVT VT 12.1.1.5']);
});

/** At 0° and across the horizontal seam, unless told otherwise. */
const door = (more: object) => ({ kind: 'door', tag: 'D', elevation: 2000, w: 1000, h: 2000, thickness: 12, ...more });

// The first door reaches from 1000 to 3000 mm and crosses the horizontal seam at 2400, thus 1400
// up its sides; its bottom crosses a vertical seam at 500. The third ends exactly at 2400, which
// is no crossing. A rejected film asks for defect100 on the 12 mm door but not on the 30 mm plate.
test.each([
  [
    door({}),
    {},
    [
      'left:c0 0',
      'left:c1 2000',
      'right:c0 0',
      'right:c1 2000',
      'left:v1 1000',
      'bottom:h1 500',
      'left:x926',
      'right:x926',
      'left:x0 1400',
      'right:x0 1400',
      'bottom:x0 500',
    ],
  ],
  [
    door({ thickness: 30, kind: 'replacement', elevation: 1100, angle: 10 }),
    { 'D-L': 'reject' },
    ['left:full', 'left:c0 0', 'left:c1 2000', 'right:full', 'right:c0 0', 'right:c1 2000', 'bottom:h1 500'],
  ],
  [
    door({ h: 2400, elevation: 1200, angle: 10 }),
    { 'D-L': 'reject' },
    ['left:c0 0', 'left:c1 2400', 'right:c0 0', 'right:c1 2400', 'left:v1 1200', 'left:defect100'],
  ],
  [door({ shape: 'circle', kind: 'replacement' }), {}, ['circle:1 786']],
  [door({ shape: 'circle', kind: 'replacement', thickness: 26 }), {}, ['circle:full']],
  [door({ kind: 'insert' }), {}, []],
])('%j, results %j', (patch, results, expected) => {
  // An RT result of cycle 0 is what the rule looks for; a later cycle wouldn't count.
  const ndt = (result: string) => ({ ndt: [{ id: 'n', method: 'RT', cycle: 0, result }] });
  const welds = Object.fromEntries(Object.entries(results).map(([code, result]) => [code, ndt(result)]));
  const { drafts } = run({ patches: [patch] }, welds);
  expect(
    drafts.map(({ key, pos }) => `${key.replace('auto:653:PS:p1:', '')}${pos === undefined ? '' : ` ${pos}`}`),
  ).toEqual(expected);
});

// The first patch reaches out to 14,723.8 + 200 = 14,923.8 mm and is in the zone, the second stops
// 0.1 mm short of it. The third lies in the zone as well but is a weld repair, so it gets MT in
// place of MTcz. The key stays VB although the method is LT.
test('a bottom patch is looked at once, also when its seam counts as repaired', () => {
  const patch = (more: object) => ({ shape: 'circle', w: 400, ...more });
  // The shell is at 15,000 mm, the critical zone begins at 14,923.8 mm.
  const bottomPatches = [
    patch({ radius: 14723.8 }),
    patch({ radius: 14723.7 }),
    patch({ kind: 'weldRepair', radius: 14900 }),
  ];
  const { drafts } = run({
    bottomPatches,
    seamData: { 'BPS:bp1': { origin: 'repaired' } },
    ndtRules: { bottomTest: 'LT' },
  });
  expect(onlyOf(drafts.map(({ key, method }) => `${key} ${method}`))).toEqual([
    ...['BPS:bp1:VT VT', 'BPS:bp1:VB LT', 'BPS:bp1:MTcz MT'],
    ...['BPS:bp2:VT VT', 'BPS:bp2:VB LT'],
    ...['BPS:bp3:VT VT', 'BPS:bp3:VB LT', 'BPS:bp3:MT MT'],
  ]);
});

// Five new vertical seams meet the old horizontal one at their tops: 5 places, a quarter is 1.25,
// so 2 films.
test('a tank that is built up again: a quarter of the places where new seams meet old ones, and the annular ring', () => {
  const seamData = Object.fromEntries([1, 2, 3, 4, 5].map((n) => [`V:0:${n}`, { origin: 'newNew' }]));
  const { drafts } = run({ seamData, api653: { enabled: true, reconstructed: true } });
  expect(onlyOf(spotsOf(drafts, ':V:'))).toEqual(['V:0:1:r25:2400 RT V:0:1 2400', 'V:0:3:r25:2400 RT V:0:3 2400']);
  expect(spotsOf(drafts, ':ann')).toHaveLength(14);
});
