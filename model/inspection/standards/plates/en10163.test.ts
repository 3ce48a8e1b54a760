/*
 * Runs the checks of `EN_10163` on rows of readings and context and compares verdict, limit and
 * detail. The rows cover plates and sections, both ends of the thickness range, missing readings
 * and the effect of class, subclass and edition. Values on a limit are paired with values just
 * past it, such as an affected area of 5 and 5.1 %.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { EN_10163 } from './en10163.ts';

/**
 * Takes the id of a check, its readings and the context, the last two as the text a form would
 * hold.
 */
const judge = judging(EN_10163);
/**
 * Spread into a context to judge a section. Rows without it are judged as plates, and a plate
 * class such as A is then read as class C for a section.
 */
const section = { product: 'section' };
/**
 * Expected in the detail for a class D section with e = 30 and for grinding a section with e = 20.
 * The row with e = 40 expects a detail without it.
 */
const DOUBT = 'This row breaks the printed sequence (EN 10163-3:1991); verify against the 2004 edition.';

// biome-ignore format: a table is read by columns
test.each([
  ['s.depth', { depth: '0.3' }, { e: '8' }, 'ok', 'Table 1 ≤ 0.3 mm · Table 2 ≤ 0.5 mm (area ≤ 5 %)', 'Imperfection: accepted whatever the number.'],
  ['s.depth', { depth: '1.3' }, { e: '250' }, 'nok', 'Table 1 ≤ 0.9 mm · Table 2 ≤ 1.2 mm (area ≤ 5 %)'],
  ['s.depth', { depth: '0.1' }, { e: '250.1' }, 'manual', undefined, 'Thickness outside 3–250 mm: special agreement.'],
  ['s.depth', { depth: '0.1' }, { e: '2.9' }, 'manual'],
  ['s.depth', { depth: '0.1' }, {}, 'incomplete', undefined, 'Enter nominal thickness e in the context.'],
  ['s.depth', { depth: '-9' }, { e: '20' }, 'incomplete'],
  ['s.depth', { depth: '0.4' }, { e: '20' }, 'incomplete', undefined, 'Between Tables 1–2: enter the affected area total (%).'],
  ['s.depth', { depth: '0.4', area: '5' }, { e: '20' }, 'ok'],
  ['s.depth', { depth: '0.4', area: '5.1' }, { e: '20' }, 'nok'],
  ['s.depth', { depth: '1' }, { e: '4', ...section }, 'ok', '≤ 1 mm (0.039 in)', 'Class C · accepted'],
  ['s.depth', { depth: '1.3' }, { e: '10', ...section, cls: 'A' }, 'nok', '≤ 1.2 mm (0.047 in)', 'Class C · repair'],
  ['s.depth', {}, { e: '30', ...section, cls: 'D' }, 'incomplete', '≤ 1.7 mm (0.067 in)', `Class D · accepted · ${DOUBT}`],
  ['s.depth', {}, { e: '40', ...section, cls: 'D' }, 'incomplete', '≤ 1 mm (0.039 in)', 'Class D · accepted'],
  ['s.depth', { depth: '1' }, { e: '161', ...section }, 'manual', undefined, 'Thickness outside the table.'],
  ['s.belowmin', { area: '0' }, { cls: 'B' }, 'ok', 'not allowed (Class B)'],
  ['s.belowmin', { area: '0.01' }, { cls: 'B' }, 'nok'],
  ['s.belowmin', {}, { cls: 'B' }, 'incomplete'],
  ['s.belowmin', { area: '2' }, {}, 'ok'],
  ['s.belowmin', { area: '15' }, {}, 'manual'],
  ['s.belowmin', { area: '15.1' }, {}, 'nok'],
  ['s.belowmin', { area: '3' }, { ...section, cls: 'D' }, 'nok', '≤ 2 %'],
  ['s.grind', { below: '0.5' }, { e: '20' }, 'ok', 'depth ≤ 0.5 mm (0.020 in) · area ≤ 2 %', '15 ≤ e < 25 mm'],
  ['s.grind', { below: '0.5', prod: '13' }, { e: '20' }, 'ok', 'depth ≤ 0.5 mm (0.020 in) · area ≤ 2 % · single area ≤ 0.25 m²'],
  ['s.grind', { below: '0.5', prod: '12.5', single: '1' }, { e: '20' }, 'ok'],
  ['s.grind', { below: '0.1' }, { e: '20', cls: 'B' }, 'nok', 'not below minimum thickness (Class B)'],
  ['s.grind', { below: '1.6', area: '15' }, { e: '20', ...section }, 'ok', undefined, `20 ≤ e < 40 mm · ${DOUBT}`],
  ['s.weld', {}, { sub: '3' }, 'ok', 'no repair'],
  ['s.weld', { done: 'yes' }, { sub: '3' }, 'nok'],
  ['s.weld', { done: 'yes' }, { sub: '2' }, 'manual'],
  ['s.weld', { done: 'yes', total: '0.2', prod: '10' }, {}, 'ok', 'single area ≤ 0.125 m² · total ≤ 0.2 m²'],
  ['s.weld', { done: 'yes', total: '0.2', prod: '5' }, {}, 'nok'],
  ['s.weld', { done: 'yes', pct: '15' }, section, 'ok'],
  ['s.remain', { rem: '6.9999999999' }, { e: '10' }, 'ok', '≥ 7 mm (70 % × e)'],
  ['s.remain', { rem: '6.99' }, { e: '10' }, 'nok'],
  ['s.remain', { rem: '7' }, { e: '10', ed1: '1991' }, 'nok', '≥ 8 mm (80 % × e)'],
  ['s.repairndt', {}, { sub: '3' }, 'na'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  // Some rows pin a rule that is easy to lose: a remaining thickness of 6.9999999999 still counts
  // as 7, and a welded total of 0.2 m² passes on a surface of 10 m² but fails on 5 m².
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // `undefined` in a row holds the place of the limit so that a detail can follow. Nothing is then
  // asserted about the limit.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
