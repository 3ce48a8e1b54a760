/*
 * Checks the wording on both sides of the limits between units, with a fixed present so that the
 * result doesn't depend on the clock.
 */
import { expect, test } from 'vitest';
import { textsNow } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import { relativeTimeShort } from './relativeTime.ts';

const [MINUTE, HOUR, DAY] = [60, 3600, 86_400];

test.each([
  [-5, 'az önce'],
  [59, 'az önce'],
  [MINUTE, '1 dk önce'],
  [HOUR - 1, '59 dk önce'],
  [HOUR, '1 sa önce'],
  [29 * DAY, '29 gün önce'],
  [30 * DAY, '1 ay önce'],
  [364 * DAY, '12 ay önce'],
  [365 * DAY, '1 yıl önce'],
  [Number.NaN, ''],
])('what happened %d seconds ago reads "%s"', (seconds, label) => {
  const now = Date.parse('2026-03-07T10:00:00.123Z');
  // NaN stands for an unreadable stamp; others get a space for the "T", which relativeTimeShort
  // must undo.
  const stamp = Number.isNaN(seconds) ? 'dün' : new Date(now - seconds * 1000).toISOString().replace('T', ' ');
  expect(relativeTimeShort(stamp, textsNow(STRINGS), now)).toBe(label);
});
