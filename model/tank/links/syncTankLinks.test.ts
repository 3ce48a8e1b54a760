import { expect, test } from 'vitest';
import { changedIn } from '#model/change.ts';
import { replaceWeld } from '#model/weldlog/edits/weldList.ts';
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
  expect(firstTank(linked).seamData).toEqual({ 'V:0:1': { weldId: 'V1-01' }, 'HS:1:3': { weldId: 'H2-3' } });
  expect(syncTankLinks(linked)).toBe(linked);
  expect(linked.welds).toBe(project.welds);
  // What is known of the tank is handed on: nothing that it shows has changed.
  expect(layoutOf(firstTank(linked))).toBe(layoutOf(firstTank(project)));
  expect(linksOf(linked, firstTank(linked)).implicit.size).toBe(0);

  const renumbered = { ...linked, welds: linked.welds.map((weld) => ({ ...weld, weldNo: `W-${weld.id}` })) };
  expect(seamsOf(syncTankLinks(renumbered, linked))).toEqual(seamsOf(linked));
});

test('what compares an edit with the state before it, weld by weld, has the links of both worked out only once', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b' })];
  const before = projectWith(tanks, 'V1-01');
  const after = { ...before, welds: [...before.welds, newWeld({ id: 'X', weldNo: 'X' })] };
  const linksOfBoth = () => [before, after].map((project) => linksOf(project, tanks[0] as TankDefinition));
  const [first, second] = linksOfBoth();
  const [again, andAgain] = linksOfBoth();
  expect(first).not.toBe(second);
  expect([again === first, andAgain === second]).toEqual([true, true]);
});

const renumber = (project: WeldLogProject, weldId: string, weldNo: string) =>
  edited(project, (one) => ({ ...one, welds: changedIn(one.welds, weldId, { weldNo }) }));

// biome-ignore format: one line is one correction
test.each<[string, string[], [string, string][], Record<string, string>]>([
  ['to a free seam',                          ['V1-01'],          [['V1-01', 'V1-2']],                                              { 'V:0:2': 'V1-01' }],
  ['to one that has its weld',                ['V1-01', 'V1-02'], [['V1-01', 'V1-02']],                                             { 'V:0:1': 'V1-01', 'V:0:2': 'V1-02' }],
  ['two that were mixed up',                  ['V1-01', 'V1-02'], [['V1-01', 'V1-02'], ['V1-02', 'V1-01']],                         { 'V:0:1': 'V1-02', 'V:0:2': 'V1-01' }],
  ['two that were mixed up, by a third one',  ['V1-01', 'V1-02'], [['V1-01', 'X'], ['V1-02', 'V1-01'], ['V1-01', 'V1-02']],         { 'V:0:1': 'V1-02', 'V:0:2': 'V1-01' }],
  ['three that were mixed up',                ['V1-01', 'V1-02', 'V1-03'], [['V1-01', 'V1-02'], ['V1-02', 'V1-03'], ['V1-03', 'V1-01']], { 'V:0:1': 'V1-03', 'V:0:2': 'V1-01', 'V:0:3': 'V1-02' }],
  ['to the number of no seam, and back',      ['V1-01'],          [['V1-01', 'W-1'], ['V1-01', 'V1-01']],                           { 'V:0:1': 'V1-01' }],
])('a weld follows its corrected number: %s', (_, weldNos, corrections, seams) => {
  const project = syncTankLinks(projectWith([defaultTank()], ...weldNos));
  const after = corrections.reduce((one, [weldId, weldNo]) => renumber(one, weldId, weldNo), project);
  expect(seamsOf(after)).toEqual([seams]);
});

// biome-ignore format: one line is one paste
test.each<[string, string[], Record<string, string>]>([
  ['in a ring',                       ['V1-02', 'V1-03', 'V1-01'], { 'V:0:1': 'V1-03', 'V:0:2': 'V1-01', 'V:0:3': 'V1-02' }],
  ['by a row, the last to a free seam', ['V1-02', 'V1-03', 'V1-04'], { 'V:0:2': 'V1-01', 'V:0:3': 'V1-02', 'V:0:4': 'V1-03' }],
  ['by a row, the last to no seam',   ['V1-02', 'V1-03', 'W-9'],   { 'V:0:1': 'V1-01', 'V:0:2': 'V1-02', 'V:0:3': 'V1-03' }],
])('so do those of a column whose numbers had slid: %s', (_, weldNos, seams) => {
  const project = syncTankLinks(projectWith([defaultTank()], 'V1-01', 'V1-02', 'V1-03'));
  const slid = (one: WeldLogProject) => ({
    ...one,
    welds: one.welds.map((weld, at) => ({ ...weld, weldNo: weldNos[at] ?? '' })),
  });
  expect(seamsOf(edited(project, slid))).toEqual([seams]);
});

test('what a new weld has of the seam above it follows its number, what a user has entered stays', () => {
  const copied = { line: 'TK-1 Çatı', thickness: 5, weldType: 'FW' } as const;
  const welds = [
    newWeld({ id: '0', weldNo: 'R-99', ...copied }),
    newWeld({ id: '1', weldNo: 'R-98', ...copied, line: 'Kolektör' }),
  ];
  const roof = { type: 'cone', plates: 8, thickness: 5, crownRadius: 500 } as const;
  const tank = defaultTank({ tag: 'TK-1', roof });
  const after = renumber(renumber({ ...projectWith([tank]), welds }, '0', 'V4-02'), '1', 'V5-01');
  expect(after.welds.map(({ line, thickness, weldType }) => [line, thickness, weldType])).toEqual([
    ['TK-1 Gövde K4', tank.courses[3]?.thickness, 'BW'],
    ['Kolektör', 5, 'FW'],
  ]);
});

test('a new weld that is still like the one above gets the thickness of its seam, whatever the lines are called', () => {
  const shell = { line: 'Gövde', thickness: 30, material: 'S275' };
  const after = (date: string) => {
    const welds = ['V1-01', 'V1-02'].map((id) =>
      newWeld({ id, weldNo: id, ...shell, date: id === 'V1-01' ? '' : date }),
    );
    const tank = defaultTank({ plateData: { 'P:3:1': { material: 'S355' } } });
    const { line, thickness, material } = renumber({ ...projectWith([tank]), welds }, 'V1-02', 'V4-01').welds[1] ?? {};
    return [line, thickness, material];
  };
  expect(after('')).toEqual(['Gövde', defaultTank().courses[3]?.thickness, 'S355']);
  expect(after('2026-05-04')).toEqual(['Gövde', 30, 'S275']);
});

test('a weld that a user has put on a seam against its number stays there', () => {
  const project = editTank((tank) => linkSeam(tank, 'V:0:1', 'V1-05'))(projectWith([defaultTank()], 'V1-05'));
  expect(seamsOf(renumber(project, 'V1-05', 'V1-06'))).toEqual([{ 'V:0:1': 'V1-05' }]);
  const refused = editTank((tank) => linkSeam(tank, 'V:0:6', undefined))(projectWith([defaultTank()], 'V1-05'));
  expect(seamsOf(renumber(refused, 'V1-05', 'V1-06'))).toEqual([{ 'V:0:5': 'V1-05' }]);
});

test('the weld that is made in place of a cut-out one lies on its seam', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b' })];
  const project = projectWith(tanks, 'V1-01');
  const cutOut = { tankId: 'b', repairs: [{ id: 'r', cycle: 1, cutOut: true }] };
  const replace = (one: WeldLogProject, weldId: string) =>
    edited(one, (now) => replaceWeld({ ...now, welds: changedIn(now.welds, weldId, cutOut) }, weldId, '').project);
  const replaced = replace(project, 'V1-01');
  const [, { id = '', tankId } = {}] = replaced.welds;
  expect([seamsOf(replaced), tankId]).toEqual([[{}, { 'V:0:1': id }], 'b']);
  const again = replace(replaced, id);
  expect(seamsOf(again)).toEqual([{}, { 'V:0:1': again.welds[2]?.id }]);
  expect(edited(again, (one) => ({ ...one, client: 'ACME' })).tanks).toBe(again.tanks);
});

test('of several tanks each takes its own welds, and they name it', () => {
  const tanks = [defaultTank({ id: 'a' }), defaultTank({ id: 'b' })];
  const project = projectWith(tanks, 'V1-01', 'V1-02', 'X');
  const welds = project.welds.map((weld) => (weld.id === 'V1-02' ? { ...weld, tankId: 'b' } : weld));
  const linked = syncTankLinks({ ...project, welds });
  expect(seamsOf(linked)).toEqual([{ 'V:0:1': 'V1-01' }, { 'V:0:2': 'V1-02' }]);
  expect(linked.welds.map(({ tankId }) => tankId)).toEqual(['a', 'b', undefined]);
  expect(syncTankLinks(linked)).toBe(linked);
});

/** The result of an edit as the store makes it: links are settled before and after it. */
function edited(project: WeldLogProject, edit: (project: WeldLogProject) => WeldLogProject): WeldLogProject {
  const before = syncTankLinks(project);
  return syncTankLinks(edit(before), before);
}
const editTank = (edit: (tank: TankDefinition) => TankDefinition) => (project: WeldLogProject) =>
  withTanks(project, [edit(firstTank(project)), ...tanksOf(project).slice(1)]);

test('the welds of a removed course wait for their user, whoever bears their codes now', () => {
  const project = projectWith([defaultTank()], 'V2-01', 'V3-02', 'H1-01', 'H-5');
  const removed = edited(
    project,
    editTank((tank) => removeCourse(tank, 1)),
  );
  // The third course is the second one now: V2-01 is the code of its first seam.
  expect(seamsOf(removed)).toEqual([{ 'V:1:2': 'V3-02' }]);
  expect(linksOf(removed, firstTank(removed)).unplaced.map(({ id }) => id)).toEqual(['V2-01', 'H1-01', 'H-5']);
  expect(edited(removed, (one) => ({ ...one, client: 'ACME' })).tanks).toBe(removed.tanks);
  // By hand it can be placed there.
  const placed = edited(
    removed,
    editTank((tank) => linkSeam(tank, 'V:1:1', 'V2-01')),
  );
  expect(seamsOf(placed)).toEqual([{ 'V:1:1': 'V2-01', 'V:1:2': 'V3-02' }]);
});

test('so do those of a removed tank, until it is defined anew', () => {
  const tanks = [
    defaultTank({ id: 'a' }),
    defaultTank({ id: 'b', tag: 'T-02', courses: defaultTank().courses.slice(1) }),
  ];
  const project = projectWith(tanks, 'V1-01', 'V5-02');
  const removed = edited(project, (one) => removeTank(one, 'a'));
  expect(seamsOf(removed)).toEqual([{}]);
  // The other tank grows, and a weld is renumbered.
  const grown = renumber(editTank((tank) => addCourse(tank, 'top'))(removed), 'V1-01', 'V1-03');
  expect(seamsOf(grown)).toEqual([{ 'V:0:3': 'V1-01' }]);
  expect(seamsOf(edited(grown, (one) => addTank(one, defaultTank({ id: 'c', tag: 'T-03' }))))).toEqual([
    { 'V:0:3': 'V1-01' },
    {},
  ]);
  expect(seamsOf(edited(grown, (one) => addTank(one, defaultTank({ id: 'c' }))))[1]).toEqual({ 'V:4:2': 'V5-02' });
});

test('so does a weld that a user takes off its seam', () => {
  const misplaced = editTank((tank) => linkSeam(tank, 'V:0:1', 'V1-02'))(projectWith([defaultTank()], 'V1-02'));
  const freed = edited(
    misplaced,
    editTank((tank) => linkSeam(tank, 'V:0:1', undefined)),
  );
  expect(seamsOf(freed)).toEqual([{}]);
  expect(seamsOf(renumber(freed, 'V1-02', 'V1-2'))).toEqual([{ 'V:0:2': 'V1-02' }]);
});

test('welds keep their seams when a course is added below them', () => {
  const project = projectWith([defaultTank()], 'V1-01', 'H1-02', 'V2-01');
  const added = edited(
    project,
    editTank((tank) => addCourse(tank, 'bottom')),
  );
  expect(seamsOf(added)).toEqual([{ 'V:1:1': 'V1-01', 'HS:1:2': 'H1-02', 'V:2:1': 'V2-01' }]);
});
