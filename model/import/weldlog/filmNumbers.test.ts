// Lists that name films as the tank's own film list does.
import { expect, test } from 'vitest';
import { syncFilmIds } from '#model/tank/films/filmIds.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { projectOf, rulesOf, thickTank, weld } from '#model/tank/plan/trialWelds.ts';
import { SEQUENTIAL_DEFAULT } from '#model/tank/record/scheme.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { projectView, withTanks } from '#model/weldlog/tankViews.ts';
import { textToGrid } from '../cells/textTable.ts';
import { suggestMapping } from '../mapping.ts';
import { applyPlan } from '../plan.ts';
import { planImport } from '../planImport.ts';
import { detectSettings, extractTable } from '../table.ts';
import { weldLogAdapterFor } from './tankWelds.ts';

// Checks that result lists whose rows name single films, such as V1-01/2, reach those films of a
// tank. Each test builds a small log from trial welds, sends rows of text through bringIn, which
// runs the import from grid to applied plan, and then looks at the films, the refused rows or the
// welds. Several tests bring the same list in twice, since a second run must change nothing. The
// tank rules are registered before any log is built, and LOG is the common starting point of many
// tests.
registerTankRules();

/**
 * Rows come without a header unless the first one starts with "Tank", in which case it is the
 * header itself. That also picks the key: the weld number alone, or the tank together with the
 * weld.
 */
function bringIn(project: WeldLogProject, ...rows: string[]) {
  const header = rows[0]?.startsWith('Tank') ? [] : ['Kaynak No;RT sonuç;RT rapor no;RT tarihi'];
  const { grid } = textToGrid([...header, ...rows].join('\n'), ';');
  const adapter = weldLogAdapterFor(project);
  const table = extractTable(grid, detectSettings(grid, adapter.fields));
  const context = { ...makeCtx(project, 'tr'), knownWelders: new Set<string>() };
  const mapping = suggestMapping(table, adapter);
  const work = planImport({
    adapter,
    records: project.welds,
    table,
    mapping,
    keyId: header.length > 0 ? 'weldNo' : 'tankWeld',
    context,
  });
  // planImport is a generator that hands over the plan as its return value. A for...of loop would
  // drop that value, so next() is called until the step is done.
  let step = work.next();
  while (!step.done) step = work.next();
  const plan = step.value;
  const welds = applyPlan(project.welds, plan) ?? [];
  // Only errors count here, warnings and assumptions don't. The header is row 1, so a refused
  // first row is told as 2.
  const told = plan.issues.flatMap(({ rowNo, level }) => (level === 'error' ? rowNo : []));
  // Film numbers are synced against the project as it was before the list, so the returned project
  // can be the log for the next list.
  return { added: plan.added, told, project: syncFilmIds({ ...project, welds }, project) };
}

/** The films of V1-01 that were taken, each with its report. */
const films = (project: WeldLogProject) =>
  rulesOf(project).plan.marks.flatMap(({ filmId = '', status, result }) =>
    result && filmId.startsWith('V1-01/') ? [`${filmId} ${status} ${result.reportNo ?? ''}`.trim()] : [],
  );
/**
 * Both welds have a visual test and no film yet, so every film that a test finds came from its
 * list.
 */
const LOG = syncFilmIds(projectOf(thickTank(), weld('V1-01', 'VT+'), weld('V1-02', 'VT+')));

test('each result goes to the film that its row names, in any order, and once', () => {
  const rows = ['V1-01/2;Red;L1;01.05.2025', 'V1-01/1;Kabul;L1;01.05.2025'];
  for (const order of [rows, rows.toReversed()]) {
    const { added, told, project } = bringIn(LOG, ...order);
    expect([added, told, films(project)]).toEqual([0, [], ['V1-01/1 accept L1', 'V1-01/2 reject L1']]);
    expect(bringIn(project, ...order).project.welds).toEqual(project.welds);
  }
  // V1-1 has to be found although the tank's code is V1-01, and the film keeps the number with the
  // zero.
  const plain = rows.map((row) => row.replace('V1-01', 'V1-1')); // as people write it
  expect(films(bringIn(LOG, ...plain).project)).toEqual(['V1-01/1 accept L1', 'V1-01/2 reject L1']);
  // With only film 2 in the list, film 1 stays open. It must not receive the result of film 2, and
  // the next list can still fill it.
  const one = bringIn(LOG, rows[0] ?? '').project;
  expect(films(one)).toEqual(['V1-01/2 reject L1']);
  expect(films(bringIn(one, rows[1] ?? '').project)).toEqual(['V1-01/1 accept L1', 'V1-01/2 reject L1']);
});

test('what is known of another film stays as it is', () => {
  // The accepted film in this log has no report and is counted as film 1. A row for film 2 must
  // add a second result instead of completing that one.
  const log = syncFilmIds(projectOf(thickTank(), weld('V1-01', 'VT+ RT+')));
  const { project } = bringIn(log, 'V1-01/2;Kabul;L1;01.05.2025');
  expect(films(project)).toEqual(['V1-01/1 accept', 'V1-01/2 accept L1']);
});

// biome-ignore format: one line is what was entered, and the list that follows
test.each([
  ['alone',                                     ['Kabul;L1'],             ['1-01/2;Kabul;L1'],                      ['V1-01/2 accept L1']],
  ['with another one of its report',            ['Kabul;L1'],             ['1-01/2;Kabul;L1', '1-01/1;Kabul;L1'],   ['V1-01/1 accept L1', 'V1-01/2 accept L1']],
  ['where another one was counted',             ['Red;L1', 'Kabul;L2'],   ['1-01/2;Red;L1'],                        ['V1-01/1 accept L2', 'V1-01/2 reject L1']],
  ['where another one was counted, also named', ['Kabul;L1', 'Kabul;L2'], ['1-01/2;Kabul;L1', '1-01/1;Kabul;L2'],   ['V1-01/1 accept L2', 'V1-01/2 accept L1']],
])('a list tells the place of a film that was entered without one: %s', (_, entered, list, expected) => {
  // Each film is entered under the plain weld number, one list after another, so that the log
  // counts it without being told its place. The date is the same throughout, because a result is
  // recognised only by an equal date, verdict and report.
  const log = entered.reduce((project, film) => bringIn(project, `V1-01;${film};01.05.2025`).project, LOG);
  const rows = list.map((row) => `V${row};01.05.2025`);
  const { project } = bringIn(log, ...rows);
  // The order of the marks is not what is tested here, only which film has which result.
  expect(films(project).sort()).toEqual(expected);
  expect(bringIn(project, ...rows).project.welds).toEqual(project.welds);
});

test('once its weld is repaired, too, the repair goes along', () => {
  const log = bringIn(LOG, 'V1-01;Red;L1;01.05.2025').project;
  // The repair is dated between the reject of 1 May and the accepted film of 9 May.
  const welds = log.welds.map((one) => (one.id === 'V1-01' ? addRepair(one, { date: '2025-05-05' }) : one));
  const repaired = bringIn(syncFilmIds({ ...log, welds }, log), 'V1-01;Kabul;L2;09.05.2025').project;
  // Both results are in the log already without a place. The list moves them to film 2, so a
  // single mark remains, and it still shows the report of the reject.
  const { project } = bringIn(repaired, 'V1-01/2;Red;L1;01.05.2025', 'V1-01/2-R1;Kabul;L2;09.05.2025');
  expect(films(project)).toEqual(['V1-01/2-R1 repaired L1']);
});

test('a film of a weld whose number ends with a letter, and one of its whole length, make no welds', () => {
  const courses = thickTank().courses.map((course) => ({ ...course, thickness: 30 }));
  // The weld's number has a letter that the seam's code lacks. The row with a small "a" finds the
  // weld by its number, yet the film is numbered by the code: V1-01/2.
  const tank = thickTank({ courses, seamData: { 'V:0:1': { weldId: 'V1-01A' } } });
  const log = syncFilmIds(projectOf(tank, weld('V1-01A', 'VT+')));
  const { added, project } = bringIn(log, 'V1-01A/%100;Red;L1;01.05.2025', 'V1-01a/2;Kabul;L2;01.05.2025');
  // The mark for the whole length is looked up by its extent, since films() lists only marks
  // numbered V1-01/….
  const whole = rulesOf(project).plan.marks.find((mark) => mark.extent === 'full' && mark.method === 'RT');
  expect([added, films(project), whole?.result?.reportNo]).toEqual([0, ['V1-01/2 accept L2'], 'L1']);
});

test('a film of a junction with a code of its own goes to the vertical weld there', () => {
  const seamData = { 'V:0:1': { weldId: 'V' }, 'H:0': { weldId: 'H' } };
  const tank = thickTank({ scheme: { ...SEQUENTIAL_DEFAULT, junctionCodes: true }, seamData });
  const log = syncFilmIds(projectOf(tank, weld('V', 'VT+'), weld('H', 'VT+')));
  // S-T-3 is the code of the junction and of neither weld. The result must land on the first weld,
  // V.
  const { project } = bringIn(log, 'S-T-3/1;Red;L1;01.05.2025');
  const film = rulesOf(project).plan.marks.find(({ result }) => result?.method === 'RT');
  expect([film?.filmId, film?.status, project.welds[0]?.ndt.at(-1)?.result]).toEqual(['S-T-3/1', 'reject', 'reject']);
});

test('a film after a repair shows the place that was rejected; without the repair it is left out and told', () => {
  const rejected = bringIn(LOG, 'V1-01/2;Red;L1;01.05.2025', 'V1-01/1;Kabul;L1;01.05.2025').project;
  // The second form names no film. It still has to end at film 2, the one that was rejected.
  for (const no of ['V1-01/2-R1', 'V1-01 R1']) {
    const row = `${no};Kabul;L2;09.05.2025`;
    const early = bringIn(rejected, row);
    // Without a repair in the log the row is refused and the welds stay exactly as they were.
    expect([early.added, early.told, early.project.welds]).toEqual([0, [2], rejected.welds]);
    const welds = rejected.welds.map((one) => (one.id === 'V1-01' ? addRepair(one, { date: '2025-05-05' }) : one));
    const { project } = bringIn(syncFilmIds({ ...rejected, welds }, rejected), row);
    expect(films(project)).toEqual(['V1-01/1 accept L1', 'V1-01/2-R1 repaired L1']);
  }
});

const L1 = 'V1-01/2;Kabul;L1;01.05.2025';
const RED = 'V1-01/2;Red;L1;01.05.2025';
// biome-ignore format: one line is one list after another
test.each([
  ['corrects it',                             L1,  RED,                               ['V1-01/2 reject L1'], []],
  ['takes a reject back',                     RED, L1,                                ['V1-01/2 reject L1'], [2]],
  ['tells of another film there',             L1,  'V1-01/2;Kabul;L2;02.05.2025',     ['V1-01/4 accept L2', 'V1-01/2 accept L1'], []],
  ['tells of one for which nobody has asked', L1,  'V1-01/9;Kabul;L1;01.05.2025',     ['V1-01/9 accept L1', 'V1-01/2 accept L1'], []],
])('a list that %s gives no result to the film that is still to be taken', (_, first, second, expected, left) => {
  const { told, project } = bringIn(bringIn(LOG, first).project, second);
  // Film 1 is still open in each case, so it must be missing from the films found. Only the
  // attempt to take the reject back is told as an error.
  expect([films(project), told]).toEqual([expected, left]);
  expect(bringIn(project, second).project.welds).toEqual(project.welds);
});

test('what is written on a film names it whatever its weld is called by now', () => {
  const { project } = bringIn(LOG, L1);
  // The two seams swap their codes, and the welds swap their numbers below. Only the ids still
  // tell which weld the film was taken of.
  const seamData = { 'V:0:1': { weldId: 'V1-01', code: 'V1-02' }, 'V:0:2': { weldId: 'V1-02', code: 'V1-01' } };
  const renamed = project.welds.map((one) => ({ ...one, weldNo: one.id === 'V1-01' ? 'V1-02' : 'V1-01' }));
  const tank = { ...(project.tank as TankDefinition), seamData };
  const next = syncFilmIds({ ...withTanks(project, [tank]), welds: renamed }, project);
  expect(bringIn(next, L1).project.welds).toEqual(next.welds);
  // The reject reaches the weld with the id V1-01, now called V1-02. The accept of the other weld
  // is its visual test, untouched.
  const corrected = bringIn(next, L1.replace('Kabul', 'Red')).project;
  expect(corrected.welds.map(({ id, ndt }) => [id, ndt.at(-1)?.result])).toEqual([
    ['V1-01', 'reject'],
    ['V1-02', 'accept'],
  ]);
});

test('a film is one of the tank that its row names, whichever is shown', () => {
  const other = thickTank({ id: 'tank-2', tag: 'T-02' });
  const log = projectOf([thickTank({ id: 'tank-1', tag: 'T-01' }), other], weld('V1-01', 'VT+', { tankId: 'tank-1' }));
  // The second weld has the same number and differs by its id and tank only.
  const both = syncFilmIds({ ...log, welds: [...log.welds, weld('V1-01', 'VT+', { id: 'b', tankId: 'tank-2' })] });
  const HEADER = 'Tank;Kaynak No;RT sonuç;RT rapor no;RT tarihi';
  const { project } = bringIn(both, HEADER, `T-02;${L1}`);
  expect(films(project)).toEqual([]);
  expect(films(projectView(project, 'tank-2'))).toEqual(['V1-01/2 accept L1']);
  // T-02 has no such weld in this log. The row is refused and not given to the weld of that number
  // on T-01.
  expect(bringIn(log, HEADER, `T-02;${L1}`)).toMatchObject({ added: 0, told: [2], project: { welds: log.welds } });
});

test('a film on a seam that has no weld makes none', () => {
  expect(bringIn(LOG, 'V1-05/1;Kabul;L1;01.05.2025')).toMatchObject({ added: 0, told: [2] });
});
