/*
 * Runs the ASTM A960 / A961 checks over a table of cases. A row names a check by id and gives the
 * entered values, the context and the start of the expected answer: verdict, then limit text, then
 * detail. Numbers go in as text with a decimal comma, while the English answers use a point.
 * Without `spec` a row is answered as A960, which is why `a961.disc` with an empty context is
 * 'na'.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { ASTM_A960_A961 } from './astmFittings.ts';

const answer = answering(ASTM_A960_A961);
const a961 = { spec: 'a961' };
/**
 * One tenth of a millimetre over the depth limit: a third of 36 is 12, so the fixed 10 mm is the
 * lesser and governs.
 */
const repair = { done: 'yes', wall: '36', depth: '10,1' };
const LIMIT = 'area ≤ 10 % · depth ≤ 10 mm (lesser of 33⅓ % × 36; 10 mm)';

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['a960.disc', { depth: '0,5' }, { t: '10' }, 'ok', '≤ 0.5 mm (0.020 in)', '5 % × 10 mm (B16.9 / MSS-SP-43)'],
  ['a960.disc', { depth: '0,6' }, { t: '10' }, 'nok'],
  ['a960.disc', { depth: '0,6' }, { t: '10', dim: 'b1611' }, 'incomplete', undefined, 'Enter the actual wall at the point.'],
  ['a961.disc', { depth: '1,7', wact: '40' }, a961, 'nok', '≤ 1.6 mm (0.063 in)', 'Limit exceeded: machine / grind out.'],
  ['a961.disc', { depth: '1', wact: '40' }, {}, 'na'],
  ['a960.marks', { kind: 'fish', depth: '0,5' }, {}, 'nok'],
  ['a960.marks', { depth: '1,6' }, {}, 'ok'],
  ['a960.remain', { rem: '8,75' }, { t: '10' }, 'ok', '≥ 8.75 mm (0.34 in)', '87.5 % × 10 mm'],
  ['a960.remain', { rem: '8,7', tmin: '9' }, { t: '10' }, 'nok', '≥ 9 mm (0.35 in)', 'Below specified minimum wall: reject or weld repair'],
  ['a961.remain', { rem: '8,7' }, { ...a961, t: '10' }, 'incomplete', undefined, 'Enter the specified minimum wall.'],
  ['a960.repair', {}, {}, 'ok', 'no repair'],
  ['a960.repair', { done: 'yes', depth: '4' }, { t: '12' }, 'ok', 'area ≤ 10 % · depth ≤ 4 mm (lesser of 33⅓ % × 12; 10 mm)'],
  ['a960.repair', repair, {}, 'nok', LIMIT, 'Limits exceeded: prior purchaser approval required.'],
  ['a960.repair', { ...repair, approved: 'yes' }, {}, 'ok', LIMIT, 'Limits exceeded; prior purchaser approval given.'],
  ['a961.repair', { ...repair, approved: 'yes' }, a961, 'nok', LIMIT, 'A961 limits are absolute: repair not acceptable.'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // Cut to the length of `told`, so a row that states only the verdict leaves limit and detail
  // unchecked.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
