// What the desktop does for the application: its folders, and opening files and addresses with other programs.
import { spawn } from 'node:child_process';
import { access, stat } from 'node:fs/promises';
import { homedir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import type { Bilingual, Words } from '#model/language.ts';
import { runProgram } from './program.ts';

const NAME = 'Trivane';
const FOLDERS = {
  documents: { name: 'Documents', xdg: 'DOCUMENTS', windows: 'fdd39ad0-238f-46af-adb4-6c85480369c7' },
  downloads: { name: 'Downloads', xdg: 'DOWNLOAD', windows: '374de290-123f-4565-9164-39c4925e467b' },
};

/** The user's documents or downloads, or the folder in which the application keeps its own files. */
export async function folder(kind: 'documents' | 'downloads' | 'appData'): Promise<string> {
  if (kind === 'appData') return appData();
  const { name, xdg, windows } = FOLDERS[kind];
  if (process.platform === 'win32') return (await import('./windows.ts')).knownFolder(windows);
  const usual = path.join(homedir(), name);
  if (process.platform === 'darwin') return usual;
  const found = (await runProgram('xdg-user-dir', [xdg])).stdout.trim();
  // It answers the home folder when nothing is set.
  return found === '' || path.resolve(found) === homedir() ? usual : found;
}

export function appData(platform = process.platform, env = process.env, home = homedir()): string {
  if (platform === 'win32') return path.win32.join(env.APPDATA || path.win32.join(home, 'AppData', 'Roaming'), NAME);
  if (platform === 'darwin') return path.join(home, 'Library', 'Application Support', NAME);
  return path.join(env.XDG_CONFIG_HOME || path.join(home, '.config'), NAME);
}

/** For what must not lie on a server, as the settings may on Windows. */
export const windowsLocalData = (env = process.env, home = homedir()): string =>
  path.win32.join(env.LOCALAPPDATA || path.win32.join(home, 'AppData', 'Local'), NAME);

/** Hands a web or mail address to the user's browser or mail program; every other kind is refused. Never fails. */
export async function openExternal(url: string): Promise<void> {
  const safe = URL.canParse(url) && ['https:', 'mailto:'].includes(new URL(url).protocol);
  const opened = safe && (await handOver(new URL(url).href).catch(() => false)); // nobody waits for it
  if (!opened) console.error('[main] address not opened:', url);
}

const MISSING: Bilingual = { tr: 'Dosya bulunamadı.', en: 'The file was not found.' };
const REFUSED: Bilingual = { tr: 'Dosya açılamadı.', en: 'The file could not be opened.' };

/** Opens a file or a folder with the user's program for it. Answers the failure in words, or an empty text. */
export async function openPath(file: string): Promise<Words> {
  const found = await stat(file).catch(() => null);
  if (found === null) return MISSING;
  // Without the separator Windows may take the folder "a" for the program "a.exe" beside it.
  const target = path.join(path.resolve(file), found.isDirectory() ? path.sep : '');
  return (await handOver(target)) ? '' : REFUSED;
}

/** Shows a file, selected, in the file manager. Answers like openPath. */
export async function reveal(file: string): Promise<Words> {
  const target = path.resolve(file);
  if (!(await exists(target))) return MISSING;
  return (await select(target)) ? '' : openPath(path.dirname(target));
}

async function select(file: string): Promise<boolean> {
  if (process.platform === 'win32') return (await import('./windows.ts')).reveal(file);
  if (process.platform === 'darwin') return (await runProgram('open', ['-R', file])).code === 0;
  const manager = 'org.freedesktop.FileManager1';
  const items = `array:string:${pathToFileURL(file).href.replaceAll(',', '%2C')}`; // a comma would end the item
  const to = [`--dest=${manager}`, `/${manager.replaceAll('.', '/')}`, `${manager}.ShowItems`];
  return (await runProgram('dbus-send', ['--session', '--print-reply', ...to, items, 'string:'])).code === 0;
}

async function handOver(target: string): Promise<boolean> {
  if (process.platform === 'win32') return (await (await import('./windows.ts')).shellOpen(target)) === 0;
  const opener = spawn(process.platform === 'darwin' ? 'open' : 'xdg-open', [target], {
    stdio: 'ignore',
    detached: true, // the other program outlives us
  });
  const code = new Promise((resolve) => opener.once('exit', resolve).once('error', resolve));
  // It may stay as long as the program that it has started: no failure by then is a success.
  const first = await Promise.race([code, sleep(2000, 0, { ref: false })]);
  opener.unref();
  return first === 0;
}

function exists(file: string): Promise<boolean> {
  return access(file).then(
    () => true,
    () => false,
  );
}
