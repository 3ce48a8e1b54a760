// The system's own dialogs for files and folders. While one is open, the window takes no input.
import path from 'node:path';
import { errText } from '../../model/errText.ts';
import { askOsascript } from './osascript.ts';
import type { AppWindow } from './window.ts';
import { askZenity, NO_ZENITY } from './zenity.ts';

export interface FileFilter {
  name: string;
  /** Without their points; "*" stands for every file. */
  extensions: string[];
}

export interface FileQuery {
  title?: string;
  /** A path or a bare name. */
  proposal?: string;
  filters?: FileFilter[];
}

/** What the dialogs of every system are asked. */
export interface DialogRequest {
  kind: 'open' | 'save' | 'folder';
  /** Without one the dialog has the system's own, in the user's language. */
  title?: string;
  /** Where the dialog opens; without one, where the last one ended. */
  folder?: string;
  /** The name that it offers. */
  name: string;
  filters: FileFilter[];
  multiple: boolean;
}

/** Null when the user cancelled, here as in the others. From then on the page may ask for these files by their paths. */
export async function openFiles(
  window: AppWindow,
  query: FileQuery & { multiple?: boolean } = {},
): Promise<string[] | null> {
  const files = await ask(window, { ...dialogRequest('open', query), multiple: query.multiple === true });
  for (const file of files ?? []) window.chosen.add(file);
  return files;
}

/** Before it answers the path of an existing file, the dialog has asked whether that may be replaced. */
export async function saveFile(window: AppWindow, query: FileQuery = {}): Promise<string | null> {
  return (await ask(window, dialogRequest('save', query)))?.[0] ?? null;
}

/** The user may create the folder there and then. */
export async function pickFolder(
  window: AppWindow,
  query: Pick<FileQuery, 'title' | 'proposal'> = {},
): Promise<string | null> {
  return (await ask(window, dialogRequest('folder', query)))?.[0] ?? null;
}

export function dialogRequest(
  kind: DialogRequest['kind'],
  { title, proposal = '', filters = [] }: FileQuery,
): DialogRequest {
  const within = kind === 'folder' ? proposal : path.dirname(proposal);
  const name = kind === 'folder' ? '' : path.basename(proposal);
  return { kind, title, folder: path.isAbsolute(within) ? within : undefined, name, filters, multiple: false };
}

function ask(window: AppWindow, request: DialogRequest): Promise<string[] | null> {
  return window.modal(async () => {
    if (window.closed) return null;
    const closed = new AbortController();
    const close = () => closed.abort();
    window.once('closed', close);
    try {
      if (process.platform === 'win32')
        return await (await import('./windows.ts')).fileDialog(request, window.processId);
      return await (process.platform === 'darwin' ? askOsascript : askZenity)(request, closed.signal);
    } catch (cause) {
      if (closed.signal.aborted) return null;
      // Whoever wanted the dialog only knows that it failed, not what helps.
      if (errText(cause) === NO_ZENITY)
        void window.ask({ title: 'Trivane', message: NO_ZENITY, buttons: ['OK'], defaultId: 0, cancelId: 0 });
      throw cause;
    } finally {
      window.off('closed', close);
    }
  });
}
