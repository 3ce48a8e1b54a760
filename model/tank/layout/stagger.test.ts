/*
 * Tests how courses are turned against each other and how seams that are too close are found.
 * Offsets chosen by autoStagger go through buildLayout, so the choice and the check must agree on
 * the same distances. The fast pair search is compared with a plain one, and absurd plate lengths
 * must still come to an end.
 */
import { expect, test } from 'vitest';
import { verticalSeamPositions } from '../geometry/ring.ts';
import { normalizeCourse, type ShellCourse } from '../record/course.ts';
import { coursesFromDiameter, midCircumference } from '../record/sizing.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { buildLayout } from './buildLayout.ts';
import { autoStagger, pickStartOffset, staggerPairs } from './stagger.ts';

const size = { diameter: 10000, height: 6600, courseHeight: 2400, plateLength: 9000, thicknesses: [8, 6, 6] };
const tankWith = (over: Partial<TankDefinition>) =>
  defaultTank({ diameter: 10000, courses: coursesFromDiameter(size), ...over });
const staggered = (tank: TankDefinition) => {
  const placed = { ...tank, courses: autoStagger(tank) };
  return { offsets: placed.courses.map(({ startOffset }) => startOffset), issues: buildLayout(placed).issues };
};

test('each course is placed against the one below', () => {
  expect(staggered(tankWith({}))).toEqual({ offsets: [0, 3000, 6000], issues: [] });
  // A third of a plate leaves 31435 − 30000 = 1435 mm, and half a plate leaves even less, so steps
  // of 50 mm are tried until 1500 fits. The third course needs a way of 1550 from there.
  expect(staggered(tankWith({ minStagger: 1500 }))).toEqual({ offsets: [0, 1500, 3050], issues: [] });
  const { offsets, issues } = staggered(tankWith({ minStagger: 2500 }));
  // No place keeps 2500 mm, so each upper course falls back to a third of a plate, and the check
  // reports what remains.
  expect(offsets).toEqual([0, 3000, 6000]);
  expect(issues.map(({ text }) => text)).toEqual([
    {
      tr: 'V1-04 ↔ V2-03: düşey dikiş aralığı 1435 mm < 2500 mm (5t / ek alt sınır).',
      en: 'V1-04 ↔ V2-03: vertical joint offset 1435 mm < 2500 mm (5t / extra minimum).',
    },
    {
      tr: 'V2-04 ↔ V3-03: düşey dikiş aralığı 1435 mm < 2500 mm (5t / ek alt sınır).',
      en: 'V2-04 ↔ V3-03: vertical joint offset 1435 mm < 2500 mm (5t / extra minimum).',
    },
  ]);
});

test('a plate length without end is not tried step by step', () => {
  const course = normalizeCourse({ plateLength: 1e300, plateCount: 0, closureLength: 31441 });
  // No two seams can be 20000 mm apart on a ring of about 31400, where half the way round is the
  // most. So every try fails, and the cap on the ways ends the search.
  const tank = tankWith({ minStagger: 20000 });
  expect(pickStartOffset(tank, course, course)).toBe(Math.round(1e300 / 3));
});

/** Every seam of one course against every seam of the other. */
function allPairs(diameter: number, a: ShellCourse, b: ShellCourse, closerThan: number): string[] {
  const around = midCircumference(diameter, Math.max(a.thickness, b.thickness));
  const others = verticalSeamPositions(diameter, b);
  return verticalSeamPositions(diameter, a).flatMap((one) =>
    others.flatMap((other) => {
      // Places are compared as shares because the two rings may differ in length.
      const apart = Math.abs(one.x / one.L - other.x / other.L);
      // The shorter way round counts: shares of 0.98 and 0.01 are 0.03 apart, not 0.97.
      const distance = Math.min(apart, 1 - apart) * around;
      return distance < closerThan ? [`${one.seq} ${other.seq} ${distance}`] : [];
    }),
  );
}

test.each([
  [40, 0],
  [700, 31400],
  [9000, 100],
  [20000, 0],
])('closer than %d mm: the same pairs in the same order as all against all', (closerThan, startOffset) => {
  // The offset applies to the second course alone. An offset of 31400 puts its start close to the
  // zero, where the search has to look on both sides, and 20000 mm is more than half the ring, so
  // all seams are taken.
  const [a, b] = [400, 370].map((plateLength, at) =>
    normalizeCourse({ plateLength, plateCount: 70 + at, closureLength: 1500, startOffset: at * startOffset }),
  ) as [ShellCourse, ShellCourse];
  // The distances are compared to the last digit, so both ways must calculate in the same order.
  const found = [...staggerPairs(10000, a, b, closerThan)].map(({ sa, sb, dist }) => `${sa} ${sb} ${dist}`);
  // Two empty lists would be equal and prove nothing.
  expect(found.length).toBeGreaterThan(0);
  expect(found).toEqual(allPairs(10000, a, b, closerThan));
});

test('metres typed for millimetres do not hold up the page', () => {
  const courses = coursesFromDiameter({ diameter: 30000, height: 4800, courseHeight: 2400, plateLength: 10 });
  const { plates, issues } = buildLayout(defaultTank({ courses }));
  expect(plates.filter(({ course }) => course === 0)).toHaveLength(9427);
  // Pairs come in the order of the lower seam, so the first issue names the first seam of both
  // courses.
  expect(issues.find(({ kind }) => kind === 'stagger')?.keys).toEqual(['V:0:1', 'V:1:1']);
});
