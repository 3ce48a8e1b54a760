// The system's own dialogs for files and folders. While one is open, the window takes no input.
import path from 'node:path';
import { errText } from '#model/errText.ts';
import { inLanguage, type Language, type Words } from '#model/language.ts';
import { askOsascript } from './osascript.ts';
import type { AppWindow } from './window.ts';
import { askZenity, NO_ZENITY } from './zenity.ts';

export interface FileFilter {
  name: Words;
  /** Without their points; "*" stands for every file. */
  extensions: string[];
}

export interface FileQuery {
  title?: Words;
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
  filters: { name: string; extensions: string[] }[];
  multiple: boolean;
}

/** Null when the user cancelled, here as in the others. From then on the page may ask for these files by their paths. */
export async function openFiles(
  window: AppWindow,
  query: FileQuery & { multiple?: boolean } = {},
): Promise<string[] | null> {
  const files = await ask(window, 'open', query);
  for (const file of files ?? []) window.chosen.add(file);
  return files;
}

/** Before it answers the path of an existing file, the dialog has asked whether that may be replaced. */
export async function saveFile(window: AppWindow, query: FileQuery = {}): Promise<string | null> {
  return (await ask(window, 'save', query))?.[0] ?? null;
}

/** The user may create the folder there and then. */
export async function pickFolder(
  window: AppWindow,
  query: Pick<FileQuery, 'title' | 'proposal'> = {},
): Promise<string | null> {
  return (await ask(window, 'folder', query))?.[0] ?? null;
}

export function dialogRequest(
  kind: DialogRequest['kind'],
  { title, proposal = '', filters = [], multiple = false }: FileQuery & { multiple?: boolean },
  language: Language = 'tr',
): DialogRequest {
  const within = kind === 'folder' ? proposal : path.dirname(proposal);
  const name = kind === 'folder' ? '' : path.basename(proposal);
  return {
    kind,
    title: title && inLanguage(title, language),
    folder: path.isAbsolute(within) ? within : undefined,
    name,
    filters: filters.map((filter) => ({ ...filter, name: inLanguage(filter.name, language) })),
    multiple,
  };
}

function ask(
  window: AppWindow,
  kind: DialogRequest['kind'],
  query: FileQuery & { multiple?: boolean },
): Promise<string[] | null> {
  return window.modal(async () => {
    if (window.closed) return null;
    const closed = new AbortController();
    const close = () => closed.abort();
    window.once('closed', close);
    try {
      const request = dialogRequest(kind, query, await window.language());
      if (process.platform === 'win32')
        return await (await import('./windows.ts')).fileDialog(request, window.processId);
      return await (process.platform === 'darwin' ? askOsascript : askZenity)(request, closed.signal);
    } catch (cause) {
      if (closed.signal.aborted) return null;
      // Whoever wanted the dialog only knows that it failed, not what helps.
      if (errText(cause) === NO_ZENITY.tr)
        void window.ask({ title: 'Trivane', message: NO_ZENITY, buttons: ['OK'], defaultId: 0, cancelId: 0 });
      throw cause;
    } finally {
      window.off('closed', close);
    }
  });
}
