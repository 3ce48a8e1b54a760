/*
 * Builds a small tank and a few welds from short strings and checks what the dashboard, the
 * one-line summary and the film list make of them. Each test shapes a tank with smallTank, and
 * modelOf turns it and the weld strings into the rule model that the functions under test read.
 * Marks are added and dismissed before that, and each such call hands back the tank for the next
 * one.
 */
import { expect, test } from 'vitest';
import { newProject } from '#model/weldlog/record/project.ts';
import { type NdtResult, newWeld } from '#model/weldlog/record/weld.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { addRequestMarks } from '../marks/addedMarks.ts';
import { dismissMark } from '../marks/markState.ts';
import { addUserMark } from '../marks/storedMarks.ts';
import { registerTankRules } from '../plan/registerTankRules.ts';
import { type TankRuleModel, tankRuleModel } from '../plan/tankRuleModel.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.fixture.ts';
import { filmKindCounts, filmRows } from './filmRows.ts';
import { tankDashboard } from './tankDashboard.ts';
import { tankSummary } from './tankSummary.ts';

registerTankRules();

const patch = { id: 'p1', tag: 'P1', kind: 'insert', shape: 'circle', angle: 90, elevation: 1200 } as const;
const courses = [10, 10, 10].map((thickness) => trialCourse({ thickness }));
/** Three courses with eight plates each: two stand, the third is planned. */
const smallTank = (over: Partial<TankDefinition> = {}) =>
  defaultTank({
    ...{ courses, patches: [{ ...patch, w: 900, h: 900, thickness: 10 }] },
    erection: { annular: { state: 'erected' }, 'C:0': { state: 'erected' }, 'C:1': { state: 'fitup' } },
    ...over,
  });

/** "V1-01 VT+ RT-": a weld and its results. "@" stands before its date. */
function modelOf(tank: TankDefinition, ...welds: string[]): TankRuleModel {
  const read = (text: string) => {
    const [weldNo = '', ...steps] = text.split(' ');
    // A bare "@" leaves an empty string, which ?? keeps, so that weld has no date. The fixed day
    // is for welds without an "@" step.
    const date = steps.find((step) => step.startsWith('@'))?.slice(1) ?? '2025-03-01';
    const ndt = steps
      .filter((step) => !step.startsWith('@'))
      .map((step, at): NdtResult => {
        // The last character is the verdict, the rest the method: "RT-" is a rejected RT. The cast
        // only satisfies the index type; another ending would leave the result undefined.
        const result = ({ '+': 'accept', '-': 'reject', '?': 'pending' } as const)[step.at(-1) as '+'];
        return { id: `${weldNo} ${at}`, method: step.slice(0, -1) as 'RT', cycle: 0, result };
      });
    return newWeld({ id: weldNo, weldNo, date, welders: 'A', ndt });
  };
  const approvalStages = [{ id: 'client', name: 'Müşteri', enabled: true }];
  return tankRuleModel(withTanks(newProject('P', { approvalStages, welds: welds.map(read) }), [tank])) as TankRuleModel;
}

test('each seam counts once in its part, its type and the total', () => {
  const { byUnit, byType, totals } = tankDashboard(modelOf(smallTank()));
  const seams = (rows: typeof byUnit) => rows.map(({ id, seams, active }) => `${id} ${active}/${seams}`);
  // C:0 has eight vertical seams, SB and the patch; C:1 and C:2 have eight and the horizontal seam
  // below them. C:2 is only planned, so none of its nine is active: 14 + 10 + 9 make the 33 of the
  // total.
  expect(seams(byUnit)).toEqual(['annular 14/15', 'bottom 0/140', 'C:0 10/10', 'C:1 9/9', 'C:2 0/9']);
  expect(seams(byType)).toEqual(['V 16/24', 'H 1/2', 'A 14/14', 'B 0/141', 'SB 1/1', 'P 1/1']);
  expect(byType.at(-1)?.label.tr).toBe('Gövde yaması (P)');
  expect(totals).toMatchObject({ seams: 183, active: 33, welded: 0, focus: 'V:0:1' });
  const jacked = tankDashboard(modelOf(smallTank({ build: 'jacking' })));
  // Jacking puts up the top course first, so a horizontal seam counts with the course below it:
  // C:2 keeps its eight vertical ones, C:0 has eleven. The seam between C:1 and the planned C:2
  // isn't active, hence 8/9.
  expect(seams(jacked.byUnit)).toEqual(['annular 14/15', 'bottom 0/140', 'C:2 0/8', 'C:1 8/9', 'C:0 11/11']);
});

// tankSummary adds up the lengths along the seams by itself, while the dashboard goes through
// countSeam, so the two could drift apart.
test('a tank is welded as far in the list of all tanks as in its own total', () => {
  const model = modelOf(smallTank(), 'V2-01', 'V3-01');
  expect([tankSummary(model).welded, tankDashboard(model).totals.welded]).toEqual([1, 1]);
});

test('a film that is being judged is taken, a rejected one is done, dismissed and visual ones are none', () => {
  const spot = (tank: TankDefinition, pos: number) => addUserMark(tank, 'V:0:3', { extent: 'spot', pos, at: '' });
  let tank = [200, 900, 1500, 2100].reduce(spot, smallTank());
  tank = dismissMark(tank, 'manual:V:0:3:RT:4', 'double');
  const welds = ['V1-03 VT+ RT+ RT- RT?', 'V1-04 VT+'];
  const row = tankDashboard(modelOf(tank, ...welds)).byUnit.find(({ id }) => id === 'C:0');
  // RT+, RT- and RT? are taken, RT+ and RT- done, RT+ accepted. The VT of either weld raises none
  // of these counts.
  expect(row).toMatchObject({ rtTaken: 3, ndtDone: 2, ndtAccepted: 1, welded: 4 });
});

test('what is to be examined: the oldest first, plate by plate where a long seam is welded so', () => {
  const welds = ['V1-02 @2025-04-01', 'V1-01 @2025-04-01 VT+', 'H1-08 @2025-02-01', 'V3-01 @', 'V2-01 VT+ RT+'];
  const { todo, approvals, segments, byType } = tankDashboard(modelOf(smallTank(), ...welds, 'H1-05 VT+ RT+'));
  // V1-01 and V1-02 share a day and come in the order of their seams, not as entered. V1-01 has
  // its VT, so only films are left. V3-01 has no date and isn't listed; V2-01 and H1-05 have
  // passed and wait for approval instead.
  expect(todo.map(({ seam, methods }) => `${seam} ${methods}`)).toEqual([
    'HS:0:8 RT, VT',
    'V:0:1 RT ×2',
    'V:0:2 RT, VT',
  ]);
  expect(approvals).toEqual([
    { seam: 'V:1:1', code: 'V2-01', weldNo: 'V2-01', badge: '0/1' },
    { seam: 'HS:0:5', code: 'H1-05', weldNo: 'H1-05', badge: '0/1' },
  ]);
  expect(byType.map(({ id, approvals }) => `${id} ${approvals}`).slice(0, 2)).toEqual(['V 1', 'H 1']);
  expect(segments.find(({ key }) => key === 'HS:0:8')).toMatchObject({ own: true, weldNo: 'H1-08', state: 'welded' });
  expect(segments.find(({ key }) => key === 'HS:0:7')).toMatchObject({ own: false, state: 'pending', hCode: 'H1' });
  // One of eight plates of the lower of the two seams.
  expect(byType.find(({ id }) => id === 'H')?.welded).toBe(13);
});

test('films are listed by code and place; what a request asks for gets the next number', () => {
  let tank = smallTank();
  for (const pos of [2000, 300]) tank = addUserMark(tank, 'V:0:2', { extent: 'spot', pos, at: '' });
  tank = addUserMark(tank, 'V:0:2', { method: 'UT', extent: 'spot', pos: 800, at: '' });
  tank = addUserMark(tank, 'V:0:3', { extent: 'full', at: '' });
  tank = addRequestMarks(tank, 'V:0:2', ['RT', 'UT'], 'NDT-1', '');
  tank = addRequestMarks(tank, 'HS:0:2', ['RT'], 'NDT-1', '');
  // This mark is the difference between the 21 rows and the 17 + 1 + 2 = 20 that are counted.
  tank = dismissMark(tank, 'manual:V:0:2:RT:1', 'double');
  const rows = filmRows(modelOf(tank, 'V1-02'));
  const listed = (codes: RegExp) =>
    rows.filter(({ code }) => codes.test(code)).map(({ code, filmId, group }) => `${code} | ${filmId} | ${group}`);
  expect(listed(/V1-0[23]/)).toEqual([
    'V1-02 | V1-02/5 | V:0:2',
    'V1-02 | V1-02/1 | V:0:2',
    'V1-02 | V1-02/3 | V:0:2',
    'V1-02 × H1-03 | V1-02/4 | V:0:2',
    'V1-03 | V1-03/1 | V:0:3',
    'V1-03 | V1-03/%100 | V:0:3',
  ]);
  // The anchor keeps out the junction "V1-02 × H1-03", which the pattern above finds because it
  // matches anywhere in the code.
  expect(listed(/^H/)).toEqual(['H1-02 | H1-02/1 | HS:0:2']);
  // The dismissed one is listed, but does not count.
  expect([rows.length, filmKindCounts(rows)]).toEqual([21, { spot: 17, junction: 1, full: 2 }]);
});
