/*
 * Puts measured values through the pipe checks of ASTM_A530_A999 and compares the verdict and,
 * where a row gives one, the English detail. A row holds the check id, the values, the context and
 * the expected answer; what its context leaves out is filled from the defaults of the standard.
 * Many rows come in pairs on either side of a limit, such as a wall of 8.75 mm that passes and one
 * of 8.74 mm that fails, so a change in rounding or in a comparison shows up here.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASTM_A530_A999 } from './astmPipe.ts';

/**
 * An id that the standard does not have throws, so a misspelt row fails instead of passing
 * unnoticed.
 */
const judge = judging(ASTM_A530_A999);
/**
 * Chosen for easy sums: 10 / 168.3 is 5.94 %, and a 10 mm wall with −12.5 % and +15 % may lie
 * between 8.75 and 11.5 mm. Sizes are strings, in the form in which they are entered.
 */
const pipe = { nps: '6', d: '168.3', t: '10' };
/**
 * Spread into a context to switch the specification. Without it the a999 checks do not apply, just
 * as the a530 checks answer 'na' with it.
 */
const A999 = { spec: 'a999' };

// biome-ignore format: a table is read by columns
test.each([
  ['a530.wall', { measured: '8.75' }, pipe, 'ok', 'Table 1: +15 % / −12.5 % · t/D = 5.94 % · min 8.75 mm, max 11.5 mm'],
  ['a530.wall', { measured: '8.74', max: '11.6' }, pipe, 'nok', 'Table 1: +15 % / −12.5 % · t/D = 5.94 % · min 8.75 mm, max 11.5 mm · Out of limit: thinnest, thickest'],
  ['a530.wall', { measured: '9' }, { nps: '3', d: '76.2', t: '3.81' }, 'nok', 'Table 1: +22.5 % / −12.5 % · t/D = 5 % · min 3.334 mm, max 4.667 mm · Out of limit: thinnest'],
  ['a530.wall', { measured: '3' }, { ...pipe, nps: '2.75' }, 'manual', 'NPS outside the table rows.'],
  ['a530.wall', { measured: '3' }, { ...pipe, mfg: 'arc' }, 'manual', 'Table 1 applies only to seamless and welded-without-filler pipe.'],
  ['a530.wall', { measured: '3' }, { t: '10' }, 'incomplete', 'Enter NPS in the context.'],
  ['a530.wall', { measured: '13' }, { t: '10', mfg: 'forged' }, 'ok', '10.2 forged & bored · min 10 mm, max 13.2 mm'],
  ['a530.wall', { measured: '10' }, { ...pipe, ...A999 }, 'na'],
  ['a999.wall', { measured: '10' }, { ...pipe, ...A999, ordered: 'min' }, 'ok', 'Table 2 (minimum wall): +27.5 % / −0 % · t/D = 5.94 % · min 10 mm, max 12.75 mm'],
  ['a999.wall', { measured: '9.9' }, { ...pipe, ...A999, nps: '20', d: '508', mfg: 'weld', ordered: 'min' }, 'nok', 'Table 2 (minimum wall): +30 % / −0 % · t/D = 1.97 % · min 10 mm, max 13 mm · Out of limit: thinnest'],
  ['a999.od', {}, { ...A999, nps: '50', d: '1270', t: '50' }, 'manual', 'A999 Table 3 ends at NPS 48 (DN 1200).'],
  ['a530.od', { measured: '1274.8' }, { nps: '50', d: '1270', t: '50' }, 'ok'],
  ['a530.od', { measured: '100', dmax: '101.5' }, { nps: '4', d: '100', t: '3.1' }, 'nok', 'Out of limit: largest'],
  ['a530.od', { measured: '100' }, { nps: '4', d: '100', t: '3' }, 'incomplete', 'Thin-wall pipe: enter max and min diameter in one section.'],
  ['a530.od', { dmax: '101', dmin: '99.5' }, { nps: '4', d: '100', t: '3' }, 'ok', 'Thin wall (t ≤ 3 % D) · mean 100.25 mm · ovality 1.5 mm'],
  ['a530.id', { measured: '98.4', nominal: '100' }, { mfg: 'cast' }, 'ok'],
  ['a530.id', { measured: '98.4', nominal: '100' }, {}, 'na'],
  ['a530.len', { measured: '8006', ordered: '8000' }, {}, 'ok'],
  ['a999.len', { measured: '8006', ordered: '8000' }, A999, 'manual'],
  ['a530.len', { measured: '8004', ordered: '8000' }, { mfg: 'cast' }, 'nok'],
  ['a530.len', { kind: 'random' }, {}, 'manual'],
  ['a530.straight', { dev: '1.6', span: '1500' }, { mfg: 'arc' }, 'ok', '3.2 mm × 1500 / 3000'],
  ['a530.straight', { dev: '3.3', span: '9000' }, { mfg: 'arc' }, 'nok', '3.2 mm × 3000 / 3000'],
  ['a530.straight', { dev: '1' }, {}, 'manual'],
  ['a530.weight', { mass: '96.5', len: '1' }, { nps: '12', d: '415.49', t: '10' }, 'ok', 'Calculated 100 kg · deviation −3.5 %'],
  ['a530.weight', { mass: '96', len: '1' }, { nps: '12', d: '415.49', t: '10' }, 'nok'],
  ['a530.weight', { mass: '96', len: '1' }, { nps: '14', d: '415.49', t: '10' }, 'ok'],
  ['a530.weight', { mass: '96', len: '0' }, { nps: '14', d: '415.49', t: '10' }, 'incomplete'],
  ['a999.marks', { depth: '1.25' }, { ...pipe, ...A999 }, 'nok', 'greater of (0.1 mm; 12.5 % × 10 mm)'],
  ['a999.marks', { depth: '1.24' }, { ...pipe, ...A999 }, 'ok'],
  ['a530.repair', {}, {}, 'ok'],
  ['a530.repair', { done: 'yes' }, {}, 'incomplete', 'Purchaser approval given?'],
  ['a530.repair', { done: 'yes', approved: 'no' }, {}, 'nok'],
  ['a530.repair', { done: 'yes', approved: 'yes' }, {}, 'manual', 'Approved. Check: WR marking, heat treatment, hydrostatic test, ASME IX.'],
])('%s of %o in %o is %s', (id, values, context, verdict, detail?: string) => {
  // The row's context is laid over the defaults, so a key given in the row wins.
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row without a detail leaves it unchecked; it does not claim that there is none.
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
