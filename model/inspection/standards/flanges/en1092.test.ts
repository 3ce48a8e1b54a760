/*
 * Checks the EN 1092-1 definition by running single checks by id with given values and context,
 * and comparing the verdict. Most cases sit on or just past a band edge, so they pin down which
 * band a size falls in. Context fields that a row leaves out take their defaults, for instance
 * facing B1.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { EN_1092_1 } from './en1092.ts';

const judge = judging(EN_1092_1);
/**
 * Values are text as typed into the form, so a decimal comma such as 101,5 is covered too.
 */
const tol = (measured: string, nominal: string) => ({ measured, nominal });

// biome-ignore format: a table is read by columns
test.each([
  ['f.od', tol('202', '200'), { dn: '150' }, 'ok'],
  ['f.od', tol('203', '200'), { dn: '200' }, 'ok'],
  ['f.od', tol('203', '200'), {}, 'incomplete', undefined, 'Enter DN in the context.'],
  ['f.od', tol('806', '800'), { ftype: '21' }, 'ok'],
  ['f.od', tol('808', '801'), { ftype: '21' }, 'ok'],
  ['f.od', { measured: '800' }, { ftype: '21' }, 'incomplete'],
  ['f.thk', tol('19.5', '18'), {}, 'nok'],
  ['f.thk', tol('20', '18.5'), {}, 'ok'],
  ['f.thk', { ...tol('67', '60'), mach: 'front' }, {}, 'ok', '+7 / −2 mm (+0.28 / −0.079 in)'],
  ['f.f1', { measured: '1' }, {}, 'ok'],
  ['f.f1', { measured: '2,1' }, {}, 'nok'],
  ['f.f1', { measured: '2' }, { facing: 'A' }, 'na'],
  ['f.tg', { f3: '5,3', f30: '5' }, { facing: 'H' }, 'nok'],
  ['f.tg', { f3: '5,3', f30: '5' }, { facing: 'D' }, 'ok'],
  ['f.k', tol('101,5', '100'), { bolt: 'big' }, 'ok'],
  ['f.k', tol('101,5', '100'), {}, 'nok'],
  ['f.ecc', { measured: '2' }, { dn: '125' }, 'ok'],
  ['f.ecc', { measured: '2' }, { dn: '100' }, 'nok'],
  ['f.parallel', { deg: '1.5' }, {}, 'nok'],
  ['f.parallel', { deg: '2', mach: 'u' }, {}, 'ok'],
  ['f.bore', tol('100.6', '100'), { dn: '100', ftype: '01' }, 'nok'],
  ['f.bore', tol('100.6', '100'), { dn: '125', ftype: '01' }, 'ok'],
  ['f.neck', tol('104', '100'), { dn: '125' }, 'nok'],
  ['f.hub', tol('102', '100'), { dn: '100' }, 'ok'],
  ['f.finish', { ra: '12,5' }, {}, 'ok', 'Ra 3.2 – 12.5 µm · Rz 12.5 – 50 µm'],
  ['f.finish', { rz: '60' }, {}, 'nok', undefined, 'Out of limit: Rz'],
  ['f.finish', { ra: '3,3' }, { facing: 'B2' }, 'nok', 'Ra 0.8 – 3.2 µm · Rz 3.2 – 12.5 µm'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  // The pair 806 on 800 and 808 on 801 shows that a band includes its upper end: 800 still has ±6,
  // 801 already has ±7.
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // Limit and detail are compared just for the rows that give them; undefined holds the place of a
  // limit when only the detail matters.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});

test('a raised face left over from an ASME flange is judged as one, not as a smooth face', () => {
  const fromAsme = { facing: 'RF', dn: '100' };
  // Ra 12.5 is the top of the rough range and far above the 3.2 allowed for smooth faces, so ok
  // proves which range was used.
  expect(judge('f.finish', { ra: '12,5' }, fromAsme).verdict).toBe('ok');
  // The verdict nok, not na, shows that the height check applies to RF at all; 3 mm exceeds the 2
  // mm maximum.
  expect(judge('f.f1', { measured: '3' }, fromAsme).verdict).toBe('nok');
});
