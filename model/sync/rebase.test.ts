/*
 * Checks how a change between two versions of a weld log is carried over onto a third. Each row of
 * the table builds a rebaser from the first two versions and applies it to the third, and rows
 * differ in what the third lacks or has changed itself. The last two tests are about identity:
 * equal content in new objects counts as no change, and parts that did not change must come back
 * as the same objects.
 */
import { expect, test } from 'vitest';
import { makeRebaser } from './rebase.ts';

type Weld = { id: string; [field: string]: unknown };
const project = (id: string, ...welds: Weld[]) => ({ id, name: id, welds });
/**
 * The active project is the same in all of them, so the root records can differ only in their list
 * of projects.
 */
const log = (...projects: ReturnType<typeof project>[]) => ({ activeId: 'p', projects });
/** A file as it comes from the back end: equal, but nothing in it the very same. */
const read = <File>(file: File): File => JSON.parse(JSON.stringify(file));
/**
 * Shared by all rows, so an unchanged weld is the same object in several versions.
 */
const [a, b] = [{ id: 'a' }, { id: 'b' }];

// biome-ignore format: a table is read by columns
test.each([
  // a colleague's change                     from                            to                              carried onto                    gives
  ['adds a weld',                             log(project('p', a)),           log(project('p', a, b)),        log(project('p')),              log(project('p', b))],
  ['adds a weld to a project the step lacks: it comes whole', log(project('p', a)), log(project('p', a, b)),  log(),                          log(project('p', a, b))],
  ['adds a project',                          log(project('p', a)),           log(project('p', a), project('q', b)), log(project('p')),       log(project('p'), project('q', b))],
  ['edits what the step has edited too',      log(project('p', { id: 'a', x: 1, y: 1 })), log(project('p', { id: 'a', x: 1, y: 2 })), log(project('p', { id: 'a', x: 0, y: 1 })), log(project('p', { id: 'a', x: 0, y: 2 }))],
  ['removes a weld',                          log(project('p', a, b)),        log(project('p', b)),           log(project('p', a, b)),        log(project('p', b))],
  ['removes the project that a step changed', log(project('p', a, b)),        log(),                          log({ ...project('p', a, b), name: 'x' }), log({ ...project('p', a, b), name: 'x' })],
  ['removes the project in which a step changed a weld', log(project('p', a, b)), log(),                      log(project('p', { id: 'a', x: 1 }, b)), log(project('p', { id: 'a', x: 1 }, b))],
  ['edits a weld of the project that a step removed', log(project('p', a, b)), log(project('p', { id: 'a', x: 1 }, b)), log(),                     log(project('p', { id: 'a', x: 1 }, b))],
])('a colleague %s', (_, from, to, version, carried) => {
  expect(makeRebaser('weldlog', from, to)?.(version)).toEqual(carried);
});

test('without a difference there is nothing to carry over', () => {
  // The copy shares no object with the first log, so a comparison by identity alone would find
  // everything changed here.
  expect(makeRebaser('weldlog', log(project('p', a)), read(log(project('p', a))))).toBeUndefined();
});

test('what the change leaves alone stays the very same', () => {
  const before = log(project('p', a, b), project('q', a));
  // Weld b gets a field and c is new; project q is equal, but a different object.
  const after = read(log(project('p', a, { id: 'b', x: 1 }, { id: 'c' }), project('q', a)));
  const carried = makeRebaser('weldlog', before, after)?.(before);
  expect(carried).toEqual(after);
  expect(carried?.projects[1]).toBe(before.projects[1]);
  // The weld comes from the version carried onto, not from the equal copy in the later one.
  expect(carried?.projects[0]?.welds[0]).toBe(a);
});
