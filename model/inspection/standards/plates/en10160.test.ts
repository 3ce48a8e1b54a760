/*
 * Feeds readings and context as text into the checks of `EN_10160` and compares the outcome with
 * each row. The rows sit on the edges of the limits (1000 passes, 1000.0001 fails) and cover blank
 * classes, which fall back to S1 and E1. The row with class `constructor` holds the lookup to real
 * class ids: such a name must end as manual.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { EN_10160 } from './en10160.ts';

const judge = judging(EN_10160);

// biome-ignore format: a table is read by columns
test.each([
  ['ut.body.single', { s: '1000' }, {}, 'ok', '≤ 1000 mm²'],
  ['ut.body.single', { s: '1000.0001' }, { sclass: '' }, 'nok', '≤ 1000 mm²'],
  ['ut.body.single', { s: '-9' }, {}, 'incomplete', '≤ 1000 mm²'],
  ['ut.body.single', { s: '9999' }, { sclass: 'S3', probe: 'single' }, 'incomplete', 'echo must not exceed the 8 mm FBH curve'],
  ['ut.body.single', { s: '9999', fbh: 'no' }, { sclass: 'S2', probe: 'single' }, 'ok', 'echo must not exceed the 11 mm FBH curve'],
  ['ut.body.single', { fbh: 'yes' }, { sclass: 'S2', probe: 'single' }, 'nok'],
  ['ut.body.single', { s: '9999', fbh: 'no' }, { probe: 'single' }, 'nok', '≤ 1000 mm²'],
  ['ut.body.single', { s: '1' }, { sclass: 'constructor' }, 'manual'],
  ['ut.body.density', { n: '10' }, { sclass: 'S2' }, 'ok', '≤ 10', 'Counted: 50 < S ≤ 100 mm²'],
  ['ut.body.density', { n: '11' }, { sclass: 'S2' }, 'nok'],
  ['ut.edge', { l: '20', s: '51' }, { eclass: 'E4' }, 'nok', 'L ≤ 20 mm · S ≤ 50 mm² · ≤ 2 longer than 10 mm per m', 'Out of limit: S'],
  ['ut.edge', { l: '50' }, { eclass: '' }, 'ok', 'L ≤ 50 mm · S ≤ 1000 mm² · ≤ 5 longer than 25 mm per m'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row without a limit or detail leaves that part unchecked, so its absence does not mean the
  // outcome has none.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
