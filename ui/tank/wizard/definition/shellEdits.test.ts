/*
 * Checks how the wizard's shell edits turn sizes into courses and when a closure plate has to be
 * asked about again. All tests start from one new tank of 30 000 mm with five courses, and the
 * edits return new tanks. The expected lengths follow from the ring less its full plates.
 */
import { expect, test } from 'vitest';
import { DEFAULT_CATALOG } from '#model/tank/record/catalog.ts';
import { defaultTank } from '#model/tank/record/tank.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { newTank } from './newTank.ts';
import { computeCourses, isShell, setCount, setCourse, setDiameter, shellInputsOf, unanswered } from './shellEdits.ts';

const tank = newTank(newProject('P'));
const inputs = shellInputsOf(tank);
/**
 * The change is laid over the tank's own inputs, so each case names just what differs.
 */
const compute = (change: Partial<typeof inputs>) => computeCourses(tank, { ...inputs, ...change }, DEFAULT_CATALOG);

test('a new tank has a free tag and asks about every closure plate', () => {
  expect(tank).toMatchObject({ tag: 'T-01', id: 'tank-1', diameter: 30_000 });
  expect(unanswered(tank)).toBe(5);
  // The tag in small letters still takes T-01, as `nextTag` compares in capitals. The copy gets
  // the next tag and no plate data, but keeps its settings.
  const old = defaultTank({ tag: 't-01', id: 'tank-1', plateData: { 'P:0:1': { heatNo: 'H' } }, minStagger: 300 });
  const project = withTanks(newProject('P'), [old]);
  expect(newTank(project, old)).toMatchObject({ tag: 'T-02', id: 'tank-2', plateData: {}, minStagger: 300 });
});

// 11 000 mm gives four courses of 2400 and a rest of 1400. 6000 m³ over a floor of about 706.86 m²
// needs 8488 mm: three courses and 1288. Sizes that make no shell give no courses.
test.each([
  ['the height', { height: 11_000 }, [2400, 2400, 2400, 2400, 1400], undefined],
  ['the capacity', { from: 'capacity', capacity: 6000 }, [2400, 2400, 2400, 1288], 6000],
  ['no course height', { courseHeight: 0 }, [], undefined],
  ['a height that no tank has', { height: 1e9 }, [], undefined],
] as const)('courses from %s', (_, change, heights, capacity) => {
  const computed = compute(change);
  expect(computed.courses.map(({ height }) => height)).toEqual(heights);
  // Courses computed from the height clear the capacity.
  expect(computed.capacity).toBe(capacity);
  expect(isShell(computed)).toBe(heights.length > 0);
});

test('a measured closure plate stays until the plates of its course are others', () => {
  const measured = setCourse(tank, 1, { closureLength: 4300, closure: 'closed' }, false);
  const after = (change: object, recompute?: boolean) => setCourse(measured, 1, change, recompute).courses[1];
  expect(after({ height: 2000 }, false)).toMatchObject({ closureLength: 4300, closure: 'closed' });
  // The same thickness again is no change, so the answer and the measured length survive.
  expect(setCourse(measured, 1, { thickness: measured.courses[1]?.thickness })).toBe(measured);
  // Eight plates of 10 000 leave 14 279 of a ring of 94 279 mm open. The old answer is removed as
  // a member, not kept as undefined.
  expect(after({ plateCount: 8 })).toMatchObject({ closureLength: 14_279 });
  expect(after({ plateCount: 8 })).not.toHaveProperty('closure');
  // Ten plates are longer than the ring: the closure length stops at 0 and nothing is asked, but
  // `isShell` refuses the tank.
  const over = setCourse(measured, 1, { plateCount: 10 });
  expect(over.courses[1]).toMatchObject({ closureLength: 0, closure: 'closed' });
  expect(isShell(over)).toBe(false);
});

test('courses are counted from 1 to 30', () => {
  expect(setCount(tank, 50).courses).toHaveLength(30);
  expect(setCount(tank, 0).courses).toHaveLength(1);
  const seven = setCount(tank, 7).courses;
  // The added courses copy the thickness of the old top one; nine plates leave 4267 mm open.
  expect(seven[6]).toMatchObject({ thickness: seven[4]?.thickness, plateCount: 9, closureLength: 4267 });
});

test('only a new tank gets another bottom with its diameter', () => {
  expect(setDiameter(tank, 60_000, false).bottom.annular.count).toBe(27);
  // The very same bottom, not an equal one.
  expect(setDiameter(tank, 60_000, true).bottom).toBe(tank.bottom);
});
