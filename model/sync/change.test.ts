/*
 * Follows changes between versions of a weld log. Documents are split into record sets, diffSets
 * or diffRecord works out what differs, and applyChange or mergeChange brings it into a record.
 * Further tests cover unknown fields that graftUnknown brings back, and keys and records that the
 * migrate functions turn into their present form.
 */
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { assemble } from './assemble.ts';
import { applyChange, diffRecord, diffSets, mergeChange } from './change.ts';
import { migrateData, migrateOpLike, migrateRk } from './migrate.ts';
import { split } from './split.ts';
import { graftUnknown, knownKeys } from './unknownFields.ts';

const log = (welds: object[], fields: object = {}) => ({ activeId: 'p1', projects: [{ id: 'p1', welds, ...fields }] });

test('a set with the changes taken over is the other set', () => {
  const base = split('weldlog', log([{ id: 'a', no: 1, old: true }, { id: 'b' }], { name: 'A' }));
  const mine = split(
    'weldlog',
    log(
      [
        { id: 'c', no: 3 },
        { id: 'a', no: 2 },
      ],
      { name: 'B' },
    ),
  );
  // Changed records keep the order of mine, and those that have gone follow. The root yields no
  // change, as its members are equal in both sets.
  const changes = diffSets(base, mine, 'weldlog');
  expect(changes.map(({ rk, action, create }) => [rk, action, create])).toEqual([
    ['wl.weld|p1/c', 'put', true], // before the list that names it
    ['wl.weld|p1/a', 'put', false],
    ['wl.project|p1', 'put', false],
    ['wl.weld|p1/b', 'delete', false],
  ]);
  const taken = new Map(base);
  // Weld c is not in base, so applyChange builds it from set alone; for a, set holds no: 2 and
  // unset names old.
  for (const change of changes) {
    if (change.action === 'delete') taken.delete(change.rk);
    else taken.set(change.rk, applyChange(taken.get(change.rk), change));
  }
  expect(assemble('weldlog', taken)).toEqual(assemble('weldlog', mine));
});

test('an open project is no change, but goes along with a new file', () => {
  // activeId is skipped only where there is a base, so a root that is created carries it in set.
  const change = (base?: Stored) => diffRecord('wl.root|_', base, { activeId: 'p2', x: 1 }, 'weldlog');
  expect(change({ activeId: 'p1', x: 1 })).toBeUndefined();
  expect(change({ activeId: 'p1' })).toMatchObject({ set: { x: 1 }, baseAbsent: ['x'], create: false });
  expect(change()).toMatchObject({ set: { activeId: 'p2', x: 1 }, create: true });
});

test('a change meets a record that has changed too', () => {
  const change = { set: { line: 'b', wps: 'W2' }, unset: ['note'], base: { line: 'a', note: 'x' } };
  // For line, theirs still equals base, so b wins. The change removes note, which has meanwhile
  // become y: theirs stays and a conflict is reported. The change does not name spool, so it is
  // left alone.
  const { record, conflicts } = mergeChange('wl.weld', { id: 'w', line: 'a', note: 'y', spool: 3 }, change);
  expect(record).toEqual({ id: 'w', line: 'b', note: 'y', spool: 3, wps: 'W2' });
  expect(conflicts).toEqual([{ path: ['note'], base: 'x', theirs: 'y' }]);
});

test('fields of a newer version come back, removed ones do not', () => {
  const base = split(
    'weldlog',
    log([{ id: 'a', note: 'x', newer: 1, ndt: [{ id: 'n', newer: 2 }], sign: { newer: 3 } }]),
  );
  const mine = split('weldlog', log([{ id: 'a', ndt: [{ id: 'n', film: 1 }], sign: { by: 'x' } }]));
  // Weld b makes note a known field, so its absence in mine means that it was removed; newer is
  // not known and comes back from base.
  const known = knownKeys(split('weldlog', log([{ id: 'b', note: 'y' }])), knownKeys(mine));
  expect(graftUnknown(base, mine, known).get('wl.weld|p1/a')).toEqual({
    id: 'a',
    newer: 1,
    ndt: [{ id: 'n', film: 1, newer: 2 }],
    sign: { by: 'x', newer: 3 },
  });
  // With nothing to bring back, the same set is returned, not a copy.
  expect(graftUnknown(mine, mine)).toBe(mine);
  expect(graftUnknown(split('weldlog', log([{ id: 'a' }])), mine)).toBe(mine);
});

// biome-ignore format: a table is read by columns
test.each([
  ['tank.def|p1',          'tank.def|p1/tank-1'],
  ['tank.plate|p1/A1',     'tank.plate|p1/tank-1/A1'],
  ['tank.seam|p1/t2/V1',   'tank.seam|p1/t2/V1'],
  ['wl.weld|p1/w1',        'wl.weld|p1/w1'],
])('the key %s is now %s', (old, rk) => {
  expect(migrateRk(old)).toBe(rk);
  // A key in the present form passes unchanged, so a second migration does nothing.
  expect(migrateRk(rk)).toBe(rk);
});

test('records of a project with one tank', () => {
  const tanks = { $sync: 'ids', ids: ['tank-1'] };
  const old = { id: 'p1', tank: { $sync: 'one' }, welds: 1 };
  const now = { id: 'p1', tanks, tank: { $sync: 'mirror' }, welds: 1 };
  // Compared as text because toEqual would overlook the order of the members.
  expect(JSON.stringify(migrateData('wl.project', old))).toBe(JSON.stringify(now));
  expect(migrateData('wl.project', now)).toBe(now);
  expect(migrateOpLike({ rk: 'tank.def|p1', set: { tag: 'T' } })).toEqual({
    rk: 'tank.def|p1/tank-1',
    set: { id: 'tank-1', tag: 'T' },
  });
  const present = { rk: 'tank.def|p1/t2', set: { tag: 'T' } };
  expect(migrateOpLike(present)).toBe(present);
});
