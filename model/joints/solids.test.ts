import { expect, test } from 'vitest';
import { makePlate } from '#model/drawing/objects.ts';
import { setSolids } from './solids.ts';

test('bodies are stored in the frame of their part', () => {
  const part = makePlate({ x: 10, y: 0, rot: 90, flipX: true });
  const axis = { a: { x: 10, y: -50 }, b: { x: 10, y: 50 } };
  const up = { x: 0, y: -1 };
  setSolids(part, [
    { kind: 'revolve', ...axis, prof: [{ x: 4, y: 3 }], weld: true },
    { kind: 'rings', rings: [{ p: axis.a, n: up, ro: 8.00001, ri: 0 }], hole: { c: axis.b, u: up, r: 5 }, full: true },
    { kind: 'branch', base: axis.a, u: up, ro: 5, ri: 4, runRo: 9, runRi: 8, top: 30 },
  ]);
  const [start, end, out] = [
    { x: 50, y: 0 },
    { x: -50, y: 0 },
    { x: 1, y: 0 },
  ];
  expect(part.solid3d).toEqual([
    { kind: 'revolve', a: start, b: end, prof: [{ x: -3, y: 6 }], weld: true },
    { kind: 'rings', rings: [{ p: start, n: out, ro: 8, ri: 0 }], hole: { c: end, u: out, r: 5 }, full: true },
    { kind: 'branch', base: start, u: out, ro: 5, ri: 4, runRo: 9, runRi: 8, top: 30 },
  ]);
});
