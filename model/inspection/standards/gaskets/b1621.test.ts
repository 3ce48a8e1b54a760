/*
 * Runs single checks of the standard through one judge and compares the verdict, plus the English
 * limit and detail where a row gives them. A row's context states only what differs from the
 * defaults: an empty one still expects the 175 mm ring of NPS 4 in Class 150.
 */
import { expect, test } from 'vitest';
import { judging } from '../judging.fixture.ts';
import { ASME_B16_21 } from './b1621.ts';

const judge = judging(ASME_B16_21);
const full = { gtype: 'full' };
/**
 * Has to match the English message of `judge` in b1621.ts letter for letter. It is expected where
 * neither an entered nominal nor a table value exists, such as full face in Class 300.
 */
const ASKS = 'Enter the nominal (non-B16.5 flange or not in table).';

// biome-ignore format: a table is read by columns
test.each([
  ['b1621.od', { measured: '173,5' }, {}, 'ok', '+0 / −1.5 mm (+0.000 / −0.059 in)', 'Table nominal 175 mm'],
  ['b1621.od', { measured: '175,1' }, {}, 'nok'],
  ['b1621.od', { measured: '537' }, { nps: '16', cls: '300' }, 'ok'],
  ['b1621.od', { measured: '229' }, full, 'ok'],
  ['b1621.od', { measured: '99', nominal: '100' }, {}, 'ok', undefined, 'Deviation −1 mm · range 98.5 … 100 mm'],
  ['b1621.od', { measured: '100' }, { nps: '1,5' }, 'incomplete', undefined, 'Select NPS in the context.'],
  ['b1621.od', { measured: '100' }, { flange: 'B16.1' }, 'incomplete', undefined, ASKS],
  ['b1621.od', { measured: '100' }, { ...full, cls: '300' }, 'incomplete', undefined, ASKS],
  ['b1621.od', { measured: '100' }, { nps: '3 1/2', cls: '900' }, 'incomplete', undefined, ASKS],
  ['b1621.od', { measured: '98' }, { ...full, nps: '3/4' }, 'incomplete', undefined, ASKS],
  ['b1621.id', { measured: '103,5' }, { nps: '3 1/2', cls: '900' }, 'ok'],
  ['b1621.bc', { measured: '192' }, full, 'ok', undefined, 'Table nominal 190.5 mm'],
  ['b1621.bc', { measured: '192' }, {}, 'na'],
  ['b1621.holes', { measured: '73,9' }, full, 'ok', '±1 mm (±0.039 in)', 'Nominal 72.9 mm (BC · sin(180°/8))'],
  ['b1621.thk', { measured: '3', ordered: '3' }, {}, 'manual', 'no tolerance in the standard'],
])('%s of %o in %o is %s', (id, values, context, verdict, limit?: string, detail?: string) => {
  const outcome = judge(id, values, context);
  expect(outcome.verdict).toBe(verdict);
  // A row that leaves out the limit or the detail doesn't check it.
  if (limit) expect(outcome.limit?.en).toBe(limit);
  if (detail) expect(outcome.detail?.en).toBe(detail);
});
