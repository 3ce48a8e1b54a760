import { expect, test } from 'vitest';
import { ID_LEN, idQuery, matchesDrawingQuery, newDrawingId } from './idQuery.ts';
import type { DrawingMeta } from './records.ts';

const id = 'abcd00000000xyz';
const meta = { id, title: 'İç köşe', tags: ['DN 50'] } as unknown as DrawingMeta;

test.each<[text: string, asked: object | null, matches: boolean]>([
  ['', null, true],
  [' #ABCD ', { id: 'abcd', exact: false, only: true }, true],
  ['#dcba', { id: 'dcba', exact: false, only: true }, false],
  [id, { id, exact: true, only: false }, true],
  ['abc', null, false],
  [`${id}0`, null, false],
  ['ab-cd', null, false],
  ['köşe', null, true],
  ['#köşe', null, false],
  ['iç', null, true],
  ['dn 5', null, true],
])('%j as a search for drawings', (text, asked, matches) => {
  expect(idQuery(text)).toEqual(asked);
  expect(matchesDrawingQuery(meta, text)).toBe(matches);
});

test('a new drawing has an id that can be searched for and pasted', () => {
  const ids = Array.from({ length: 100 }, newDrawingId);
  expect(new Set(ids).size).toBe(100);
  expect(ids.every((id) => id.length === ID_LEN && idQuery(id)?.exact)).toBe(true);
});
