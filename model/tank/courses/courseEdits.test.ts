/*
 * Checks what becomes of a tank's stored entries when a course is added or removed, and what the
 * check before a removal reports. Many keys contain the index of a course, so they must be renamed
 * when courses shift, and what belonged to a removed course moves to `orphans`. The fixture writes
 * each entry's old key into its value, and `movedIn` turns the result into a map from old key to
 * new. The later tests follow elevations, films and links through the same two edits.
 */
import { expect, test } from 'vitest';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { effectiveErection } from '../erection/effectiveErection.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { defaultTank, normalizeTank, type TankDefinition } from '../record/tank.ts';
import { addCourse, removeCourse } from './courseEdits.ts';
import { courseBlockText, courseRemoveBlocks } from './courseRemoveBlocks.ts';

/**
 * Each of the five courses is this high, so the edges lie at 2400, 4800, 7200 and so on. The
 * elevations below are chosen against these.
 */
const HEIGHT = 2400;
const marked = (keys: string[]) => Object.fromEntries(keys.map((key) => [key, { was: key }]));

const OPENING = { type: 'nozzle', zone: 'shell', size: 200, padDia: null, pos: { mode: 'angle', angle: 90 } } as const;
const PATCH = { kind: 'insert', shape: 'rect', angle: 0, w: 500, h: 500, thickness: 8 } as const;
const MEASURED = { kind: 'round', angle: 0, value: 4 } as const;

/** Five courses. Everything that was there bears its old key. */
const tank = (over: Partial<TankDefinition> = {}) =>
  defaultTank({
    plateData: marked(['P:0:3', 'P:1:3', 'P:2:3', 'A:2', 'PP:p1']),
    seamData: {
      ...marked(['V:0:5', 'V:1:5', 'V:2:5', 'H:0', 'H:1', 'H:2', 'HS:1:4', 'HS:2:4', 'SB', 'SBS:2', 'N:o1:1']),
      ...marked(['J:V:0:5:top', 'J:V:1:3:top', 'J:V:2:3:bot', 'PS:p1:left']),
    },
    markState: marked(['manual:V:0:2:RT:1', 'auto:en:H:30:≤ 13:RT:1', 'auto:V:2:5:RT:jTop', 'auto:vg:t8:add:1']),
    erection: { 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' }, 'C:2': { state: 'planned' } },
    ...over,
  });

/** The new key of each old one. */
const movedIn = (entries: object | undefined) =>
  Object.fromEntries(Object.entries(entries ?? {}).map(([key, { was }]) => [was, key]));

// An index of a course goes up by one, as from `P:0:3` to `P:1:3`. Numbers in `A:2`, `SBS:2` and
// `N:o1:1` do not count courses and must stay.
test('everything follows its course when one is added below', () => {
  const next = addCourse(tank(), 'bottom');
  expect(next.courses).toHaveLength(6);
  expect(movedIn(next.plateData)).toMatchObject({ 'P:0:3': 'P:1:3', 'P:2:3': 'P:3:3', 'A:2': 'A:2' });
  expect(movedIn(next.seamData)).toMatchObject({
    ...{ 'V:2:5': 'V:3:5', 'H:1': 'H:2', 'HS:1:4': 'HS:2:4', SB: 'SB', 'SBS:2': 'SBS:2', 'N:o1:1': 'N:o1:1' },
    ...{ 'J:V:1:3:top': 'J:V:2:3:top' },
  });
  // Compared in full, unlike the plates and seams above, so a mark that is lost or doubled fails
  // too.
  expect(movedIn(next.markState)).toEqual({
    'manual:V:0:2:RT:1': 'manual:V:1:2:RT:1',
    // The row of a table, not a course.
    'auto:en:H:30:≤ 13:RT:1': 'auto:en:H:30:≤ 13:RT:1',
    'auto:V:2:5:RT:jTop': 'auto:V:3:5:RT:jTop',
    'auto:vg:t8:add:1': 'auto:vg:t8:add:1',
  });
  // The new lowest course starts as planned, and the three known states each move up by one.
  expect(next.erection).toEqual({
    ...{
      'C:0': { state: 'planned' },
      'C:1': { state: 'erected' },
      'C:2': { state: 'fitup' },
      'C:3': { state: 'planned' },
    },
  });
  expect(next.orphans).toBeUndefined();
});

test('a course on top changes no key', () => {
  // Without erection data the edit must not create any, not even for the new course.
  const before = tank({ erection: undefined });
  const next = addCourse(before, 'top', { height: 1900 });
  const { plateData, seamData, markState } = before;
  expect(next).toMatchObject({ plateData, seamData, markState });
  expect(next.courses.map(({ height }) => height)).toEqual([HEIGHT, HEIGHT, HEIGHT, HEIGHT, HEIGHT, 1900]);
  expect(next).not.toHaveProperty('orphans');
  expect(next.erection).toBeUndefined();
  // The courses have the indexes 0 to 4, so the one on top becomes `C:5`.
  expect(addCourse(tank(), 'top').erection).toMatchObject({ 'C:5': { state: 'planned' } });
  // A new course is copied from its neighbour. An empty shell has none, and the tank comes back as
  // it was.
  expect(addCourse(tank({ courses: [] }), 'top').courses).toEqual([]);
});

test('what belongs to a removed course goes to the orphans', () => {
  const next = removeCourse(tank(), 1);
  // `P:1:3` is gone, and the entry of the course above now bears that very key. Only the old key
  // kept in the value tells the two apart.
  expect(movedIn(next.plateData)).toEqual({ 'P:0:3': 'P:0:3', 'P:2:3': 'P:1:3', 'A:2': 'A:2', 'PP:p1': 'PP:p1' });
  const seams = movedIn(next.seamData);
  expect(seams).toMatchObject({ 'V:0:5': 'V:0:5', 'V:2:5': 'V:1:5', 'H:2': 'H:1', 'HS:2:4': 'HS:1:4', SB: 'SB' });
  expect(next.erection).toEqual({ 'C:0': { state: 'erected' }, 'C:1': { state: 'planned' } });
  // A horizontal seam bears the index of the course below it. Course 1 therefore takes two with
  // it: `H:0` at its lower edge and `H:1` at its upper.
  expect(next.orphans).toEqual([
    {
      at: expect.any(String),
      plateData: marked(['P:1:3']),
      seamData: marked(['V:1:5', 'H:0', 'H:1', 'HS:1:4', 'J:V:1:3:top']),
    },
  ]);
  // `toBe` asks for the same object: the edited tank, orphans included, is already in the form
  // that normalizing would give it.
  expect(normalizeTank(next)).toBe(next);
  // The lowest course has no course beneath it, so `H:0` is the one horizontal seam that goes with
  // it.
  const lowest = removeCourse(tank(), 0).orphans?.[0];
  expect(Object.keys(lowest?.seamData ?? {})).toEqual(['V:0:5', 'H:0', 'J:V:0:5:top']);
  expect(Object.keys(lowest?.markState ?? {})).toEqual(['manual:V:0:2:RT:1']);
  // Indexes outside the shell change nothing. Without that guard -1 would count from the end and
  // take out the top course.
  for (const index of [-1, 5]) expect(removeCourse(tank(), index).courses).toHaveLength(5);
});

test('openings, patches and measurements lie where they lay on the shell', () => {
  // N1 lies in course 0. N2 and N3 lie at 5000 in course 2, but N3 is measured from a seam of
  // course 1, which is removed further down. N4 is on the roof, where its elevation must not
  // follow the shell.
  const openings = [
    { ...OPENING, id: 'o1', tag: 'N1', elevation: 900 },
    {
      ...OPENING,
      id: 'o2',
      tag: 'N2',
      elevation: 5000,
      pos: { mode: 'seam' as const, seamKey: 'V:2:1', distance: 300 },
    },
    {
      ...OPENING,
      id: 'o3',
      tag: 'N3',
      elevation: 5000,
      pos: { mode: 'seam' as const, seamKey: 'V:1:1', distance: 300 },
    },
    { ...OPENING, id: 'o4', tag: 'N4', zone: 'roof' as const, elevation: 5000 },
  ];
  // The first patch lies in course 1, the second in course 2.
  const patches = [3000, 6000].map((elevation, at) => ({ ...PATCH, id: `p${at + 1}`, tag: 'P', elevation }));
  const tolerances = [undefined, 0, 1, 2].map((course) => ({
    ...{ ...MEASURED, id: `t${course}` },
    ...(course !== undefined && { course }),
  }));
  const before = tank({ openings, patches, tolerances });

  const raised = addCourse(before, 'bottom');
  // The shell openings rise by the 2400 mm of the new course: 900 becomes 3300 and 5000 becomes
  // 7400. The one on the roof keeps 5000.
  expect(raised.openings.map(({ elevation }) => elevation)).toEqual([3300, 7400, 7400, 5000]);
  expect(raised.openings[1]?.pos).toEqual({ mode: 'seam', seamKey: 'V:3:1', distance: 300 });
  expect(raised.patches?.map(({ elevation }) => elevation)).toEqual([5400, 8400]);
  expect(raised.tolerances?.map(({ course }) => course)).toEqual([undefined, 1, 2, 3]);

  const lowered = removeCourse(before, 1);
  // What lies above the removed course comes down by its height, 5000 to 2600. What lies below it
  // stays at 900.
  expect(lowered.openings.map(({ elevation }) => elevation)).toEqual([900, 2600, 2600, 5000]);
  expect(lowered.openings[1]?.pos).toMatchObject({ seamKey: 'V:1:1' });
  // The seam from which it was measured is gone: it stays at its angle.
  const weldAt = (one: TankDefinition) => layoutOf(one).seams.find(({ key }) => key === 'N:o3:1')?.circle?.cx;
  expect(weldAt(lowered)).toBeCloseTo(weldAt(before) ?? 0, 3);
  // The patch at 3000 was in the removed course and goes with it; the other drops from 6000 to
  // 3600.
  expect(lowered.patches).toEqual([{ ...patches[1], elevation: 3600 }]);
  expect(lowered.tolerances?.map(({ id, course }) => [id, course])).toEqual([
    ['tundefined', undefined],
    ['t0', 0],
    ['t2', 1],
  ]);
  // A patch takes its own seam and plate entries along. In the earlier test `PP:p1` stayed, since
  // that tank was given no such patch.
  expect(lowered.orphans?.[0]).toMatchObject({ patches: [patches[0]], tolerances: [{ id: 't1' }] });
  expect(lowered.orphans?.[0]?.seamData).toHaveProperty('PS:p1:left');
  expect(lowered.plateData).not.toHaveProperty('PP:p1');
});

/**
 * A film at the crossing of a vertical and a horizontal seam. It names its vertical seam within
 * the key and the horizontal one in `hSeam`, so both have to be renamed.
 */
const film = (seam: string, hSeam: string | undefined, pos: number) => ({
  ...{ key: `manual:${seam}:RT:1:T`, method: 'RT', extent: 'spot', auto: false, junction: true, hSeam, pos },
  source: { kind: 'manual' },
});

// biome-ignore format: one line is one case
test.each<[string, (tank: TankDefinition) => TankDefinition, string, string | undefined, string, string | undefined]>([
  ['added below',       (one) => addCourse(one, 'bottom'), 'V:1:1', 'H:1', 'V:2:1', 'H:2'],
  ['removed below',     (one) => removeCourse(one, 0),     'V:2:1', 'H:2', 'V:1:1', 'H:1'],
  ['removed above it',  (one) => removeCourse(one, 2),     'V:1:1', 'H:1', 'V:1:1', undefined],
  ['removed under it',  (one) => removeCourse(one, 1),     'V:2:1', 'H:1', 'V:1:1', undefined],
])('a film keeps its junction: %s', (_, edit, from, hSeam, to, next) => {
  // `V:1:1` has `H:1` at its upper end, so the film sits at the full height of the course. `V:2:1`
  // with `H:1` is the lower end, at 0. The slice expects an index of one digit.
  const isTop = hSeam === undefined || hSeam === from.slice(0, 3).replace('V', 'H');
  const before = tank({
    seamData: { [from]: { marks: [film(from, hSeam, isTop ? HEIGHT : 0)] } },
    markState: { [`manual:${from}:RT:1:T`]: { film: 3, pos: 20, seam: from } },
  });
  const after = edit(before);
  // Where the horizontal seam is gone, the film stays at its position and merely loses `hSeam`.
  expect(after.seamData[to]).toEqual({ marks: [film(to, next, isTop ? HEIGHT : 0)] });
  expect(after.markState).toEqual({ [`manual:${to}:RT:1:T`]: { film: 3, pos: 20, seam: to } });
});

test('a place on a seam that is gone says nothing of the seam that now has its key', () => {
  const moved = { pos: 400, seam: 'V:1:2', movedBy: 'AY', movedAt: 'then', film: 2 };
  // `V:1:2` belongs to the removed course, and the seam above it inherits that key. The position,
  // its seam and who moved it when are therefore dropped, while the film number stays. The orphans
  // keep the whole entry.
  const next = removeCourse(tank({ markState: { 'auto:vg:t8:add:1': moved } }), 1);
  expect(next.markState).toEqual({ 'auto:vg:t8:add:1': { film: 2 } });
  expect(next.orphans?.[0]?.markState).toEqual({ 'auto:vg:t8:add:1': moved });
});

test('what speaks against the removal of a course', () => {
  const openings = [{ ...OPENING, id: 'o1', tag: 'N1', elevation: HEIGHT }];
  const marks = [film('V:2:1', 'H:2', HEIGHT)];
  // `HS:1:1` lies between courses 1 and 2, so its weld counts against the removal of either.
  const one = tank({ openings, seamData: { 'V:2:1': { marks }, 'HS:1:1': { weldId: 'w' } } });
  const project = newProject('Site', { tank: one, tanks: [one], welds: [newWeld({ id: 'w' })] });
  const links = linksOf(project, one);
  const layout = layoutOf(one);
  const check = (index: number, of = one) =>
    courseRemoveBlocks(of, layout, effectiveErection(of, layout, links), index, links);

  // At its lower edge the opening lies in the upper course.
  expect(check(0)).toEqual({ blocks: ['notPlanned'], welds: 0, marks: 0, forceable: true });
  // The opening is what rules out forcing: an erection state, welds and marks by themselves leave
  // it possible, as the checks of courses 0 and 2 show.
  expect(check(1)).toEqual({ blocks: ['notPlanned', 'hasOpenings', 'hasWelds'], welds: 1, marks: 0, forceable: false });
  expect(check(2)).toEqual({ blocks: ['hasWelds', 'hasMarks'], welds: 1, marks: 1, forceable: true });
  expect(check(4)).toEqual({ blocks: [], welds: 0, marks: 0, forceable: true });
  // The last course of a shell can never be forced out, whatever else speaks against it.
  expect(check(0, { ...one, courses: one.courses.slice(0, 1) })).toMatchObject({
    blocks: ['last', 'notPlanned'],
    forceable: false,
  });
  expect(courseBlockText('hasWelds', check(1)).tr).toBe('1 dikişine Weld Log kaynağı bağlı');
});
