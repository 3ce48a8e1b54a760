// Drawing files are known by their ending.
import { hasExt } from '../../model/fileName.ts';

export const EXT = 'velkor';
export const LEGACY_EXT = 'vnl';

export function isDrawingPath(file: string): boolean {
  return hasExt(file, EXT) || hasExt(file, LEGACY_EXT);
}

/** The last drawing on a command line; its first entry is the program itself. */
export function pickDrawingArg(argv: readonly unknown[]): string | null {
  const args = argv.slice(1).filter((arg) => typeof arg === 'string');
  return args.map(plainArg).findLast((arg) => !arg.startsWith('-') && isDrawingPath(arg)) ?? null;
}

function plainArg(arg: string): string {
  const text = arg.trim();
  return text.startsWith('"') && text.endsWith('"') ? text.slice(1, -1) : text;
}
