/*
 * Checks the three parts of EN 1514 through one judge, with tables of rows that each name a check,
 * its entries and its context. The first table gives no measurements and so shows the nominal
 * values and ranges themselves; the later ones add measured values, component diameters and colour
 * codes. Much of it guards the line between a value that the standard doesn't tabulate and one
 * that the program doesn't hold. The tables differ in what a left-out column means: in some it is
 * not compared, in others it must be absent from the outcome.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { EN_1514 } from './en1514.ts';

const judge = judging(EN_1514);
/**
 * Expected for a cell marked as unknown: the standard may well have a value, so the inspector is
 * sent there.
 */
const NOT_HERE = 'This value is not in the program: check the standard and decide manually.';
/**
 * The counterpart for an empty cell. It starts in lower case because the name of the dimension and
 * a colon come before it.
 */
const NO_VALUE = 'no value in the table (DN / PN / type combination not tabulated).';
/**
 * The digit before the dash is the part of the standard, which decides what checks apply. `more`
 * adds context that few rows need, such as the ductile pipe or the material.
 */
const flat = (type: string, pn: string, dn: string, more = {}) => ({ gtype: `1-${type}`, pn, dn, ...more });
/**
 * Part 4 rows all use the self-centring type; only PN and DN vary.
 */
const metal = (pn: string, dn: string) => ({ gtype: '4-SC', pn, dn });
/**
 * The limit shown when no order tolerance was entered. `more` holds the bolt-hole text that
 * full-face gaskets append.
 */
const nominal = (mm: number, more = '') => `Nominal ${mm} mm (no tolerance in the standard)${more}`;

// biome-ignore format: a table is read by columns
test.each([
  ['e1.range', flat('IBC', '63', '400'), 'ok', 'DN 10 – 400'],
  ['e1.range', flat('IBC', '63', '450'), 'nok', 'DN 10 – 400'],
  ['e1.range', flat('TG', '6', '100'), 'nok', 'Type TG not tabulated for PN 6'],
  ['e1.range', flat('IBC', '16', ''), 'incomplete', undefined, 'Enter DN in the context.'],
  ['e1.id', flat('IBC', '10', '100'), 'manual', nominal(115)],
  ['e1.od', flat('IBC', '10', '100'), 'manual', nominal(162)],
  ['e1.id', flat('FF', '10', '200'), 'manual', nominal(220)],
  ['e1.od', flat('FF', '10', '200'), 'manual', nominal(340, ' · 8 holes Ø22, bolt circle 295 mm')],
  ['e1.id', flat('TG', '16', '800'), 'manual', nominal(856)],
  ['e1.od', flat('TG', '16', '800'), 'manual', nominal(882)],
  ['e1.od', flat('TG', '25', '1100'), 'manual', undefined, `Outside diameter: ${NO_VALUE}`],
  ['e1.od', flat('SR', '40', '60'), 'manual', undefined, `Outside diameter: ${NO_VALUE}`],
  ['e1.id', flat('IBC', '2.5', '60'), 'manual', undefined, `Inside diameter: ${NO_VALUE}`],
  ['e1.od', flat('FF', '16', '300', { pipe: 'ductile' }), 'manual', nominal(455, ' · 12 holes Ø26, bolt circle 410 mm')],
  ['e1.id', flat('FF', '16', '300', { pipe: 'ductile' }), 'manual', nominal(324)],
  ['e1.id', flat('IBC', '16', '400', { pipe: 'ductile' }), 'manual', nominal(420)],
  ['e1.id', flat('IBC', '63', '400', { pipe: 'ductile' }), 'manual', nominal(407)],
  // Known to the standard, but not to the program: neither "no value" nor that of another table.
  ['e1.id', flat('IBC', '16', '500', { pipe: 'ductile' }), 'manual', undefined, NOT_HERE],
  ['e1.od', flat('IBC', '25', '1400'), 'manual', undefined, NOT_HERE],
  ['e1.od', flat('TG', '10', '900'), 'manual', undefined, NOT_HERE],
  ['e4.range', metal('100', '600'), 'ok'],
  ['e4.od', metal('100', '600'), 'manual', undefined, NOT_HERE],
  ['e4.range', metal('40', '700'), 'nok', 'DN / PN must be tabulated in Table 1'],
  ['e4.range', metal('160', '100'), 'nok'],
  ['e4.od', metal('40', '700'), 'manual', undefined, `Outside diameter: ${NO_VALUE}`],
  ['e4.id', metal('40', '450'), 'incomplete', '≥ 458 mm'],
])('%s in %o is %s', (id, context, verdict, limit?: string, detail?: string) => {
  // No values are passed, so diameters with a nominal end in 'manual' and show it as the limit.
  // The minimum of `e4.id` is different: it can judge, hence 'incomplete' until something is
  // measured.
  const outcome = judge(id, {}, context);
  // A missing limit is replaced by the actual one and so compares with itself. The detail has no
  // such fallback: a row without it demands that the outcome has none.
  expect([outcome.verdict, outcome.limit?.en, outcome.detail?.en]).toEqual([verdict, limit ?? outcome.limit?.en, detail]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['e1.id', { measured: '116' }, flat('IBC', '10', '100'), 'manual', 'Deviation +1 mm · compare with the PO / manufacturer tolerance'],
  ['e1.id', { measured: '116', tol: '1' }, flat('IBC', '10', '100'), 'ok'],
  ['e1.id', { measured: '116.1', tol: '1' }, flat('IBC', '10', '100'), 'nok', 'Nominal 115 mm · tolerance from PO (none in the standard) · Deviation +1.1 mm · range 114 … 116 mm'],
  ['e1.thk', { nominal: '2,5' }, flat('FF', '10', '100', { mat1: 'graphite' }), 'manual', 'preferred: 0.4 / 0.8 / 1 / 1.5 / 2 / 3 mm (ordered value not in list)'],
  ['e1.thk', { measured: '2', nominal: '2' }, flat('FF', '10', '100', { mat1: 'graphite' }), 'manual', 'Deviation +0 mm · compare with the PO / manufacturer tolerance · preferred: 0.4 / 0.8 / 1 / 1.5 / 2 / 3 mm'],
  ['e2.inner', {}, { gtype: '2-CO', filler: 'FG' }, 'manual', 'Check whether the order requires an inner ring.'],
  ['e2.inner', {}, { gtype: '2-CO', pn: '63' }, 'nok'],
  ['e2.inner', { has: 'no' }, { filler: 'PTFE' }, 'nok'],
  ['e2.inner', {}, {}, 'ok'],
  ['e2.move', { measured: '0,3' }, { dn: '200' }, 'nok'],
  ['e2.move', { measured: '0,3' }, { dn: '250' }, 'ok'],
  ['e2.move', { measured: '0,3' }, { dn: '250', gtype: '2-CO' }, 'na'],
  ['e2.wind', { measured: '4,8' }, {}, 'ok'],
  ['e2.wind', { measured: '4,49' }, {}, 'nok'],
  ['e2.wraps', { wo: '3' }, {}, 'nok', 'Out of limit: outer welds'],
  ['e2.ash', { pct: '2,01' }, { filler: 'FG' }, 'nok'],
  ['e2.ash', { pct: '2,01' }, { filler: 'PTFE' }, 'na'],
  ['e4.od', { measured: '914' }, metal('16', '800'), 'manual', 'Deviation +0 mm · compare with the PO / manufacturer tolerance · This cell decreases with increasing PN in the printed table (scanned copy); verify against a second copy.'],
])('%s of %o in %o is %s', (id, values, context, verdict, detail?: string) => {
  // The flat gasket rows show what an order tolerance changes: 116 against a nominal of 115 is
  // 'manual' alone, but 'ok' with a tolerance of 1, and 116.1 is then 'nok'. Other rows sit on
  // both sides of a limit, such as 4.8 and 4.49 for `e2.wind`.
  const outcome = judge(id, values, context);
  // Here a row without a detail checks the verdict only, unlike in the table before.
  expect([outcome.verdict, outcome.detail?.en]).toEqual([verdict, detail ?? outcome.detail?.en]);
});

/**
 * Follows the nominal values in the detail when a cell for the selected DN is on the list of
 * doubtful ones.
 */
const DOUBT = 'Doubtful cell: printed sequence breaks (image and text agree)';

// biome-ignore format: a table is read by columns
test.each([
  ['a width below its minimum', { bir: '2,9' }, { dn: '10' }, 'nok', 'Out of limit: bIR · d1 nominal 18 mm · d4 nominal 46 mm (PN 40)'],
  ['a size without a row', { bir: '3' }, { dn: '450' }, 'manual', 'DN 450 not in Table 1.'],
  ['PN 16 has no d4', { d2: '24' }, { dn: '10', pn: '16' }, 'ok', 'd1 nominal 18 mm · d4: no table value for PN 16'],
  ['a doubtful cell', {}, { dn: '350' }, 'incomplete', `d1 nominal 360 mm · d4 nominal 474 mm (PN 40) · ${DOUBT}`],
  ['no values at high pressure', { d2: '34' }, { dn: '20', pn: '63' }, 'ok', 'd1 nominal 28 mm · d4: no table value for PN 63 · No PN 63–160 value for this DN'],
  ['only a diameter without tolerance', { d1: '18' }, { dn: '10' }, 'manual', 'd1 nominal 18 mm · d4 nominal 46 mm (PN 40)'],
  ['a measured width whose minimum is unknown', { d2: '9000', bd: '12' }, { dn: '800' }, 'manual', `${NOT_HERE} · d1 nominal 810 mm · d4 nominal 974 mm (PN 40)`],
  ['the same beside a part that fails', { d2: '1', bd: '12' }, { dn: '800' }, 'nok'],
  ['the unknown one not measured', { d2: '9000' }, { dn: '800' }, 'ok'],
])('component diameters: %s', (_, values, context, verdict, detail?: string) => {
  // The first column only names the case. The three rows at DN 800 belong together: a width whose
  // minimum is unknown turns the result to 'manual' once it is measured, gives way to a part that
  // fails, and has no effect when left blank.
  const outcome = judge('e2.dims', values, context);
  // As above, a left-out detail is not compared.
  expect([outcome.verdict, outcome.detail?.en]).toEqual([verdict, detail ?? outcome.detail?.en]);
});

// biome-ignore format: a table is read by columns
test.each([
  [{}, {}, 'manual', undefined, 'Select winding metal and filler in the context.'],
  [{ count: '2' }, { dn: '25', filler: 'FG' }, 'ok', 'Stripes: Grey stripe · ≥ 2 stripes'],
  [{ count: '2' }, { dn: '40', filler: 'FG' }, 'nok', 'Stripes: Grey stripe · ≥ 4 stripes', 'Out of limit: count'],
  [{ count: '1' }, { dn: '40', filler: 'ASB' }, 'manual', 'Stripes: No stripe'],
  [{ rimOk: 'yes' }, { metal: '304L' }, 'ok', 'Rim: No colour', 'No colour for this metal in Table 2: code agreed with the purchaser.'],
])('the colour code %o in %o is %s', (values, context, verdict, limit, detail?: string) => {
  const outcome = judge('e2.color', values, context);
  // Limit and detail are both strict in this table: a row that leaves one out expects the outcome
  // to have none.
  expect([outcome.verdict, outcome.limit?.en]).toEqual([verdict, limit]);
  expect(outcome.detail?.en).toBe(detail);
});

test('a gasket type of another standard switches no checks off', () => {
  // 'SW' is not among the gasket types of EN 1514. The check must still judge and give 'nok', not
  // 'na', which a plain comparison with the unknown id would cause.
  expect(judge('e2.ring', { measured: '9' }, { gtype: 'SW' }).verdict).toBe('nok');
});
