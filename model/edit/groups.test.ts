import { expect, test } from 'vitest';
import { makeRod } from '#model/drawing/objects.ts';
import { edited } from './edited.fixture.ts';
import { expandSelection, groupObjects, layerEntries, ungroupObjects } from './groups.ts';

/** "a1" is the object a in the group 1, "a" one without a group. */
const rods = (...names: string[]) => names.map(([id = '', group]) => makeRod({ id, group }));
const objects = rods('a1', 'b', 'c2', 'd1', 'e3', 'f2', 'g2');

test.each([
  ['b', 'b'],
  ['ef', 'efcg'],
  ['da', 'da'],
  ['ga', 'gacdf'],
])('selecting %s selects %s with the groups', (ids, expanded) => {
  expect(expandSelection(objects, [...ids]).join('')).toBe(expanded);
});

test('a group is one layer, at its first member; a single member is no group', () => {
  const layers = layerEntries(objects).map((entry) =>
    entry.kind === 'single' ? [entry.index, entry.obj.id] : [entry.index, ...entry.members.map(({ obj }) => obj.id)],
  );
  expect(layers).toEqual([
    [0, 'a', 'd'],
    [1, 'b'],
    [2, 'c', 'f', 'g'],
    [4, 'e'],
  ]);
});

test('a new group takes its members out of the old ones, which dissolve below two', () => {
  let group: string | undefined;
  const grouped = edited(objects, (doc) => {
    expect(groupObjects(doc, new Set('b'))).toBeUndefined();
    group = groupObjects(doc, new Set('abc'));
  });
  expect(grouped.map((o) => o.group)).toEqual([group, group, group, undefined, undefined, '2', '2']);
  let changed = 0;
  const ungrouped = edited(grouped, (doc) => {
    changed = ungroupObjects(doc, new Set('a'));
  });
  expect([changed, ...ungrouped.map((o) => o.group)]).toEqual([3, ...Array(5).fill(undefined), '2', '2']);
});
