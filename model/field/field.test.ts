/*
 * Feeds damaged or partial stored data through the readers and checks that each bad value is
 * repaired or dropped without losing its neighbours. The stopwatch cases pass every instant in as
 * a number, so their results don't depend on the real clock. The duration tables pin down both
 * directions, typed text to milliseconds and back to display text.
 */
import { expect, test } from 'vitest';
import { formatDuration, parseDuration } from './duration.ts';
import { newSession, readField } from './fieldSession.ts';
import { elapsedMs, lapSplits, newTimer, setTimerValue, timerAction } from './passTimer.ts';

/**
 * The id is needed: a session without one is dropped, and this would give undefined.
 */
const read = (session: object) => readField({ sessions: [{ id: 's', ...session }] }).sessions[0];

test.each([undefined, 'text', [], { sessions: 5 }])('%j is an empty file', (stored) => {
  expect(readField(stored)).toMatchObject({ version: 1, activeId: null, sessions: [] });
});

test('what is damaged in a session falls back by itself', () => {
  const passes = [
    { number: 5, current: 110 },
    null,
    { side: 'A', timer: { laps: [1000, -5, 'x', 3000], accumulatedMs: -20, manual: 'yes' } },
  ];
  // The three passes set the limits: activePass 7 becomes 3 and passCount 99 becomes 3, whatever
  // the layers in grouping add up to.
  const session = read({
    passes,
    activePass: 7,
    plan: { grouping: [2, 0, '3', 1.5, 4], passCount: 99 },
    standard: 'AWS',
    later: 1,
  });
  expect(session).toMatchObject({
    activePass: 3,
    plan: { grouping: [2, 4], passCount: 3 },
    units: 'inFrac',
    later: 1,
    passes: [
      { number: 5, current: '110' },
      { number: 2 },
      { number: 3, timer: { laps: [1000, 3000], accumulatedMs: 0 } },
    ],
  });
  // Side A is stored as no side at all. toMatchObject ignores surplus keys, so absent ones need
  // their own checks.
  expect(session?.passes[2]).not.toHaveProperty('side');
  expect(session?.passes[2]?.timer).not.toHaveProperty('manual');
  expect(session?.plan).not.toHaveProperty('groupingB');
  expect(read({ passes: [] })?.passes).toMatchObject([{ number: 1, done: false }]);
});

// Only a missing key field voids a binding; a bad docId is left out alone.
test.each([
  [{ kind: 'doc', title: 'x' }, null],
  [
    { kind: 'file', path: '/a.velkor', docId: 5 },
    { kind: 'file', path: '/a.velkor', title: '' },
  ],
  [
    { kind: 'library', id: 'l', title: 'L', docId: 'd', more: 1 },
    { kind: 'library', id: 'l', title: 'L', docId: 'd' },
  ],
])('binding %j', (binding, sound) => expect(read({ binding })?.binding).toEqual(sound));

test('a file holds what a new session made, and opens one that is there', () => {
  const session = newSession({ passCount: 0, standard: 'ASME', title: 'PQR 7' });
  expect(session.passes).toHaveLength(1);
  // 'gone' matches no session, so the first one becomes active.
  const file = readField(JSON.parse(JSON.stringify({ version: 1, activeId: 'gone', sessions: [session, 'none'] })));
  expect(file).toEqual({ version: 1, activeId: session.id, sessions: [session] });
});

test('the stopwatch', () => {
  let timer = timerAction(newTimer(), 'start', 1000);
  expect(elapsedMs(timer, 3_601_000)).toBe(3_600_000); // it went on while nobody looked
  // Laps at 0 ms and at a repeated instant add nothing, leaving 30 000 and 95 000.
  for (const at of [1000, 31_000, 31_000, 96_000]) timer = timerAction(timer, 'lap', at);
  expect(lapSplits(timer)).toEqual([30_000, 65_000]);
  // The lap at 95 000 lies beyond the typed 90 500 and goes.
  const typed = setTimerValue(timer, 90_500.4);
  expect(typed).toEqual({ startedAt: null, accumulatedMs: 90_500, laps: [30_000], manual: true });
  expect(timerAction(typed, 'toggle', 5)).toMatchObject({ startedAt: 5, manual: true });
  expect(timerAction(typed, 'stop', 5)).toBe(typed);
});

// biome-ignore format: a table is read by columns
test.each([
  ['90', 90_000], ['1,5', 1500], ['2:30', 150_000], ['1:02:03.5', 3_723_500], ['90:00', 5_400_000],
  ['0:60', null], ['1:60:00', null], ['1:123:00', null], ['', null], ['-5', null], ['1.5:00', null],
])('typed %j', (text, ms) => expect(parseDuration(text)).toBe(ms));

// Tenths are cut, not rounded: 59 999 ms must not show as 0:60.0.
test.each([
  [0, '0:00.0', '0:00'],
  [59_999, '0:59.9', '0:59'],
  [65_432, '1:05.4', '1:05'],
  [3_723_000, '1:02:03', '1:02:03'],
  [-7, '0:00.0', '0:00'],
])('%i ms', (ms, withTenths, without) => {
  expect([formatDuration(ms), formatDuration(ms, false)]).toEqual([withTenths, without]);
});
