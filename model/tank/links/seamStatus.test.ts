/*
 * Checks how the state of a weld is shown on the map of a tank, and how such states add up to the
 * progress of its bottom, courses and roof. The first test builds one weld per case and asks
 * `seamStatus` for its state and badge. The others pass hand-written states by seam key to
 * `courseProgress`, together with a real layout, so the two steps are tested apart from each
 * other.
 */
import { expect, test } from 'vitest';
import { newProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import type { WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { defaultRoof } from '../record/roof.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { courseProgress } from './courseProgress.ts';
import { type MapState, seamStatus } from './seamStatus.ts';

/**
 * The cycle ties a result to a repair: `vt('accept', 1)` belongs to the weld after `repair`, which
 * has cycle 1 too. It also keeps the ids apart, n0 and n1.
 */
const vt = (result: NdtResult['result'], cycle = 0): NdtResult => ({ id: `n${cycle}`, method: 'VT', cycle, result });
const repair = { id: 'r', cycle: 1 };
const date = '2025-03-14';
/**
 * The key must be the id of the approval stage in the project below, or the signature would belong
 * to no stage.
 */
const signed = (state: 'approved' | 'rejected') => ({ client: { state } });

// biome-ignore format: one line is one case
test.each<[string, Partial<WeldRecord>, MapState, WeldStatus?]>([
  ['nothing done yet',             {},                                                                    'pending'],
  ['nothing done, whatever rules', {},                                                                    'pending',  'ndtPending'],
  ['welded',                       { date },                                                              'welded'],
  ['examined, not signed off',     { ndt: [vt('accept')] },                                               'approval'],
  ['held back by the rules',       { ndt: [vt('accept')] },                                               'welded',   'ndtPending'],
  ['signed off',                   { ndt: [vt('accept')], approval: signed('approved') },                 'accepted'],
  ['refused by the client',        { ndt: [vt('accept')], approval: signed('rejected') },                 'red'],
  ['rejected',                     { ndt: [vt('reject')] },                                               'red'],
  ['repaired',                     { ndt: [vt('reject')], repairs: [repair] },                            'repair'],
  ['repaired and accepted',        { ndt: [vt('reject'), vt('accept', 1)], repairs: [repair], approval: signed('approved') }, 'repaired'],
  ['cut out before it had a date', { repairs: [{ ...repair, cutOut: true }] },                            'cut'],
])('a seam on the map: %s', (_, weld, state, gated) => {
  const project = newProject('Site', { approvalStages: [{ id: 'client', name: 'Müşteri', enabled: true }] });
  // `gated` is undefined in most cases. With 'ndtPending' the same accepted weld goes from
  // 'approval' back to 'welded', while a weld with nothing done stays 'pending'.
  const status = seamStatus(newWeld(weld), project, gated);
  expect(status.state).toBe(state);
  // None of the one enabled stage has signed, hence '0/1'. Any other state must come without a
  // badge, also when the stage has signed.
  expect(status.badge).toBe(state === 'approval' ? '0/1' : undefined);
});

/**
 * `over` is spread last, so a case can replace even the courses and the roof. Seams that `states`
 * doesn't name have no entry in the map at all.
 */
const progressOf = (over: Partial<TankDefinition>, states: Record<string, MapState>) => {
  const tank = defaultTank({ courses: defaultTank().courses.slice(0, 3), roof: defaultRoof(30000), ...over });
  const map = new Map(Object.entries(states).map(([key, state]) => [key, { state }]));
  return courseProgress(tank, layoutOf(tank), map);
};

test('progress by the length of the seams, in the order of erection', () => {
  // The keys V:1:1 to V:1:10: all vertical seams of course c1, counted from 1.
  const verticals = Object.fromEntries(Array.from({ length: 10 }, (_, at) => [`V:1:${at + 1}`, 'welded' as const]));
  // H:0 is accepted and the verticals are only welded, so c1 is welded to 100 percent but examined
  // and accepted to 94 / (24 + 94), rounded to 80. It is complete all the same: that doesn't wait
  // for acceptance.
  const rows = progressOf({}, { ...verticals, 'H:0': 'accepted', 'V:0:1': 'cut' });
  expect(rows.map(({ id }) => id)).toEqual(['bottom', 'c0', 'c1', 'c2', 'roof']);
  // 24 m of vertical seams and 94 m of the horizontal one below them.
  expect(rows[2]).toMatchObject({ seams: 11, welded: 100, ndt: 80, accepted: 80, complete: true });
  // A seam that was cut out counts as not welded: V:0:1 adds nothing to c0. H:0 isn't among its 10
  // seams, as it belongs to the course above.
  expect(rows[1]).toMatchObject({ seams: 10, welded: 0, complete: false });
  expect(rows[0]).toMatchObject({ welded: 0, complete: false });

  // A short seam that is left out of a large bottom is rounded away.
  const [, ...others] = layoutOf(defaultTank()).seams.filter(({ view }) => view === 'bottom');
  const bottom = (seams: typeof others) => Object.fromEntries(seams.map(({ key }) => [key, 'accepted' as const]));
  expect(progressOf({}, bottom(others))[0]).toMatchObject({ welded: 100, accepted: 100, complete: true });
  // Here 21 seams are missing, the first one and 20 more, which is too much to be rounded away.
  expect(progressOf({}, bottom(others.slice(20)))[0]).toMatchObject({ complete: false });

  const jacked = progressOf({ build: 'jacking' }, { 'H:0': 'accepted' });
  // With jacking the top course comes first, then the roof, then the other courses downwards.
  expect(jacked.map(({ id }) => id)).toEqual(['bottom', 'c2', 'roof', 'c1', 'c0']);
  // H:0 now counts for c0, the later of the two courses it joins: 10 verticals and this one make
  // 11 seams. Without the verticals, its length alone gives the 80 percent.
  expect(jacked[4]).toMatchObject({ seams: 11, welded: 80, complete: false });
});
