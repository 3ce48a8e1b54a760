/*
 * Pins how check ids are sorted under titles: by prefix, by the split of the pipe checks and by
 * the fallback. The second test takes its ids from the registered standards.
 */
import { expect, test } from 'vitest';
import { groupOf } from './checkGroups.ts';
import { findStandard } from './registry.ts';

test.each([
  ['face.finish', 'face'],
  ['face', 'face'],
  ['pipe.od', 'pipe.dim'],
  ['pipe.dent', 'pipe.surf'],
  ['ut.body.single', 'ut'],
  ['fg.doc', 'std'],
])('%s stands under %s', (id, key) => expect(groupOf(id).key).toBe(key));

test('socket-welding fittings are no spiral-wound gaskets', () => {
  const groups = (standard: string) => {
    // An unknown standard gives an empty set, which fails the exact comparisons below.
    const checks = findStandard(standard)?.checks ?? [];
    return new Set(checks.flatMap(({ id }) => (id.startsWith('sw.') ? [groupOf(id).title.en] : [])));
  };
  expect([...groups('b16.9')]).toEqual(['Standard items']);
  expect([...groups('b16.20')]).toEqual(['Spiral-wound gasket']);
});
