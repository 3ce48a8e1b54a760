/*
 * Checks that decisions about a mark can be made and undone independently, and that the clauses on
 * offer follow the standard. The first test passes one tank through the steps in order, so later
 * expectations build on earlier results.
 */
import { expect, test } from 'vitest';
import { defaultTank } from '../record/tank.ts';
import { vClass } from './clauses.ts';
import { dismissMark, linkMarkResult, moveMark, resetMarkPos, restoreMark, unlinkMarkResults } from './markState.ts';
import { ruleSourcesFor } from './ruleSources.ts';

/**
 * Passed in explicitly, because the functions otherwise take the current time and the entries
 * could not be compared exactly.
 */
const AT = '2025-03-14T09:30:00.000Z';
const [KEY, SEAM] = ['auto:V:0:1:RT:first3m', 'V:0:1'];

test('what is decided about a mark, and taken back', () => {
  const tank = defaultTank();
  const dismissed = dismissMark(tank, KEY, 'double', 'AY', AT);
  expect(dismissed.markState).toEqual({ [KEY]: { dismissed: { reason: 'double', by: 'AY', at: AT } } });
  expect(restoreMark(dismissed, KEY).markState).toEqual({});
  // With nothing to restore, the very same tank comes back, hence toBe.
  expect(restoreMark(tank, KEY)).toBe(tank);

  // 12.4 is stored as 12, then 12.5 as 13. The second move gives no name, so AY stays while the
  // time is replaced.
  const moved = moveMark(moveMark(dismissed, KEY, SEAM, 12.4, 'AY', ''), KEY, SEAM, 12.5, undefined, AT);
  expect(moved.markState?.[KEY]).toMatchObject({ pos: 13, seam: SEAM, movedBy: 'AY', movedAt: AT });
  const linked = linkMarkResult(moved, KEY, 'n1');
  expect(linked.markState?.[KEY]).toMatchObject({ resultId: 'n1', pos: 13 });
  expect(unlinkMarkResults(linked, KEY).markState).toEqual(moved.markState);
  // Chosen for another mark, it is no longer this one's.
  expect(linkMarkResult(linked, 'other', 'n1').markState).toEqual({ ...moved.markState, other: { resultId: 'n1' } });
  // Undoing the move leaves the dismissal in place.
  expect(resetMarkPos(moved, KEY).markState).toEqual(dismissed.markState);
  // A damaged entry counts as none.
  expect(linkMarkResult({ ...tank, markState: { [KEY]: 7 } }, KEY, 'n1').markState).toEqual({
    [KEY]: { resultId: 'n1' },
  });
});

test('clauses to choose from, by the standard of the tank', () => {
  const idsOf = (over: object) => ruleSourcesFor(defaultTank(over)).map(({ id }) => id);
  expect(idsOf({ api653: { enabled: true } })).toHaveLength(14);
  expect(idsOf({ standard: 'EN14015', api653: { enabled: false } })).toHaveLength(9);
  expect(idsOf({ standard: 'API620' })[0]).toBe('620-l');
  // Upper bounds belong to the lower class: 10 is still a, and 25 still b.
  expect([10, 10.5, 25, 25.1].map(vClass)).toEqual(['a', 'b', 'b', 'c']);
});
