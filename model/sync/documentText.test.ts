/*
 * Checks that the generator gives the text of JSON.stringify, and that it yields once for each
 * record whose text was not kept yet. Texts are kept by object identity, so a copy counts as a new
 * record.
 */
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { documentText } from './documentText.ts';

/** The text, and how many records had to be written for it. */
function written(document: object) {
  const steps = documentText('weldlog', document);
  // The last step carries the text and is not counted as a record.
  for (let records = 0; ; records++) {
    const { done, value } = steps.next();
    if (done) return { text: value, records };
  }
}

/**
 * Members that are undefined must be left out, as JSON.stringify does.
 */
const welds = [
  { id: 'a', note: 'ğ "x"\n' },
  { id: 'b', none: undefined },
];
const tank = { id: 't', seamData: { 'V|1': { state: 'red' }, odd: 1 }, plateData: {} };

test.each<Stored>([
  {},
  { projects: [], customStandards: [{ method: 'RT' }], none: undefined },
  {
    none: undefined,
    version: 1,
    projects: [
      { id: 'p', welds, tanks: [tank], tank },
      { id: 'q', welds: [] },
    ],
  },
  { projects: { no: 'list' } },
  { projects: [null, undefined, 1, { id: 'p', welds: null, tank: 'x' }] },
])('the text that JSON.stringify gives: %#', (document) => {
  expect(written(document).text).toBe(JSON.stringify(document));
});

test('only records that have changed are written anew', () => {
  const log = (...all: object[]) => ({ projects: [{ id: 'p', welds: all }] });
  const [a, b, c] = [{ id: 'a' }, { id: 'b' }, { id: 'c' }];
  // This first run has to come before the next: it keeps the texts of a, b and c, so that then
  // only the copy of b is written.
  expect(written(log(a, b, c)).records).toBe(3);
  expect(written(log(a, { ...b, x: 1 }, c))).toEqual({ text: JSON.stringify(log(a, { ...b, x: 1 }, c)), records: 1 });
});
