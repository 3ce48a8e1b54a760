import { expect, test } from 'vitest';
import { conflictRows, short } from './conflictRows.ts';

// biome-ignore format: a table is read by columns
test.each([
  [undefined,                                                        '—'],
  ['accept',                                                         'Kabul'],
  [{ state: 'approved', name: 'Ali', date: '' },                     'Onaylandı · Ali'],
  ['x'.repeat(161),                                                  `${'x'.repeat(157)}…`],
  [['RT', 'UT'],                                                     '["RT","UT"]'],
])('%j reads %s', (value, text) => {
  expect(short(value)).toBe(text);
});

test('of two long lists only what differs is shown', () => {
  const checks = (third: string, note?: string) => [
    { checkId: 'od', values: { a: '219,1', b: 'x'.repeat(200) } },
    { checkId: 'wall', values: { a: third }, note },
  ];
  expect(conflictRows({ path: ['checks'], mine: checks('8,1', 'iç'), theirs: checks('8,3') })).toEqual([
    { label: 'Kontroller › wall › values › a', mine: '8,1', theirs: '8,3' },
    { label: 'Kontroller › wall › Not', mine: 'iç', theirs: '—' },
  ]);
  expect(conflictRows({ path: ['ndt', '[n1]', 'result'], mine: 'accept', theirs: 'reject' })).toEqual([
    { label: 'NDT › Sonuç', mine: 'Kabul', theirs: 'Red' },
  ]);
});
