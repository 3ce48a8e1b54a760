// What windows.ts asks of the Windows shell, on a thread of its own: these calls show something or take long.
import { parentPort, workerData } from 'node:worker_threads';
import koffi from 'koffi';
import { succeeded } from './windowsCom.ts';
import { fileDialog } from './windowsDialog.ts';

const ole = koffi.load('ole32.dll');
const shell = koffi.load('shell32.dll');
const user = koffi.load('user32.dll');

koffi.struct('SHELLEXECUTEINFOW', {
  size: 'uint32',
  flags: 'uint32',
  window: 'void *',
  verb: 'str16',
  file: 'str16',
  parameters: 'str16',
  folder: 'str16',
  show: 'int32',
  result: 'intptr',
  idList: 'void *',
  className: 'str16',
  classKey: 'void *',
  hotKey: 'uint32',
  monitor: 'void *',
  process: 'void *',
});
const ShellExecuteExW = shell.func('bool ShellExecuteExW(_Inout_ SHELLEXECUTEINFOW *info)');
const FLAGS = 0x100 /* done at its return: this thread ends then */ | 0x400; /* no message box for a failure */
const SHOW_NORMAL = 1;

function open(target: string): number {
  const info = { size: koffi.sizeof('SHELLEXECUTEINFOW'), flags: FLAGS, file: target, show: SHOW_NORMAL, result: 0 };
  return ShellExecuteExW(info) ? 0 : info.result;
}

const ILCreateFromPathW = shell.func('void *ILCreateFromPathW(str16 path)');
const ILFree = shell.func('void ILFree(void *list)');
const SHOpenFolderAndSelectItems = shell.func(
  'int32 SHOpenFolderAndSelectItems(void *list, uint32 count, void *items, uint32 flags)',
);

function reveal(file: string): boolean {
  const list = ILCreateFromPathW(file);
  if (!list) return false;
  try {
    return SHOpenFolderAndSelectItems(list, 0, null, 0) >= 0;
  } finally {
    ILFree(list);
  }
}

const calls = { fileDialog, open, reveal };
export type ShellCalls = typeof calls;

const CoInitializeEx = ole.func('int32 CoInitializeEx(void *reserved, uint32 kind)');
const ONE_THREAD = 0x2 | 0x4;
succeeded('CoInitializeEx', CoInitializeEx(null, ONE_THREAD));

// Node doesn't say that it can draw at every scale, so Windows would enlarge its dialogs like a picture: blurred.
const SetThreadDpiAwarenessContext = user.func('void *SetThreadDpiAwarenessContext(intptr context)');
const PER_MONITOR = -4;
SetThreadDpiAwarenessContext(PER_MONITOR);

// Only who has made the last input may bring a window to the front; an empty movement of the mouse counts.
const mouse_event = user.func('void mouse_event(uint32 kind, uint32 x, uint32 y, uint32 data, uintptr extra)');
mouse_event(0, 0, 0, 0, 0);

const { name, args } = workerData as { name: keyof ShellCalls; args: unknown[] };
parentPort?.postMessage((calls[name] as (...args: unknown[]) => unknown)(...args));
