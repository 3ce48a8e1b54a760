import { expect, test, vi } from 'vitest';
import { makeDimension, makePass, makePlate, makeText, makeTube, newObjectId, passSideOf } from './objects.ts';

test('objects made in the same millisecond all have their own id', () => {
  vi.spyOn(Date, 'now').mockReturnValue(1_800_000_000_000);
  const ids = Array.from({ length: 50_000 }, () => newObjectId('pl'));
  vi.restoreAllMocks();
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids.every((id) => /^pl[0-9a-z]+$/.test(id))).toBe(true);
});

test('a factory keeps what it is given, but not another type', () => {
  const given = { id: 'mine', type: 'rod', w: 80 };
  expect(makePlate(given)).toMatchObject({ id: 'mine', type: 'plate', w: 80, t: 10, bevelL: null });
});

test('what a new object shows by default', () => {
  expect(makeTube().breaks).toEqual({ top: true });
  expect(makeTube({ breaks: {} }).breaks).toEqual({});
  expect(makePlate().visible).toEqual({ 1: true, 2: true, '3d': true });
  expect(makeText().visible).toEqual({ 1: true, 2: true, '3d': false });
  expect(makeDimension({ kind: 'free', refs: [], offset: 0 }).visible).toEqual({ 1: true, 2: false, '3d': false });
});

test('a pass without a side is welded from the front', () => {
  expect(passSideOf(makePass({ pts: [], number: 1 }))).toBe('A');
  expect(passSideOf(makePass({ pts: [], number: 1, side: 'B' }))).toBe('B');
});
