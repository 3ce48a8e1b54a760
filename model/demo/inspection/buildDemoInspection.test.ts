/*
 * Checks the example's inspections against the real standards and numbering. Fixed heat numbers
 * stand in for the weld log's, so a day is the only thing that varies between builds. One test
 * walks through two years and expects the same verdicts on every day, and the other two build the
 * file for 3 January 2026, where the dates of the records fall on both sides of New Year.
 */
import { expect, test } from 'vitest';
import { dayStamp } from '#model/days.ts';
import { normalizeFile } from '#model/inspection/record/inspectionFile.ts';
import { ncrState } from '#model/inspection/record/ncr.ts';
import { nextLotId, nextNo } from '#model/inspection/record/numbers.ts';
import { effectiveOf, entryOf, summarize } from '#model/inspection/record/verdicts.ts';
import { findStandard } from '#model/inspection/registry.ts';
import { buildDemoInspection } from './buildDemoInspection.ts';

const HEATS = { a: 'HN-1', b: 'HN-2', c: 'HN-3' };

test('on every day five items have passed, and three have not: each for one reason, with a report', () => {
  const seen = new Set<string>();
  // From 1 January 2024 to the end of 2025 these are 731 days, with a leap day among them. Half
  // past midnight is a time at which the local day and the UTC day differ in zones east of
  // Greenwich.
  for (let now = new Date(2024, 0, 1, 0, 30); now.getFullYear() < 2026; now.setDate(now.getDate() + 1)) {
    const today = dayStamp(now);
    const rows = buildDemoInspection(now, HEATS).records.map((record) => {
      const standard = findStandard(record.standardId);
      const { open, computed, final } = summarize(record, standard);
      const failed = standard?.checks.filter(
        (check) => effectiveOf(check, entryOf(record, check.id), record.context).eff === 'nok',
      );
      const report = record.ncr ? ncrState(record.ncr, today) : '';
      // A record without failed checks or a report would end in blanks, which `trim` removes. An
      // unknown standard would print "undefined" and so break the comparison.
      return `${record.id} ${open} ${computed} ${final} ${failed?.map(({ id }) => id)} ${report}`.trim();
    });
    seen.add(rows.join('\n'));
  }
  // The set holds one text only if all days gave the same one; a day that differs would show up as
  // a second list.
  expect([...seen].map((rows) => rows.split('\n'))).toEqual([
    [
      'mi_demo_doc 0 nok nok doc.type open',
      'mi_demo_casting 0 ok ok',
      'mi_demo_pipe3 0 nok nok pipe.wall closed',
      'mi_demo_pipe2 0 ok ok',
      'mi_demo_pipe1 0 ok ok',
      'mi_demo_service 0 nok nok pcc.defect open',
      'mi_demo_gasket 0 ok ok',
      'mi_demo_flange 0 ok ok',
    ],
  ]);
});

test('every entry belongs to a check, and the file is taken as it is', () => {
  const file = buildDemoInspection(new Date(2026, 0, 3), HEATS);
  // `toBe` compares identity: the file must need no repair at all, not merely come out equal.
  expect(normalizeFile(file)).toBe(file);
  for (const { standardId, checks } of file.records) {
    const known = findStandard(standardId)?.checks.map(({ id }) => id);
    expect(known).toEqual(expect.arrayContaining(checks.map(({ checkId }) => checkId)));
  }
});

test('numbers begin at New Year, also for what came in before, and go on', () => {
  const file = buildDemoInspection(new Date(2026, 0, 3), HEATS);
  expect(file.records.map(({ no, date }) => `${no} ${date}`)).toEqual([
    'MM-2026-0008 2026-01-02',
    'MM-2026-0007 2026-01-01',
    'MM-2026-0006 2025-12-27',
    'MM-2026-0005 2025-12-27',
    'MM-2026-0004 2025-12-27',
    'MM-2026-0003 2025-12-30',
    'MM-2026-0002 2025-12-25',
    'MM-2026-0001 2025-12-25',
  ]);
  // Eight numbers are used up, so the ninth follows. The three pipes share one lot, so the next
  // lot is the second.
  expect(nextNo(file, '2026-01-03').no).toBe('MM-2026-0009');
  expect(nextLotId(file.records, '2026-01-03')).toBe('P-2026-0002');
});
