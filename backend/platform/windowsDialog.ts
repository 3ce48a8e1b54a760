// The file dialog of Windows itself.
import path from 'node:path';
import koffi from 'koffi';
import type { DialogRequest, FileFilter } from './dialogs.ts';
import { answer, guid, method, succeeded } from './windowsCom.ts';

const ole = koffi.load('ole32.dll');
const shell = koffi.load('shell32.dll');
const user = koffi.load('user32.dll');

const CoCreateInstance = ole.func(
  'int32 CoCreateInstance(void *kind, void *outer, uint32 context, void *interface, _Out_ void **object)',
);
const CoTaskMemFree = ole.func('void CoTaskMemFree(void *memory)');
const SHCreateItemFromParsingName = shell.func(
  'int32 SHCreateItemFromParsingName(str16 path, void *context, void *interface, _Out_ void **item)',
);
const SHELL_ITEM = '43826d1e-e718-42ee-bc55-a1e261c37bfe';
const IN_THIS_PROCESS = 1;

// Registered before the prototypes below, because the one of SetFileTypes is parsed at once and
// names this struct.
koffi.struct('COMDLG_FILTERSPEC', { name: 'str16', patterns: 'str16' });
/**
 * Place 2 is Release in every COM table, so one function serves the dialog, the list and the
 * items. It returns the remaining count, which passes as success.
 */
const release = method(2, 'Release');
/**
 * The numbers are places in the object's method table, counted from 0 with inherited methods
 * included; a wrong one would call another method.
 */
const dialog = {
  show: method(3, 'Show', 'void *owner'),
  setFilters: method(4, 'SetFileTypes', 'uint32 count, COMDLG_FILTERSPEC *filters'),
  setOptions: method(9, 'SetOptions', 'uint32 options'),
  setFolder: method(12, 'SetFolder', 'void *item'),
  setName: method(15, 'SetFileName', 'str16 name'),
  setTitle: method(17, 'SetTitle', 'str16 title'),
  result: method(20, 'GetResult', '_Out_ void **item'),
  setExtension: method(22, 'SetDefaultExtension', 'str16 extension'),
  results: method(27, 'GetResults', '_Out_ void **items'),
};
const items = {
  count: method(7, 'GetCount', '_Out_ uint32 *count'),
  at: method(8, 'GetItemAt', 'uint32 place, _Out_ void **item'),
};
const displayName = method(5, 'GetDisplayName', 'int32 kind, _Out_ void **name');
/**
 * The parameter is a signed int32, so | 0 turns 0x80058000 into -2147123200 with the same bits.
 */
const FILE_SYSTEM_PATH = 0x80058000 | 0;

const OPEN = ['dc1c5a9c-e88a-4dde-a5a1-60f82a20aef7', 'd57c7288-d4ad-4768-be02-9d969532d960'] as const;
const SAVE = ['c0b4e2f3-ba21-4773-8dba-335ec946eb8b', '84bccd23-5fde-4cdb-aea4-af64b83d78ab'] as const;
/**
 * Unsigned, because succeeded() stores the code after >>> 0; the signed form would not match.
 */
const CANCELLED = 0x800704c7;

/** Only what has a path, only folders that exist, and the process keeps its working folder. */
const ALWAYS = 0x40 | 0x800 | 0x8;
const MULTIPLE = 0x200;
const KIND = { open: 0x1000 /* existing files */, save: 0x2 /* asks before it replaces */, folder: 0x20 };

/**
 * Needs COM initialised on the calling thread and blocks it in Show until the user has answered.
 * Settings come before Show, results after it.
 */
export function fileDialog(request: DialogRequest, ownerProcess: number): string[] | null {
  const { kind, multiple, title, folder, name, filters } = request;
  const [type, face] = (kind === 'save' ? SAVE : OPEN).map(guid);
  const box = answer<bigint>((place) =>
    succeeded('CoCreateInstance', CoCreateInstance(type, null, IN_THIS_PROCESS, face, place)),
  );
  try {
    // For several existing files this gives 0x848 | 0x1000 | 0x200 = 0x1a48.
    dialog.setOptions(box, ALWAYS | KIND[kind] | (multiple ? MULTIPLE : 0));
    if (title) dialog.setTitle(box, title);
    if (filters.length > 0) dialog.setFilters(box, filters.length, filters.map(filterSpec));
    const extension = filters[0]?.extensions[0];
    if (kind === 'save' && extension && extension !== '*') dialog.setExtension(box, extension);
    if (name) dialog.setName(box, name);
    if (folder) openIn(box, folder);
    dialog.show(box, mainWindow(ownerProcess));
    if (!multiple) return [pathOf(answer<bigint>((place) => dialog.result(box, place)))];
    // Place 27 is GetResults only in the open dialog's table, so multiple must not be combined
    // with save.
    const chosen = answer<bigint>((place) => dialog.results(box, place));
    const count = answer<number>((place) => items.count(chosen, place));
    const paths = Array.from({ length: count }, (_, i) => pathOf(answer((place) => items.at(chosen, i, place))));
    release(chosen);
    return paths;
  } catch (failure) {
    // Cancelling arrives as a failure code of Show, which method() has thrown; the dialog is still
    // released before null is returned.
    if ((failure as { code?: number }).code === CANCELLED) return null;
    throw failure;
  } finally {
    release(box);
  }
}

function filterSpec({ name, extensions }: FileFilter) {
  // The extensions 'png' and 'jpg' become '*.png;*.jpg'.
  return { name, patterns: extensions.map((ext) => (ext === '*' ? '*.*' : `*.${ext}`)).join(';') };
}

/** A folder that is gone leaves the dialog where the last one ended. */
function openIn(box: bigint, folder: string): void {
  const place: [bigint | null] = [null];
  // The place stays null when this fails; answer() would throw instead, and no dialog would
  // appear. Normalizing turns 'C:/a' into the backslash form.
  SHCreateItemFromParsingName(path.win32.normalize(folder), null, guid(SHELL_ITEM), place);
  if (place[0] === null) return;
  dialog.setFolder(box, place[0]);
  release(place[0]);
}

/**
 * Releases the item once its path is read, so the caller must not use it afterwards. The name is
 * freed only after decoding has copied it.
 */
function pathOf(item: bigint): string {
  const name = answer<bigint>((place) => displayName(item, FILE_SYSTEM_PATH, place));
  try {
    return koffi.decode.string16(name);
  } finally {
    CoTaskMemFree(name);
    release(item);
  }
}

koffi.proto('bool EachWindow(void *window, intptr data)');
const EnumWindows = user.func('bool EnumWindows(EachWindow *each, intptr data)');
const GetWindowThreadProcessId = user.func('uint32 GetWindowThreadProcessId(void *window, _Out_ uint32 *process)');
const IsWindowVisible = user.func('bool IsWindowVisible(void *window)');
const GetWindow = user.func('void *GetWindow(void *window, uint32 relation)');
const OWNER = 4;

/** The process's uppermost window that belongs to no other; null without one. */
function mainWindow(process: number): bigint | null {
  let found: bigint | null = null;
  // Windows come from the top down and returning false ends the walk, so the first match is the
  // uppermost. The callback runs before EnumWindows returns.
  EnumWindows((window: bigint) => {
    const owner: [number] = [0];
    GetWindowThreadProcessId(window, owner);
    if (owner[0] === process && IsWindowVisible(window) && !GetWindow(window, OWNER)) found = window;
    return found === null;
  }, 0);
  return found;
}
