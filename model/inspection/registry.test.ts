/*
 * Checks which standards are offered for an item type and regime, in which order, and that each
 * can be looked up by its id. Several rows of the table show the fallback: no EN standard serves
 * "flangeService", so the ASME one is offered instead.
 */
import { expect, test } from 'vitest';
import type { ItemFamily, Regime } from './check/standardDef.ts';
import { EDITIONS } from './editions.ts';
import { FAMILIES } from './families.ts';
import { codeOf, findStandard, STANDARDS, standardsFor } from './registry.ts';

/**
 * Keeps the order of STANDARDS, so the expectations below also fix that order.
 */
const ids = (family: ItemFamily | 'all', regime: Regime | 'all') => standardsFor(family, regime).map(({ id }) => id);

// biome-ignore format: a table is read by columns
test.each<[ItemFamily | 'all', Regime | 'all', string]>([
  ['flange',        'ASME', 'b16.5 b16.47 pcc-1 astm-a960 api578 mss-sp25'],
  ['flange',        'EN',   'en1092-1'],
  ['flangeService', 'EN',   'pcc-1'],
  ['bolting',       'EN',   'api578'],
  ['coating',       'ASME', 'iso1461'],
  ['document',      'ASME', 'en10204'],
  ['all',           'EN',   'en1092-1 en1514 en10253-2 en10163 en10029 en10160 iso3183 en12454 iso1461 en10222 en10204'],
])('for %s by %s: %s', (family, regime, offered) => expect(ids(family, regime)).toEqual(offered.split(' ')));

// One id for each entry of FAMILIES, in its order. Moving a standard within READY can change what
// is offered first and break this.
test('the first one for each item type', () => {
  const first = FAMILIES.map((family) => ids(family, 'all')[0]);
  const expected = 'b16.5 b16.20 pcc-1 api5l astm-a20 b16.9 astm-a960 api578 astm-a960 api578 iso1461 en10204';
  expect(first).toEqual(expected.split(' '));
});

test('every standard is found, and tells its editions', () => {
  expect(ids('all', 'all')).toHaveLength(STANDARDS.length);
  // Collects the standards that fail, so that a failure names them.
  expect(STANDARDS.filter(({ id }) => findStandard(id)?.id !== id || !EDITIONS[id]?.length)).toEqual([]);
  expect(['tr', 'en'].map((lang) => codeOf('pcc-1', lang as 'tr' | 'en'))).toEqual([
    'ASME PCC-1 Ek D',
    'ASME PCC-1 Appendix D',
  ]);
  // "constructor" is a property that plain objects inherit; the lookup must not find it as a
  // standard.
  expect([findStandard(''), findStandard('constructor')]).toEqual([undefined, undefined]);
});
