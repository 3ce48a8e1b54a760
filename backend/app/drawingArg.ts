import { isDrawingPath } from '#model/drawing/drawingPath.ts';

/** The last drawing on a command line; its first entry is the program itself. */
export function pickDrawingArg(argv: readonly unknown[]): string | null {
  const args = argv.slice(1).filter((arg) => typeof arg === 'string');
  return args.map(plainArg).findLast((arg) => !arg.startsWith('-') && isDrawingPath(arg)) ?? null;
}

function plainArg(arg: string): string {
  const text = arg.trim();
  return text.startsWith('"') && text.endsWith('"') ? text.slice(1, -1) : text;
}
