import { expect, test } from 'vitest';
import { createDocument } from '#model/drawing/document.ts';
import { makePass } from '#model/drawing/objects.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { duplicateRows, hasLegacyRows, pasteCells, rowsFromPasses, setLineValue } from './passEdits.ts';
import { passLines } from './passLines.ts';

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

test.each([
  ['pass', 1, ['P1  ', 'P2 180 24', 'P3 200 24', ' 210 ', '4 220 '], 10, ['L1', 'x']],
  ['layer', 0, ['P1 180 24', 'P2 180 24', 'P3 200 24'], 5, ['L1', '210', 'x', '4', '220']],
] as const)('pasted cells, by %s', (mode, at, written, taken, left) => {
  const now = rows();
  const lines = [
    ['L1', '180', '24'],
    ['P3', '200', '24'],
    ['', '210', 'x'],
    ['4', '220', ''],
  ];
  const read = (_: string, text: string) => (text === 'x' ? undefined : text);
  const block = { lines, at, keys: ['layer', 'current', 'voltage'] };
  const told = pasteCells(now, mode, passLines(now, mode, 'P', []), block, read);
  expect([told.taken, told.left.map(({ text }) => text)]).toEqual([taken, left]);
  expect(now.map(({ layer, current, voltage }) => `${layer} ${current} ${voltage}`)).toEqual(written);
});

test('a pasted text that can’t be read leaves its cell of a new pass empty, instead of the value of the pass before', () => {
  const now = [newWpsRow({ polarity: 'DC−', process: '135' })];
  const block = { lines: [['alternating', '180']], at: 1, keys: ['polarity', 'current'] };
  const read = (member: string, text: string) => (member === 'polarity' ? undefined : text);
  const { left } = pasteCells(now, 'pass', passLines(now, 'pass', 'P', []), block, read);
  expect(left).toEqual([{ line: 1, text: 'alternating' }]);
  expect(now[1]).toMatchObject({ polarity: '', process: '135', current: '180' });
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
