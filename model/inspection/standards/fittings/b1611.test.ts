/*
 * Runs the B16.11 checks for socket-welding and threaded fittings over a table of cases, through
 * the definition that B16.11 shares with B16.9 and B16.25. Besides passing and failing
 * measurements, the rows pin the four reasons why a value can't be looked up. Expected answers are
 * listed as verdict, limit and detail, and a row may stop early.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { ASME_B16_9_11_25 } from './b169.ts';

const answer = answering(ASME_B16_9_11_25);
/**
 * `std` alone is enough context here. The rules refuse a missing class or size, so a row that
 * still gets a verdict has had the rest filled in by defaults.
 */
const sw = { std: 'b1611sw' };
const thd = { std: 'b1611thd' };
/**
 * Expected when the class or the size as a whole is outside the table, such as Class 2000 or NPS
 * 3½ for sockets.
 */
const NO_SW = 'Socket-welding: Class 3000 / 6000 / 9000 and NPS ⅛–4.';
const NO_THD = 'Threaded: Class 2000 / 3000 / 6000 and NPS ⅛–4.';
/**
 * Size and class are both known, but the table has no such fitting, as for NPS 2½ in Class 6000.
 */
const NO_CELL = 'This NPS / class is not in the table (not a standard fitting).';
/**
 * Differs from NO_CELL: the fitting exists, but its value was never entered in the program's
 * table, so the user must look it up.
 */
const NOT_HERE = 'This value is not in the program: check the standard and decide manually.';

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['sw.bore', { b: '61,2', d: '53,4' }, { ...sw, nps: '2' }, 'nok', 'B 61.2 – 61.7 mm · D 51.7 – 53.3 mm', 'Out of limit: D'],
  ['sw.bore', { b: '74' }, { ...sw, nps: '2 1/2', cls: '6000' }, 'manual', undefined, NO_CELL],
  ['sw.bore', { b: '74' }, { ...sw, nps: '3 1/2' }, 'manual', undefined, NO_SW],
  ['sw.bore', { b: '74' }, thd, 'na'],
  ['sw.depth', { j: '19' }, { ...sw, cls: '2000' }, 'manual', undefined, NO_SW],
  ['sw.depth', { j: '19' }, sw, 'ok', '≥ 19 mm (0.75 in)'],
  ['sw.wall', { cavg: '6,93', cmin: '6,03' }, { ...sw, nps: '2' }, 'nok'],
  ['sw.a', { a: '39' }, { ...sw, nps: '2' }, 'ok', '±2 mm (±0.079 in)', 'Nominal A 38 mm'],
  ['sw.a', { a: '39' }, { ...sw, nps: '2', kind: 'elbow45' }, 'nok'],
  ['sw.len', { l: '23' }, { ...sw, nps: '2', kind: 'coupling' }, 'ok', '±4 mm (±0.16 in)', 'Nominal E 19 mm'],
  ['sw.len', { l: '44' }, { ...sw, nps: '2', kind: 'half' }, 'nok', '±2 mm (±0.079 in)', 'Nominal F 41 mm'],
  ['sw.cap', { k: '22,4' }, { ...sw, kind: 'cap' }, 'ok'],
  ['sw.cap', { k: '1' }, { ...sw, kind: 'cap', nps: '2' }, 'manual', undefined, NOT_HERE],
  ['sw.cap', { k: '1' }, { ...sw, kind: 'cap', cls: '9000' }, 'manual', undefined, NO_CELL],
  ['sw.flat', { w: '7' }, sw, 'nok', '≥ 7.01 mm (0.28 in)'],
  ['sw.conc', { sb: '0,8', ss: '1,6' }, sw, 'nok', 'socket–bore ≤ 0.8 mm (0.031 in) · socket–socket ≤ 1.5 mm (0.059 in)', 'Out of limit: socket–socket'],
  ['b1611.axis', { dev: '1,5', len: '300' }, thd, 'ok', '≤ 1.5 mm (0.059 in)', '1.0 mm / 200 mm × 300 mm'],
  ['b1611.axis', { dev: '1,1' }, sw, 'nok'],
  ['thd.wall', { g: '11,18' }, thd, 'ok'],
  ['thd.wall', { g: '11,18' }, { ...thd, cls: '9000' }, 'manual', undefined, NO_THD],
  ['thd.wall', { g: '1' }, { ...thd, cls: '2000', nps: '3' }, 'manual', undefined, NOT_HERE],
  ['thd.wall', { g: '22' }, { ...thd, kind: 'cap' }, 'nok', '≥ 22.4 mm (0.88 in)', 'Table 6 cap end wall'],
  ['thd.wall', { g: '22' }, { ...thd, kind: 'cap', cls: '2000' }, 'manual', undefined, NO_CELL],
  ['thd.wall', { g: '1' }, { ...thd, kind: 'cap', cls: '6000', nps: '1/4' }, 'manual', undefined, NOT_HERE],
  ['thd.wall', { g: '1' }, { ...thd, kind: 'cap', cls: '6000', nps: '1/8' }, 'manual', undefined, NO_CELL],
  ['thd.thread', { b: '27,7', l2: '32' }, thd, 'nok'],
  ['thd.gauge', { turns: '-1' }, thd, 'ok'],
  ['thd.nom', {}, thd, 'manual', 'nominal A 114 mm · H 152 mm, no tolerance', undefined],
  ['thd.nom', {}, { ...thd, kind: 'elbow45', cls: '2000' }, 'manual', 'nominal C ? · H ?, no tolerance', NOT_HERE],
  ['thd.nom', {}, { ...thd, kind: 'half' }, 'manual', 'nominal W 121 mm · D 140 mm, no tolerance'],
  ['thd.nom', {}, { ...thd, kind: 'cap', cls: '6000', nps: '1/8' }, 'manual', 'nominal P — · D 22 mm, no tolerance', undefined],
  ['thd.nom', {}, { ...thd, kind: 'cap', cls: '2000' }, 'manual', undefined, 'Table 6 has no Class 2000 couplings / caps.'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // An `undefined` inside a row still holds its place, so that the detail after it is compared
  // with the right element.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
