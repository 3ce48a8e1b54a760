import { beforeEach, expect, test, vi } from 'vitest';

let stored: string | null;
const setItem = vi.fn((_: string, text: string) => {
  stored = text;
});

await import('../store.ts'); // the first time takes as long as the machine is busy

beforeEach(() => {
  vi.stubGlobal('localStorage', { getItem: (key: string) => (key === 'vnl.favorites' ? stored : null), setItem });
  setItem.mockClear();
  vi.resetModules();
});

test.each([
  [null, []],
  ['{broken', []],
  ['{"a":1}', []],
  ['["joint:singleV",7,"rod:r16"]', ['joint:singleV', 'rod:r16']],
])('the stored favourites %s load as %j', async (text, favorites) => {
  stored = text;
  const { useStore } = await import('../store.ts');
  expect(useStore.getState().favorites).toEqual(favorites);
});

test('favourites are added, moved and removed; a move to nowhere writes nothing', async () => {
  stored = '["a","b"]';
  const { useStore } = await import('../store.ts');
  const { toggleFavorite, moveFavorite } = useStore.getState();
  toggleFavorite('c');
  moveFavorite(0, 2);
  expect(stored).toBe('["b","c","a"]');
  for (const [from, to] of [
    [0, 5],
    [5, 0],
    [-1, 0],
    [1, 1],
  ] as const)
    moveFavorite(from, to);
  expect(setItem).toHaveBeenCalledTimes(2);
  setItem.mockImplementationOnce(() => {
    throw new Error('full');
  });
  toggleFavorite('c');
  expect(useStore.getState().favorites).toEqual(['b', 'a']);
});
