import { expect, test } from 'vitest';
import { JOB_FIELDS, NEW_JOB } from './finderFields.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['process',     'gmaw',  '135'], // though 131 bears that name first
  ['process',     '141',   '141'],
  ['process',     'xyz',   'XYZ'],
  ['position',    '3g',    '3G'],
  ['position',    'hl045', 'H-L045'],
  ['fillerGroup', 'F6',    '6'], // not FM1, which is about the same
  ['fillerGroup', 'fm5',   'FM5'],
])('%s: %j is %j', (member, typed, expected) => {
  const field = JOB_FIELDS.find((one) => 'member' in one && one.member === member);
  expect(field?.kind === 'combo' && field.read?.(typed, NEW_JOB)).toBe(expected);
});
