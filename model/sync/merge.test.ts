/*
 * Runs both levels of the three-way merge on tables of base, mine and theirs. The first table
 * writes a list of ids as a string with one letter per id and checks the order alone. The second
 * merges whole records and compares the resulting value and the paths in conflict. Rows without
 * "preferMine" expect theirs where a conflict stays open, and the last test turns that round.
 */
import { expect, test } from 'vitest';
import { mergeIdOrder } from './idOrder.ts';
import { merge3 } from './merge.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['both add',                     'ab', 'axb', 'aby', 'axby'],
  ['mine adds in front',           'ab', 'xab', 'aby', 'xaby'],
  ['mine adds several in a row',   'ab', 'axyb', 'ba', 'baxy'],
  ['mine adds behind one that left', 'ab', 'abx', 'ya', 'yax'],
  ['both add the same',            'a',  'ax',  'axy', 'axy'],
  ['both remove',                  'abc', 'ac', 'ab', 'a'],
  ['theirs decides the order',     'abc', 'cbad', 'bac', 'badc'],
  ['only mine changes',            'abc', 'cb', 'abc', 'cb'],
])('order of ids: %s', (_, base, mine, theirs, merged) => {
  // For "abc", "cbad" and "bac", theirs gives b, a, c; d is new and stands behind a in mine, so
  // the result is "badc".
  expect(mergeIdOrder([...base], [...mine], [...theirs]).join('')).toBe(merged);
});

/**
 * A side that no longer has the record at all, and also the merged value when the removal stands.
 */
const GONE = undefined;
/**
 * Passes have no id, so the merge names them by number and length of the list: "1/2" and "2/2".
 * When one is cut off, the other becomes "2/1" and matches nothing in the base, which is why that
 * row expects a conflict on all of "passes".
 */
const pass = (time: number, current: string) => [
  { number: 1, time, current },
  { number: 2, time: 0, current },
];
/**
 * The result is taken whole from one side, while the film beside it merges by itself: "accepted"
 * with F1 against "rejected" without a film gives "rejected" with F1, and only the result is in
 * conflict.
 */
const ndt = (result: string, film = '') => ({ ndt: [{ id: 'n1', result, film }] });

// biome-ignore format: a table is read by columns
test.each([
  // what happened                             collection   base                   mine                      theirs                    merged                          conflicts
  ['both set the same',                        'wl.weld',   { line: 'a' },         { line: 'b' },            { line: 'b' },            { line: 'b' },                  ''],
  ['each sets another field',                  'wl.weld',   { line: 'a', wps: 1 }, { line: 'b', wps: 1 },    { line: 'a', wps: 2 },    { line: 'b', wps: 2 },          ''],
  ['both set one field',                       'wl.weld',   { line: 'a' },         { line: 'b' },            { line: 'c' },            { line: 'c' },                  'line'],
  ['one removes what the other leaves',        'wl.weld',   { line: 'a', x: 1 },   { line: 'b', x: 1 },      { line: 'a' },            { line: 'b' },                  ''],
  ['one removes what the other changes',       'wl.weld',   { line: 'a', x: 1 },   { line: 'a' },            { line: 'a', x: 2 },      { line: 'a', x: 2 },            'x'],
  ['deep in an object',                        'wl.weld',   { a: { b: 1, c: 1 } }, { a: { b: 2, c: 2 } },    { a: { b: 1, c: 3 } },    { a: { b: 2, c: 3 } },          'a.c'],
  ['an approval merges only as a whole',       'wl.weld',   { approval: { tpi: { by: 'a', at: 1 } } }, { approval: { tpi: { by: 'b', at: 1 } } }, { approval: { tpi: { by: 'a', at: 2 } } }, { approval: { tpi: { by: 'a', at: 2 } } }, 'approval.tpi'],
  ['different stages don\'t conflict',         'wl.weld',   { approval: {} },      { approval: { a: { x: 1 } } }, { approval: { b: { x: 1 } } }, { approval: { a: { x: 1 }, b: { x: 1 } } }, ''],
  ['two results of one examination',           'wl.weld',   ndt('pending'),        ndt('accepted', 'F1'),    ndt('rejected'),          ndt('rejected', 'F1'),          'ndt.[n1].result'],
  ['both add an element',                      'wl.weld',   { ndt: [] },           { ndt: [{ id: 'a' }] },   { ndt: [{ id: 'b' }] },   { ndt: [{ id: 'a' }, { id: 'b' }] }, ''],
  ['mine changes an element that left',        'wl.weld',   ndt('a'),              ndt('b'),                 { ndt: [] },              { ndt: [] },                    'ndt.[n1]'],
  ['mine removes an element that changed',     'wl.weld',   ndt('a'),              { ndt: [] },              ndt('b'),                 ndt('b'),                       'ndt.[n1]'],
  ['a list without ids',                       'wl.weld',   { welders: ['a'] },    { welders: ['a', 'b'] },  { welders: ['c'] },       { welders: ['c'] },             'welders'],
  ['two passes of a test',                     'fd.session', { passes: pass(0, '') }, { passes: pass(9, '') },  { passes: pass(0, 'I') }, { passes: pass(9, 'I') },       ''],
  ['two times of one pass',                    'fd.session', { passes: pass(0, '') }, { passes: pass(9, '') },  { passes: pass(8, 'I') }, { passes: pass(8, 'I') },       'passes'],
  ['one removes a pass',                       'fd.session', { passes: pass(0, '') }, { passes: pass(9, '') },  { passes: pass(0, '').slice(1) }, { passes: pass(0, '').slice(1) }, 'passes'],
  ['two checks of an inspection',              'in.record', { checks: [] },          { checks: [{ checkId: 'a' }] }, { checks: [{ checkId: 'b' }] }, { checks: [{ checkId: 'a' }, { checkId: 'b' }] }, ''],
  ['two films on a seam without any',          'tank.seam', {},                     { marks: [{ key: 'a' }] }, { marks: [{ key: 'b' }] }, { marks: [{ key: 'a' }, { key: 'b' }] }, ''],
  ['the highest number of each year',          'wd.root',   { cardSeq: { 25: 1 } }, { cardSeq: { 25: 4, 26: 1 } }, { cardSeq: { 24: 9, 25: 3 } }, { cardSeq: { 24: 9, 25: 4, 26: 1 } }, ''],
  ['only the named field counts up',           'in.record', { seq: { 25: 1 } },    { seq: { 25: 4 } },       { seq: { 25: 3 } },       { seq: { 25: 3 } },             'seq.25'],
  ['two edits of parts of a project',          'wl.project', { updatedAt: '1' },     { updatedAt: '3' },       { updatedAt: '2' },       { updatedAt: '3' },             ''],
  ['a name that objects inherit',              'wl.weld',   {},                    { constructor: 1 },       { x: 1 },                 { x: 1, constructor: 1 },       ''],
])('merge: %s', (_, coll, base, mine, theirs, value, conflicts) => {
  // The path is empty because the sides are whole records: rules for a collection count segments
  // from the record's top. So "cardSeq" of "wd.root" takes the higher 4 over 3, while "seq" of
  // "in.record" has no such rule and ends as a conflict at "seq.25".
  const merged = merge3(coll, [], base, mine, theirs);
  expect(merged.value).toEqual(value);
  // Segments are joined by dots and conflicts by commas; a row without conflicts expects an empty
  // string.
  expect(merged.conflicts.map(({ path }) => path.join('.')).join()).toBe(conflicts);
});

// The choice changes only the value: the conflict is still reported, with what each side had.
test('conflicts decided for mine', () => {
  const merge = (mine: unknown, theirs: unknown) => merge3('wl.weld', [], ndt('a'), mine, theirs, { preferMine: true });
  // Theirs has no n1 left, so the merged order is empty; the element that mine changed is put back
  // because its own merge yields a value.
  expect(merge(ndt('b'), { ndt: [] }).value).toEqual(ndt('b'));
  // Here the merge of n1 yields nothing, so the element theirs changed stays out of the list.
  expect(merge({ ndt: [] }, ndt('b')).value).toEqual({ ndt: [] });
  // Both changed the same element, so the conflict lies at its result and not at the element or
  // the list.
  expect(merge(ndt('b'), ndt('c'))).toEqual({
    value: ndt('b'),
    conflicts: [{ path: ['ndt', '[n1]', 'result'], base: 'a', mine: 'b', theirs: 'c' }],
  });
  // A missing record has no members to go through, so all of it is one conflict with an empty
  // path, and the side without a value is left out.
  expect(merge(GONE, ndt('c'))).toEqual({ value: GONE, conflicts: [{ path: [], base: ndt('a'), theirs: ndt('c') }] });
});
