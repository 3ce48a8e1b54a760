/*
 * Runs a table of cases through the combined fittings standard and compares each answer with the
 * row's expectation. A row names a check, gives the typed values and the context choices, then
 * lists what should come back in order: the verdict, the limit text, and the detail or the request
 * for an input. Numbers are written with a decimal comma, as a user may type them. Many rows come
 * in pairs just inside and just outside a limit, so a changed table figure or a swapped comparison
 * turns one of them over.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { ASME_B16_9_11_25 } from './b169.ts';

/**
 * Bound to the combined definition, so b169 and b1625 ids are asked of the same object. Rows with
 * an empty context expect figures that fit NPS 4, the default size of the context.
 */
const answer = answering(ASME_B16_9_11_25);
/**
 * Expected when the size has no row in Table 11-1, as with NPS 1/4, which lies below the first
 * band at 1/2.
 */
const SELECT = 'Select NPS in the context.';
/**
 * Written out rather than imported, so a change to the English half of the shared message in the
 * context module shows up here.
 */
const NO_T = 'Enter nominal wall t in the context.';
/**
 * Makes the end a B16.25 end alone. That differs from bwend 'b1625', which keeps a B16.9 fitting
 * and changes only its end rule: b1625.od answers with this context but gives 'na' with bwend.
 */
const bw = { std: 'b1625' };
/**
 * The root choice alone changes the expected angle at t = 25: 37° is refused there because 17.5 to
 * 22.5° is asked, while at t = 10 it passes.
 */
const gtaw = { ...bw, root: 'gtaw' };
const c = { a: '114,3' };

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['b169.od', { measured: '115,9', nominal: '114,3', dmax: '115', dmin: '111,8' }, {}, 'ok', 'D ±1.6 mm (±0.063 in) · ovality ≤ 3.2 mm (0.13 in)'],
  ['b169.od', { dmax: '115', dmin: '111,7' }, {}, 'nok'],
  ['b169.od', { measured: '14', nominal: '14' }, { nps: '1/4' }, 'incomplete', undefined, SELECT],
  ['b169.id', { measured: '101,46', od0: '114,3' }, { t: '6,02' }, 'ok'],
  ['b169.id', { measured: '102' }, { t: '6,02' }, 'incomplete', undefined, 'Enter nominal ID, or nominal OD + t.'],
  ['b169.cte', { a: '155', a0: '152' }, {}, 'nok'],
  ['b169.cte', { a: '155', a0: '152' }, { kind: 'elbow3d' }, 'ok'],
  ['b169.cte', { a: '155', a0: '152' }, { kind: 'cap' }, 'na'],
  ['b169.len', { measured: '67', nominal: '64' }, { kind: 'cap' }, 'ok', '±3 mm (±0.12 in)', 'Cap: E'],
  ['b169.len', { measured: '67', nominal: '64' }, { kind: 'reducer' }, 'nok', '±2 mm (±0.079 in)', 'F / H'],
  ['b169.ret', { o: '316', o0: '305', u: '2' }, { kind: 'return', nps: '10' }, 'nok'],
  ['b169.ret', { o: '1', o0: '1' }, { kind: 'return', nps: '26' }, 'manual'],
  ['b169.stub', { r: '10', r0: '11' }, { kind: 'stub', nps: '3 1/2' }, 'ok'],
  ['b169.stub', { g: '1', g0: '1' }, { kind: 'stub', nps: '26' }, 'manual'],
  ['b169.ang', { q: '-9' }, {}, 'incomplete', 'Q ≤ 1 mm (0.039 in) · P ≤ 2 mm (0.079 in)'],
  ['b169.wall', { measured: '5,2675' }, { t: '6,02' }, 'ok', '≥ 5.27 mm (87.5 % × 6.02)'],
  ['b169.wall', { measured: '5,2' }, {}, 'incomplete', undefined, NO_T],
  ['b169.wall', { measured: '5', tmin: '5,5' }, { t: '6,02' }, 'nok', '≥ 5.5 mm (0.22 in)'],
  ['b169.bevel', { ang: '37,5', rf: '1,5' }, { t: '5' }, 'ok', 'angle 35 – 40 ° · root 0.5 – 2.5 mm', 'Plain bevel'],
  ['b169.bevel', { ang: '30' }, { t: '4,99' }, 'manual', 't < 5 mm: square cut or slightly chamfered (manufacturer’s option)'],
  ['b169.bevel', { ang: '30' }, { t: '3', mat: 'aus' }, 'nok'],
  ['b169.bevel', { ang: '37,5', up: '13' }, { t: '22' }, 'ok'],
  ['b169.bevel', { ang: '37,5', up: '13' }, { t: '22,01' }, 'nok', 'angle 35 – 40 ° · root 0.5 – 2.5 mm · upper angle 7.5 – 12.5 °', 'Compound bevel (t > 22 mm)'],
  ['b169.env', { lo: '10', hi: '14', tmin: '10' }, {}, 'ok'],
  ['b169.env', { lo: '40', hi: '46,1', tmin: '40' }, {}, 'nok', 'thinnest ≥ 40 mm (1.57 in) · thickest ≤ 46 mm (1.81 in)', 'Out of limit: thickest'],
  ['b169.env', { lo: '11', basis: 'nom' }, { t: '12' }, 'ok'],
  ['b169.env', { lo: '10' }, { bwend: 'b1625', t: '12' }, 'na'],
  ['b1625.env', { lo: '10', tmin: '10' }, { bwend: 'b1625' }, 'ok'],
  ['b1625.bevel', {}, { ...bw, t: '3' }, 'manual', 't ≤ 3 mm: square cut or slight chamfer'],
  ['b1625.bevel', {}, bw, 'incomplete', undefined, NO_T],
  ['b1625.bevel', { ang: '37' }, { ...bw, t: '22' }, 'ok', 'angle 35 – 40 ° · root 0.8 – 2.4 mm', 'Fig. 3.1-1'],
  ['b1625.bevel', { brk: '19' }, { ...bw, t: '23' }, 'ok', 'angle 35 – 40 ° · upper angle 7.5 – 12.5 ° · break 17 – 21 mm · root 0.8 – 2.4 mm'],
  ['b1625.bevel', { ang: '37' }, { ...gtaw, t: '10' }, 'ok'],
  ['b1625.bevel', { ang: '37' }, { ...gtaw, t: '25' }, 'nok', 'angle 17.5 – 22.5 ° · root 1.6 – 2.4 mm', 'Fig. 3.2-2'],
  ['b1625.bevel', { brk: '25' }, { ...gtaw, t: '25,01' }, 'ok'],
  ['b1625.od', { measured: '116,8', nominal: '114,3' }, bw, 'ok', '+2.5 / −0.79 mm (+0.098 / −0.031 in)'],
  ['b1625.od', { measured: '114', nominal: '114' }, { bwend: 'b1625' }, 'na'],
  ['b1625.c', { ...c, c: '102,975' }, { ...bw, ring: 'c', t: '6,02' }, 'ok', '+0.25 / −0 mm (+0.010 / −0 in)', 'Nominal C = 102.73 mm · Deviation +0.25 mm · range 102.73 … 102.98 mm'],
  ['b1625.c', { ...c, c: '102,72' }, { ...bw, ring: 'c', t: '6,02' }, 'nok'],
  ['b1625.c', { ...c, c: '101,8' }, { ...bw, ring: 'insert', t: '6,02' }, 'ok'],
  ['b1625.c', { c: '102', c0: '102' }, { ...bw, ring: 'd' }, 'ok'],
  ['b1625.c', { c: '102' }, { ...bw, ring: 'd' }, 'incomplete', undefined, 'Enter nominal A, NPS and t (or tmin), or the purchaser C.'],
  ['b1625.c', {}, { ...bw, ring: 'b' }, 'manual', 'no C tolerance given for (b)'],
  ['b1625.c', {}, bw, 'na'],
  ['b1625.seat', { len: '6' }, { ...bw, ring: 'd' }, 'ok'],
  ['b1625.seat', { len: '6' }, { ...bw, ring: 'c' }, 'nok', 'length ≥ 13 mm (0.51 in) · taper ≤ 30 °'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // Cutting the answer to the length of the expectation lets a row stop after the verdict. An
  // undefined in the middle is still compared, so it demands that no limit is told.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
