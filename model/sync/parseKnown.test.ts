/*
 * Checks that reading with known records gives the same as JSON.parse, and that unchanged records
 * come back as the same objects. Each case splits an earlier document into the known set and reads
 * the text of a later one.
 */
import { expect, test } from 'vitest';
import type { Stored } from '../read.ts';
import { parseKnown } from './parseKnown.ts';
import { split } from './split.ts';

const weld = (id: string, note = ''): Stored => ({ id, note });
const log = (...welds: unknown[]): Stored => ({ projects: [{ id: 'p', welds, requests: [], name: 'x' }] });
/**
 * With 30 welds, changing all of them passes the limit of ten misses at which the search stops.
 */
const welds = Array.from({ length: 30 }, (_, at) => weld(`w${at}`));
const [first, second, ...others] = welds;
/**
 * Inside a string the quotes are escaped, so the quoted record's own text doesn't occur there.
 */
const tricky = weld('t', `,${JSON.stringify(first)}`);

test.each<[string, Stored, Stored]>([
  ['nothing', log(...welds), log(...welds)],
  ['a changed one', log(...welds), log(first, weld('w1', 'y'), ...others)],
  ['a new one', log(...welds), log(weld('n'), ...welds)],
  ['one that has gone', log(...welds), log(second, ...others)],
  ['another order', log(...welds), log(...welds.toReversed())],
  ['all', log(...welds), log(...welds.map(({ id }) => weld(`${id}`, 'z')))],
  ['a text that quotes a record', log(first), log(tricky)],
  ['a record that lies elsewhere too', log(first), { ...log(second), copy: first }],
  ['a record without a name to tell it by', log({ '': 1, id: 'a' }), log({ note: '{', '': 1, id: 'a' })],
  ['what looks like a known one', log(first), log(first, { $same: 0 })],
])('what JSON.parse gives when %s differs', (_, before, after) => {
  const text = JSON.stringify(after);
  // In the last row the weld's own "$same" is counted as a second marker; two against one known
  // record makes the whole text be parsed again.
  expect(parseKnown('weldlog', text, split('weldlog', before))).toEqual(JSON.parse(text));
});

test('records that did not change are the very same', () => {
  const set = split('weldlog', log(...welds));
  const read = parseKnown('weldlog', JSON.stringify(log(first, weld('w1', 'y'), ...others)), set);
  const after = split('weldlog', read);
  // Compared by identity, not by content.
  expect([...set].filter(([rk, record]) => after.get(rk) !== record).map(([rk]) => rk)).toEqual([
    'wl.weld|p/w1',
    'wl.project|p',
    'wl.root|_',
  ]);
});

test('a damaged text fails as it does for JSON.parse', () => {
  const text = JSON.stringify(log(...welds));
  expect(() => parseKnown('weldlog', text.slice(0, -1), split('weldlog', log(...welds)))).toThrow(SyntaxError);
});
