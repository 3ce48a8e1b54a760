import { expect, test } from 'vitest';
import { documentFromPrefs, normalizePrefs } from './preferences.ts';

test('a damaged record keeps its sound values', () => {
  const defaults = normalizePrefs(undefined);
  expect(defaults).toMatchObject({ standard: 'ISO2553', gridIndex: 1, dpi: 300, svgText: 'embed', view3dEngine: true });
  const stored = { dpi: 200, gridIndex: '1', view3dEngine: 0, style: 'bw', watermark: true, theme: 'dark' };
  expect(normalizePrefs(stored)).toStrictEqual({ ...defaults, style: 'bw', watermark: true });
});

test('a new drawing follows the preferences', () => {
  const prefs = normalizePrefs({ standard: 'AWSA2.4', gridIndex: 2, dimLabels: 'measured', view3dStyle: 'paper' });
  expect(documentFromPrefs(prefs).settings).toMatchObject({
    units: 'inFrac',
    gridStep: 1 / 4,
    dimLabels: 'measured',
    view3dStyle: 'paper',
  });
});
