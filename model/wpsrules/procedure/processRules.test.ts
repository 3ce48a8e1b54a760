import { expect, test } from 'vitest';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows, type RuleRow, rowFromWps } from '../ruleInput.ts';
import { efficiencyNotApplied, PROCESS_RULES } from './processRules.ts';

const check = (regime: 'ISO' | 'ASME' | 'AWS', row: Partial<RuleRow>) =>
  evaluate(fromRows({ regime, rows: [rowFromWps(row)] }), [...PROCESS_RULES, efficiencyNotApplied]);

test.each([
  ['ISO', { process: '141', polarity: 'DCEP' }, ['tig-polarity']],
  ['AWS', { process: 'PAW', polarity: 'reverse' }, ['tig-polarity']],
  ['ISO', { process: '141', polarity: 'DC-' }, []],
  ['ISO', { process: '135', polarity: 'DC+', wireSpeed: '5' }, []],
  ['ASME', { process: '111' }, ['polarity-missing']],
  ['ISO', { process: '311' }, []], // has no current
  ['ISO', { process: 'yapıştırma', wireSpeed: '5', efficiency: '0.8' }, []],
  ['ISO', { process: 'TIG', polarity: 'DC−', wireSpeed: '5', efficiency: '0,6' }, ['tig-wire-speed-na']],
  ['ISO', { process: '121', polarity: 'AC', efficiency: '1.0' }, []],
  ['ISO', { process: '141', polarity: 'AC', efficiency: '0.6-0.8' }, ['efficiency-mismatch']],
  ['AWS', { process: '141', polarity: 'AC', efficiency: '0.6' }, ['efficiency-not-applied']],
  ['ASME', { process: '141', polarity: 'AC', efficiency: '1,0' }, []],
] as const)('%s: %j', (regime, row, ruleIds) => {
  expect(check(regime, row).map(({ ruleId }) => ruleId)).toEqual(ruleIds);
});

test('the efficiency is written with the decimal sign of the language', () => {
  const [finding] = check('ISO', { process: '141', polarity: 'AC', efficiency: '0.8' });
  if (finding === undefined) throw new Error('nothing found');
  expect(formatMessage(finding, 'tr')).toContain('k = 0,8 girilmiş, TIG (141) için ISO/TR 17671-1 değeri k = 0,6.');
  expect(finding.citation().detail).toEqual({
    tr: 'Tablo 1 · TIG (141) için termal verim k = 0,6. Satırda k = 0,8 girilmiş.',
    en: 'Table 1 · Thermal efficiency for Gas tungsten arc (141) is k = 0.6. The row has k = 0.8.',
  });
});
