// Closing the window must lose no unsaved drawing, yet a page that can't answer must not keep the window open.
import type { CloseRequests } from '#bridge/close.ts';
import type { Handlers } from '#bridge/requests.ts';
import { type ShellState, sendPending } from './shellState.ts';

const PATIENCE = 5000; // ms
const BUTTONS = ['Kaydet', 'Kaydetme', 'Vazgeç'];

/** The user or the system wants the window closed. */
export function askToClose(shell: ShellState): void {
  const { mainWindow } = shell;
  if (mainWindow === null) return;
  if (shell.closeApproved || !shell.rendererReady || mainWindow.crashed) {
    shell.closeApproved = true;
    void mainWindow.destroy();
    return;
  }
  if (shell.closeAsking) return;
  shell.closeAsking = true;
  shell.notify('app:closeRequest');
  shell.closeWatchdog = setTimeout(() => approveClose(shell), PATIENCE);
}

/** A page that is gone answers no question: the next close begins anew. */
export function resetClose(shell: ShellState): void {
  stopCloseWatchdog(shell);
  shell.closeAsking = false;
  shell.closeApproved = false;
}

export function closeHandlers(shell: ShellState): Handlers<CloseRequests> {
  return {
    'app:askClose': async ({ title, message, detail, buttons }) => {
      stopCloseWatchdog(shell); // the user may take any time
      if (shell.mainWindow === null) return 2;
      return shell.mainWindow.ask({
        title: title || 'Trivane',
        message: message ?? '',
        detail: detail || undefined,
        buttons: buttons?.length === 3 ? buttons.map(String) : BUTTONS,
        defaultId: 0,
        cancelId: 2,
      });
    },
    'app:closeReply': (ok) => {
      stopCloseWatchdog(shell);
      shell.closeAsking = false;
      if (ok === true) approveClose(shell);
      else sendPending(shell);
    },
    'app:closeBusy': () => stopCloseWatchdog(shell),
  };
}

function approveClose(shell: ShellState): void {
  shell.closeAsking = false;
  shell.closeApproved = true;
  shell.windowWanted ||= shell.pendingPath !== null; // it was handed over while the page was asked
  askToClose(shell);
}

function stopCloseWatchdog(shell: ShellState): void {
  clearTimeout(shell.closeWatchdog);
  shell.closeWatchdog = undefined;
}
