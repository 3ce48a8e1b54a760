/*
 * Checks how welds keep, lose and regain their seams while a project is edited. Small projects are
 * built from default tanks and welds whose ids equal their first numbers, so an expected map such
 * as `{ 'V:0:1': 'V1-01' }` still tells which weld is meant after it was renumbered. Most edits go
 * through `edited`, which settles the links before and after the change, and `seamsOf` then reads
 * the result for each tank. Several cases compare with `toBe`, because an unchanged project, tank
 * or layout has to come back as the very same object.
 */
import { expect, test } from 'vitest';
import { changedIn } from '#model/change.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { addTank, removeTank, tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { addCourse, removeCourse } from '../courses/courseEdits.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { linksOf } from './linksOf.ts';
import { linkSeam } from './seamEdits.ts';
import { syncTankLinks } from './syncTankLinks.ts';

const projectWith = (tanks: TankDefinition[], ...weldNos: string[]): WeldLogProject =>
  withTanks(newProject('Site', { welds: weldNos.map((weldNo) => newWeld({ id: weldNo, weldNo })) }), tanks);

/** The seams of each tank that bear a weld. */
const seamsOf = (project: WeldLogProject) =>
  tanksOf(project).map((tank) =>
    Object.fromEntries([...linksOf(project, tank).bySeam].map(([key, { id }]) => [key, id])),
  );
const firstTank = (project: WeldLogProject) => project.tank as TankDefinition;

test('a link that was found by its code holds from then on', () => {
  const project = projectWith([defaultTank()], 'V1-01', 'H2-3', 'X');
  const linked = syncTankLinks(project);
  // Keys count courses from 0 and codes from 1: number V1-01 belongs to key `V:0:1`, and H2-3 to
  // `HS:1:3`. X matches no code and leaves no entry.
  expect(firstTank(linked).seamData).toEqual({ 'V:0:1': { weldId: 'V1-01' }, 'HS:1:3': { weldId: 'H2-3' } });
  // A second run finds nothing implicit and has to return its argument itself, or every pass would
  // look like a change.
  expect(syncTankLinks(linked)).toBe(linked);
  // With a single tank the welds are not given a `tankId`, so even their array stays the same.
  expect(linked.welds).toBe(project.welds);
  // What is known of the tank is handed on: nothing that it shows has changed.
  expect(layoutOf(firstTank(linked))).toBe(layoutOf(firstTank(project)));
  expect(linksOf(linked, firstTank(linked)).implicit.size).toBe(0);

  // The new numbers, such as W-V1-01, match no seam code, so whatever link remains must come from
  // the stored ids.
  const renumbered = { ...linked, welds: linked.welds.map((weld) => ({ ...weld, weldNo: `W-${weld.id}` })) };
  expect(seamsOf(syncTankLinks(renumbered, linked))).toEqual(seamsOf(linked));
});

test('what compares an edit with the state before it, weld by weld, has the links of both worked out only once', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b' })];
  const before = projectWith(tanks, 'V1-01');
  const after = { ...before, welds: [...before.welds, newWeld({ id: 'X', weldNo: 'X' })] };
  // The same tank is asked for under two projects that differ in one weld.
  const linksOfBoth = () => [before, after].map((project) => linksOf(project, tanks[0] as TankDefinition));
  const [first, second] = linksOfBoth();
  const [again, andAgain] = linksOfBoth();
  expect(first).not.toBe(second);
  // The second round returns the objects of the first, for both projects: asking for one must not
  // push out what is known of the other.
  expect([again === first, andAgain === second]).toEqual([true, true]);
});

test('of several tanks each takes its own welds, and they name it', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b' })];
  const project = projectWith(tanks, 'V1-01', 'V1-02', 'X');
  // Both tanks have the same codes. V1-02 names tank b itself, while V1-01 names none.
  const welds = project.welds.map((weld) => (weld.id === 'V1-02' ? { ...weld, tankId: 'b' } : weld));
  const linked = syncTankLinks({ ...project, welds });
  // The first tank takes the weld that names nobody, and tank b does not get it a second time.
  expect(seamsOf(linked)).toEqual([{ 'V:0:1': 'V1-01' }, { 'V:0:2': 'V1-02' }]);
  // Now that there are two tanks, a linked weld is given the id of its tank. X lies on no seam and
  // gets none.
  expect(linked.welds.map(({ tankId }) => tankId)).toEqual(['a', 'b', undefined]);
  expect(syncTankLinks(linked)).toBe(linked);
});

/** The result of an edit as the store makes it: links are settled before and after it. */
function edited(project: WeldLogProject, edit: (project: WeldLogProject) => WeldLogProject): WeldLogProject {
  // Links found by code have to be stored before the edit: a weld counts as having lost its seam
  // only if its link was stored in the state before.
  const before = syncTankLinks(project);
  return syncTankLinks(edit(before), before);
}
/**
 * Edits the first tank and leaves the others as they are.
 */
const editTank = (edit: (tank: TankDefinition) => TankDefinition) => (project: WeldLogProject) =>
  withTanks(project, [edit(firstTank(project)), ...tanksOf(project).slice(1)]);

const renumber = (project: WeldLogProject, weldId: string, weldNo: string) =>
  edited(project, (one) => ({ ...one, welds: changedIn(one.welds, weldId, { weldNo }) }));
/**
 * A date is enough for `hasWork`, and that decides whether a weld that loses its seam is held back
 * or simply looked up by its number again.
 */
const examined = (project: WeldLogProject): WeldLogProject => ({
  ...project,
  welds: project.welds.map((weld) => ({ ...weld, date: '2026-03-02' })),
});

test('a weld stays on its seam when its number is corrected', () => {
  const project = projectWith([defaultTank()], 'V1-01', 'V1-02');
  // The stored id holds V1-01 on its first seam, although its number now reads V1-03.
  expect(seamsOf(renumber(project, 'V1-01', 'V1-03'))).toEqual([{ 'V:0:1': 'V1-01', 'V:0:2': 'V1-02' }]);
});

test('the examined welds of a removed course wait for their user, whoever bears their codes now', () => {
  // Removing the second course (index 1) takes away the seam of V2-01, while V3-02 moves down from
  // `V:2:2` to `V:1:2`.
  const project = projectWith([defaultTank()], 'V2-01', 'V3-02', 'H1-01', 'H-5');
  const without = (one: WeldLogProject) =>
    edited(
      one,
      editTank((tank) => removeCourse(tank, 1)),
    );
  const removed = without(examined(project));
  // The third course is the second one now: V2-01 is the code of its first seam.
  expect(seamsOf(removed)).toEqual([{ 'V:1:2': 'V3-02' }]);
  // These three have no seam. V2-01 stays here although its number fits a seam again, because it
  // has been examined and is marked as unplaced.
  expect(linksOf(removed, firstTank(removed)).unplaced.map(({ id }) => id)).toEqual(['V2-01', 'H1-01', 'H-5']);
  // An edit that has nothing to do with seams must not let the waiting welds slip back in: the
  // tanks stay the same object.
  expect(edited(removed, (one) => ({ ...one, client: 'ACME' })).tanks).toBe(removed.tanks);
  // Somebody places one by hand, and gives another one its new number.
  const placed = edited(
    removed,
    editTank((tank) => linkSeam(tank, 'V:1:1', 'V2-01')),
  );
  // The new number clears the mark on H1-01, so it is found by its code at `HS:0:2`. V2-01 stays
  // where it was put by hand.
  expect(seamsOf(renumber(placed, 'H1-01', 'H1-02'))).toEqual([
    { 'V:1:1': 'V2-01', 'V:1:2': 'V3-02', 'HS:0:2': 'H1-01' },
  ]);
  // What nobody has welded yet is found by its number.
  expect(seamsOf(without(project))).toEqual([{ 'V:1:1': 'V2-01', 'V:1:2': 'V3-02', 'HS:0:1': 'H1-01' }]);
});

test('so do those of a removed tank, until it is defined anew', () => {
  // Tank b has one course fewer than tank a and another tag. Both welds name no tank at first and
  // so go to tank a.
  const tanks = [
    defaultTank({ id: 'a' }),
    defaultTank({ id: 'b', tag: 'T-02', courses: defaultTank().courses.slice(1) }),
  ];
  const removed = edited(examined(projectWith(tanks, 'V1-01', 'V5-02')), (one) => removeTank(one, 'a'));
  // Tank b has a first course too, yet it does not take V1-01, which was examined on the removed
  // tank.
  expect(seamsOf(removed)).toEqual([{}]);
  // With one more course tank b is as tall as the removed one, and still must not take the waiting
  // welds.
  const grown = edited(
    removed,
    editTank((tank) => addCourse(tank, 'top')),
  );
  const withNew = (tank: TankDefinition) => seamsOf(edited(grown, (one) => addTank(one, tank)));
  // A new tank with a tag of its own is no return of the old one, so both tanks stay without
  // welds.
  expect(withNew(defaultTank({ id: 'c', tag: 'T-03' }))).toEqual([{}, {}]);
  // This tank has a new id but the default tag, which the removed tank bore. The tag is what
  // counts: the marks are cleared and both welds name tank c, where their numbers find the seams.
  expect(withNew(defaultTank({ id: 'c' }))).toEqual([{}, { 'V:0:1': 'V1-01', 'V:4:2': 'V5-02' }]);
});

test('a weld that is given to another tank finds its seam there', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b', tag: 'T-02' })];
  // The weld is examined, but the edit leaves the tanks as they are, so nothing is marked as
  // unplaced and its number can be looked up on tank b.
  const moved = edited(examined(projectWith(tanks, 'V1-01')), (one) => ({
    ...one,
    welds: changedIn(one.welds, 'V1-01', { tankId: 'b' }),
  }));
  expect(seamsOf(moved)).toEqual([{}, { 'V:0:1': 'V1-01' }]);
});

test('welds keep their seams when a course is added below them', () => {
  const project = projectWith([defaultTank()], 'V1-01', 'H1-02', 'V2-01');
  const added = edited(
    project,
    editTank((tank) => addCourse(tank, 'bottom')),
  );
  // Each key goes up by one course, `V:0:1` to `V:1:1`, while the numbers stay. The new lowest
  // course has a seam with the code V1-01, but the weld of that number already has its place and
  // does not move there.
  expect(seamsOf(added)).toEqual([{ 'V:1:1': 'V1-01', 'HS:1:2': 'H1-02', 'V:2:1': 'V2-01' }]);
});
