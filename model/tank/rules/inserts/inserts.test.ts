/*
 * Runs the insert rules on a trial tank of one course and compares the marks as short strings. The
 * whole list is compared, so an extra mark or another order fails as well. The cases sit on the
 * limits: an opening whose pad just reaches the seam or just misses it, and a plate that is just
 * high enough for its course or not.
 */
import { expect, test } from 'vitest';
import { trialCourse, trialRun } from '../trialRun.fixture.ts';
import { inserts } from './inserts.ts';

/**
 * A mark reads as its key without `auto:`, then place and film length if it has a place, then the
 * clause. Marks along a whole seam have no place and show key and clause alone.
 */
function marksOf(tank: object) {
  const { drafts } = trialRun(inserts, { courses: [trialCourse({})], ...tank });
  return drafts.map(({ key, pos, film, source }) =>
    [key.replace(/^auto:/, ''), ...(pos === undefined ? [] : [pos, `film ${film}`]), source.clause].join(' '),
  );
}

/** So far from the seam at 10,000 mm; its pad reaches 550 mm. */
const opening = (distance: number, more: object = {}) => ({
  ...{ id: 'o', type: 'manhole', size: 600, padDia: 1100, elevation: 1200, onSeamAccepted: true },
  pos: { mode: 'seam', seamKey: 'V:0:1', distance },
  ...more,
});

// biome-ignore format: one line is one opening
test.each([
  ['API650', opening(549), ['os:V:0:1:o:RT 1200 film 1800 5.7.3.4']],
  ['API650', opening(550), []],
  ['API650', opening(300, { padDia: 500 }), []],
  ['API650', opening(0, { onSeamAccepted: undefined }), []],
  ['API650', opening(0, { pos: { mode: 'angle', angle: 359 } }), ['os:V:0:8:o:RT 1200 film 1800 5.7.3.4']],
  ['EN14015', opening(0), ['os:V:0:1:o:RT 1200 film 1100 13.7.2', 'os:V:0:1:o:MT 13.7.2']],
  ['API620', opening(0), []],
])('%s: %j', (standard, one, expected) => {
  // At 549 mm the pad of 550 mm radius covers the seam, at 550 mm it does not. The film is 3 × 600
  // = 1800 mm by API 650, but the pad's 1100 mm by EN 14015.
  expect(marksOf({ standard, openings: [one] })).toEqual(expected);
});

const sides = (names: readonly string[], marks: readonly string[]) =>
  names.flatMap((side) => marks.map((mark) => `p:PS:p1:${side}:${mark}`));
/**
 * A plate as high as its course has no horizontal sides. 2399 mm still counts as full height, 2398
 * mm does not.
 */
const TALL = ['left', 'right'];
const ALL = ['left', 'right', 'bottom', 'top'];

// biome-ignore format: one line is one plate
test.each([
  ['API650', { h: 2399, thickness: 8 }, TALL, ['RT 1200 film 150 8.1.2.2 e']],
  ['API650', { h: 2399, thickness: 20 }, TALL, ['RT 1200 film 150 8.1.2.2 e', 'jTop 2400 film 150 8.1.2.2 e', 'jBot 0 film 150 8.1.2.2 e']],
  ['EN14015', { h: 2399, thickness: 28 }, TALL, ['RTfull 8.1.2.2 e', 'jTop 2400 film 400 8.1.2.2 e', 'jBot 0 film 400 8.1.2.2 e']],
  ['API650', { h: 2398 }, ALL, ['RTfull 8.1.2.2 d']],
  ['API620', { h: 2398 }, ALL, ['RTfull 5.26.5 a']],
  ['API620', { h: 2400 }, TALL, ['RT 1200 film 152 5.26.5 b']],
  ['API650', { h: 2400, kind: 'door' }, TALL, []],
])('%s: an insert plate of %j', (standard, patch, names, marks) => {
  // All visual marks of a plate come before its radiographs. A door plate gets no more than these.
  expect(marksOf({ standard, patches: [{ elevation: 1200, ...patch }] })).toEqual([
    ...sides(names, ['VT 7.3.2.1 / 8.5.2']),
    ...sides(names, marks),
  ]);
});

// Built to API 620 and of full height, this plate would get spots on a new tank.
test('on an old tank the whole plate is examined, by API 653', () => {
  const patches = [{ elevation: 1200, h: 2400 }];
  expect(marksOf({ standard: 'API620', api653: { enabled: true }, patches })).toEqual([
    ...sides(TALL, ['VT 12.1.1.5']),
    ...sides(TALL, ['RTfull 12.2.1.8']),
  ]);
});
