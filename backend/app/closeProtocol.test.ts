import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AppWindow } from '#backend/platform/window.ts';
import { askToClose, closeHandlers, resetClose } from './closeProtocol.ts';
import { deliverPath, newShellState } from './shellState.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function openedShell() {
  const window = { crashed: false, notify: vi.fn(), ask: vi.fn(async () => 2), destroy: vi.fn(), focus: vi.fn() };
  const shell = newShellState();
  shell.mainWindow = window as unknown as AppWindow;
  shell.rendererReady = true;
  return { shell, window, page: closeHandlers(shell) };
}

test('one question at a time, and a silent page is waited for 5 seconds', () => {
  const { shell, window } = openedShell();
  askToClose(shell);
  askToClose(shell);
  vi.advanceTimersByTime(4999);
  askToClose(shell);
  expect(window.notify.mock.calls).toEqual([['app:closeRequest']]);
  expect(window.destroy).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(window.destroy).toHaveBeenCalledOnce();
});

test('the user may think about the question for as long as it takes', async () => {
  const { shell, window, page } = openedShell();
  askToClose(shell);
  const question = { title: '', message: 'Kaydedilsin mi?', detail: '', buttons: ['Evet', 'Hayır'] };
  expect(await page['app:askClose'](question)).toBe(2);
  expect(window.ask).toHaveBeenCalledWith({
    title: 'Trivane',
    message: 'Kaydedilsin mi?',
    detail: undefined,
    buttons: ['Kaydet', 'Kaydetme', 'Vazgeç'],
    defaultId: 0,
    cancelId: 2,
  });
  vi.advanceTimersByTime(60_000);
  page['app:closeReply'](false);
  expect(window.destroy).not.toHaveBeenCalled();

  askToClose(shell); // begins anew
  page['app:closeReply'](true);
  expect(window.notify).toHaveBeenCalledTimes(2);
  expect(window.destroy).toHaveBeenCalledOnce();
});

test('a page that reloads while the question is open does not lock the window', async () => {
  const { shell, window, page } = openedShell();
  askToClose(shell);
  await page['app:askClose']({ title: '', message: '', detail: '', buttons: [] });
  resetClose(shell); // what the window's navigation does
  askToClose(shell);
  expect(window.notify).toHaveBeenCalledTimes(2);

  resetClose(shell);
  vi.advanceTimersByTime(60_000); // the watchdog of the page that is gone
  expect(window.destroy).not.toHaveBeenCalled();
});

test('a drawing that arrives while the question is open waits for the answer', () => {
  const { shell, window, page } = openedShell();
  askToClose(shell);
  deliverPath(shell, '/d/a.velkor');
  expect(window.notify).toHaveBeenCalledTimes(1);
  page['app:closeReply'](false);
  expect(window.notify).toHaveBeenLastCalledWith('doc:openPath', '/d/a.velkor');

  askToClose(shell);
  deliverPath(shell, '/d/b.velkor');
  page['app:closeReply'](true);
  expect(shell).toMatchObject({ windowWanted: true, pendingPath: '/d/b.velkor' }); // the next window opens it
});

test.each([
  ['not ready', { rendererReady: false }, {}],
  ['crashed', {}, { crashed: true }],
])('a page that is %s is not asked', (_, state, page) => {
  const { shell, window } = openedShell();
  Object.assign(shell, state);
  Object.assign(window, page);
  askToClose(shell);
  expect(window.notify).not.toHaveBeenCalled();
  expect(window.destroy).toHaveBeenCalledOnce();
});
