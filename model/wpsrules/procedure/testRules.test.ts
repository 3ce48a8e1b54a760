import { expect, test } from 'vitest';
import type { Regime } from '#model/wps/wps.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows } from '../ruleInput.ts';
import { TEST_MESSAGES, TEST_RULES } from './testRules.ts';

// biome-ignore format: a table is read by columns
test.each<[Regime, type: string, thickness: string, level: 1 | undefined, message: string, ref: string]>([
  ['ISO',  'V',      '12', undefined, 'Full-penetration butt weld — Level 2 (default): Visual testing (VT): 100 %; Radio', 'Table 2'],
  ['ISO',  'branş',  '12', 1,         'Branch connection — Level 1 (selected): Visual testing (VT): 100 %; Transverse',    'Table 1'],
  ['ASME', 'V',      '20', undefined, 'Groove weld: Tension: 2 specimens; Side bend: 4 specimens.',                        'QW-451.1'],
  ['ASME', 'T',      '',   undefined, 'Groove weld: Tension: 2 specimens; Face bend',                                      'QW-451.1'],
  ['ASME', 'fillet', '20', undefined, 'Fillet weld: Macro examination: 5 sections on plate',                               'QW-451.3'],
])('%s, %s of %s mm, level %s', (regime, type, thickness, level, message, ref) => {
  const input = fromRows({ regime, ...(level && { level }), rows: [], joint: { type }, materials: [{ thickness }] });
  const findings = evaluate(input, TEST_RULES);
  expect(findings.map((finding) => formatMessage(finding, 'en', TEST_MESSAGES))).toEqual([
    expect.stringContaining(`Required tests for ${message}`),
  ]);
  expect(findings[0]?.citation().ref).toBe(ref);
});
