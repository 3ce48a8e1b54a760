/*
 * Checks that welds follow the codes of their seams when courses of a tank are added or removed.
 * Each test opens a project of welds and tanks as a view of tank T, edits the tank's courses and
 * passes view and edited tank to `withNumbersOf` or `renumberingBy`. The view must still hold the
 * tank as it was, since old and new codes are compared. Results are read as "number line" pairs in
 * the order of the welds.
 */
import { expect, test } from 'vitest';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { projectView, type TankView, withTanks } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { seamOrSegment } from '../numbering/segments.ts';
import { coursesFromDiameter } from '../record/sizing.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { addCourse, removeCourse } from './courseEdits.ts';
import { renumberingBy, withNumbersOf } from './weldNumbers.ts';

const SIZE = { diameter: 10_000, height: 7200, courseHeight: 2400, plateLength: 8000 };
/**
 * The id serves as tag too, which is why the lines of tank T begin with "T".
 */
const tankOf = (id: string, over: Partial<TankDefinition> = {}) =>
  defaultTank({ id, tag: id, diameter: SIZE.diameter, courses: coursesFromDiameter(SIZE), ...over });
/**
 * The id is the weld number unless `more` gives another, so `replaces` and `weldId` can name a
 * weld by its number.
 */
const weldOf = (weldNo: string, line: string, more: Partial<WeldRecord> = {}) =>
  newWeld({ id: weldNo, weldNo, line, date: '2026-03-02', tankId: 'T', ...more });

/** As the weld log opens it, and as it keeps what an edit makes of it. */
const opened = (welds: WeldRecord[], ...tanks: TankDefinition[]) =>
  projectView(syncTankLinks(withTanks(newProject('Site', { welds }), tanks)), 'T') as TankView;
/** The welds on the seams of a tank, with the codes of these. */
const placedIn = (project: WeldLogProject, tank: TankDefinition) =>
  [...linksOf(project, tank).bySeam].map(([key, { weldNo }]) => [weldNo, seamOrSegment(layoutOf(tank), key)?.code]);
const shown = ({ welds }: WeldLogProject) => welds.map(({ weldNo, line }) => `${weldNo} ${line}`);

const below = (tank: TankDefinition) => addCourse(tank, 'bottom');
/**
 * The third has a line typed by hand, which must survive while its number changes. P-7 matches no
 * seam and must stay as it is.
 */
const ON = [
  weldOf('V1-01', 'T Gövde K1'),
  weldOf('H1-02', 'T Gövde K1/K2'),
  weldOf('V3-02', 'my line'),
  weldOf('P-7', ''),
];

// biome-ignore format: one line is one case
test.each<[string, (tank: TankDefinition) => TankDefinition, Partial<TankDefinition>, string[]]>([
  ['one is added below', below, {}, ['V2-01 T Gövde K2', 'H2-02 T Gövde K2/K3', 'V4-02 my line', 'P-7 ']],
  ['the second goes', (tank) => removeCourse(tank, 1), {}, ['V1-01 T Gövde K1', 'H1-02 T Gövde K1/K2', 'V2-02 my line', 'P-7 ']],
  ['one comes on top, where they are counted from there', (tank) => addCourse(tank, 'top'), { numbering: 'top' }, ['V2-01 T Gövde K2', 'H2-02 T Gövde K1/K2', 'V4-02 my line', 'P-7 ']],
])('welds bear the codes of their seams when %s', (what, edit, over, wanted) => {
  const view = opened(ON, tankOf('T', over));
  const next = withNumbersOf(view, edit(view.tank));
  expect(shown(next)).toEqual(wanted);
  // Syncing once more, as when the weld log keeps the edit, must not alter numbers or lines again.
  const stored = syncTankLinks(withTanks(next, [next.tank]), view);
  expect(shown(stored)).toEqual(wanted);
  // P-7 is never placed. When the second course goes, H1-02 loses its seam as well and keeps its
  // old number, which leaves two.
  expect(placedIn(stored, next.tank)).toHaveLength(what === 'the second goes' ? 2 : 3);
  for (const [weldNo, code] of placedIn(stored, next.tank)) expect(weldNo).toBe(code);
});

test('a number that another weld holds is given to nobody else', () => {
  const view = opened([weldOf('V1-01', ''), weldOf('V2-01', '', { id: 'loose', unplaced: 'T' })], tankOf('T'));
  // The rename is listed although it conflicts: V1-01 should become V2-01, but the loose weld
  // bears that number. Applying it then leaves both as they were.
  expect(renumberingBy(view, below(view.tank))).toEqual({
    renames: [{ weldId: 'V1-01', from: 'V1-01', to: 'V2-01' }],
    conflicts: [{ weldId: 'V1-01', to: 'V2-01' }],
  });
  expect(shown(withNumbersOf(view, below(view.tank)))).toEqual(['V1-01 ', 'V2-01 ']);
});

test('tanks that number their welds alike go on doing so', () => {
  const others = ['V1-01', 'V2-01'].map((no) => weldOf(no, 'U', { id: `U ${no}`, tankId: 'U' }));
  const view = opened([weldOf('V1-01', ''), ...others], tankOf('T'), tankOf('U'));
  // Both tanks have a V1-01, so only T's own welds count as rivals, and V2-01 may exist twice.
  expect(shown(withNumbersOf(view, below(view.tank)))).toEqual(['V2-01 ', 'V1-01 U', 'V2-01 U']);
  // Here each number is there once.
  const apart = opened([weldOf('V1-01', ''), ...others.slice(1)], tankOf('T'), tankOf('U'));
  // Without U's V1-01 the tanks share no number, so U's V2-01 now stands in the way.
  expect(renumberingBy(apart, below(apart.tank)).conflicts).toHaveLength(1);
});

test('what was cut out goes along with the weld in its place', () => {
  const cut = weldOf('V1-01', 'T Gövde K1', {
    repairs: [{ id: 'r', cycle: 1, cutOut: true }] as WeldRecord['repairs'],
  });
  // The seam links only to this weld; the one cut out is reached through `replaces`. Both move
  // from V1 to V2, and the suffix A stays.
  const again = weldOf('V1-01A', 'T Gövde K1', { replaces: 'V1-01' });
  const view = opened([cut, again], tankOf('T', { seamData: { 'V:0:1': { weldId: 'V1-01A' } } }));
  expect(shown(withNumbersOf(view, below(view.tank)))).toEqual(['V2-01 T Gövde K2', 'V2-01A T Gövde K2']);
});
