/*
 * Checks the example's weld log, which has a piping project, a tank and a tank under repair, by
 * running the program's own rules over it. Nearly every test starts from `built`, which builds the
 * log for a given day and hands out the three projects by name. The first tests make sure that the
 * result depends on the day alone and that its dates are in order. The later ones follow single
 * welds through repair, sampling, requests and signatures, and end with the films and measurements
 * of the tank.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { addDays, dayStamp } from '#model/days.ts';
import { evalTolerance } from '#model/tank/checks/tolerances.ts';
import { tankRulesOf } from '#model/tank/plan/tankRules.ts';
import { seamEntry } from '#model/tank/record/entries.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { approvalOf, approvalSummary } from '#model/weldlog/approval/approval.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { readWeldLog } from '#model/weldlog/record/weldLogFile.ts';
import { progressiveItems } from '#model/weldlog/statistics/progressive.ts';
import { weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { buildDemoWeldLog } from './buildDemoWeldLog.ts';

/**
 * The expected dates below are written for this day: 2026-03-15 is today, and 2026-03-12 is three
 * days ago.
 */
const NOW = new Date(2026, 2, 15, 10);

/**
 * Builds anew for each call, so no test sees what another has changed. The check also tells the
 * compiler that both tanks exist.
 */
function built(now = NOW) {
  const [piping, tank, repair] = buildDemoWeldLog(now).projects;
  if (!piping || !tank?.tank || !repair?.tank) throw new Error('A project is missing.');
  return { piping, tank, repair, t01: tank.tank, t03: repair.tank };
}
/**
 * Throws with the number instead of returning undefined, so a renamed weld is named in the
 * failure.
 */
const weldOf = ({ welds }: WeldLogProject, weldNo: string): WeldRecord => {
  const weld = welds.find((one) => one.weldNo === weldNo);
  if (!weld) throw new Error(`There is no ${weldNo}.`);
  return weld;
};
/** The welds that are not simply accepted. */
const standing = ({ welds }: WeldLogProject) =>
  Object.fromEntries(
    welds.filter((weld) => weldStatus(weld) !== 'accepted').map((weld) => [weld.weldNo, weldStatus(weld)]),
  );
/**
 * Items without a report are dropped: flatMap turns the empty list into nothing.
 */
const reportNos = ({ requests }: WeldLogProject) =>
  requests.flatMap(({ items }) => items.flatMap(({ reportNo }) => reportNo ?? []));

// Runs after a failure too; otherwise the false clock of one test would remain for the next.
afterEach(() => {
  vi.useRealTimers();
});

// Days on which counting back easily goes wrong: the 31st has no counterpart in shorter months, 29
// February none in most years, and at New Year everything earlier lies in another year.
test.each([
  ['a day of the month', new Date(2026, 2, 15, 10)],
  ['the end of a month, before midnight', new Date(2025, 2, 31, 23, 59)],
  ['29 February', new Date(2024, 1, 29, 0, 1)],
  ['New Year', new Date(2025, 0, 1, 12)],
  ['the end of summer time', new Date(2025, 9, 26, 2, 30)],
])('the same welds are accepted, rejected and open: %s', (_name, now) => {
  const { piping, tank, repair } = built(now);
  expect([piping, tank, repair].map(({ welds }) => welds.length)).toEqual([41, 33, 6]);
  // The comparison is complete: of the 41 welds, the 33 not named here must be accepted. For the
  // tank it is 26 of 33.
  expect(standing(piping)).toEqual({
    'W-005': 'repairOk',
    'W-011': 'ndtPending',
    'W-012': 'repairRequired',
    'W-018': 'ndtPending',
    'W-020': 'cutOut',
    'W-027': 'ndtPending',
    'W-037': 'ndtPending',
    'W-039': 'ndtPending',
  });
  expect(standing(tank)).toEqual({
    'V2-03': 'repairOk',
    'V1-09': 'repairRequired',
    'V1-10': 'ndtPending',
    'V2-06': 'ndtPending',
    H1: 'ndtPending',
    'N-M1-2': 'ndtPending',
    'B-04': 'ndtPending',
  });
  // Only which welds stand out is compared here, not their status.
  expect(Object.keys(standing(repair))).toEqual(['DS1-R', 'DS1-A', 'DS1-U', 'RP1-C', 'V1-03']);

  // On 15 March, nos(-6) gives NDT-2026-03-09-01. The piping has a request on each of the last
  // seven days, today included.
  const nos = (...days: number[]) => days.map((days) => `NDT-${addDays(dayStamp(now), days)}-01`);
  expect(piping.requests.map(({ no }) => no)).toEqual(nos(-6, -5, -4, -3, -2, -1, 0));
  expect(tank.requests.map(({ no }) => no)).toEqual(nos(-5, -3, -1));
});

test('nothing is examined, repaired or signed before it was welded, nor tomorrow', () => {
  const today = dayStamp(NOW);
  const { piping, tank, repair } = built();
  for (const weld of [piping, tank, repair].flatMap(({ welds }) => welds)) {
    // A missing date becomes empty text, which sorts before every day and so fails the test for a
    // dated weld.
    const later = [...weld.ndt, ...weld.repairs].map(({ date = '' }) => date);
    // Left unsorted on purpose of the check: the signatures must already stand in the order of
    // their dates.
    const signed = Object.values(weld.approval ?? {}).map(({ date = '' }) => date);
    // Days written as year, month and day sort as text in the order of time. Several steps on one
    // day are allowed, and today at the end rules out anything later.
    const order = [weld.date, ...later.toSorted(), ...signed, today];
    expect(order, weld.weldNo).toEqual(order.toSorted());
  }
});

test('two examples of one day differ in nothing but drawn ids, whatever the clock says meanwhile', () => {
  // Keys that may hold ids made up anew at each build. Their values are blanked unless they begin
  // with demo-, so the fixed ids are still compared.
  const DRAWN = ['id', 'requestItemId', 'carriedFrom', 'resultId', 'known', 'rejects'];
  const text = (now: Date) =>
    JSON.stringify(buildDemoWeldLog(now), (key, value) =>
      DRAWN.includes(key) && !String(value).startsWith('demo-') ? '' : value,
    );
  const first = text(NOW);
  // With the clock set to 2001, any date taken from it instead of from the argument would show up
  // in the text.
  vi.useFakeTimers({ now: new Date(2001, 0, 1) });
  // The same day at another hour, so the time of day must leave no trace either.
  expect(text(new Date(2026, 2, 15, 23, 59))).toBe(first);
});

test('the stored file is read as it was built', () => {
  const file = buildDemoWeldLog(NOW);
  // Goes through real JSON text, as a stored file would.
  expect(readWeldLog(JSON.parse(JSON.stringify(file)))).toEqual(file);
  // The same object and not an equal copy, so that a change to one is seen in the other. For the
  // piping both sides are undefined.
  for (const { tank, tanks } of file.projects) expect(tanks?.[0]).toBe(tank);
});

test('a weld is repaired until it has to be replaced; rejects lead to samples; what was not done is carried over', () => {
  const { piping, tank } = built();
  expect(weldOf(piping, 'W-005').repairs).toMatchObject([
    { cycle: 1, date: '2026-03-10', note: 'NDT-2026-03-10-01', location: '120–180 mm' },
  ]);
  // The third repair is marked as a cut-out, which gives the status cutOut above; W-020A takes the
  // weld's place.
  expect(weldOf(piping, 'W-020').repairs).toMatchObject([
    { cycle: 1, date: '2026-03-11' },
    { cycle: 2, date: '2026-03-12' },
    { cycle: 3, date: '2026-03-13', cutOut: true },
  ]);
  // Visual examinations after a repair, those with a cycle above 0. W-020 has R1 and R2 but no R3,
  // as it was cut out in the third cycle.
  const seen = [piping, tank].flatMap(({ welds }) => welds.flatMap(({ ndt }) => ndt));
  expect(seen.flatMap(({ cycle, reportNo }) => (cycle > 0 && reportNo?.startsWith('VT') ? reportNo : []))).toEqual([
    'VT-W-005-R1',
    'VT-W-020-R1',
    'VT-W-020-R2',
    'VT-V2-03-R1',
  ]);
  // `replaces` holds the id of the old weld, not its number.
  const { heat1, heat2, replaces } = weldOf(piping, 'W-020A');
  expect([heat1, heat2, replaces]).toEqual(['HN-4144', 'HN-4222', 'demo-wp-W-020']);

  const samples = progressiveItems(piping).map(({ weldNo, assigned, state }) => [weldNo, assigned.length, state]);
  // The rejected weld, the number of samples assigned to it and the state. W-012 is still without
  // samples.
  expect(samples).toEqual([
    ['W-005', 2, 'open'],
    ['W-012', 0, 'open'],
    ['W-020', 2, 'satisfied'],
  ]);

  const rows = piping.requests.flatMap(({ items }) => items.filter(({ weldId }) => weldId === 'demo-wp-W-040'));
  // What could not be done for lack of access returns in a later request, whose item points back
  // to the first by carriedFrom.
  expect(rows).toMatchObject([
    { done: 'no', reason: 'access' },
    { carriedFrom: rows[0]?.id, result: 'accept' },
  ]);
  // The attempt that was not made leaves no entry on the weld; the radiography appears once, with
  // the day it was done.
  expect(weldOf(piping, 'W-040').ndt).toMatchObject([{ method: 'VT' }, { method: 'RT', date: '2026-03-15' }]);

  const nos = [...reportNos(piping), ...reportNos(tank)];
  expect([nos[0], nos.at(-1)]).toEqual(['RT-ÖN-101', 'MT-ÖN-130']);
  // Numbers run on from the piping to the tank and across methods: 101 to 130, without a gap or a
  // repetition.
  expect(nos.map((no) => Number(no.slice(-3)))).toEqual(Array.from({ length: 30 }, (_, at) => 101 + at));
});

test('heat numbers that goods receipts name', () => {
  const { piping } = built();
  const heats = ['W-001', 'W-002', 'W-005'].map((no) => [weldOf(piping, no).heat1, weldOf(piping, no).heat2]);
  expect(heats).toEqual([
    ['HN-4147', 'HN-4253'],
    ['HN-4130', 'HN-4206'],
    ['HN-4121', 'HN-4201'],
  ]);
});

test('welds lie on the seams of their tank, and are signed but for a few', () => {
  const { tank, repair, t01, t03 } = built();
  // Lists the welds that the tank's rules tie to no seam; T-16 is the single one.
  const unplaced = (project: WeldLogProject, of: TankDefinition) => {
    const { seamOfWeld } = tankRulesOf(project, of).links;
    return project.welds.filter(({ id }) => !seamOfWeld.has(id)).map(({ weldNo }) => weldNo);
  };
  expect([unplaced(tank, t01), unplaced(repair, t03)]).toEqual([['T-16'], []]);
  expect(tankRulesOf(tank, t01).layout.issues).toEqual([]);
  expect([t01, t03].map(({ bottom }) => bottom.annular.count)).toEqual([14, 7]);
  expect(t01.courses.map(({ plateCount, closureLength }) => [plateCount, closureLength])).toEqual([
    [9, 4298],
    [9, 4292],
    [9, 4285],
    [9, 4279],
    [9, 4273],
  ]);
  expect(t01.plateData).toMatchObject({
    'P:0:10': { heatNo: '24-51874', certNo: 'MTC-110' },
    'P:1:10': { heatNo: '24-60112', certNo: 'MTC-210' },
  });
  expect(Object.keys(t03.erection ?? {})).toEqual(['annular', 'bottom', 'C:0', 'C:1', 'C:2']);

  // Counts the welds that have an approval at the given stage: 24 and 23 of the tank's 33.
  const signed = (stage: string) => tank.welds.filter((weld) => approvalOf(weld, stage)).length;
  expect([signed('tpi'), signed('client')]).toEqual([24, 23]);
  expect(weldOf(tank, 'V1-01').tpiSign).toBe('TPI Müfettişi 2026-03-14');
  const pending = tank.welds.filter((weld) => approvalSummary(weld, tank) === 'pending').map(({ weldNo }) => weldNo);
  expect(pending).toEqual(['V1-05', 'V1-06', 'V2-05', 'N-M1-1']);
});

test('films of every source lie on the map; one was moved, rejected and has led to another that was dismissed', () => {
  const { tank, t01 } = built();
  const { plan, layout } = tankRulesOf(tank, t01);
  // Gathers the stored marks from all seams; a seam without marks adds nothing. They are sorted
  // before the comparison, so the order of the seams does not matter.
  const stored = Object.keys(t01.seamData).flatMap((key) => seamEntry(t01, key).marks ?? []);
  expect(stored.map(({ key }) => key).sort()).toEqual([
    'import:H:0:RT:1',
    'manual:V:0:9:RT:1',
    'request:V:1:3:RT:1',
    'rule:AS:2:RT:1',
    'rule:V:0:3:RT:1',
    'rule:V:0:6:RT:1',
  ]);
  // The request of three days ago, the second of the tank's three.
  expect(stored.find(({ source }) => source.kind === 'request')?.source.requestNo).toBe('NDT-2026-03-12-01');

  // Finds a film by the end of its key: nothing for the film itself, ':xL' and ':xR' for the two
  // that follow from its rejection.
  const film = (key: string) => plan.marks.find((mark) => mark.key === `auto:V:0:9:RT:lowRand${key}`);
  const reject = weldOf(tank, 'V1-09').ndt.find(({ method }) => method === 'RT');
  // The result's id is drawn at each build, so it is compared with the weld's own entry and not
  // with a fixed text.
  expect(film('')).toMatchObject({ pos: 1275, status: 'reject', resultId: reject?.id });
  expect([film(':xL')?.status, film(':xR')?.status]).toEqual(['dismissed', 'due']);
  expect(plan.pending.map(({ seam }) => seam)).toEqual(['V:2:3']);

  // Kind, limit and verdict of each measurement, with the limit worked out from the tank; `band`
  // is the one meant to fail.
  const measured = (t01.tolerances ?? []).map((one) => [one.kind, evalTolerance(t01, layout, one)] as const);
  expect(measured.map(([kind, { limit, ok }]) => [kind, limit, ok])).toEqual([
    ['round', 19, true],
    ['peak', 13, true],
    ['band', 13, false],
    ['plumb', 60, true],
    ['foundTotal', 6, true],
  ]);
});
