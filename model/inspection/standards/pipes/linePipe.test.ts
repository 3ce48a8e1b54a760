/*
 * Runs the checks of API 5L and ISO 3183 on rows of example values and compares the outcomes. The
 * first three tables give no readings, or only the place on the pipe, and look at the limit that
 * the context leads to. The last table enters readings as well and looks at the verdict and, where
 * a row names one, the detail. Many rows sit on either side of a border between two table rows or
 * clauses, so a shifted border shows up here.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { API_5L, ISO_3183 } from './linePipe.ts';

/**
 * Each judge takes the id of a check, the values and the context. Rows without `ptype` expect the
 * seamless limits: D 508 gives ±3.81 mm alone, but ±3.2 mm once W is added.
 */
const judge = { api: judging(API_5L), iso: judging(ISO_3183) };
const W = { ptype: 'W' };
const SAW = { ptype: 'W', weld: 'SAW' };
const end = { loc: 'end' };

// biome-ignore format: a table is read by columns
test.each([
  ['api', { d: '60.2' }, {}, '+0.4 / −0.8 mm (+0.016 / −0.031 in)'],
  ['api', { d: '60.3' }, {}, '±0.45 mm (±0.018 in)'],
  ['api', { d: '168.3' }, end, '+1.6 / −0.4 mm (+0.063 / −0.016 in)'],
  ['api', { d: '508' }, {}, '±3.81 mm (±0.15 in)'],
  ['api', { d: '508', ...W }, {}, '±3.2 mm (±0.13 in)'],
  ['iso', { d: '508', ...W }, {}, '±3 mm (±0.12 in)'],
  ['iso', { d: '48.3' }, {}, '±0.5 mm (±0.020 in)'],
  ['iso', { d: '88.9' }, end, '±0.5 mm (±0.020 in)'],
  ['api', { d: '1422' }, end, '±2 mm (±0.079 in)'],
  ['api', { d: '1422', ...W }, {}, '±4 mm (±0.16 in)'],
  ['api', { d: '1422.1' }, {}, 'as agreed (D > 1422 mm)'],
] as const)('%s: the diameter of %o, %o may be off by %s', (kind, context, values, limit) => {
  // Only the English text is compared. The seamless body at 60.3 mm expects 0.75 % of D, 0.452 mm,
  // shown as 0.45; at 1422 mm there is still a number, at 1422.1 mm there is none.
  expect(judge[kind]('pipe.od', values, context).limit?.en).toBe(limit);
});

// biome-ignore format: a table is read by columns
test.each([
  ['api', { d: '48.3', t: '3' }, {}, '≤ 1.2 mm (0.047 in)'],
  ['api', { d: '323.9', t: '4' }, {}, 'as agreed (D/t > 75)'],
  ['iso', { d: '323.9', t: '4' }, {}, '≤ 6.48 mm (0.26 in)'],
  ['iso', { d: '323.9', t: '4' }, end, '≤ 4.86 mm (0.19 in)'],
  ['iso', { d: '48.3', t: '4' }, {}, 'included in the diameter tolerance'],
  ['iso', { d: '1200', t: '20' }, end, '≤ 12 mm (0.47 in)'],
  ['iso', { d: '1200', t: '10' }, end, '≤ 18 mm (0.71 in)'],
  ['api', { d: '1422.1', t: '30' }, {}, 'as agreed (D > 1422 mm)'],
] as const)('%s: pipe of %o, %o may be oval by %s', (kind, context, values, limit) => {
  // Wall and diameter act together: 323.9 / 4 is about 81, over 75, so API leaves it to agreement
  // while ISO still gives 2 % of D, 6.48 mm, and 1.5 % at the ends.
  expect(judge[kind]('pipe.oor', values, context).limit?.en).toBe(limit);
});

// biome-ignore format: a table is read by columns
test.each([
  ['api', { t: '4' }, '+0.6 / −0.5 mm'],
  ['api', { t: '8' }, '+1.2 / −1 mm'],
  ['api', { t: '25' }, '+3.7 / −3 mm'],
  ['api', { t: '40' }, '±4 mm'],
  ['api', { t: '10', ...W }, '±1 mm'],
  ['iso', { t: '10', ...W }, '±0.5 mm'],
  ['iso', { t: '16', ...W }, '+1.5 / −0.8 mm'],
  ['iso', { t: '20', ...W }, '+1.5 / −1 mm'],
] as const)('%s: a wall of %o may be off by %s', (kind, context, limit) => {
  // No wall was measured, so the verdict is incomplete, yet the limit must be there. The text is
  // only matched at its start, up to a space, since more follows it. The plus is escaped because
  // it would be a quantifier in the pattern; one replacement is enough, as no limit holds two.
  expect(judge[kind]('pipe.wall', {}, context)).toMatchObject({ verdict: 'incomplete', limit: { en: expect.stringMatching(`^${limit.replace('+', '\\+')} `) } });
});

/**
 * An undercut that passes at 0.8 mm on a 10 mm wall. A row that changes one of these must spread
 * them first, as with the count of 3, or its own value is overwritten.
 */
const ground = { len: '5', count: '2', ground: 'yes' };

// biome-ignore format: a table is read by columns
test.each([
  ['api', 'pipe.od', { measured: '168,7' }, { d: '168,3' }, 'ok', 'Deviation +0.4 mm · range 167.04 … 169.56 mm'],
  ['api', 'pipe.od', { measured: '168' }, {}, 'incomplete', 'Enter D and t in the context.'],
  ['api', 'pipe.oor', { dmax: '220', dmin: '215' }, { d: '219.1', t: '8' }, 'nok', 'OOR 5 mm'],
  ['api', 'pipe.oor', { dmax: '220', dmin: '-9' }, { d: '219.1', t: '8' }, 'incomplete'],
  ['api', 'pipe.undercut', { depth: '0.4' }, SAW, 'ok'],
  ['api', 'pipe.undercut', { depth: '0.8' }, SAW, 'incomplete', 'Enter D and t in the context.'],
  ['api', 'pipe.undercut', { depth: '0.8' }, { ...SAW, t: '10' }, 'incomplete', 'Enter length, count and grinding.'],
  ['api', 'pipe.undercut', { depth: '0.8', ...ground }, { ...SAW, t: '10' }, 'ok'],
  ['api', 'pipe.undercut', { depth: '0.8', ...ground, count: '3' }, { ...SAW, t: '10' }, 'nok'],
  ['api', 'pipe.undercut', { depth: '0.8', ...ground }, { ...SAW, t: '7.9' }, 'nok'],
  ['api', 'pipe.undercut', { depth: '0.81' }, SAW, 'nok', 'Deeper than 0.8 mm: defect'],
  ['api', 'pipe.undercut', { depth: '-1' }, SAW, 'incomplete'],
  ['api', 'pipe.undercut', { depth: '0.4' }, W, 'na'],
  ['api', 'pipe.dent', { depth: '4', gouge: 'yes' }, { d: '100' }, 'nok', 'Out of limit: depth'],
  ['api', 'pipe.dent', { depth: '4' }, { d: '100' }, 'ok'],
  ['api', 'pipe.hardspot', { size: '50', hv: '900' }, {}, 'ok', '50 mm or less: not a hard-spot defect'],
  ['api', 'pipe.hardspot', { size: '51' }, {}, 'incomplete'],
  ['api', 'pipe.hardspot', { size: '51', hrc: '23' }, { sour: 'yes' }, 'ok'],
  ['api', 'pipe.hardspot', { size: '51', hrc: '23', surf: 'int' }, { sour: 'yes' }, 'nok', 'Out of limit: HRC'],
  ['api', 'pipe.other', { depth: '1' }, { t: '8' }, 'ok', '0.125 × t = 1 mm'],
  ['api', 'pipe.other', { depth: '1', rem: '6.9', tmin: '7' }, { t: '8' }, 'nok', 'Remaining wall below minimum'],
  ['api', 'pipe.straight', { dev: '24', len: '12' }, {}, 'ok'],
  ['api', 'pipe.straight', { dev: '99', enddev: '3.3' }, {}, 'nok', 'Out of limit: ends'],
  ['api', 'pipe.straight', { dev: '99' }, {}, 'incomplete'],
  ['iso', 'pipe.square', { v: '1.1' }, { d: '219.1' }, 'nok'],
  ['iso', 'pipe.square', { v: '1.1' }, { d: '219.2' }, 'nok'],
  ['iso', 'pipe.square', { v: '1.1' }, { d: '323.9' }, 'ok'],
  ['api', 'pipe.bevel', { ang: '30', rf: '2.5' }, {}, 'nok', 'Out of limit: root face'],
  ['api', 'pipe.offset', { v: '2' }, { ...SAW, t: '20' }, 'ok'],
  ['iso', 'pipe.offset', { v: '2.1' }, { ...SAW, t: '30' }, 'nok'],
  ['api', 'pipe.bead', { int: '3.5', ext: '4.5' }, { ...SAW, t: '13' }, 'nok', 'Out of limit: outside'],
  ['iso', 'pipe.bead', { ext: '4' }, { ...SAW, t: '15.1' }, 'ok'],
] as const)('%s %s of %o in %o is %s', (kind, id, values, context, verdict, detail?: string) => {
  // Some rows pin down how parts combine: an end deviation of 3.3 mm fails a pipe even though its
  // length is missing, and 24 mm over 12 m passes exactly on the limit.
  const outcome = judge[kind](id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // Rows without a sixth entry leave the detail unchecked.
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
