// File dialogs on Linux, shown by zenity. Every value stands inside its own option, so that it stays a value.
import path from 'node:path/posix';
import { toldError } from '#model/errText.ts';
import { folder } from './desktop.ts';
import type { DialogRequest } from './dialogs.ts';
import { readableLocale } from './locale.ts';
import { type Ending, runProgram } from './program.ts';

const SEPARATOR = '\x1e';

export const NO_ZENITY = {
  tr: 'Dosya pencereleri için zenity gerekir: apt install zenity',
  en: 'File dialogs need zenity: apt install zenity',
};
const noDisplay = () =>
  toldError('Ekran olmadan dosya penceresi açılamaz.', 'Without a display no file dialog can open.');

/** Where the last dialog ended: zenity itself remembers nothing. */
let lastFolder: string | undefined;

export async function askZenity(request: DialogRequest, signal: AbortSignal): Promise<string[] | null> {
  if (!process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) throw noDisplay();
  const place = request.folder ?? lastFolder ?? (await folder('documents'));
  const args = zenityArguments({ ...request, folder: place });
  const chosen = zenityAnswer(await runProgram('zenity', args, { signal, env: await readableLocale() }));
  if (chosen?.[0]) lastFolder = request.kind === 'folder' ? chosen[0] : path.dirname(chosen[0]);
  return chosen;
}

export function zenityArguments({
  kind,
  title = 'Trivane',
  folder = '',
  name,
  filters,
  multiple,
}: DialogRequest): string[] {
  return [
    '--file-selection',
    `--title=${title}`, // its own is "zenity"
    `--filename=${path.join(folder, '/', name)}`, // without a name its end is a slash, which says "inside"
    ...filters.map((filter) => `--file-filter=${filter.name.replaceAll('|', '/')} | ${patterns(filter.extensions)}`),
    ...(kind === 'save' ? ['--save', '--confirm-overwrite'] : []),
    ...(kind === 'folder' ? ['--directory'] : []),
    ...(multiple ? ['--multiple', `--separator=${SEPARATOR}`] : []),
  ];
}

/** The match is case-sensitive there. */
function patterns(extensions: string[]): string {
  const anyCase = (letter: string) => `[${letter.toLowerCase()}${letter.toUpperCase()}]`;
  return extensions.map((ext) => (ext === '*' ? '*' : `*.${ext.replace(/[a-z]/gi, anyCase)}`)).join(' ');
}

export function zenityAnswer({ code, stdout, stderr }: Ending): string[] | null {
  if (code === 0) return stdout.replace(/\n$/, '').split(SEPARATOR);
  if (code === 'ENOENT') throw toldError(NO_ZENITY.tr, NO_ZENITY.en);
  if (/cannot open display/i.test(stderr)) throw noDisplay(); // its code is that of a cancelled dialog
  if (code === 1) return null;
  throw new Error(`zenity: ${stderr.trim() || code}`);
}
