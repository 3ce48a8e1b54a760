import { expect, test } from 'vitest';
import { changed } from '#model/change.ts';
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

test('a diameter asks for pipe, and a plate has none', () => {
  const change = (job: typeof NEW_JOB, member: string, value: unknown) => {
    const field = JOB_FIELDS.find((one) => 'member' in one && one.member === member);
    return changed(job, (field as { change(value: unknown, job: object): object }).change(value, job));
  };
  const pipe = change(NEW_JOB, 'diameter', 60.3);
  expect(pipe).toMatchObject({ product: 'T', diameter: 60.3 });
  expect(change(pipe, 'product', 'P')).toEqual(NEW_JOB);
});
