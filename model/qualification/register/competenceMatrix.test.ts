import { expect, test } from 'vitest';
import { emptyQualification, type QualificationRecord } from '../certificate.ts';
import { emptyWelder } from '../welder.ts';
import { competenceMatrix } from './competenceMatrix.ts';

const HOLDS = { testDate: '2025-03-03' };
const DUE = { testDate: '2024-12-20' };
const LAPSED = { testDate: '2024-10-01' };

// biome-ignore format: one line is one test
test.each<[string, Partial<QualificationRecord>[], string, string]>([
  ['only usable certificates are described',            [{ ...HOLDS, suspended: true }, { ...HOLDS, position: 'PF' }], 'valid',      'BW PA, PF · —'],
  ['one without a day stands above one that is due',    [{ ...DUE, position: 'PC' }, {}],                              'incomplete', 'BW PA, PC · —'],
  ['when none is usable, the best one is described',    [{ ...LAPSED, position: 'PC' }, { ...HOLDS, suspended: true }], 'suspended', 'BW PA · —'],
  ['several are told apart by weld and product',        [HOLDS, { ...DUE, weld: 'FW', product: 'T' }],                 'valid',      'BW PA · — | FW T PA · —'],
])('%s', (_, certificates, status, text) => {
  const welder = emptyWelder({ qualifications: certificates.map((patch) => emptyQualification(patch)) });
  const { processes, cell } = competenceMatrix([welder], '2025-06-02');
  expect(processes).toEqual(['135']);
  const found = cell(welder, '135');
  expect([found?.status, found?.text('en'), found?.qualifications]).toEqual([status, text, welder.qualifications]);
});
