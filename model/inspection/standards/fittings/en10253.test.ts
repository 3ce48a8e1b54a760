/*
 * Runs the checks of EN 10253-2 through the standard's definition, one table row for each
 * judgement. A row gives the id of a check, the entered values, the context and the expected
 * verdict, followed, where it matters, by the limit text and the detail. Fractions in the entered
 * values are written with a decimal comma. Many rows sit on a limit or just beyond it, so that a
 * shifted boundary or a swapped tolerance shows up.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { EN_10253_2 } from './en10253.ts';

/**
 * Takes the whole standard and not single rule functions, so a row also passes through the
 * condition under which its check applies: ft.reinf without a welded context and ft.pmi with an
 * empty one expect 'na'.
 */
const answer = answering(EN_10253_2);
/**
 * Spread into the context of the seam and wall rows. For the wall it changes the limit: at D 711
 * and T 10 the minus side is 0.35 mm with it and 1.25 mm without it.
 */
const welded = { mfg: 'welded' };
const NO_T = 'Enter T in the context.';

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['ft.id', { measured: '40,5', nominal: '40' }, {}, 'ok', '±0.5 mm (±0.020 in)'],
  ['ft.id', { measured: '303,1', nominal: '300' }, {}, 'nok', '±3 mm (±0.12 in)'],
  ['ft.id', { measured: '605', nominal: '600' }, {}, 'ok', '±5 mm (±0.20 in)'],
  ['ft.oval', { dmax: '280', dmin: '270' }, { d: '273' }, 'manual', 'within diameter tolerance (D ≤ 273)'],
  ['ft.oval', { dmax: '616,1', dmin: '603,9' }, { d: '610' }, 'ok', '≤ 2 %', 'Ovality 2 %'],
  ['ft.oval', { dmax: '616', dmin: '604' }, { d: '610,1' }, 'nok', '≤ 1 %', 'Ovality 1.97 %'],
  ['ft.oval', { dmax: '104', dmin: '100', loc: 'body' }, { d: '100' }, 'ok', '≤ 4 %'],
  ['ft.oval', { dmax: '104', dmin: '100' }, {}, 'incomplete', undefined, 'Enter D in the context.'],
  ['ft.wall', { measured: '9,65' }, { ...welded, d: '711', t: '10' }, 'ok', '+2 / −0.35 mm (+0.079 / −0.014 in)'],
  ['ft.wall', { measured: '9,5' }, { ...welded, d: '711', t: '10,1' }, 'nok', '+2.02 / −0.5 mm (+0.080 / −0.020 in)'],
  ['ft.wall', { measured: '8,75' }, { d: '711', t: '10' }, 'ok', '+2 / −1.25 mm (+0.079 / −0.049 in)'],
  ['ft.wall', { measured: '8,75' }, { d: '711' }, 'incomplete', undefined, 'Enter D and T in the context.'],
  ['ft.dims', { p: '3' }, { d: '114,3' }, 'nok'],
  ['ft.dims', { p: '3' }, { d: '114,4' }, 'ok'],
  ['ft.dims', { bz: '112', bz0: '100', p: '9' }, { d: '800' }, 'ok'],
  ['ft.square', { x: '2' }, { d: '200' }, 'ok'],
  ['ft.bevel', { ang: '35,1' }, { t: '3' }, 'nok', 'angle 30 – 35 ° · root 0.8 – 2.4 mm'],
  ['ft.bevel', { ang: '30', rf: '2,4' }, { t: '22' }, 'ok'],
  ['ft.bevel', {}, { t: '2,9' }, 'manual', 'square cut / slight chamfer'],
  ['ft.bevel', {}, { t: '22,1' }, 'manual', 'as agreed'],
  ['ft.imperf', { depth: '0,5' }, { t: '8' }, 'ok', 'dress if > 0.5 mm'],
  ['ft.imperf', { depth: '1,1' }, { t: '20' }, 'nok', 'dress if > 1 mm', 'Must be dressed out.'],
  ['ft.imperf', { depth: '3,1', dressed: 'yes' }, { t: '80' }, 'ok', 'dress if > 3 mm', 'Dressed out.'],
  ['ft.imperf', { depth: '3,1', dressed: 'yes', rem: '6,9', tmin: '7' }, { t: '8' }, 'nok', 'dress if > 0.5 mm', 'Remaining wall below minimum: defect.'],
  ['ft.imperf', { depth: '-9' }, { t: '8' }, 'incomplete'],
  ['ft.score', { bottom: 'sharp' }, {}, 'nok', 'sharp-bottomed score is a defect'],
  ['ft.score', { depth: '1' }, {}, 'incomplete', undefined, NO_T],
  ['ft.score', { depth: '1,1' }, { t: '8' }, 'nok', '≤ 1 mm (0.039 in)'],
  ['ft.reinf', {}, { t: '5' }, 'na'],
  ['ft.reinf', { int: '1' }, { ...welded, t: '4,9' }, 'ok', 'inside ≤ 1 mm (0.039 in) · outside ≤ 1 mm (0.039 in)'],
  ['ft.reinf', { int: '2', ext: '2' }, { ...welded, t: '10' }, 'ok'],
  ['ft.reinf', { int: '3', ext: '3' }, { ...welded, t: '10,5' }, 'ok'],
  ['ft.reinf', { int: '3', ext: '5,1' }, { ...welded, t: '50' }, 'nok'],
  ['ft.reinf', { int: '5', ext: '6' }, { ...welded, t: '51' }, 'ok'],
  ['ft.offset', { v: '1,5' }, { ...welded, t: '10' }, 'ok'],
  ['ft.pmi', {}, {}, 'na'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // Compares just as many parts as the row gives, so a row may stop after the verdict. An
  // undefined placed before a detail still counts: it claims that no limit is told.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
