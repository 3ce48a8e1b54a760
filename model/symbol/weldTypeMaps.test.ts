/*
 * Checks the tables that carry weld types and process names from one standard to another.
 */
import { expect, test } from 'vitest';
import { AWS_WELD_TYPES, ISO_WELD_TYPES } from './weldSymbol.ts';
import { isAwsType, isIsoType, mapProcess, mapToStandard } from './weldTypeMaps.ts';

test('every type of one standard has a type in the other', () => {
  // A type without a usable mapping stays in the filtered list, so a failure names it.
  expect(ISO_WELD_TYPES.filter((type) => !isAwsType(mapToStandard(type, 'AWSA2.4')?.type ?? ''))).toEqual([]);
  expect(AWS_WELD_TYPES.filter((type) => !isIsoType(mapToStandard(type, 'ISO2553')?.type ?? ''))).toEqual([]);
});

// The tables are Maps, so 'toString' finds nothing instead of an inherited member.
test.each([
  ['f-spot', 'AS', { type: 'spot', approximated: false }],
  ['scarf', 'ISO2553', { type: 'bevel', approximated: true, note: 'ISO 2553 scarf sembolü içermez' }],
  ['back', 'AS', { type: 'back', approximated: false }],
  ['toString', 'ISO2553', undefined],
] as const)('%s in %s', (type, standard, mapping) => {
  expect(mapToStandard(type, standard)).toEqual(mapping);
});

// 'GMAW' fits 131 and 135, and the first pair wins; ' Mag' fits none and keeps its space.
test.each([
  [' 135 ', 'AWSA2.4', 'GMAW'],
  ['smaw', 'ISO2553', '111'],
  ['GMAW', 'AS', '131'],
  [' Mag', 'AWSA2.4', ' Mag'],
] as const)('the process "%s" in %s is "%s"', (process, standard, written) => {
  expect(mapProcess(process, standard)).toBe(written);
});
