import { EventEmitter } from 'node:events';
import path from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { claimInstance } from '#backend/platform/instance.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import { openMainWindow } from './mainWindow.ts';
import { deliverPath, type ShellState } from './shellState.ts';
import { start } from './start.ts';

vi.mock('#backend/platform/instance.ts');
vi.mock('./mainWindow.ts');
const endServices = vi.hoisted(() => vi.fn(async () => {}));
vi.mock('./services.ts', () => ({ startAnswering: async () => ({ finish: async () => {}, end: endServices }) }));

const release = vi.fn((done: () => void) => done());
let shell: ShellState;
const close = () => {
  const window = shell.mainWindow;
  shell.mainWindow = null;
  window?.emit('closed');
};

beforeEach(() => {
  vi.resetAllMocks();
  release.mockImplementation((done) => done());
  vi.mocked(claimInstance).mockResolvedValue({ close: release } as never);
  vi.mocked(openMainWindow).mockImplementation(async (state) => {
    shell = state;
    shell.windowWanted = false;
    shell.mainWindow = new EventEmitter() as AppWindow;
    return shell.mainWindow;
  });
});

test('a drawing that is handed over while the last window closes gets a new one', async () => {
  const app = await start({ argv: ['node', 'main.ts'] });
  const second = vi.mocked(claimInstance).mock.calls[0]?.[1];
  close();
  second?.(['node', 'main.ts', 'late.velkor'], '/d');
  await expect.poll(() => openMainWindow).toHaveBeenCalledTimes(2);
  expect(shell.pendingPath).toBe(path.resolve('/d/late.velkor'));
  expect(release).not.toHaveBeenCalled();
  close();
  await app?.ended;
  expect(openMainWindow).toHaveBeenCalledTimes(2);
  expect(release).toHaveBeenCalledOnce();
});

test('a start without a window leaves no service running, and no instance that would swallow the next one', async () => {
  vi.mocked(openMainWindow).mockImplementation(async (_, { starting }) => {
    starting?.();
    throw new Error('no browser');
  });
  await expect(start()).rejects.toThrow('no browser');
  expect(endServices).toHaveBeenCalledOnce();
  expect(release).toHaveBeenCalledOnce();
});

test('a drawing for a window that is just closing waits for the next', async () => {
  await start();
  const window = { closed: false, notify: vi.fn(), focus: vi.fn() };
  Object.assign(shell, { mainWindow: window, rendererReady: true, closeApproved: true });
  deliverPath(shell, '/d/late.velkor');
  expect(window.notify).not.toHaveBeenCalled();
  expect(shell).toMatchObject({ windowWanted: true, pendingPath: '/d/late.velkor' });
});

test('a drawing that is handed over after a crash brings the page back', async () => {
  await start();
  const window = { closed: false, crashed: true, notify: vi.fn(), focus: vi.fn(), reload: vi.fn(async () => {}) };
  Object.assign(shell, { mainWindow: window, rendererReady: false });
  deliverPath(shell, '/d/next.velkor');
  expect(window.reload).toHaveBeenCalledOnce();
  expect(shell.pendingPath).toBe('/d/next.velkor');
});
