/*
 * Checks the rules of ASME B16.20 by table: each row gives a check id, the typed values, the
 * context and the expected verdict, with limit and detail in English where they matter. Many rows
 * come in pairs that differ by one small step in a value, a size or the gasket type, so that a
 * moved limit turns one of them red. Another group writes the same size in different ways to test
 * how NPS is read.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASME_B16_20 } from './b1620.ts';

const judge = judging(ASME_B16_20);
/**
 * With a nominal of 100 the deviation can be read off the row: '101,5' is +1.5.
 */
const tol = (measured: string, nominal = '100') => ({ measured, nominal });
/**
 * Carries no NPS, so sw.id answers "Enter NPS." with it alone, while sw.od can be judged without a
 * size.
 */
const b1647 = { flange: 'B16.47A' };
/**
 * Ring rows must name their type. The sw rows leave gtype out and rely on spiral-wound being the
 * default.
 */
const [R, BX] = [{ gtype: 'R' }, { gtype: 'BX' }];

// biome-ignore format: a table is read by columns
test.each([
  ['sw.thk', { measured: '4,58' }, {}, 'ok', '±0.13 mm (±0.005 in)', 'Deviation +0.13 mm · range 4.32 … 4.58 mm'],
  ['sw.thk', { measured: '4,59' }, {}, 'nok'],
  ['sw.od', tol('101'), { nps: '8' }, 'nok'],
  ['sw.od', tol('101,5'), { nps: '10' }, 'ok'],
  ['sw.od', tol('101,5'), b1647, 'ok'],
  ['sw.od', tol('100'), { nps: '6 8' }, 'incomplete', undefined, 'Enter NPS.'],
  ['sw.irid', tol('101'), { nps: '2 1/2' }, 'nok'],
  ['sw.irid', tol('101'), { nps: '2½' }, 'nok'],
  ['sw.irid', tol('101'), { nps: '2-1/2"' }, 'nok'],
  ['sw.irid', tol('101'), { nps: '4"' }, 'ok'],
  ['sw.id', tol('101'), b1647, 'incomplete', undefined, 'Enter NPS.'],
  ['sw.id', tol('101'), { ...b1647, nps: '34' }, 'nok'],
  ['sw.id', tol('101'), { ...b1647, nps: '36' }, 'ok'],
  ['sw.irid', tol('101'), { nps: '3' }, 'nok'],
  ['sw.irid', tol('101'), { nps: '4' }, 'ok'],
  ['sw.irid', tol('103'), b1647, 'ok'],
  ['sw.inner', { has: 'no' }, { filler: 'PTFE', nps: '4' }, 'nok', 'Inner ring required'],
  ['sw.inner', { has: 'no' }, { filler: 'VERM', cls: '1500', nps: '12' }, 'nok'],
  ['sw.inner', { has: 'no' }, { filler: 'VERM', cls: '1500', nps: '10' }, 'ok', 'Not required'],
  ['sw.inner', { has: 'no' }, { filler: 'FG', cls: '300', nps: '10' }, 'manual', undefined, 'Check whether the PO asks for no inner ring.'],
  ['sw.inner', { has: 'no' }, { filler: 'FG', cls: '2500', nps: '4' }, 'nok'],
  ['sw.color', {}, { metal: '316L', filler: 'FG' }, 'manual', 'Edge: Green (316 L) · Stripes: Gray (Flexible graphite)'],
  ['sw.color', {}, { filler: 'FG' }, 'manual', 'Stripes: Gray (Flexible graphite)'],
  ['rj.hard', { hb: '160' }, { ...R, rjmat: 'S304' }, 'ok', 'HB ≤ 160 HB · HRB ≤ 83 HRB', 'Type 304 (mark S304)'],
  ['rj.hard', { hb: '161' }, { ...R, rjmat: 'S304' }, 'nok'],
  ['rj.hard', { hb: '90' }, R, 'incomplete', undefined, 'Select the ring material.'],
  ['rj.dims', { od: '99,85', od0: '100' }, BX, 'ok'],
  ['rj.dims', { od: '100,01', od0: '100' }, BX, 'nok', undefined, 'Out of limit: OD'],
  ['rj.dims', { ang: '23,3' }, BX, 'nok'],
  ['rj.dims', { ang: '23,3' }, { gtype: 'RX' }, 'ok'],
  ['rj.dims', { a: '9,8', a0: '10' }, R, 'ok'],
  ['rj.dims', { a: '9,8', a0: '10' }, { gtype: 'RX' }, 'nok'],
  ['rj.finish', { ra: '0,9' }, BX, 'nok'],
  ['rj.finish', { ra: '1,6' }, R, 'ok'],
  ['ja.dia', { id: '703,3', id0: '700' }, { ...b1647, gtype: 'JA' }, 'ok'],
  ['ja.dia', { id: '699,9', id0: '700' }, { ...b1647, gtype: 'JA' }, 'nok'],
  ['ja.dia', { id: '703,3', id0: '700' }, { gtype: 'JA' }, 'nok'],
  ['gm.dia', { d1: '901,5', d10: '900' }, { ...b1647, gtype: 'GM', nps: '36' }, 'ok'],
  ['gm.dia', { d1: '901,5', d10: '900' }, { ...b1647, gtype: 'GM', nps: '34' }, 'nok'],
  ['gm.core', { measured: '3' }, {}, 'na'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A limit the row leaves out or gives as undefined isn't compared, so such a row doesn't prove
  // that the limit is absent. The same holds for the detail.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
