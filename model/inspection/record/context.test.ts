/*
 * Checks which entered values survive a change of standard. The made-up standard below has choices
 * with and without defaults and one measured size, and contextFor is run against it with no
 * earlier contexts and then with some.
 */
import { expect, test } from 'vitest';
import { mm, sel } from '../check/inputs.ts';
import { contextFor } from './context.ts';

/**
 * Each id serves as its own label in both languages, as only the ids matter here.
 */
const plain = (...ids: string[]) => ids.map((id) => [id, id, id] as const);
/**
 * 'cls' and 't' have no default, so they appear in a result only when a value for them is kept.
 */
const standard = {
  context: [
    sel('gtype', '', '', plain('2-CI', '2-SR'), '2-CI'),
    sel('facing', '', '', plain('A', 'B1'), 'B1'),
    sel('nps', '', '', plain('1/2', '6'), '6'),
    sel('cls', '', '', plain('A', 'B')),
    mm('t', '', ''),
  ],
};

// biome-ignore format: a table is read by columns
test.each([
  ['a gasket type that it does not know', { gtype: 'SW' },            { gtype: '2-CI' }],
  ['a facing that it does not know',      { facing: 'RF' },           { facing: 'B1' }],
  ['what it knows',                       { facing: 'A', t: '8,2' },  { facing: 'A', t: '8,2' }],
  ['a size beyond its tables',            { nps: '26' },              { nps: '26' }],
  ['a pressure class among letters',      { cls: '150' },             {}],
  ['what it does not ask for',            { bolt: 'M20' },            {}],
])('%s', (_, entered, kept) =>
  expect(contextFor(standard, entered)).toEqual({ gtype: '2-CI', facing: 'B1', nps: '6', ...kept }));

test('an item that comes back from another standard has the size and face that were entered for this one', () => {
  const before = { gtype: '2-SR', facing: 'A', nps: '1/2', t: '8' };
  // Later sources win: defaults, then before, then what was entered. 'RF' is not offered, so the
  // earlier 'A' stays; '9' replaces '8'; 'dn' is not asked for and drops out.
  const context = contextFor(standard, { facing: 'RF', dn: '100', t: '9' }, before);
  expect(context).toEqual({ gtype: '2-SR', facing: 'A', nps: '1/2', t: '9' });
  // Also when the last standard didn't ask for it.
  expect(contextFor(standard, { e: '9' }, before, { facing: 'RF', t: '12,5' })).toEqual({ ...before, t: '12,5' });
});
