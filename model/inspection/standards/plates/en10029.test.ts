/*
 * Runs the checks of EN 10029 on a table of cases, each with a check id, the entered values, the
 * context and the expected verdict, and where given the exact English text of limit and detail.
 * One `judge`, built from the whole standard, serves every row. Many rows come in neighbouring
 * pairs that pin an edge, such as a width of 1999 against 2000 mm or a reading of 9.69 against 9.7
 * mm.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { EN_10029 } from './en10029.ts';

/**
 * A row gives just the inputs that matter to it: the first names no class and still expects class
 * A, the default in the standard's context.
 */
const judge = judging(EN_10029);
/**
 * Values are strings, as they are entered. Rows spread this and override parts of it: at 7.9 mm a
 * deviation of 10 mm passes with a width of 2750 and fails with 2749.
 */
const S = { flat: 'S', t: '10', w: '3000' };
/**
 * With the short span the distance decides. At 20 mm thickness, 500 mm expects a limit of 5 mm,
 * 250 and 1000 expect a manual verdict, and an empty distance an incomplete one.
 */
const short = (dist: string) => ({ span: 'short', dist });

// biome-ignore format: a table is read by columns
test.each([
  ['pl.thk', { tmin: '19.2', tmax: '21.0' }, { t: '20' }, 'nok', 'min +1.3 / −0.6 mm (+0.051 / −0.024 in) · max +1.3 / −0.6 mm (+0.051 / −0.024 in)', 'Class A · 15 ≤ t < 25 mm · 19.4 … 21.3 mm · Out of limit: min'],
  ['pl.thk', { tmin: '9.7' }, { t: '10', cls: 'B' }, 'ok', undefined, 'Class B · 8 ≤ t < 15 mm · 9.7 … 11.4 mm'],
  ['pl.thk', { tmin: '9.69' }, { t: '10', cls: 'B' }, 'nok'],
  ['pl.thk', { tmax: '6.2' }, { t: '5', cls: 'C' }, 'ok', 'min +1.5 / −0 mm (+0.059 / −0 in) · max +1.5 / −0 mm (+0.059 / −0 in)'],
  ['pl.thk', {}, { t: '250', cls: 'D' }, 'incomplete', undefined, 'Class D · 150 ≤ t ≤ 250 mm · 248.2 … 251.8 mm'],
  ['pl.thk', { tmax: '3' }, { t: '2.9' }, 'manual'],
  ['pl.thk', { tmax: '3' }, { t: '250.1' }, 'manual'],
  ['pl.thk', { tmax: '3' }, { t: '10', cls: 'constructor' }, 'manual'],
  ['pl.diff', { tmin: '10', tmax: '11' }, { t: '10', w: '2000' }, 'ok', '≤ 1 mm (0.039 in)'],
  ['pl.diff', { tmin: '10', tmax: '11' }, { t: '10', w: '1999' }, 'nok', '≤ 0.9 mm (0.035 in)'],
  ['pl.diff', { tmin: '-9', tmax: '11' }, { t: '10', w: '1999' }, 'incomplete', '≤ 0.9 mm (0.035 in)'],
  ['pl.diff', {}, { t: '4', w: '3200' }, 'manual'],
  ['pl.diff', {}, { t: '4', w: '599' }, 'manual'],
  ['pl.width', { measured: '2020' }, { w: '1999' }, 'nok', '+20 / −0 mm (+0.79 / −0 in)'],
  ['pl.width', { measured: '2025' }, { w: '2000' }, 'ok'],
  ['pl.width', { measured: '3030' }, { w: '3000' }, 'ok'],
  ['pl.width', { measured: '599' }, { w: '599' }, 'incomplete', undefined, 'Enter width (≥ 600 mm) in the context.'],
  ['pl.width', { measured: '999' }, { w: '999', edge: 'NK' }, 'manual'],
  ['pl.length', { measured: '4020' }, { l: '3999' }, 'nok'],
  ['pl.length', { measured: '4030' }, { l: '4000' }, 'ok'],
  ['pl.length', { measured: '20100' }, { l: '20000' }, 'ok'],
  ['pl.length', { measured: '20100' }, { l: '20001' }, 'manual', '> 20 000 mm: by agreement (option 4)'],
  ['pl.flat', { dev: '10', span: '2000' }, { t: '20' }, 'ok', '≤ 10 mm (0.39 in)', 'Class N, type L · 2000 mm'],
  ['pl.flat', { dev: '7' }, { t: '20' }, 'ok', '≤ 7 mm (0.28 in)', 'Class N, type L · 1000 mm'],
  ['pl.flat', { dev: '5.1', ...short('500') }, { t: '20' }, 'nok', '≤ 5 mm (0.20 in)', 'Class N, type L · short span'],
  ['pl.flat', { dev: '7.5', ...short('500') }, { t: '20', steel: 'H' }, 'ok'],
  ['pl.flat', short('250'), { t: '20' }, 'manual'],
  ['pl.flat', short('1000'), { t: '20' }, 'manual'],
  ['pl.flat', short(''), { t: '20' }, 'incomplete', undefined, 'Enter the contact point distance.'],
  ['pl.flat', { dev: '2', ...short('300') }, S, 'ok', '≤ 2 mm (0.079 in)'],
  ['pl.flat', { dev: '3.1' }, S, 'nok', '≤ 3 mm (0.12 in)'],
  ['pl.flat', { dev: '10', span: '2000' }, { ...S, t: '7.9', w: '2750' }, 'ok'],
  ['pl.flat', { dev: '10', span: '2000' }, { ...S, t: '7.9', w: '2749' }, 'nok'],
  ['pl.flat', {}, { ...S, steel: 'H' }, 'manual', 'Class S, type H: by agreement (option 6)'],
  ['pl.camber', { q: '1' }, { l: '12000' }, 'na'],
  ['pl.camber', { q: '24' }, { l: '12000', optG: 'yes' }, 'ok', '≤ 24 mm (0.94 in)'],
  ['pl.camber', { q: '24.01' }, { l: '12000', optG: 'yes' }, 'nok'],
  ['pl.camber', { q: '24.01', lact: '12010' }, { l: '12000', optG: 'yes' }, 'ok'],
  ['pl.square', { u: '1' }, { optG: 'yes' }, 'incomplete', undefined, 'Enter width.'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row may pass undefined here to test the detail alone. Where text is given it is compared
  // whole, so a change in rounding or in the kind of minus sign fails the row.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
