/*
 * Runs the flange checks of ASME B16.5 and B16.47 against two tables of cases, one per standard.
 * Each row names a check, the entered values, the context that differs from the fixture's own, and
 * the expected verdict, optionally followed by the limit and, for B16.5, the detail. The judging
 * fixture turns a standard into a function that takes the first three and returns the outcome.
 * Many rows come in pairs on either side of a limit, so a changed boundary or comparison shows up
 * as a failed row.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASME_B16_5 } from './b165.ts';
import { ASME_B16_47 } from './b1647.ts';

/**
 * The spacing rows for B16.5 pin three zones. With a radial of 2, a gap of 7.9 fails 4 × 2 = 8, a
 * gap of 10 is left to a manual decision, and 25.6 passes. With a radial of 7 the product is 28,
 * so 27.9 fails although it exceeds 25.6.
 */
const small = judging(ASME_B16_5);
/**
 * Kept apart from the B16.5 judge because the same entries can end differently: a gap of 8 with a
 * radial of 2 passes here without a manual decision, and a groove of 8.41 against 8 fails here but
 * passes there.
 */
const large = judging(ASME_B16_47);
/**
 * With the default nominal of 100 the measured value shows the deviation directly: '103' is 3 mm
 * over. Values are strings, as the checks receive them. The B16.47 thickness rows pass their own
 * nominal, since the allowance there depends on it: 3.1 over 25.1 passes, 10.1 over 75.1 fails.
 */
const tol = (measured: string, nominal = '100') => ({ measured, nominal });

// biome-ignore format: a table is read by columns
test.each([
  ['face.shallow', { radial: '6.4' }, {}, 'ok', '≤ 6.4 mm (0.25 in)', 'NPS 6 → column A'],
  ['face.shallow', { radial: '6.5' }, {}, 'nok'],
  ['face.shallow', { radial: '1' }, { nps: '1.5' }, 'manual', undefined, "NPS 1.5 is not in this edition's table."],
  ['face.shallow', { radial: '1' }, { nps: '' }, 'incomplete', undefined, 'Select NPS.'],
  ['face.shallow', { radial: '1' }, { nps: 'constructor' }, 'manual'],
  ['face.shallow', { radial: '1' }, { facing: 'FF' }, 'na'],
  ['face.deep', { depth: '2' }, {}, 'ok', 'depth and radial ≤ 3 mm (0.12 in)', 'NPS 6 → column B'],
  ['face.deep', { depth: '3.5' }, {}, 'nok'],
  ['face.spacing', { gap: '7.9', radial: '2' }, {}, 'nok', '≥ 8 mm (4 × 2)'],
  ['face.spacing', { gap: '10', radial: '2' }, {}, 'manual', '≥ 8 mm (4 × 2)', 'Per the Table 3 limit ≥ 25.6 mm; the standard allows both readings, decide manually per specification.'],
  ['face.spacing', { gap: '25.6', radial: '2' }, {}, 'ok'],
  ['face.spacing', { gap: '27.9', radial: '7' }, {}, 'nok'],
  ['face.spacing', { gap: '28', radial: '7' }, {}, 'ok'],
  ['face.finish', { ra: '3.1' }, { facing: 'FF' }, 'nok', '3.2 – 6.3 µm', 'Serrated (concentric / spiral): 3.2–6.3 µm (125–250 µin)'],
  ['face.finish', { ra: '1.6' }, { facing: 'RTJ' }, 'ok'],
  ['face.finish', { ra: '3.2' }, { facing: 'TG' }, 'ok'],
  ['face.serration', { gpi: '60' }, {}, 'manual', '45 – 55 /in', 'Outside the recommended range; decide manually per specification.'],
  ['dim.thk', tol('103'), { nps: '18' }, 'ok'],
  ['dim.thk', tol('103.1'), { nps: '18' }, 'nok'],
  ['dim.thk', tol('105'), { nps: '20' }, 'ok'],
  ['dim.rfod', tol('101'), {}, 'ok', '±1 mm (±0.039 in)', '1.5 mm raised face (Class 150/300)'],
  ['dim.rfod', tol('101'), { cls: '75' }, 'nok', '±0.5 mm (±0.020 in)'],
  ['dim.rfh', { measured: '6.4' }, { cls: '600' }, 'manual', 'nominal 6.4 mm (0.25 in), no tolerance'],
  ['dim.conc', { measured: '0.8' }, { nps: '2 1/2' }, 'ok', '≤ 0.8 mm (0.031 in)'],
  ['dim.conc', { measured: '0.9' }, { nps: '3' }, 'ok', '≤ 1.5 mm (0.059 in)'],
  ['dim.conc', { measured: '-9' }, {}, 'incomplete'],
  ['dim.perp', { deg: '0.6' }, {}, 'nok', '≤ 0.5 °'],
  ['dim.hub', { measured: '4.515', wall: '5.16' }, {}, 'ok', '≥ 4.52 mm (87.5 % × 5.16)'],
  ['dim.hub', { measured: '4.51', wall: '5.16' }, {}, 'nok'],
  ['dim.hub', { measured: '4.5' }, {}, 'incomplete', '≥ 87.5 % × nominal wall'],
  ['dim.socket', tol('100'), { type: 'SW', nps: '4' }, 'na'],
  ['dim.rtj', { e: '8.41', e0: '8' }, { facing: 'RTJ' }, 'ok'],
  ['dim.rtj', { ang: '23.6' }, { facing: 'RTJ' }, 'nok', undefined, 'Out of limit: 23°'],
])('B16.5: %s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  // Limits are compared unrounded, which the hub rows show: 87.5 % of 5.16 is 4.515, so 4.515
  // passes and 4.51 fails, although the printed limit reads 4.52.
  const outcome = small(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row may leave the limit undefined and still give a detail; that limit is then simply not
  // compared. The wording is matched exactly, so a change in rounding or phrasing breaks these
  // rows.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});

// biome-ignore format: a table is read by columns
test.each([
  ['face.shallow', { radial: '12.5' }, { nps: '36' }, 'ok', '≤ 12,5 mm (0.50 in)'],
  ['face.shallow', { radial: '14' }, { nps: '38' }, 'ok', '≤ 14 mm (0.56 in)'],
  ['face.shallow', { radial: '1' }, { nps: '6' }, 'manual'],
  ['face.spacing', { gap: '8', radial: '2' }, { nps: '6' }, 'ok'],
  ['face.deep', { depth: '6', radial: '6.1' }, {}, 'nok'],
  ['dim.thk', tol('28', '25'), {}, 'ok'],
  ['dim.thk', tol('28.2', '25.1'), {}, 'ok'],
  ['dim.thk', tol('85.2', '75.1'), {}, 'nok'],
  ['dim.thk', { measured: '28' }, {}, 'incomplete'],
  ['dim.rfh', { measured: '9' }, { cls: '600' }, 'ok'],
  ['dim.rfh', { measured: '9' }, { cls: '1500' }, 'nok'],
  ['dim.rtj', { e: '8.41', e0: '8' }, { facing: 'RTJ' }, 'nok'],
  ['dim.rtj', { e: '8', e0: '8' }, { facing: 'RTJ', series: 'B' }, 'na'],
])('B16.47: %s of %o in %o is %s', (id, values, context, verdict, limit?: string) => {
  const outcome = large(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // Compares the Turkish text, unlike the B16.5 cases, which read the English one. That is why the
  // table expects '12,5 mm' with a decimal comma, while the inch value in brackets keeps its
  // point.
  if (limit) expect(outcome.limit?.tr).toBe(limit);
});
