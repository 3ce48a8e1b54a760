// The few Win32 calls that Node doesn't have. Loaded on Windows only.
import { Worker } from 'node:worker_threads';
import koffi from 'koffi';
import type { DialogRequest } from './dialogs.ts';
import { answer, guid, succeeded } from './windowsCom.ts';
import type { ShellCalls } from './windowsShell.ts';

const crypt = koffi.load('crypt32.dll');
const kernel = koffi.load('kernel32.dll');
const ole = koffi.load('ole32.dll');
const shell = koffi.load('shell32.dll');
const user = koffi.load('user32.dll');

/** The system's own file dialog, modal to the window of the given process; null when it was cancelled. */
export const fileDialog = (request: DialogRequest, owner: number) => inShell('fileDialog', request, owner);

/** Opens a file or an address with the program that the user has for it. Answers 0, or the shell's code. */
export const shellOpen = (target: string) => inShell('open', target);

/** Shows a file, selected, in its folder; false when that isn't possible. */
export const reveal = (file: string) => inShell('reveal', file);

function inShell<Name extends keyof ShellCalls>(
  name: Name,
  ...args: Parameters<ShellCalls[Name]>
): Promise<ReturnType<ShellCalls[Name]>> {
  const thread = new Worker(new URL('./windowsShell.ts', import.meta.url), { workerData: { name, args } });
  return new Promise((resolve, reject) => thread.once('message', resolve).once('error', reject));
}

koffi.struct('DATA_BLOB', { size: 'uint32', data: 'void *' });
const BLOBS = 'DATA_BLOB *in, void *name, void *salt, void *reserved, void *prompt, uint32 flags, _Out_ DATA_BLOB *out';
const CryptProtectData = crypt.func(`bool CryptProtectData(${BLOBS})`);
const CryptUnprotectData = crypt.func(`bool CryptUnprotectData(${BLOBS})`);
const LocalFree = kernel.func('void *LocalFree(void *memory)');
const NO_PROMPT = 1;

/** Encrypts with the key of the user's Windows account. */
export const protect = (bytes: Uint8Array): Uint8Array => converted(CryptProtectData, bytes);
export const unprotect = (bytes: Uint8Array): Uint8Array => converted(CryptUnprotectData, bytes);

function converted(convert: typeof CryptProtectData, bytes: Uint8Array): Uint8Array {
  const out = { size: 0, data: null };
  const done = convert({ size: bytes.length, data: bytes }, null, null, null, null, NO_PROMPT, out);
  if (!done) throw new Error(`${convert.info.name} failed`);
  try {
    return Uint8Array.from(koffi.decode(out.data, 'uint8', out.size));
  } finally {
    LocalFree(out.data);
  }
}

const SHGetKnownFolderPath = shell.func(
  'int32 SHGetKnownFolderPath(void *id, uint32 flags, void *user, _Out_ void **path)',
);
const CoTaskMemFree = ole.func('void CoTaskMemFree(void *memory)');

/** Asks for the path also of a folder that can't be reached now. */
const DONT_VERIFY = 0x4000;

/** Where one of the user's folders really lies: documents are often kept in OneDrive. */
export function knownFolder(id: string): string {
  const path = answer((place) =>
    succeeded('SHGetKnownFolderPath', SHGetKnownFolderPath(guid(id), DONT_VERIFY, null, place)),
  );
  try {
    return koffi.decode.string16(path);
  } finally {
    CoTaskMemFree(path);
  }
}

const AllowSetForegroundWindow = user.func('bool AllowSetForegroundWindow(uint32 process)');
const ANY_PROCESS = 0xffffffff;

/** Lets the running instance come to the front; without it its window only blinks in the task bar. */
export function allowForeground(): void {
  AllowSetForegroundWindow(ANY_PROCESS);
}

const MessageBoxW = user.func('int32 MessageBoxW(void *owner, str16 text, str16 title, uint32 kind)');
const ERROR = 0x10;

/** Says why there is no window, also to a user without a console. Returns once that is read. */
export function showError(text: string): void {
  MessageBoxW(null, text, 'Trivane', ERROR);
}
