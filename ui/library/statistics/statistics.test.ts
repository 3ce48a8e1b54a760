/*
 * Checks the counting behind the statistics with hand-made rows and a fixed clock, so no server is
 * needed. The rows are chosen for the edges: limits of time, missing values, and versions that
 * sort differently as text and as numbers.
 */
import { expect, test } from 'vitest';
import { groupErrors } from './groupErrors.ts';
import { osLabel, summarizeInstalls } from './summarizeInstalls.ts';

/**
 * Months count from 0, so this is noon on 31 March 2025, local time.
 */
const now = new Date(2025, 2, 31, 12);
const ago = (days: number, ms = 0) => new Date(now.getTime() - days * 86_400_000 - ms).toISOString().replace('T', ' ');

test('installations are counted by their days, versions and systems', () => {
  // The first row is exactly 7 days old and still counts for `active7`; the second is one
  // millisecond older and doesn't. 'yesterday' is no date and counts for neither span.
  const rows = [
    { lastSeen: ago(7), version: '1.2.0', activeDays: ['2025-03-24', '2025-03-23', '2025-02-01'], packaged: true },
    { lastSeen: ago(7, 1), version: '1.10.0', demo: true, os: 'win32 10.0.22631 x64' },
    { lastSeen: 'yesterday', version: '', activeDays: 'none' },
  ];
  const summary = summarizeInstalls(rows, now, '1.9.0');
  expect(summary).toMatchObject({ total: 3, active7: 1, active30: 2, installed: 1, portable: 2, demo: 1 });
  expect(summary.versions).toEqual([
    { key: '1.10.0', count: 1, outdated: false },
    { key: '1.2.0', count: 1, outdated: true },
    { key: '—', count: 1, outdated: false },
  ]);
  expect([summary.daily.length, summary.daily[0]?.key, summary.daily.at(-1)?.key]).toEqual([
    30,
    '2025-03-02',
    '2025-03-31',
  ]);
  // The second row has no `activeDays`, so the day of its `lastSeen` counts and makes 24 March 2.
  // The day in February lies outside the 30 days.
  expect(summary.daily.filter(({ count }) => count > 0)).toEqual([
    { key: '2025-03-23', count: 1 },
    { key: '2025-03-24', count: 2 },
  ]);
  expect(summary.os).toEqual([
    { key: '—', count: 2 },
    { key: 'Windows 11 x64', count: 1 },
  ]);
});

test.each([
  ['win32 10.0.19045 x64', 'Windows 10 x64'],
  ['win32 6.1.7601', 'Windows 6.1'],
  ['linux 6.1.0 x64', 'linux 6.1.0 x64'],
])('%s is %s', (os, label) => {
  expect(osLabel(os)).toBe(label);
});

test('equal errors are one, which tells of the latest report', () => {
  const report = { fingerprint: 'a', installId: '1', count: 3, version: '1.9.0', lastAt: '2025-03-01', message: 'old' };
  const groups = groupErrors([
    report,
    { ...report, installId: '2', count: 2, version: '1.10.0', lastAt: '2025-03-02', message: 'new' },
    { message: 'without a fingerprint', count: 0, lastAt: '2025-03-03' },
    { message: 'another', lastAt: '2025-03-04' },
  ]);
  // 3 + 2 make 5. A count of 0 or none at all counts as 1, and the later report wins the tie.
  expect(groups.map(({ fingerprint, count }) => `${fingerprint} ${count}`)).toEqual([
    'a 5',
    'another 1',
    'without a fingerprint 1',
  ]);
  expect(groups[0]).toMatchObject({ installs: 2, versions: ['1.10.0', '1.9.0'], message: 'new', lastAt: '2025-03-02' });
});
