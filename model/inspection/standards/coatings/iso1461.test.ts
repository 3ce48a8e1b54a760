/*
 * Holds the galvanizing standard to a table of entered values, contexts and expected answers. The
 * rows sit mostly on the edges of bands and limits, such as lots of 500 and 501, where a wrong
 * comparison would show.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { ISO_1461 } from './iso1461.ts';

const answer = answering(ISO_1461);

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['g.sample', { n: '3' }, { lot: '3' }, 'ok', '≥ 3 articles'],
  ['g.sample', { n: '1' }, { lot: '2' }, 'nok', '≥ 2 articles'],
  ['g.sample', { n: '3' }, { lot: '500' }, 'ok', '≥ 3 articles'],
  ['g.sample', { n: '3' }, { lot: '501' }, 'nok', '≥ 5 articles'],
  ['g.sample', {}, { lot: '10000' }, 'incomplete', '≥ 13 articles'],
  ['g.sample', {}, { lot: '10001' }, 'incomplete', '≥ 20 articles'],
  ['g.sample', { n: '3' }, { lot: '0' }, 'incomplete', undefined, 'Enter the lot size in the context.'],
  ['g.local', { v: '54,9' }, { article: 's3' }, 'nok', '≥ 55 µm (Table 2)'],
  ['g.mean', { v: '25' }, { article: 't0' }, 'ok', '≥ 25 µm (Table 3)'],
  ['g.mean', { v: '25' }, { article: 'constructor' }, 'incomplete'],
  ['g.renov', { thk: '100', total: '0,5' }, {}, 'ok', 'total ≤ 0.5 % · single ≤ 10 cm² · thickness ≥ 100 µm'],
  ['g.renov', { thk: '99' }, {}, 'nok'],
  ['g.renov', { total: '0,51' }, {}, 'nok'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // Compares only as many parts of the answer as the row states. A row ending at its verdict
  // leaves the limit unchecked, whereas an explicit `undefined` demands that there be no limit.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
