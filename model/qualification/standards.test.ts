import { expect, test } from 'vitest';
import { parseStandard } from './standards.ts';

test.each([
  ['EN ISO 9606-1:2017', 'ISO9606-1'],
  ['9606 - 3', 'ISO9606-3'],
  ['iso 14732', 'ISO14732'],
  ['asme sec ix', 'ASME-IX'],
  ['QW-484', 'ASME-IX'],
  ['AWS D1.1/D1.1M', 'AWS-D1.1'],
  ['d11', 'AWS-D1.1'],
  ['EN 287-1', 'ISO9606-1'],
  ['ISO 9606-1 / ASME IX', 'ISO9606-1'],
])('"%s" is %s', (text, standard) => {
  expect(parseStandard(text)).toBe(standard);
});
