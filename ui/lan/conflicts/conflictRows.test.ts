/*
 * Checks how the two sides of a conflict become readable text. Single values go through `short`;
 * whole conflicts go through `conflictRows`, first without a record and then with one, which gives
 * the elements of a list their names. The expected texts are Turkish, and the last table also
 * needs a weld in the shared store.
 */
import { expect, test } from 'vitest';
import { newProject } from '#model/weldlog/record/project.ts';
import { newWeld } from '#model/weldlog/record/weld.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { conflictRows, short } from './conflictRows.ts';

// biome-ignore format: a table is read by columns
test.each([
  [undefined,                                                        '—'],
  ['accept',                                                         'Kabul'],
  [{ state: 'approved', name: 'Ali', date: '' },                     'Onaylandı · Ali'],
  ['x'.repeat(161),                                                  `${'x'.repeat(157)}…`],
  [['RT', 'UT'],                                                     '["RT","UT"]'],
])('%j reads %s', (value, text) => {
  // The limit is 160 characters, so 161 are cut: the first 157 stay and the ellipsis makes 158.
  expect(short(value)).toBe(text);
});

test('of two long lists only what differs is shown', () => {
  const checks = (third: string, note?: string) => [
    { checkId: 'od', values: { a: '219,1', b: 'x'.repeat(200) } },
    { checkId: 'wall', values: { a: third }, note },
  ];
  // The `od` checks are equal on both sides and give no row, however long they are. The `wall`
  // checks are matched by their `checkId` and then compared member by member, so each difference
  // gets its own row.
  expect(conflictRows({ path: ['checks'], mine: checks('8,1', 'iç'), theirs: checks('8,3') })).toEqual([
    { label: 'Kontroller › wall › values › a', mine: '8,1', theirs: '8,3' },
    { label: 'Kontroller › wall › Not', mine: 'iç', theirs: '—' },
  ]);
  // No record is passed here, so `[n1]` finds no element, its name is empty and the label leaves
  // it out.
  expect(conflictRows({ path: ['ndt', '[n1]', 'result'], mine: 'accept', theirs: 'reject' })).toEqual([
    { label: 'NDT › Sonuç', mine: 'Kabul', theirs: 'Red' },
  ]);
});

test.each([
  [
    { ndt: [{ id: 'n1', method: 'RT', cycle: 1, reportNo: 'RT-7' }] },
    ['ndt', '[n1]', 'result'],
    'NDT › RT R1 RT-7 › Sonuç',
  ],
  [{ repairs: [{ id: 'r1', cycle: 1 }] }, ['repairs', '[r1]', 'location'], 'Tamir › R1 › Tamir aralığı'],
  [{ items: [{ id: 'i1', weldId: 'w', method: 'RT' }] }, ['items', '[i1]', 'result'], 'Satırlar › W-7 RT › Sonuç'],
  [
    { qualifications: [{ id: 'q1', certNo: 'S-7' }] },
    ['qualifications', '[q1]', 'deposit'],
    'Sertifikalar › S-7 › Yığılan metal',
  ],
])('of %j it says which one is meant', (record, path, label) => {
  // The request row knows its weld only by the id `w`; the number W-7 comes from the store, which
  // must be filled before the label is made.
  useWeldLog.setState({ projects: [newProject('Ünite 3', { welds: [newWeld({ id: 'w', weldNo: 'W-7' })] })] });
  expect(conflictRows({ path, mine: 'x', theirs: 'y' }, record)).toMatchObject([{ label }]);
});
