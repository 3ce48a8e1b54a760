import { expect, test } from 'vitest';
import { createDocument } from './document.ts';
import { markCrossingAxis } from './migrateDocument.ts';
import { makeShape, makeWeldSymbol } from './objects.ts';
import { parseDocument } from './parseDocument.ts';

/** An inch drawing with a leg of 0.25 and a pass length of "12", as the given revision stored it. */
function inchDrawing(rev: number | undefined) {
  const arrowSide = { weldType: 'fillet', size: { leg1: 0.25 } };
  const anchor = { kind: 'point', p: { x: 0, y: 0 }, marker: 'dot' } as const;
  const weld = makeWeldSymbol({ anchor, offset: { x: 0, y: 0 }, symbol: { arrowSide, otherSide: null } });
  const wps = {
    rows: [
      { id: 'r', lengthMm: '12' },
      { id: 's', lengthMm: ' ' },
    ],
  };
  const settings = { standard: 'AWSA2.4', units: 'in' };
  return parseDocument(JSON.stringify({ ...createDocument(), rev, settings, objects: [weld], wps }));
}

// biome-ignore format: a table is read by columns
test.each([
  [undefined, 6.35, '304.8', 3],
  [1,         6.35, '304.8', 3],
  [2,         0.25, '304.8', 3],
  [3,         0.25, '12',    3],
  [7,         0.25, '12',    7],
])('revision %s', (rev, leg1, length, newRev) => {
  const doc = inchDrawing(rev);
  expect(doc.objects[0]).toMatchObject({ symbol: { arrowSide: { size: { leg1 } } } });
  expect([doc.wps.rows[0]?.lengthMm, doc.rev]).toEqual([length, newRev]);
});

// biome-ignore format: a table is read by columns
test.each([
  ['on one side',            0,    20, false],
  ['within the tolerance',   -0.3, 20, false],
  ['on both sides',          -5,   5,  true],
])('a shape that lies %s of its axis', (_, left, right, marked) => {
  const pts = [{ x: left, y: 0 }, { x: right, y: 0 }, { x: right, y: 30 }];
  const shape = makeShape({ pts, axis: { a: { x: 0, y: 0 }, b: { x: 0, y: 10 } } });
  expect([markCrossingAxis(shape), shape.axisNoRevolve]).toEqual([marked, marked || undefined]);
});

test('a traced shape may have more corners than a call takes arguments', () => {
  const pts = Array.from({ length: 2e5 }, (_, i) => ({ x: i % 9, y: 0 }));
  expect(markCrossingAxis(makeShape({ pts, axis: { a: { x: 4, y: 0 }, b: { x: 4, y: 9 } } }))).toBe(true);
});
