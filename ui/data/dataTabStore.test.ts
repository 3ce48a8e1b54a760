import { expect, test, vi } from 'vitest';

const stamps = vi.hoisted(() => ({ now: [] as string[] }));
vi.mock('#bridge/api.ts', () => ({
  api: {
    data: { status: async () => ({}), listBackups: async () => stamps.now.map((stamp) => ({ stamp, kinds: [] })) },
  },
}));
const { useDataTab } = await import('./dataTabStore.ts');

test('the latest backup is offered, unless an earlier one was chosen', async () => {
  const offeredOf = async (...now: string[]) => {
    stamps.now = now;
    await useDataTab.getState().refresh();
    return useDataTab.getState().stamp;
  };
  expect([await offeredOf('1'), await offeredOf('2', '1')]).toEqual(['1', '2']);
  useDataTab.setState({ stamp: '1' });
  expect([await offeredOf('3', '2', '1'), await offeredOf('3', '2')]).toEqual(['1', '3']);
});
