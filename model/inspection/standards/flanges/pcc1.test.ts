/*
 * Runs the checks of `ASME_PCC1` by id, with values typed as a user would type them, and compares
 * the verdicts and the texts. The first table covers surface defects and compares in English, the
 * second covers flatness, partition height and the ring-joint gap and compares in Turkish, which
 * also pins the decimal comma. Many rows sit on or just beside a bound, because most of these
 * limits are strict and a changed comparison sign would show there.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASME_PCC1 } from './pcc1.ts';

const judge = judging(ASME_PCC1);
const hard = { gasket: 'hard' };
/**
 * The depth of 0.5 mm lies below the limit of each soft band that these lists reach, so the rows
 * turn on how `rd` is found; `more` adds a gap.
 */
const scattered = (rdi: string, more = {}) => ({ kind: 'scattered', depth: '0.5', rdi, ...more });

// biome-ignore format: a table is read by columns
test.each([
  ['a depth below that of the band', { depth: '1,2', rd: '2' }, {}, 'ok', 'depth < 1.27 mm (0.050 in)', 'rd < w/4 (rd/w = 0.2) · soft'],
  ['the limit itself is too much', { depth: '1.27', rd: '2' }, {}, 'nok'],
  ['a band that allows no defect, before the depth is entered', { rd: '5' }, hard, 'nok', 'not allowed', 'w/2 < rd < 3w/4 (rd/w = 0.5) · hard'],
  ['a ring joint takes the hard column', { depth: '0.3', rd: '2.5' }, { facing: 'RTJ' }, 'nok', 'depth < 0.25 mm (0.010 in)', 'w/4 < rd < w/2 (rd/w = 0.25) · hard'],
  ['no depth', { rd: '2' }, {}, 'incomplete', 'depth < 1.27 mm (0.050 in)'],
  ['a depth below zero is a slip of the pen', { depth: '-9', rd: '2' }, {}, 'incomplete'],
  ['no width', { depth: '1', rd: '2' }, { w: '0' }, 'incomplete', undefined, 'Enter seating width w in the context.'],
  ['scattered pits count together', scattered('1,2; 0,8; 1,5'), {}, 'ok', undefined, 'rd = Σ rdi = 3.5 mm · w/4 < rd < w/2 (rd/w = 0.35) · soft'],
  ['as far apart as the largest is wide', scattered('1,2; 0,8; 1,5', { gap: '1,5' }), {}, 'ok', undefined, 'rd = Σ rdi = 3.5 mm · w/4 < rd < w/2 (rd/w = 0.35) · soft'],
  ['farther apart they count one by one', scattered('1,2; 0,8; 1,5', { gap: '2' }), {}, 'ok', undefined, 'spacing d > rdi: separate (largest rdi = 1.5) · rd < w/4 (rd/w = 0.15) · soft'],
  ['an unreadable pit would make the sum milder', scattered('1,2, 0,8, 1,5'), {}, 'incomplete', undefined, 'Enter rd (rdi list for scattered pits).'],
  ['a sum on the bound takes the stricter band', { ...scattered('0.6; 0.7; 0.7'), depth: '1' }, { w: '8' }, 'nok', 'depth < 0.76 mm (0.030 in)'],
])('a defect: %s', (_, values, context, verdict, limit?: string, detail?: string) => {
  // A width of 10 mm makes rd/w easy to read: rd 2 gives 0.2. A row's own context comes last and
  // can replace it, as the row with width 0 does.
  const outcome = judge('pcc.defect', values, { w: '10', ...context });
  expect(outcome.verdict).toBe(verdict);
  // A row that leaves out the limit or the detail makes no claim about it; it doesn't assert that
  // there is none.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});

// biome-ignore format: a table is read by columns
test.each([
  ['pcc.t1', { v: '0,15' }, hard, 'nok', '< 0,15 mm (0.006 in)'],
  ['pcc.t1', { v: '0,149' }, hard, 'ok', '< 0,15 mm (0.006 in)'],
  ['pcc.t2', { v: '0,2' }, {}, 'ok', '< 0,25 mm (0.010 in)'],
  ['pcc.t2', { v: '-9' }, {}, 'incomplete', '< 0,25 mm (0.010 in)'],
  ['pcc.pp', { p: '-0,3' }, {}, 'ok', '-0,5 mm < P < 0'],
  ['pcc.pp', { p: '-0,3' }, hard, 'nok', '-0,25 mm < P < 0'],
  ['pcc.pp', { p: '0' }, {}, 'nok', '-0,5 mm < P < 0'],
  ['pcc.rtjgap', { gap: '1,5' }, {}, 'na', undefined],
  ['pcc.rtjgap', { gap: '1,5' }, { facing: 'RTJ' }, 'ok', '≥ 1,5 mm (0.059 in)'],
  ['pcc.rtjgap', { gap: '1,49' }, { facing: 'RTJ' }, 'nok', '≥ 1,5 mm (0.059 in)'],
  ['pcc.dress', {}, {}, 'manual', undefined],
])('%s of %o in %o is %s', (id, values, context, verdict, limit) => {
  const outcome = judge(id, values, context);
  // Here, unlike above, `undefined` is compared as well: the 'na' and 'manual' rows require that
  // no limit is returned.
  expect([outcome.verdict, outcome.limit?.tr]).toEqual([verdict, limit]);
});
