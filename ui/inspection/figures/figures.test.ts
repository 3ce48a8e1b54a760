/*
 * Guards the links between the figure ids that the standards name and what can be shown for them,
 * and checks how a list of ids is reduced to the ones on display.
 */
import { expect, test } from 'vitest';
import { STANDARDS } from '#model/inspection/registry.ts';
import { FIGS, knownFigures, TABLES } from './figures.ts';
import { IMAGES } from './images.ts';

test('each figure that a check names is a printed page or a sketch, and each table stands for such a page', () => {
  const named = STANDARDS.flatMap(({ checks }) => checks.flatMap(({ figures = [] }) => figures));
  // Own keys only, so an id such as "constructor" isn't taken for an image.
  const isKnown = (id: string) => Object.hasOwn(IMAGES, id) || FIGS.has(id);
  expect([...named, ...TABLES.keys()].filter((id) => !isKnown(id))).toEqual([]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['several figures, one sketch', ['pcc22-fig-d3-1', 'pcc22-fig-d3-2', 'pcc22-table-d3-1m'], ['pcc-defects', 'pcc22-table-d3-1m']],
  ['a photograph that nobody has', ['sp55-type-i'],                                          []],
  ['no figure at all',             ['constructor', ''],                                      []],
])('%s', (_, ids, shown) => {
  // The order counts too: the shared sketch takes the place of its first id.
  expect(knownFigures(ids)).toEqual(shown);
});
