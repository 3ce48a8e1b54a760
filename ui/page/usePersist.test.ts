import { expect, test, vi } from 'vitest';
import { restored } from './usePersist.ts';

const DEFAULTS = { sub: 'heat', on: true, options: { a: '1' }, list: ['x'], any: null };

test.each<[stored: unknown, state: object]>([
  [undefined, DEFAULTS],
  ['abc', DEFAULTS],
  [[1], DEFAULTS],
  [
    { sub: 'pipe', later: 7 },
    { ...DEFAULTS, sub: 'pipe', later: 7 },
  ],
  [{ sub: 7, on: 'yes', options: null, list: {} }, DEFAULTS],
  [
    { options: {}, list: [] },
    { ...DEFAULTS, options: {}, list: [] },
  ],
  [
    { options: { a: null, b: 2 }, list: ['y', null, 3], any: [1] },
    { ...DEFAULTS, options: { a: '1', b: 2 }, list: ['y'], any: [1] },
  ],
])('%j is restored', (stored, state) => {
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(stored) ?? null });
  expect(restored('key', DEFAULTS)).toEqual(state);
});
