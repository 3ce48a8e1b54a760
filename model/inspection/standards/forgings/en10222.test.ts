/*
 * Checks the rules of EN 10222-1 one table row at a time. A row holds the id of a check, the typed
 * values, the context and as much of the answer as it wants to pin: verdict, then limit, then
 * detail. The values are strings, some with a decimal comma, so reading the numbers is tested
 * along with the judgement. Several rows sit on either side of a limit, such as 319,5 and 319,6
 * MPa for a yield strength of 355.
 */
import { expect, test } from 'vitest';
import { answering, type Case } from '../judging.fixture.ts';
import { EN_10222_1 } from './en10222.ts';

const answer = answering(EN_10222_1);
/**
 * Numbers the energies from k1 in the order given, so two arguments leave k3 out and the check is
 * incomplete. The specified mean is 27 J unless a row overrides spec after the spread.
 */
const impact = (...energies: string[]) => ({
  spec: '27',
  ...Object.fromEntries(energies.map((energy, index) => [`k${index + 1}`, energy])),
});

// biome-ignore format: a table is read by columns
test.each<Case>([
  ['fg.doc', { got: '3.2' }, {}, 'manual', 'EN 10204 3.1', '3.2 exceeds the required 3.1; accept per PO.'],
  ['fg.doc', { req: '3.2', got: '3.1' }, {}, 'nok', 'EN 10204 3.2'],
  ['fg.doc', { got: 'none' }, {}, 'nok'],
  ['fg.unit', { kind: 'ind', kg: '600' }, { grp: 'other' }, 'nok', '≤ 500 kg'],
  ['fg.unit', { kg: '6000' }, {}, 'ok', '≤ 6,000 kg'],
  ['fg.impact', impact('30', '25', '20'), {}, 'nok', 'mean ≥ 27 J · single ≥ 18.9 J (70 %)', 'First set failed (mean 25 J): 3 more test pieces from the same sample may be tested.'],
  ['fg.impact', impact('28', '27', '19', '30', '30'), {}, 'nok'],
  ['fg.impact', impact('28', '27', '19', '30', '30', '30'), {}, 'ok', 'mean ≥ 27 J · single ≥ 18.9 J (70 %)', 'Mean of 6 27.3 J'],
  ['fg.impact', impact('30', '30', '24'), {}, 'ok', 'mean ≥ 27 J · single ≥ 18.9 J (70 %)', 'Mean of 3 28 J'],
  ['fg.impact', { ...impact('50', '50', '27'), spec: '40' }, {}, 'nok'],
  ['fg.impact', impact('50', '50'), {}, 'incomplete'],
  ['fg.surface', {}, {}, 'manual', undefined, 'If no defect was removed, mark OK.'],
  ['fg.surface', { undercut: 'yes' }, {}, 'nok', 'no undercut'],
  ['fg.surface', { rem: '9', min: '10' }, {}, 'nok', '≥ 10 mm', 'Below minimum and no purchaser agreement.'],
  ['fg.surface', { rem: '9', min: '10', agreed: 'yes' }, {}, 'manual', '≥ 10 mm', 'Below minimum: repair as agreed with the purchaser.'],
  ['fg.weld', { done: 'yes' }, {}, 'nok', 'purchaser agreement required'],
  ['fg.mt', { cls: '2' }, {}, 'na'],
  ['fg.mt', { ord: 'yes' }, {}, 'incomplete', undefined, 'Enter the acceptance class from the order.'],
  ['fg.mt', { ord: 'yes', cls: 'Class 2' }, {}, 'manual', 'Class 2'],
  ['fg.hydro', { stress: '319,5', reh: '355' }, {}, 'ok', '≤ 319.5 MPa'],
  ['fg.hydro', { stress: '319,6', reh: '355' }, {}, 'nok'],
  ['fg.reheat', { nr: '3' }, {}, 'nok', '≤ 2 ×'],
])('%s of %o in %o', (id, values, context, ...told) => {
  // Cuts the answer to the length of the expectation, so a row with a verdict alone says nothing
  // about limit or detail. An undefined inside a row keeps its place and expects no limit there.
  expect(answer(id, values, context).slice(0, told.length)).toEqual(told);
});
