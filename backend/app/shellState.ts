// What the window, the document channels and the close protocol share: one object for the life of the process.
import type { AppWindow } from '#backend/platform/window.ts';
import type { Notify } from '#bridge/notifications.ts';
import { PathAllowList } from './pathAllowList.ts';

export interface ShellState {
  mainWindow: AppWindow | null;
  /** The page has mounted and asked for its pending path. */
  rendererReady: boolean;
  /** A drawing that waits for the page. */
  pendingPath: string | null;
  /** A start arrived while no window was open. */
  windowWanted: boolean;
  readonly readable: PathAllowList;
  /** The next close of the window goes through. */
  closeApproved: boolean;
  /** The page was asked whether the window may close, and has not answered. */
  closeAsking: boolean;
  closeWatchdog: NodeJS.Timeout | undefined;
  readonly notify: Notify;
  /** Hears when the page's process has failed. */
  pageFailed: (end: { reason: string; code: number }) => void;
}

export function newShellState(): ShellState {
  const shell: ShellState = {
    mainWindow: null,
    rendererReady: false,
    pendingPath: null,
    windowWanted: false,
    readable: new PathAllowList(),
    closeApproved: false,
    closeAsking: false,
    closeWatchdog: undefined,
    notify: (channel, ...payload) => void shell.mainWindow?.notify(channel, ...payload),
    pageFailed: () => {},
  };
  return shell;
}

/** Gives a drawing to the page that is there, or keeps it for the next one that asks. */
export function deliverPath(shell: ShellState, file: string): void {
  shell.pendingPath = file;
  shell.readable.add(file);
  showWindow(shell);
  sendPending(shell);
}

/** A page that may be about to close gets nothing: the drawing would go with it. */
export function sendPending(shell: ShellState): void {
  const { pendingPath, windowWanted, rendererReady, closeAsking } = shell;
  if (pendingPath === null || windowWanted || !rendererReady || closeAsking) return;
  shell.pendingPath = null;
  shell.notify('doc:openPath', pendingPath);
}

/** A window that is just closing counts as none: another one follows it. */
export function showWindow(shell: ShellState): void {
  const { mainWindow, closeApproved } = shell;
  if (mainWindow === null || mainWindow.closed || closeApproved) {
    shell.windowWanted = true;
    return;
  }
  shell.windowWanted = false;
  // After a crash there is only the browser's own page to show.
  if (mainWindow.crashed) mainWindow.reload().catch(() => {}); // closed meanwhile
  void mainWindow.focus();
}
