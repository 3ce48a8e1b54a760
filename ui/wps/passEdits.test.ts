import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { makePass } from '#model/drawing/objects.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { duplicateRows, hasLegacyRows, rowsFromPasses, setLineValue } from './passEdits.ts';

const rows = () =>
  [1, 2, 3].map((pass) => newWpsRow({ id: `${pass}`, pass, layerIdx: Math.ceil(pass / 2), layer: `P${pass}` }));

test('copies follow the last of what was copied, and belong to no pass', () => {
  const copied = duplicateRows(rows(), ['1', '2']);
  expect(copied.map(({ layer, pass, layerIdx }) => [layer, pass, layerIdx])).toEqual([
    ['P1', 1, 1],
    ['P2', 2, 1],
    ['P1', undefined, undefined],
    ['P2', undefined, undefined],
    ['P3', 3, 2],
  ]);
  expect(new Set(copied.map(({ id }) => id)).size).toBe(5);
});

test.each([
  ['pass', '2', ['', '180', '']],
  ['layer', 'L1', ['180', '180', '']],
  ['pass', 'gone', ['', '', '']],
] as const)('a value typed per %s into %s', (mode, key, currents) => {
  const typed = rows();
  setLineValue(typed, mode, key, 'current', '180');
  expect(typed.map(({ current }) => current)).toEqual(currents);
});

test('a row for several passes becomes one for each, with its values', () => {
  const doc = createDocument();
  doc.settings.passPrefix = 'P';
  doc.objects = [2, 3].map((number) => makePass({ number, pts: [] }));
  doc.wps.rows = [newWpsRow({ layer: '2–3', current: '180' })];
  expect(hasLegacyRows(doc.wps.rows)).toBe(true);
  rowsFromPasses(doc);
  expect(doc.wps.rows.map(({ layer, pass, current }) => [layer, pass, current])).toEqual([
    ['P2', 2, '180'],
    ['P3', 3, '180'],
  ]);
  expect(hasLegacyRows(doc.wps.rows)).toBe(false);
});
