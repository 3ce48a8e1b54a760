/*
 * Checks that a text of changed records turns one version of a document into another. Each case
 * splits both versions into record sets, writes what differs, reads it back and lays it over the
 * earlier version, once as a whole document and once as a record set. A last test makes sure that
 * unchanged parts are passed on and not copied.
 */
import { expect, test } from 'vitest';
import type { Stored } from '#model/read.ts';
import { changedText, documentWithChanged, readChanged, withChanged } from './changedText.ts';
import { split, splitVersions } from './split.ts';

const weld = (id: string, note = ''): Stored => ({ id, note });
const project = (id: string, welds: unknown[], more: object = {}): Stored => ({ id, welds, requests: [], ...more });
const log = (...projects: unknown[]): Stored => ({ projects, activeId: 'p' });
/**
 * The versions share these objects, so a weld is the very same in both unless a case builds
 * another.
 */
const [a, b, c] = ['a', 'b', 'c'].map((id) => weld(id));
const tank = (id: string, plateData: object = {}): Stored => ({ id, plateData, seamData: {} });
const [north, south] = [tank('n', { A1: { heat: '1' } }), tank('s')];

test.each<[string, Stored, Stored]>([
  ['nothing', log(project('p', [a, b])), log(project('p', [a, b]))],
  ['a weld', log(project('p', [a, b, c])), log(project('p', [a, weld('b', 'x'), c], { updatedAt: '2' }))],
  ['a new weld and one that has gone', log(project('p', [a, b])), log(project('p', [c, b]))],
  ['the order', log(project('p', [a, b, c])), log(project('p', [c, a, b]))],
  [
    'a project with the welds of another one',
    log(project('p', [a, b])),
    log(project('p', [a, b]), project('q', [a, b])),
  ],
  ['a project that has gone', log(project('p', [a]), project('q', [b])), log(project('q', [b]))],
  [
    'a plate',
    log(project('p', [], { tanks: [north, south], tank: north })),
    log(project('p', [], { tanks: [tank('n', { A2: {} }), south], tank: tank('n', { A2: {} }) })),
  ],
  [
    'the older form of a tank',
    log(project('p', [a], { tank: north })),
    log(project('p', [a], { tanks: [north], tank: north })),
  ],
  [
    'the form of several tanks',
    log(project('p', [a], { tanks: [north, south], tank: north })),
    log(project('p', [a], { tank: south })),
  ],
  ['an id that stands twice', log(project('p', [a, b])), log(project('p', [a, a]))],
  ['what the file itself has chosen', log(project('p', [a])), { ...log(project('p', [a])), activeId: null }],
])('who has the one version gets the other when %s differs', (_, before, after) => {
  // Splitting both versions together must give the same text as splitting each by itself.
  const text = changedText(...splitVersions('weldlog', before, after));
  expect(text).toBe(changedText(split('weldlog', before), split('weldlog', after)));
  // Only the records named in the text are split out of the earlier document, which supplies the
  // rest. Where a tank moves between tank and tanks, the form of its placeholder changes and the
  // whole document is split instead.
  expect(documentWithChanged('weldlog', before, readChanged(text))).toEqual(after);
  expect(withChanged(split('weldlog', before), readChanged(text))).toEqual(split('weldlog', after));
});

test('what did not change is the very same', () => {
  const [before, after] = [
    log(project('p', [a, b]), project('q', [c])),
    log(project('p', [a, weld('b', 'x')]), project('q', [c])),
  ];
  const text = changedText(...splitVersions('weldlog', before, after));
  const { projects } = documentWithChanged('weldlog', before, readChanged(text)) as { projects: { welds: Stored[] }[] };
  // Compared by identity, since toEqual would accept copies. Project p is built anew around the
  // changed b but still holds the same a, while q is passed on whole.
  expect([projects[0]?.welds[0] === a, projects[1] === (before.projects as Stored[])[1]]).toEqual([true, true]);
});
