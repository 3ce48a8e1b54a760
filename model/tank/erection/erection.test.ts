/*
 * Follows a tank from the order of its units to their states, the seams that these make active,
 * and the next steps. States come either from what is stored in the tank or, where nothing is
 * stored, from its welds. Steps and settings return a new tank, so the tests work out the states
 * again from each result before they go on.
 */
import { expect, test } from 'vitest';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import type { ProgressRow } from '../links/courseProgress.ts';
import { resolveLinks } from '../links/resolveLinks.ts';
import { defaultRoof } from '../record/roof.ts';
import type { ErectionEntry, ErectionState } from '../record/seamEntry.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { activeSeams, effectiveErection } from './effectiveErection.ts';
import { advanceErection, nextErectionCourse, nextSteps, roofAllowed, setErection } from './erectionSteps.ts';
import { erectionSequence, unitLabel } from './erectionUnits.ts';

const DAY = '2025-03-14';

/** Three courses and a roof. */
const tankWith = (over: Partial<TankDefinition> = {}): TankDefinition =>
  defaultTank({ courses: defaultTank().courses.slice(0, 3), roof: defaultRoof(30000), ...over });
const jacking = { build: 'jacking' } as const;

/**
 * Runs the chain in the order in which each part needs the one before: layout, links of the welds
 * to its seams, states. `states` lists them as texts such as 'C:0 erected', in the order of
 * erection.
 */
const erectionOf = (tank: TankDefinition, ...welds: WeldRecord[]) => {
  const layout = layoutOf(tank);
  const links = resolveLinks(tank, layout, welds);
  const erection = effectiveErection(tank, layout, links);
  return { layout, links, erection, states: [...erection].map(([unit, { state }]) => `${unit} ${state}`) };
};

// biome-ignore format: one line is one case
test.each<[Partial<TankDefinition>, string[]]>([
  [{},                                     ['annular', 'bottom', 'C:0', 'C:1', 'C:2', 'roof']],
  [jacking,                                ['annular', 'bottom', 'C:2', 'roof', 'C:1', 'C:0']],
  [{ ...jacking, roof: null },             ['annular', 'bottom', 'C:2', 'C:1', 'C:0']],
  [{ ...jacking, courses: [] },            ['annular', 'bottom', 'roof']],
  [{ bottom: { ...defaultTank().bottom, mode: 'annularOnly' }, roof: null }, ['annular', 'C:0', 'C:1', 'C:2']],
])('the order of erection with %j', (over, units) => {
  // With jacking the top course comes first and the roof right after it, before the lower courses
  // are put under. Without courses the roof follows the bottom, and an annular-only bottom has no
  // unit 'bottom'.
  const tank = tankWith(over);
  expect(erectionSequence(tank)).toEqual(units);
});

test('a tank from before states were kept takes them from its welds', () => {
  const weld = newWeld({ weldNo: 'V2-01', date: DAY });
  // Without `erection` the states are derived from work on the seams.
  const old = tankWith({ erection: undefined });
  // V2-01 lies in the second course, C:1. What is built before it must stand too, so C:0, the
  // annular and the bottom count as erected.
  expect(erectionOf(old, weld).states).toEqual([
    ...['annular erected', 'bottom erected', 'C:0 erected', 'C:1 erected', 'C:2 planned', 'roof planned'],
  ]);
  // The same weld, but built from the top: now C:2 comes before C:1, and C:0 is still to come. The
  // roof does not follow from the courses.
  expect(erectionOf({ ...old, ...jacking }, weld).states).toEqual([
    ...['annular erected', 'bottom erected', 'C:2 erected', 'roof planned', 'C:1 erected', 'C:0 planned'],
  ]);
  // Without a date the weld is no work, so nothing follows from it.
  expect(erectionOf(old, { ...weld, date: '' }).states).not.toContain('C:0 erected');
  // In a new one nothing follows from them.
  expect(erectionOf(tankWith(), weld).states.filter((state) => !state.endsWith('planned'))).toEqual([]);
});

test('a seam is active once all that it joins is in fit-up, or as soon as it is welded', () => {
  // All four lie on seams that reach the planned C:2, so only their welds can make these active.
  // The first is dated and the second has an accepted test. The third is cut out and the fourth
  // has no date, so neither counts as welded.
  const welds = [
    newWeld({ weldNo: 'V3-02', date: DAY }),
    newWeld({ weldNo: 'H2-01', ndt: [{ id: 'n', method: 'VT', cycle: 0, result: 'accept' }] }),
    newWeld({ weldNo: 'V3-03', date: DAY, repairs: [{ id: 'r', cycle: 1, cutOut: true }] }),
    newWeld({ weldNo: 'V3-04' }),
  ];
  // Units that are not named here count as planned, which keeps the seams of the annular and the
  // bottom out.
  const tank = tankWith({ erection: { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } } });
  const { layout, links, erection } = erectionOf(tank, ...welds);
  const active = activeSeams(tank, layout, erection, links);
  // Leaves out the vertical seams of the two lower courses, which are active anyway. H:0 joins C:0
  // and C:1, both at least in fit-up, and H:1 comes in by its weld alone.
  const shell = [...active].filter((key) => !/^V:[01]/.test(key)).sort();
  expect(shell).toEqual(['H:0', 'H:1', 'V:2:2']);
  expect(active.has('V:1:1')).toBe(true);
});

const state = (one: ErectionState): ErectionEntry => ({ state: one });

test('the next steps, and their dates', () => {
  let tank = tankWith();
  // Each call goes on from the tank that the last one left, so the order of the calls below
  // matters.
  const step = (kind?: 'finish' | 'start') => {
    const { erection } = erectionOf(tank);
    const next = advanceErection(tank, erection, DAY, kind);
    tank = next.tank;
    return next.step && `${next.step.unit} ${next.step.to}`;
  };
  expect(nextSteps(tank, erectionOf(tank).erection)).toEqual({ start: { unit: 'annular', to: 'fitup' } });
  // Nothing is in fit-up at first, so there is nothing to finish and the tank stays as it is.
  // Later, with annular and bottom both in fit-up, steps without a kind erect these two before C:0
  // is begun.
  expect([step('finish'), step(), step('start'), step(), step(), step()]).toEqual([
    ...[undefined, 'annular fitup', 'bottom fitup', 'annular erected', 'bottom erected', 'C:0 fitup'],
  ]);
  expect(tank.erection).toMatchObject({
    annular: { state: 'erected', fitupDate: DAY, erectedDate: DAY },
    'C:0': { state: 'fitup', fitupDate: DAY },
    'C:1': state('planned'),
  });
  // C:0 is in fit-up but not erected, so it is still the course to work on.
  expect(nextErectionCourse(tank, erectionOf(tank).erection)).toBe(0);
});

test('what is said of a unit', () => {
  const old = tankWith({ erection: undefined });
  const { erection } = erectionOf(old, newWeld({ weldNo: 'V1-01', date: DAY }));
  // Erected at once, the course gets the same day for its fit-up. States that came from the welds
  // are stored without dates.
  const said = setErection(old, erection, 'C:1', { state: 'erected', by: 'AY' }, DAY);
  // With the first word all that followed from the welds is kept too.
  expect(said.erection).toEqual({
    ...{ annular: state('erected'), bottom: state('erected'), 'C:0': state('erected') },
    ...{ 'C:1': { state: 'erected', fitupDate: DAY, erectedDate: DAY, by: 'AY' }, 'C:2': state('planned') },
    roof: state('planned'),
  });
  const set = (patch: Partial<ErectionEntry>, from = said) =>
    setErection(from, erectionOf(from).erection, 'C:1', patch, DAY).erection?.['C:1'];
  // Going back to planned drops both dates, and an empty name takes the name away.
  expect(set({ state: 'planned', by: '' })).toEqual(state('planned'));
  // Going back to fit-up drops only the date of erection.
  expect(set({ state: 'fitup' })).toEqual({ state: 'fitup', fitupDate: DAY, by: 'AY' });
  const inFitup = setErection(said, erectionOf(said).erection, 'C:1', { state: 'fitup' });
  // A date of erection is not kept while the unit is only in fit-up.
  expect(set({ erectedDate: DAY }, inFitup)).toEqual({ state: 'fitup', fitupDate: DAY, by: 'AY' });
  // Saying what is already stored gives back the very same tank.
  expect(setErection(said, erectionOf(said).erection, 'C:1', { by: 'AY' })).toBe(said);
});

test('names of units, and whether the roof may follow', () => {
  // Numbered from the top, the lowest of three courses is number 3 and C:2 is number 1.
  const tank = tankWith({ numbering: 'top' });
  expect(['C:0', 'annular', 'bottom', 'roof'].map((unit) => unitLabel(tank, unit, 'tr'))).toEqual([
    ...['K3', 'Annular', 'Taban', 'Çatı'],
  ]);
  expect(unitLabel(tank, 'C:2', 'en')).toBe('C1');
  // Only the two fields that these checks need, hence the cast.
  const row = (phys: number, complete: boolean) => ({ phys, complete }) as ProgressRow;
  expect(roofAllowed(tank, [row(1, true), row(2, false)])).toBe(false);
  // The top course, 2, decides: the roof may follow although course 1 is not complete.
  expect(roofAllowed(tank, [row(1, false), row(2, true)])).toBe(true);
  expect(roofAllowed({ ...tank, courses: [] }, [])).toBe(false);
});
