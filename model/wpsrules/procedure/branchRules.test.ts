import { expect, test } from 'vitest';
import type { Regime } from '../../wps/wps.ts';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows } from '../ruleInput.ts';
import { BRANCH_MESSAGES, BRANCH_RULES } from './branchRules.ts';

test.each<[Regime, type: string, refs: string[]]>([
  ['ISO', 'Dal bağlantısı', ['8.3.4', '5.4']],
  ['AWS', 'branch', ['Table 10.6']],
  ['ASME', 'branch', []],
  ['ISO', 'V', []],
])('%s, %s: notes about branches', (regime, type, refs) => {
  const findings = evaluate(fromRows({ regime, rows: [], joint: { type } }), BRANCH_RULES);
  expect(findings.map(({ citation }) => citation().ref)).toEqual(refs);
  for (const finding of findings) expect(formatMessage(finding, 'tr', BRANCH_MESSAGES)).not.toMatch(/[{}]/);
});
