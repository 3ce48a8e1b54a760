/*
 * Checks the line that planLine tells for three variants of one base mark, and what fmtDate makes
 * of instants, plain days, a missing value and text that is no date.
 */
import { expect, it } from 'vitest';
import { fmtDate, planLine } from './markText.ts';
import type { PlannedMark } from './plannedMark.ts';

const mark: PlannedMark = {
  ...{ key: 'm', seam: 'V:0:1', method: 'RT', extent: 'full', role: 'full', auto: true, pos: 1200, status: 'due' },
  source: { kind: 'rule', standard: 'API 650', clause: '8.1.2.2 c' },
};

// In the second case, a full mark with a segment is told as "whole segment".
it.each([
  [{}, 'tr', 'RT tam boy · Tam radyografi · Çekilecek — API 650 8.1.2.2 c'],
  [{ seg: 'HS:0:1', role: undefined }, 'en', 'RT whole segment · To be taken — API 650 8.1.2.2 c'],
  [
    { extent: 'spot', auto: false, role: undefined, filmId: 'V1-01/2' },
    'tr',
    'RT spot · elle · V1-01/2 · @1200 mm · Çekilecek — API 650 8.1.2.2 c',
  ],
] as const)('tells a mark in a line: %o', (over, lang, line) =>
  expect(planLine({ ...mark, ...over }, lang)).toBe(line),
);

it('shows the local day of an instant', () => {
  // In a zone an hour or more from UTC, one of these two has another UTC day, so cutting the day
  // from the ISO text would fail.
  const lateEvening = new Date(2026, 2, 5, 23, 30);
  const earlyMorning = new Date(2026, 2, 5, 0, 30);
  for (const at of [lateEvening, earlyMorning]) expect(fmtDate(at.toISOString(), 'tr')).toBe('05.03.2026');
  expect([fmtDate('2026-03-05', 'tr'), fmtDate(undefined, 'en'), fmtDate('T', 'en')]).toEqual(['05.03.2026', '', 'T']);
});
