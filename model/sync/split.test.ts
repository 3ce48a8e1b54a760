/*
 * Checks that a document survives the way into records and back, as an object and as text. The
 * first table also fixes which keys come out and in which order, including the cases where a list
 * or map can't be split and stays in its parent. Later tests change the record set by hand to see
 * how assembling copes, and the last ones cover content comparison and the parsing of keys.
 */
import { expect, test } from 'vitest';
import { deepEqual } from '#model/deepEqual.ts';
import { assemble } from './assemble.ts';
import { parseRk, rkOf } from './recordKeys.ts';
import { split } from './split.ts';
import { assembleString, splitString } from './splitString.ts';

const project = (fields: object) => ({
  version: 1,
  activeId: 'p1',
  projects: [{ id: 'p1', name: 'Ünite 2', ...fields }],
});
/**
 * The id and the seam's key contain "/", "|" and "%", all of which have a meaning in record keys
 * and must be encoded.
 */
const tank = { id: 't/1', tag: 'T-101', plateData: {}, seamData: { 'V|1%': { state: 'red' } } };

// biome-ignore format: a table is read by columns
test.each([
  ['welds and requests',          project({ welds: [{ id: 'w1' }, { id: 'w2' }], requests: [{ id: 'r1' }] }), ['wl.weld|p1/w1', 'wl.weld|p1/w2', 'wl.request|p1/r1']],
  ['an empty list',               project({ welds: [] }),                                    []],
  ['an element without an id',    project({ welds: [{ id: 'w1' }, { note: 'x' }] }),         []],
  ['an id that repeats',          project({ welds: [{ id: 'w1' }, { id: 'w1' }] }),          []],
  ['an empty id',                 project({ welds: [{ id: '' }] }),                          []],
  ['signs of the key in an id',   project({ tanks: [tank], tank }),                          ['tank.seam|p1/t%2F1/V%7C1%25', 'tank.def|p1/t%2F1']],
  ['another tank than the first', project({ tanks: [tank], tank: { ...tank, tag: 'B' } }),   ['tank.seam|p1/t%2F1/V%7C1%25', 'tank.def|p1/t%2F1']],
  ['a tank without a list',       project({ tank: { tag: 'T', seamData: { a: {} } } }),      ['tank.seam|p1/tank-1/a', 'tank.def|p1/tank-1']],
  ['a map with other values',     project({ tanks: [{ id: 't', seamData: { a: 1, b: {} } }] }), ['tank.def|p1/t']],
  ['a key that objects inherit',  project({ tanks: [{ id: 't', seamData: JSON.parse('{"__proto__":{"a":1}}') }] }), ['tank.seam|p1/t/__proto__', 'tank.def|p1/t']],
  ['half a character in an id',   project({ welds: [{ id: 'w\ud83d' }] }),                   ['wl.weld|p1/w%EF%BF%BD']],
])('splitting loses nothing: %s', (_, document, keys) => {
  const set = split('weldlog', document);
  // Children come before their parent, so the project and the root close every list; the rows name
  // only what precedes them.
  expect([...set.keys()]).toEqual([...keys, 'wl.project|p1', 'wl.root|_']);
  // Compared as texts, because toEqual would not notice fields that come back in another order.
  expect(JSON.stringify(assemble('weldlog', set))).toBe(JSON.stringify(document));
});

test.each([
  ['compact', 0],
  ['two spaces', 2],
  ['tabs', '\t'],
])('a text comes back byte for byte: %s', (_, indent) => {
  // The empty list and the quotation marks have to be written again exactly as JSON.stringify
  // writes them.
  const text = JSON.stringify(project({ welds: [{ id: 'w1', not: 'ğ "x"' }], requests: [] }), null, indent);
  const parts = splitString('weldlog', text);
  expect(parts && assembleString('weldlog', parts.set, parts.indent, parts.local)).toBe(text);
});

test('an id like the key of the root', () => {
  // The first id becomes "%5F" so as not to meet the root's key, and the second becomes "%255F",
  // so the two stay apart.
  const document = { welders: [{ id: '_', name: 'Ali' }, { id: '%5F' }] };
  expect(assemble('welders', split('welders', document))).toEqual(document);
});

// The first and the last are no JSON at all; the other two parse, but not to an object.
test.each(['{', '[]', '"a"', ''])('no record file: %s', (text) => {
  expect(splitString('weldlog', text)).toBeUndefined();
});

test('lists and records that do not agree', () => {
  const set = split('welders', { welders: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] });
  // The list names c twice and one record that does not exist, and leaves out a and b.
  set.set('wd.root|_', { welders: { $sync: 'ids', ids: ['c', 'gone', 'c'] } });
  // Listed records come first and once each, the unknown id is dropped, and records that no list
  // names follow instead of being lost.
  expect(assemble('welders', set)).toEqual({ welders: [{ id: 'c' }, { id: 'a' }, { id: 'b' }] });
  set.delete('wd.root|_');
  expect(assemble('welders', set)).toBeUndefined();
});

test("an installation's own fields", () => {
  const set = split('weldlog', project({}));
  // The active project is a local field of the weld log, so the value given here wins over the one
  // in the root record.
  expect(assemble('weldlog', set, { activeId: 'p9', name: 'no local field' })).toMatchObject({
    activeId: 'p9',
    version: 1,
  });
  // Without a local value the one in the record stays.
  expect(assemble('weldlog', set, {})).toMatchObject({ activeId: 'p1' });
});

// biome-ignore format: a table is read by columns
test.each([
  [{ a: 1, b: 2 },         { b: 2, a: 1 },    true],
  [{ a: 1, b: undefined }, { a: 1 },          true],
  [{ a: 1 },               { a: 1, b: null }, false],
  [[1, 2],                 [2, 1],            false],
  [[],                     {},                false],
  [{ a: [{ b: 0 }] },      { a: [{ b: '' }] }, false],
])('%j and %j have equal content: %s', (a, b, equal) => {
  // Asked both ways round, since a field that only one side has must be noticed from either side.
  expect([deepEqual(a, b), deepEqual(b, a)]).toEqual([equal, equal]);
});

test('a record key in two parts', () => {
  // Only the first bar separates; one in the key belongs to the key.
  expect(parseRk(rkOf('wl.weld', 'p1/w|1'))).toEqual({ coll: 'wl.weld', key: 'p1/w|1' });
  expect(parseRk('wl.weld')).toEqual({ coll: 'wl.weld', key: '' });
});
