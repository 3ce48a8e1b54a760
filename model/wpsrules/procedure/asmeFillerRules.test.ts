import { expect, test } from 'vitest';
import { evaluate, formatMessage } from '../findings/evaluate.ts';
import { fromRows, rowFromWps } from '../ruleInput.ts';
import { ASME_RULES } from './asmeFillerRules.ts';

const found = (...fillers: string[]) =>
  evaluate(fromRows({ regime: 'ASME', rows: fillers.map((filler) => rowFromWps({ filler })) }), ASME_RULES);

test.each([
  [['E7018', 'E6010', ' '], ['asme-f-number-mixed']], // both are A-No. 1
  [['E7018', 'E8018-B2'], ['asme-a-number-mixed']],
  [['E7018', 'E7018-A1'], []], // A-No. 1 and 2 qualify each other
  [['E8018-G'], ['asme-a-number-unknown']],
  [['ERNiCrMo-3'], []], // not ferrous
  [['XYZ'], ['asme-f-number-unknown']],
])('%j', (fillers, remarks) => {
  const ruleIds = found(...fillers).map(({ ruleId }) => ruleId);
  expect(ruleIds.filter((id) => !['asme-f-number', 'asme-a-number'].includes(id))).toEqual(remarks);
});

test('several F-Numbers are settled by a PQR that names them all', () => {
  const rows = ['ER70S-6', 'E7018'].map((filler) => rowFromWps({ filler }));
  const remarks = (...fNos: number[]) =>
    evaluate(fromRows({ regime: 'ASME', rows, pqr: { fNos } }), ASME_RULES).filter(
      ({ severity }) => severity !== 'info',
    );
  expect(remarks(6, 4)).toEqual([]);
  expect(remarks(6, 3)).toHaveLength(1);
});

test('the groups are listed in ascending order', () => {
  const told = found('ER80S-B2', 'E7018-A1', 'E6010').map((finding) => formatMessage(finding, 'en'));
  expect(told).toContainEqual(expect.stringContaining('(F-No.): F-No. 3, F-No. 4, F-No. 6.'));
  expect(told).toContainEqual(expect.stringContaining('(A-No.): A-No. 1, A-No. 2, A-No. 3.'));
});
