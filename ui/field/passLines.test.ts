import { expect, test } from 'vitest';
import { newSession } from '#model/field/fieldSession.ts';
import { duplicatePass, insertPass, removePass, setPassValue, setSideOrder } from '#model/field/passPlan.ts';
import { startTimer } from '#model/field/passTimer.ts';
import { keyPasses } from './passLines.ts';

const session = newSession({ passCount: 3 });
const started = {
  ...session,
  passes: session.passes.map((pass) => (pass.number === 2 ? { ...pass, timer: startTimer(pass.timer, 1) } : pass)),
};
const twoSided = {
  ...session,
  passes: session.passes.map((pass) => (pass.number > 1 ? { ...pass, side: 'B' as const } : pass)),
};

test.each([
  ['typed into', setPassValue(session, 2, 'current', '150'), [1, 2, 3]],
  ['one is timed', started, [1, 2, 3]],
  ['one is deleted', removePass(session, 1), [2, 3]],
  ['one is copied', duplicatePass(session, 1), [1, 4, 2, 3]],
  ['one comes at the end', insertPass(session, 3, true), [1, 2, 3, 4]],
  ['the other side is welded first', setSideOrder(twoSided, 'BthenA'), [2, 3, 1]],
  ['the file is read anew', structuredClone(session), [1, 2, 3]],
])('every pass keeps its row when %s', (_, { passes }, keys) => {
  const before = keyPasses({ passes: [], keys: [] }, session.passes);
  expect(before.keys).toEqual([1, 2, 3]);
  expect(keyPasses(before, passes).keys).toEqual(keys);
});
