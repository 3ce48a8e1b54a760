import { openWindow } from '#backend/platform/openWindow.ts';
import type { AppWindow, WindowOptions } from '#backend/platform/window.ts';
import { isDrawingPath } from '#model/drawing/drawingPath.ts';
import { askToClose, resetClose } from './closeProtocol.ts';
import type { ShellState } from './shellState.ts';

/** Opens the window and keeps the shell's state true to what becomes of its page. */
export async function openMainWindow(shell: ShellState, options: WindowOptions): Promise<AppWindow> {
  const window = await openWindow(options);
  const pageGone = () => {
    shell.rendererReady = false;
    resetClose(shell);
  };
  shell.mainWindow = window;
  shell.windowWanted = false;
  window.on('navigate', pageGone);
  window.on('crashed', (end) => {
    if (!shell.closeApproved) shell.pageFailed(end);
    pageGone();
  });
  window.on('dropped', (files) => {
    for (const file of files) if (isDrawingPath(file)) shell.readable.add(file);
  });
  window.on('close-asked', () => askToClose(shell));
  window.on('closed', () => {
    pageGone();
    shell.mainWindow = null;
  });
  return window;
}
