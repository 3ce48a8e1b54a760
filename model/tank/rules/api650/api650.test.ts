/*
 * Runs the API 650 rules on small trial tanks, from the quota arithmetic up to the finished marks.
 * Most cases feed a weld log, options or the state of earlier films into `trialRun` and compare
 * keys and positions of the drafts, and what stays pending. Most tanks have courses 2400 mm high,
 * so 2400 is the top end of a vertical seam and 0 its bottom end.
 */
import { expect, test } from 'vitest';
import type { NdtRuleOptions } from '../../record/ndtRules.ts';
import { hashFrac } from '../hashFrac.ts';
import { spotsOf, trialCourse, trialRun, wholesOf } from '../trialRun.fixture.ts';
import { api650 } from './api650.ts';
import { annularSpots, extraSpots } from './quotas.ts';

// biome-ignore format: one line is one length
test.each([
  [3000,   0, 0],
  [18_000, 0, 0],
  [18_001, 1, 0],
  [33_000, 1, 0],
  [48_001, 2, 1],
  [63_000, 2, 1],
  [93_001, 3, 2],
])('%d mm of seam have so many more spots', (length, vertical, horizontal) => {
  // The first 3 m are taken off, and a rest counts only when it is more than half a step. So
  // 18,000 mm leaves exactly half of 30,000 and adds nothing, while one millimetre more adds a
  // spot.
  expect([extraSpots(length, 30_000), extraSpots(length, 60_000)]).toEqual([vertical, horizontal]);
});

const course = (thickness: number, startOffset = 0) => trialCourse({ thickness, startOffset });
const THIN = { courses: [course(10), course(10, 5000)] };
/**
 * Leaves out bottom, roof and nozzles, so that the shell seams alone are active.
 */
const ofShell = (seam: string) => /^[VH]:/.test(seam);

test('one spot for each welder, more for each 30 m, and a part of them on junctions', () => {
  // The dates put V1-03 before V1-01, so welder A's spot belongs on V:0:3 although V:0:1 comes
  // first by number.
  const { drafts, pending } = trialRun(api650, THIN, {
    'V1-03': { welders: 'A', date: '2025-01-02' },
    'V1-01': { welders: 'A', date: '2025-01-03' },
    'V1-02': { welders: 'A B C', date: '2025-01-04' },
    'V1-04': { welders: '', date: '2025-01-05' },
    ...Object.fromEntries([5, 6, 7, 8].map((n) => [`V1-0${n}`, { welders: 'A', date: `2025-01-1${n}` }])),
  });
  // Eight seams make 19.2 m, and less 3 m that is just over half of 30 m, so one spot is added.
  // 18,000 mm is seven and a half seams, hence V:0:8. Seams of the lowest course that have no
  // other film get one at a place drawn from their key.
  expect(spotsOf(drafts, ':V:').concat(spotsOf(drafts, 'auto:v'))).toEqual([
    // The first of three in welding order; its quarter and the two of the tank lie on junctions.
    'auto:V:0:3:RT:first3m RT V:0:3 2400',
    'auto:V:0:2:RT:first3m RT V:0:2 1200',
    ...['V:0:1', 'V:0:4', 'V:0:5', 'V:0:6', 'V:0:7'].map(
      (seam) => `auto:${seam}:RT:lowRand RT ${seam} ${Math.round(2400 * hashFrac(`${seam}:lowRand`, 0.3, 0.85))}`,
    ),
    // 19.2 m are welded: 18 m along them.
    'auto:vg:t10:add:1 RT V:0:8 2400',
  ]);
  const noteOf = (part: string) => drafts.find(({ key }) => key.includes(part))?.source.note;
  expect(noteOf('V:0:2:RT:first3m')).toBe('ilk 3 m — kaynakçı B + C (t 10 mm); iki kaynakçı tek spotla (8.1.2.5)');
  // The added spot is the one moved for the quarter; the spot on V:0:3 then brings the tank to
  // two.
  expect(noteOf('vg:t10')).toBe(
    'ek 30 m spotu #1 — 19 m tamamlanmış düşey dikiş (t 10 mm), kaynakçıdan bağımsız · kesişimde (≥ %25 kuralı)',
  );
  expect(pending.map(({ key }) => key)).toEqual(['pend:V:0:4:welder']);
  // The list above computes its places with the same function, so this line alone pins its value.
  // On 2400 mm it gives 1160.
  expect(hashFrac('V:0:1:lowRand', 0.3, 0.85)).toBeCloseTo(0.483158, 6);
});

// biome-ignore format: one line is one tank
test.each<[string, string, (seam: string) => boolean, string[], string[]]>([
  ['a quarter of 4 is 1, but a tank has 2',    'A B C D',       ofShell,           ['V:0:1:RT:first3m', 'V:0:2:RT:first3m'], []],
  ['a quarter of 5 is 2',                      'A B C D E',     ofShell,           ['V:0:1:RT:first3m', 'V:0:2:RT:first3m'], []],
  ['one spot is not enough: a film is added',  'A A A',         ofShell,           ['V:0:1:RT:first3m', 'V:0:2:RT:min'],     []],
  ['one seam has but one end on a junction',   'A',             ofShell,           ['V:0:1:RT:first3m'],                     ['vj:min']],
  ['no horizontal seam is there yet',          'A B C D',       (s) => s[0] === 'V', [],                                     ['vg:t10:junction', 'vj:min']],
])('junctions: %s', (_, welders, isActive, films, missed) => {
  // The position in the text gives the seam: the first code goes to V1-01, the second to V1-02.
  const welds = welders.split(' ').map((code, at) => [`V1-0${at + 1}`, { welders: code }]);
  const { drafts, pending } = trialRun(api650, THIN, Object.fromEntries(welds), isActive);
  // The lowest course meets a horizontal seam only at its top, so a film on a junction has to lie
  // at 2400.
  const onJunctions = drafts.filter(({ junction, pos }) => junction && pos === 2400);
  // Spots that exist are moved before a film is added. With `A A A` there is a single spot, so
  // V:0:2 gets an extra `min` film; with one seam no second end is left, and the shortfall stays
  // pending.
  expect(onJunctions.map(({ key }) => key)).toEqual(films.map((key) => `auto:${key}`));
  expect(pending.map(({ key }) => key)).toEqual(missed.map((key) => `pend:${key}`));
});

// biome-ignore format: one line is one tank
test.each<[string, object, string[]]>([
  ['along its seam',           { 'auto:V:1:1:RT:first3m': { end: 'along' } }, ['V:1:2:RT:first3m 0', 'V:1:1:RT:min 0']],
  ['at the end of its seam',   { 'auto:V:1:1:RT:first3m': { end: 'bot' } },   ['V:1:1:RT:first3m 0', 'V:1:2:RT:first3m 0']],
])('a spot that was filmed %s stays there, and others lie on junctions', (_, markState, films) => {
  const welds = { 'V2-01': { welders: 'A' }, 'V2-02': { welders: 'B' } };
  const { drafts } = trialRun(api650, { ...THIN, markState }, welds, ofShell);
  // The upper course has its junctions at 0. A spot filmed along the seam cannot move, so its seam
  // gets an extra `min` film at the free end; one filmed at the bottom end counts as it is.
  expect(drafts.flatMap(({ key, junction, pos }) => (junction ? `${key.slice(5)} ${pos}` : []))).toEqual(films);
});

test('thicker seams have a film at every junction, welded or not', () => {
  const courses = [course(12), course(12, 5000), course(28)];
  // The empty log shows that these films do not wait for welders or dates.
  const { drafts } = trialRun(api650, { courses }, {}, ofShell);
  expect(spotsOf(drafts, ':V:0:1:')).toEqual([
    'auto:V:0:1:RT:lowBot RT V:0:1 75',
    'auto:V:0:1:RT:lowRand RT V:0:1 1160',
    'auto:V:0:1:RT:jTop RT V:0:1 2400',
  ]);
  expect(spotsOf(drafts, ':V:1:1:')).toEqual(['auto:V:1:1:RT:jTop RT V:1:1 2400', 'auto:V:1:1:RT:jBot RT V:1:1 0']);
  expect(spotsOf(drafts, ':V:2:1:')).toEqual(['auto:V:2:1:RT:jBot RT V:2:1 0']);
  // At 28 mm the seam is filmed whole, and the film at its lower junction comes on top of that.
  expect(wholesOf(drafts, 'V:2:1')).toEqual(['auto:V:2:1:RT:full RT 8.1.2.2 c', 'auto:V:2:1:VT:vt VT 7.3.2.1 / 8.5.2']);
});

test('horizontal seams are counted by what is welded of them', () => {
  // Segments of 10 m; the second one is welded first.
  const welds = (count: number) =>
    Object.fromEntries(
      Array.from({ length: count }, (_, at) => [`H1-0${at + 1}`, { date: at === 1 ? '2024-12-01' : '2025-01-01' }]),
    );
  // `welds` is spread last, and `more` can add an entry for the whole seam without replacing
  // segments.
  const spots = (count: number, more = {}) =>
    spotsOf(trialRun(api650, THIN, { ...more, ...welds(count) }, ofShell).drafts, ':hg:');
  expect(spots(0)).toEqual([]);
  // Three segments are 30 m, which leaves 27 m after the first 3 and adds nothing. The film lies
  // at 20000, in the second segment, because that one has the earliest date.
  expect(spots(3)).toEqual(['auto:hg:t10:first RT H:0 20000']);
  // With 40 m welded, 37 m are left, more than half of 60, so one spot aims at 33,000 and takes
  // the middle of that segment.
  expect(spots(4)).toEqual(['auto:hg:t10:first RT H:0 20000', 'auto:hg:t10:add:1 RT H:0 30000']);
  // The log may also list the seam as a whole, which nobody welds.
  expect(spots(3, { H1: { date: '' } })).toEqual(spots(3));
  // Logged as a whole, the seam has no first segment, so the film falls back to the stretch at
  // 1500 mm, whose middle is 2500.
  expect(spotsOf(trialRun(api650, THIN, { H1: {} }, ofShell).drafts, ':hg:')).toEqual([
    'auto:hg:t10:first RT H:0 2500',
    'auto:hg:t10:add:1 RT H:0 30000',
  ]);
});

test.each<[Partial<NdtRuleOptions>, number, string[]]>([
  [{}, 6, ['AS:1', 'AS:5', 'AS:7', 'AS:9', 'AS:11']],
  [{ annularJoint: 'double' }, 2, ['AS:1', 'AS:7']],
])('the annular ring with %j has %d films, and no other seam takes the place of one', (ndtRules, count, seams) => {
  const annular = { count: 12, width: 750, projection: 60, thickness: 8 };
  // AS:3 is one of the six chosen seams but inactive. It drops out, and neither AS:2 nor AS:4
  // steps in.
  const { drafts } = trialRun(api650, { bottom: { annular }, ndtRules }, {}, (seam) => seam !== 'AS:3');
  expect(annularSpots(12, ndtRules.annularJoint ?? 'backing')).toBe(count);
  expect(spotsOf(drafts, ':ann')).toEqual(seams.map((seam) => `auto:${seam}:RT:ann RT ${seam} 675`));
});

// biome-ignore format: one line is one tank
test.each([
  [{},                                                          'VB 7.3.3.1', 'MT 7.2.4.1', ['LT 7.3.8.1', 'VT 7.3.2.2 / 8.5.2']],
  [{ bottomTest: 'LT', shellBottom: 'PT', roofTest: 'PT' },     'LT 7.3.3.1', 'PT 7.2.4.1', ['PT 7.3.8.1', 'VT 7.3.2.2 / 8.5.2']],
  [{ roofGasTight: false },                                     'VB 7.3.3.1', 'MT 7.2.4.1', ['VT 7.3.8.2']],
])('whole seams with %j', (ndtRules, bottom, shellBottom, roof) => {
  const { drafts } = trialRun(api650, { roof: {}, ndtRules });
  // Drops the key, so that seams of different names can be compared by method and clause.
  const on = (seam: string) => wholesOf(drafts, seam).map((mark) => mark.split(' ').slice(1).join(' '));
  // Bottom seams are compared by their first mark only; the roof lists are complete and show that
  // without gas tightness just the visual mark remains.
  expect([on('AB')[0], on('SB')[0], on('RS'), on('RR:1')]).toEqual([bottom, shellBottom, roof, roof]);
});

test('of an existing tank only the new welds are built to it', () => {
  // A repaired seam, an empty entry and seams without any entry all count as old.
  const seamData = { 'V:0:2': { origin: 'newNew' }, 'V:0:3': { origin: 'repaired' }, 'V:0:4': null };
  const { drafts } = trialRun(api650, { api653: { enabled: true }, seamData });
  expect([...new Set(drafts.map(({ seam }) => seam))]).toEqual(['V:0:2']);
});
