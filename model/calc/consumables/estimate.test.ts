/*
 * Runs the calculator from the texts a user types to the sheets of its workbook. The entries
 * change one starting state, estimate turns them into section, length and result, and the other
 * tests fill the same entries from a drawing or convert them to another unit. The workbook tests
 * take an estimate, make rows of the list from it and compare the cells. Numbers in the entries
 * are texts with a decimal comma, so the expected strings also fix how values are rounded and
 * written.
 */
import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { makeBranchJoint } from '#model/joints/branch/branchJoint.ts';
import { makeJoint } from '#model/joints/buttJoints.ts';
import { makeFitting } from '#model/joints/fittings/fittings.ts';
import { buildBuiltinTemplate } from '#model/templates/builtin/catalogue.ts';
import type { CellValue, SheetModel } from '#model/workbook.ts';
import { type ConsumablesToolState, estimate, INITIAL, inUnit } from './estimate.ts';
import { newRow } from './listRow.ts';
import { takeBranches, takeGroove } from './takeOff.ts';
import { consumablesSheets } from './workbook.ts';

/**
 * A test names the entries it is about; the others keep their starting values, which describe 20
 * joints of a 168.3 mm pipe.
 */
const state = (patch: Partial<ConsumablesToolState>): ConsumablesToolState => ({ ...INITIAL, ...patch });

// biome-ignore format: a table is read by columns
test.each<[entries: Partial<ConsumablesToolState>, area: number | undefined, length: number, filler: number | undefined]>([
  [{},                                                              107.13, 10.57, 10.52],
  [{ proc: '111' },                                                 107.13, 10.57, 16.3],
  [{ nps: '16', sch: '40S' },                                       107.13, 25.53, 25.39],
  [{ nps: 'custom', od: '100' },                                    107.13, 6.28,  6.25],
  [{ joint: 'fillet', t: '', filletBy: 'throat', convexity: '' },   36,     10.57, 3.53],
  [{ areaSrc: 'drawing', drawGroove: '100' },                       100,    10.57, 9.82],
  [{ areaSrc: 'drawing', drawGroove: '100', drawTop: '9', overlap: '' }, 116, 10.57, 11.39],
  [{ lenMode: 'plate', plateLen: '3', plateCount: '' },             107.13, 3,     2.98],
  [{ lenMode: 'plate', plateLen: '' },                              107.13, 0,     undefined],
  [{ lenMode: 'tank', tankSel: ['vertical', 'roof'] },              107.13, 60,    59.68],
  [{ lenMode: 'tank', tankW: '' },                                  107.13, 0,     undefined],
  [{ lenMode: 'branch', branchSeam: '345,6', branchCount: '3' },    107.13, 1.04,  1.03],
  [{ density: '' },                                                 107.13, 10.57, undefined],
  [{ t: '12 mm' },                                                  undefined, 10.57, undefined],
])('the estimate for %j', (entries, area, length, filler) => {
  // Section and length are found apart from each other: "12 mm" is no number and leaves no
  // section, yet the length stays 10.57. A result needs both and a density, so a length of 0 has
  // none. For the drawn groove with a top of 9 the cap adds 2/3 × (9 + 2 × 1.5) × 2 = 16 to the
  // 100.
  const { section, result, ...now } = estimate(state(entries));
  // Accepts a difference below 0.05, as the table is rounded. An undefined entry stays undefined
  // and so demands that the value is missing.
  const near = (value: number | undefined) => (value === undefined ? undefined : expect.closeTo(value, 1));
  expect([section?.total, now.length, result?.filler]).toEqual([area, length, filler].map(near));
});

test('the lengths follow the unit of the drawing, and come back', () => {
  const typed = state({ drawGroove: '100', gap: '', rf: 'x' });
  const inches = { ...typed, ...inUnit(typed, 'in') };
  // Lengths are divided by 25.4 and the drawn area by its square: 100 / 645.16 = 0,155. An empty
  // or unreadable entry is left as it was typed, and so is the angle.
  expect(inches).toMatchObject({ t: '0,4724', overlap: '0,0591', od: '6,626', drawGroove: '0,155', gap: '', rf: 'x' });
  expect(inches.angle).toBe('60');
  // The way back has to round as well: 0,4724 in is 11.999 mm and must become "12" again, or
  // switching the unit back and forth would change the entries.
  expect({ ...inches, ...inUnit(inches, 'mm') }).toEqual(typed);
  // Compared loosely, since the four decimals of the inches shift the area a little.
  expect(estimate(inches).section?.total).toBeCloseTo(estimate(typed).section?.total ?? 0, 1);
});

/**
 * The argument is spread over an empty document, so it has to be an object with an "objects" list
 * and not the list itself.
 */
const drawing = (objects: object) => ({ ...createDocument('ISO2553', ''), ...objects });

test('groove and branches are taken from a drawing', () => {
  const joint = drawing(makeJoint('singleV', { x: 0, y: 0 }));
  const groove = takeGroove(joint, INITIAL);
  // The top width is matched by its first digits, a value from 10 to 19 mm, because the exact one
  // depends on how the joint is drawn.
  expect(groove).toMatchObject({ areaSrc: 'drawing', drawTop: expect.stringMatching(/^1\d/) });
  // A drawing without branches gives undefined and no patch of empty entries, which would
  // overwrite what the user has typed.
  expect(takeBranches(joint, INITIAL)).toBeUndefined();
  expect(takeGroove(drawing({}), INITIAL)).toBeUndefined();

  // Both views are made for the same three branches, and the count taken from them must remain 3
  // and not become their sum.
  const views = (['long', 'side'] as const).flatMap((view) => makeBranchJoint(view, undefined, { count: 3 }).objects);
  const taken = takeBranches(drawing({ objects: views }), INITIAL);
  expect(taken).toMatchObject({ lenMode: 'branch', branchCount: '3', branchSeam: '193,2', drawTop: '' });
  // The inches come from the exact length: 193,2 / 25.4 would be 7,606, not 7,608. Converting the
  // text that was already rounded would fail here.
  expect(takeBranches(drawing({ objects: views }), state({ u: 'in' }))?.branchSeam).toBe('7,608');
});

test('the space between an elbow and the joint beside it is no groove', () => {
  // The two fittings stand side by side in one drawing, which leaves a space between their
  // outlines that could be mistaken for a groove.
  const objects = [makeFitting('elbow'), makeFitting('reducer', { x: 400, y: 0 })].flatMap((one) => one.objects);
  expect(takeGroove(drawing({ objects }), INITIAL)?.drawGroove).toBe('54,3');
  // The groove of a branch may be deeper than its own wall.
  const olet = makeFitting('weldolet', undefined, { nps: '6', sch: '40', npsR: '16', schR: '160' });
  expect(takeGroove(drawing(olet), INITIAL)?.drawGroove).toBe('498,8');
  const branch = makeFitting('weldolet', undefined, { nps: '6', sch: '40', npsR: '6', schR: '40' });
  const above = [branch, makeFitting('cap', { x: 0, y: 285 })].flatMap((one) => one.objects);
  expect(takeGroove(drawing({ objects: above }), INITIAL)?.drawGroove).toBe('43');
});

test('a fillet weld is taken as its passes are drawn; the parts alone do not tell its size', () => {
  const taken = (id: string) => takeGroove(buildBuiltinTemplate(id), INITIAL)?.drawGroove;
  expect([taken('api650-shell-bottom'), taken('asme-socket-2in')]).toEqual(['56,8', '20,9']);
  const { objects } = buildBuiltinTemplate('aws-fillet-8');
  // With the passes filtered out the same template has nothing left that tells the weld's size, so
  // nothing is taken.
  expect(takeGroove(drawing({ objects: objects.filter(({ type }) => type !== 'pass') }), INITIAL)).toBeUndefined();
});

/**
 * Lists the cells in the order of the columns, so that the tests compare them by place. A key that
 * a row lacks gives undefined, as the area of the total row does.
 */
const table = ({ columns, rows }: SheetModel) =>
  rows.map((row) => columns.map(({ key }) => (row as Record<string, CellValue>)[key]));

test('the workbook has the list with its total, the last calculation and the formulas', () => {
  const entries = state({ pLabor: '100', currency: '€' });
  const { section, result, length } = estimate(entries);
  // Narrows the types for newRow and stops with a clear message should the starting entries no
  // longer give a result.
  if (!section || !result) throw new Error('Nothing was calculated.');
  const row = newRow({ label: 'a', process: '135', joint: 'V', length, section, result }, 'en');
  // The second row is the first without its cost, which gives the list two equal lengths to add
  // up.
  const [list, last, formulas] = consumablesSheets([row, { ...row, cost: null }], entries, '2026-03-09', 'en');
  if (!list || !last || !formulas) throw new Error('A sheet is missing.');
  expect(list.title).toEqual(['Trivane — Consumables estimate', '09/03/2026']);
  expect(list.columns.at(-1)?.header).toBe('Cost (€)');
  const numbers = [10.575, 8.893, 10.519, '1 × 15 kg', 2.935, 0, 2.96, 7.41];
  // The cost is the labour alone: 7.4108 man-hours at 100 make 741.08, though the cell beside it
  // shows 7.41.
  expect(table(list)[0]).toEqual(['a', '135', 'V — Single V', 107.1, ...numbers, 741.08]);
  // The total adds the exact lengths, 2 × 10.5746 = 21.149; adding the rounded 10.575 twice would
  // give 21.15.
  expect(table(list)[2]?.slice(0, 5)).toEqual(['Total', '', '', undefined, 21.149]);
  // The fill depends on the row's place: index 2 is the total, right after the two welds.
  expect([0, 1, 2].map((index) => list.rowFill?.({}, index))).toEqual([undefined, undefined, 'FFE6F2FB']);
  expect(table(last)).toContainEqual(['Length', 'NPS 6 Sch 40, OD 168.3 mm × 20']);
  expect(table(formulas)).toHaveLength(12);
  // An empty list has no total row either.
  expect(consumablesSheets([], entries, '2026-03-09', 'tr')[0]?.rows).toEqual([]);
});

test('in the workbook typed numbers have the decimal sign of its language, and a drawn groove no typed sizes', () => {
  // Taken in inches because the converted entries have decimals, written with a comma, which the
  // English sheet must show with a point.
  const inches = { ...state({}), ...inUnit(state({}), 'in') };
  const sizes = (entries: ConsumablesToolState) => {
    const [, last] = consumablesSheets([], entries, '2026-03-09', 'en');
    return (
      last &&
      table(last)
        .slice(3, 8)
        .map(([, value]) => value)
    );
  };
  expect(sizes(inches)).toEqual(['0.4724 in', '0.0787 in', '0.0787 in', '60°', '0.0787 in']);
  // A drawn groove replaces the typed thickness, gap, root face and angle, so dashes stand in
  // their place. The fifth value is kept.
  expect(sizes({ ...inches, areaSrc: 'drawing' })).toEqual(['—', '—', '—', '—', '0.0787 in']);
});
