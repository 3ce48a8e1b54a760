/*
 * Checks how a user's edits are merged with what others did meanwhile, what counts as lost, and
 * how a tank for repairs is made to stand. The merge tests share three states: `opened` is the
 * common start, `now` holds the others' additions, and each test derives its own edited tank. The
 * functions return new tanks, so the shared ones serve all tests in any order.
 */
import { expect, test } from 'vitest';
import { addCourse, removeCourse } from '#model/tank/courses/courseEdits.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import { type CourseRemoval, carryOver } from './carryOver.ts';
import { lostData } from './lostData.ts';
import { asStanding, withRepairMode } from './newTank.ts';
import { setCourse, setDiameter } from './shellEdits.ts';

/**
 * The first number in a plate or seam key is the course, counted from 0. Courses 1 and 4 carry
 * data, so taking out course 1 shows both a loss and a move. `V:4:2` has a state but no weld.
 */
const opened = defaultTank({
  plateData: { 'P:1:1': { heatNo: 'H-1' }, 'P:4:1': { heatNo: 'H-4' } },
  seamData: { 'V:1:1': { weldId: 'w1' }, 'V:4:1': { weldId: 'w4' }, 'V:4:2': 'damaged' },
  erection: { 'C:0': { state: 'fitup', fitupDate: '2026-03-02', by: 'Ali', note: 'sabah' } },
});
const AT = '2026-03-05T08:00:00.000Z';
/**
 * The same pair that the wizard keeps: the tank after the removal, and the record with the courses
 * from before it.
 */
const taken = (tank: TankDefinition, index: number): [TankDefinition, CourseRemoval[]] => [
  removeCourse(tank, index, AT),
  [{ courses: tank.courses, index, at: AT }],
];
/** What others have done since the wizard was opened. */
const now: TankDefinition = {
  ...opened,
  plateData: { ...opened.plateData, 'P:4:2': { heatNo: 'new' } },
  seamData: { ...opened.seamData, 'V:1:2': { weldId: 'w7' }, 'V:3:1': { weldId: 'w8' } },
  markState: { 'auto:V:3:1:RT:jTop': { dismissed: { reason: 'saha' } } },
};

test('only what the user has changed goes into the present tank', () => {
  // As a stored tank, so the bottom stays and only the diameter and courses differ.
  const edited = setDiameter({ ...opened, tag: 'T-9' }, 32_000, true);
  expect(carryOver(edited, opened, now, [])).toEqual({
    tank: { ...now, tag: 'T-9', diameter: 32_000, courses: edited.courses },
    contested: [],
  });
  // A copy with equal values counts as unchanged, and the present tank comes back as the same
  // object.
  expect(carryOver({ ...opened }, opened, now, [])?.tank).toBe(now);
});

test('what both have changed is named, and no shell is made of two', () => {
  const wider = { ...setDiameter(now, 32_000, true), tag: 'T-8' };
  // Only the others changed the diameter, but both changed the courses. The user's shell therefore
  // wins as a pair: the diameter goes back from 32 000 to the opened one, while the tag T-8 stays.
  const thicker = setCourse({ ...opened, capacity: 900 }, 0, { thickness: 14 });
  expect(carryOver(thicker, opened, wider, [])).toEqual({
    tank: { ...now, tag: 'T-8', capacity: 900, courses: thicker.courses },
    contested: ['courses'],
  });
});

test('data that came in meanwhile moves with its course when another one is taken out', () => {
  // Course 1 goes, so what others entered at `V:3:1` must land at `V:2:1`, and their weld w7 at
  // `V:1:2` joins the orphans.
  const [edited, removals] = taken(setCourse(opened, 0, { height: 2000 }, false), 1);
  const saved = carryOver(edited, opened, now, removals)?.tank;
  expect(saved).toMatchObject({
    courses: [{ height: 2000 }, {}, {}, {}],
    plateData: { 'P:3:1': { heatNo: 'H-4' }, 'P:3:2': { heatNo: 'new' } },
    seamData: { 'V:3:1': { weldId: 'w4' }, 'V:2:1': { weldId: 'w8' } },
    markState: { 'auto:V:2:1:RT:jTop': { dismissed: { reason: 'saha' } } },
    orphans: [{ at: AT, seamData: { 'V:1:1': { weldId: 'w1' }, 'V:1:2': { weldId: 'w7' } } }],
  });
  // The removal ran in the draft and again on the present tank, yet leaves one entry, thanks to
  // the equal time.
  expect(saved?.orphans).toHaveLength(1);
});

test('two shells that were both rebuilt are not mixed', () => {
  const taller = addCourse(now, 'bottom');
  // Six courses now against five at opening, and the user changed one as well: no merge. With just
  // a new tag, the taller shell is kept.
  expect(carryOver(setCourse(opened, 0, { thickness: 14 }), opened, taller, [])).toBeUndefined();
  expect(carryOver({ ...opened, tag: 'T-9' }, opened, taller, [])?.tank).toEqual({ ...taller, tag: 'T-9' });
});

test('what has no place any more is counted, and nothing that has merely moved', () => {
  const lost = (tank: TankDefinition) => lostData(tank, opened, layoutOf(tank));
  expect(lost(opened)).toEqual({ links: 0, plates: 0 });
  // The plate and weld of course 1 are lost as orphans; those of course 4 merely move to 3.
  expect(lost(taken(opened, 1)[0])).toEqual({ links: 1, plates: 1 });
  expect(lost(taken(opened, 2)[0])).toEqual({ links: 0, plates: 0 });
  // Cutting off the top course without `removeCourse` makes no orphans; its entries are found by
  // keys without a place. `V:4:2` has no weld and is not counted.
  expect(lost({ ...opened, courses: opened.courses.slice(0, 4) })).toEqual({ links: 1, plates: 1 });
});

test('a tank that is to be repaired stands, and keeps what is known of its erection', () => {
  const { api653, erection } = withRepairMode(opened);
  expect(api653).toEqual({ enabled: true });
  expect(erection).toMatchObject({
    annular: { state: 'erected' },
    'C:0': { state: 'erected', fitupDate: '2026-03-02', by: 'Ali', note: 'sabah' },
    'C:4': { state: 'erected' },
  });
});

test('a new tank that is there to be repaired stands whole, also the courses that it got afterwards', () => {
  // The members are split off so that the last check can leave out `api653`: without repairs, the
  // erection is emptied.
  const { erection, api653, ...tank } = addCourse(withRepairMode(defaultTank({})), 'top');
  expect(asStanding({ ...tank, api653, erection }).erection).toMatchObject({ 'C:5': { state: 'erected' } });
  expect(asStanding({ ...tank, erection }).erection).toEqual({});
});
