/*
 * Runs the checks of SP-97 through the standard's definition, with one row for each combination of
 * class, end, size and angle that needs its own answer. The rows cover sizes inside and outside
 * the tables, a nominal typed by the user, and values on or just past a limit. Expected texts are
 * in English.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { MSS_SP97 } from './sp97.ts';

const answer = answering(MSS_SP97);
/**
 * Expected where the tables have no row for the combination. The verdict is then 'manual' once
 * something is measured and 'incomplete' before that. A typed nominal takes the place of the
 * table: 110 against 108 passes with ±3.2 mm.
 */
const NO_97 = 'This class / end / NPS is not in the SP-97 table.';
/**
 * Base context of the socket rows; a key written after the spread overrides it, as nps '3' does to
 * leave the table.
 */
const socket = { end: 'sw', cls: '6000', nps: '1' };

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['sp97.scope', {}, {}, 'ok', undefined, undefined],
  ['sp97.scope', {}, { fit: 'full', nps: '3/8' }, 'manual', undefined, 'Size-on-size only for outlets NPS ≥ ½.'],
  ['sp97.scope', {}, { end: 'sw' }, 'manual', undefined, 'This class is not defined for this end type.'],
  ['sp97.scope', {}, { cls: 'S160', nps: '8' }, 'manual', undefined, 'Outside the Table 1 size range.'],
  ['sp97.scope', {}, { end: 'thd', cls: '6000', nps: '1/2' }, 'ok'],
  ['sp97.scope', {}, { nps: '' }, 'incomplete', undefined, 'Select NPS in the context.'],
  ['sp97.a90', { measured: '39,0' }, {}, 'ok', '±1.6 mm (±0.063 in)', 'Table nominal 38.1 mm'],
  ['sp97.a90', { measured: '48' }, { nps: '3 1/2', fit: 'full' }, 'nok'],
  ['sp97.a90', { measured: '80' }, { end: 'thd', cls: '3000', nps: '6' }, 'manual', undefined, NO_97],
  ['sp97.a90', { measured: '63,6' }, { nps: '6' }, 'ok', '±3.2 mm (±0.13 in)'],
  ['sp97.a90', { measured: '110' }, { cls: 'S160', nps: '8' }, 'manual', undefined, NO_97],
  ['sp97.a90', {}, { cls: 'S160', nps: '8' }, 'incomplete', undefined, NO_97],
  ['sp97.a90', { measured: '110', nominal: '108' }, { cls: 'S160', nps: '8' }, 'ok', '±3.2 mm (±0.13 in)', 'Deviation +2 mm · range 104.8 … 111.2 mm'],
  ['sp97.sw90', { b: '12,5', cc: '29,1' }, socket, 'nok', 'B ≥ 12.5 mm (0.49 in) · C ≤ 29 mm (1.14 in)'],
  ['sp97.sw90', { b: '12,5' }, { ...socket, nps: '3' }, 'manual', undefined, NO_97],
  ['sp97.a45', { a: '73', b: '12,4' }, { ...socket, angle: '45' }, 'nok', 'A 61.1 – 73 mm · B ≥ 12.5 mm (0.49 in)', 'Out of limit: B'],
  ['sp97.a45', { a: '63,5' }, { end: 'thd', cls: '3000', nps: '1', angle: '45' }, 'ok', '54 – 63.5 mm'],
  ['sp97.a45', { a: '60' }, { cls: 'S160', angle: '45' }, 'manual', undefined, NO_97],
  ['sp97.contour', { ang: '34,9' }, {}, 'nok', '≥ 35 °'],
  ['sp97.thread', { w: '5' }, { end: 'thd' }, 'incomplete', undefined, 'Enter the schedule nominal wall.'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // The row with an empty context expects 'ok' while an empty nps expects 'incomplete': leaving a
  // key out is not the same as clearing it.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
