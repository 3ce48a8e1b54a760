import { expect, test } from 'vitest';
import { emptyQualification } from '#model/qualification/certificate.ts';
import { emptyWelder } from '#model/qualification/welder.ts';
import { welderRefs } from './welderRef.ts';

const certificate = (testDate: string) => emptyQualification({ testDate });
const welder = (stamp: string, ...testDates: string[]) =>
  emptyWelder({ id: stamp, stamp, qualifications: testDates.map(certificate) });

test('the register stands in place of the own list, and tells who has no valid certificate', () => {
  const register = [
    welder(' k-10 ', '2026-06-01'),
    welder('K-2', '2020-01-01'),
    welder('K-3', '2020-01-01', '2026-06-01'),
    welder('K-4', ''),
    welder('', '2026-06-01'),
    { ...welder('K-5', '2026-06-01'), inactive: true },
  ];
  const { refs, lookup, external } = welderRefs(
    [{ code: 'k-2', name: 'Eski' }, { code: 'x1' }],
    register,
    '2026-07-01',
  );
  expect(refs.map(({ code, valid }) => `${code} ${valid}`)).toEqual([
    ...['K-2 false', 'K-3 true', 'K-4 undefined', 'K-10 true', 'X1 undefined'],
  ]);
  expect(lookup('k-2')).toMatchObject({ valid: false, info: { tr: expect.stringContaining('süresi') } });
  expect(external).toBe(true);
});
