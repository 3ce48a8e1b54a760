import { expect, test } from 'vitest';
import { DEFAULT_SETTINGS, formatGridStep, gridStepMm, normalizeSettings } from './settings.ts';

test.each([
  ['nothing stored', undefined, {}],
  ['early files wrote fractions as "in"', { units: 'in' }, { units: 'inFrac' }],
  ['decimal inches', { units: 'in', inchFraction: 32 }, { units: 'in', inchFraction: 32 }],
  ['a lower-case system', { isoSystem: 'b', inchFraction: 12 }, {}],
  ['members of a newer version', { passPrefix: 'S', shadow: { on: true } }, { passPrefix: 'S', shadow: { on: true } }],
  ['the 3D view', { view3dStyle: 'blue', view3dDepth: 80 }, { view3dStyle: 'blue', view3dDepth: 80 }],
  [
    'values that no screen can use',
    { standard: 7, units: 'ft', gridStep: 0, style: {}, dimLabels: null, passPrefix: 3, view3dStyle: 'neon' },
    {},
  ],
])('%s', (_, stored, differing) => {
  expect(normalizeSettings(stored)).toStrictEqual({ ...DEFAULT_SETTINGS.ISO2553, ...differing });
});

test('an AWS drawing has its grid in inches', () => {
  const settings = normalizeSettings({ standard: 'AWSA2.4' });
  expect(gridStepMm(settings)).toBeCloseTo(3.175);
  expect(formatGridStep(settings.units, settings.gridStep)).toBe('1/8″');
  expect(formatGridStep('mm', 2)).toBe('2 mm');
});
