import { expect, test } from 'vitest';
import { SnapshotHistory } from './SnapshotHistory.ts';

/** A history of the states 0, 1, 2 … that were pushed at these times, and the last one. */
function pushed(...times: number[]) {
  const history = new SnapshotHistory<number>();
  for (const [state, time] of times.entries()) history.push(state, undefined, time);
  return { history, now: times.length };
}

// biome-ignore format: a table is read by columns
test.each([
  [[0, 200, 450],    [0]],
  [[0, 350],         [1, 0]],
  [[0, 299, 599],    [2, 0]], // the third comes 300 ms after the second
])('changes at %j ms are undone to %j', (times, undone) => {
  const { history, now } = pushed(...times);
  const states: number[] = [];
  for (let state: number | undefined = now; ; states.push(state)) {
    state = history.undo(state)?.state;
    if (state === undefined) break;
  }
  expect(states).toEqual(undone);
});

test('two cells are two steps, however quickly they were typed', () => {
  const history = new SnapshotHistory<number>();
  for (const [state, cell] of ['w1 line', 'w1 line', 'w2 line'].entries()) history.push(state, cell, 100 * state);
  expect([history.undo(3)?.state, history.undo(2)?.state, history.canUndo]).toEqual([2, 0, false]);
});

test('the oldest step gives way, a new one ends redo, and none joins an undone one', () => {
  const { history, now } = pushed(...Array.from({ length: 51 }, (_, place) => place * 1000));
  expect(history.undo(now)).toMatchObject({ state: 50 });
  history.push(50, undefined, 50_010);
  expect([history.canRedo, history.peek('undo')?.state]).toEqual([false, 50]);
  let steps = 0;
  while (history.undo(0)) steps++;
  expect(steps).toBe(50);
});

test('what belongs to a step in another store', () => {
  const done: string[] = [];
  const link = (name: string) => ({ undo: () => done.push(`-${name}`), redo: () => done.push(`+${name}`) });
  const history = new SnapshotHistory<string>();
  history.push('a', undefined, 0, link('1'));
  history.push('b', undefined, 10, link('2'));
  history.undo('c')?.link?.undo();
  expect(history.redo('a')).toMatchObject({ state: 'c' });
  history.undo('c');
  history.redo('a')?.link?.redo();
  expect(done).toEqual(['-2', '-1', '+1', '+2']);
});
