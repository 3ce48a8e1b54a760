/*
 * Pins down how rows of an imported list are merged into a weld that already has a history of
 * films and repairs. A short string of steps is replayed into a weld, the row goes through the
 * adapter's update, and the resulting films are written back in nearly the same notation and
 * compared. The other tests check how films of several cycles are shown, and how the day of a film
 * decides between the weld and its repair.
 */
import { expect, test } from 'vitest';
import { makeCtx } from '#model/weldlog/columns/weldColumn.ts';
import { withExam } from '#model/weldlog/edits/toldFilm.ts';
import { newProject } from '#model/weldlog/record/project.ts';
import { type NdtMethod, newWeld, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { currentCycle, weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { weldLogAdapter } from './weldLogAdapter.ts';

const RESULT = { '+': 'accept', '-': 'reject' } as const;

/** "RT-#1": rejected with the report 1; "R" repairs, "X" cuts out. */
function lived(steps: string): WeldRecord {
  // Each replayed weld asks for RT alone, so a row that names PT or PMI differs from what the log
  // asks for.
  let weld = newWeld({ weldNo: '1', ndtRequired: ['RT'] });
  for (const [at, step] of steps.split(' ').entries()) {
    // "RT-#1" gives the method RT, the sign "-" and the report 1. "R" and "X" don't match, which
    // leaves the method undefined and makes the step a repair.
    const [, method, sign, reportNo] = /^(..)([+-])(?:#(.+))?$/.exec(step) ?? [];
    if (!method) weld = addRepair(weld, { cutOut: step === 'X' });
    else {
      const result = RESULT[sign as keyof typeof RESULT];
      // The cycle is read from the weld as built so far, so the order of steps matters: in "RT-#1
      // R RT+#2" the first film gets cycle 0 and the second cycle 1.
      const film = { id: `${at}`, method: method as NdtMethod, cycle: currentCycle(weld), result };
      weld = { ...weld, ndt: [...weld.ndt, { ...film, ...(reportNo && { reportNo }) }] };
    }
  }
  return weld;
}

// biome-ignore format: a table is read by columns
test.each<[string, Record<string, string>, string]>([
  ['VT+ RT-#1',               { ndtResult: 'accept' },                                      'VT0+ RT0-#1'],
  ['VT+ RT-#1',               { 'RT.result': 'accept', 'RT.reportNo': '1' },                'VT0+ RT0-#1'],
  ['VT+ RT-#1',               { 'RT.result': 'accept', 'RT.reportNo': '2' },                'VT0+ RT0-#1 RT0+#2'],
  ['VT+ RT+#1',               { ndtResult: 'reject', 'RT.result': 'reject', 'RT.reportNo': '1' }, 'VT0+ RT0-#1'],
  ['VT+ RT-#1',               { ndtResult: 'pending', 'RT.result': 'pending' },             'VT0+ RT0-#1'],
  ['VT+ RT-#1 R VT+ RT+#2',   { ndtResult: 'reject', 'RT.result': 'reject', 'RT.reportNo': '1' }, 'VT0+ RT0-#1 VT1+ RT1+#2'],
  ['VT+ RT+ PT- R',           { vt: 'accept', ndtResult: 'accept' },                        'VT0+ RT0+ PT0-'],
  ['VT+ RT-#1 R VT+ RT-#2',   { repair: 'Repair OK (R1)', vt: 'accept', ndtResult: 'accept' }, 'VT0+ RT0-#1 VT1+ RT1-#2'],
  ['RT- R',                   { vt: 'accept' },                                             'RT0- VT0+'],
  ['VT+',                     { ndtRequired: 'PT', ndtResult: 'accept' },                   'VT0+ PT0+'],
  ['RT+',                     { ndtRequired: 'Gözle', ndtResult: 'accept' },                'RT0+ VT0+'],
  ['VT+',                     { ndtRequired: 'PMI', ndtResult: 'accept' },                  'VT0+'],
  ['VT+ RT+ X',               { vt: 'accept', ndtResult: 'accept' },                        'VT0+ RT0+'],
  ['VT+ X',                   { 'RT.result': 'reject', 'RT.reportNo': '1' },                'VT0+ RT0-#1'],
  ['VT+ RT-#1 X',             { 'RT.result': 'accept', 'RT.reportNo': '2' },                'VT0+ RT0-#1'],
])('a list that may be older than the log takes nothing back, and examines no repair: %s, %j', (steps, values, films) => {
  const weld = lived(steps);
  const context = { ...makeCtx(newProject('', { welds: [weld] }), 'tr'), knownWelders: new Set<string>() };
  const { ndt } = weldLogAdapter.update(weld, values, context, weldLogAdapter.keys[0]);
  // A film is written as method, cycle, sign and report, such as "RT0-#1". No row expects a "?",
  // so a film added without a verdict fails the test.
  const shown = ndt.map(({ method, cycle, result, reportNo }) => {
    const sign = result === 'accept' ? '+' : result === 'reject' ? '-' : '?';
    return method + cycle + sign + (reportNo ? `#${reportNo}` : '');
  });
  // The films are joined as they are stored, so their order is checked too: "RT0- VT0+" has the
  // later told VT last, still in cycle 0.
  expect(shown.join(' ')).toBe(films);
});

test('the preview shows the film of a repair beside that of before', () => {
  // RT has a report 1 as well, but only the reports of PT may appear: 1 from before the repair,
  // and 2 from its cycle.
  const weld = lived('PT+#1 RT-#1 R PT+#2');
  const context = { ...makeCtx(newProject('', { welds: [weld] }), 'tr'), knownWelders: new Set<string>() };
  expect(weldLogAdapter.show(weld, 'PT.reportNo', context)).toBe('1 · R1: 2');
});

test('a film of a later day than the repair examines the repair, though the reject before has no number, or the same', () => {
  for (const known of [{}, { date: '2026-01-05' }, { date: '2026-01-05', reportNo: 'RT-2' }]) {
    const film = { id: 'n', method: 'RT', cycle: 0, result: 'reject', ...known } as const;
    // The repair of 6 January divides the films: RT of the 8th must land in cycle 1, UT of the 5th
    // in cycle 0.
    const weld = newWeld({ id: 'w', ndt: [film], repairs: [{ id: 'r', cycle: 1, date: '2026-01-06' }] });
    const told = withExam(weld, 'RT', { result: 'reject', reportNo: 'RT-2', date: '2026-01-08' });
    // The old reject must stay untouched even when it has the same report number, and the new one
    // leaves the repaired weld in need of another repair.
    expect([told.ndt[0], told.ndt[1]?.cycle, weldStatus(told)]).toEqual([film, 1, 'repairRequired']);
    // Another method had examined it before.
    expect(withExam(weld, 'UT', { result: 'accept', date: '2026-01-05' }).ndt[1]?.cycle).toBe(0);
  }
});
