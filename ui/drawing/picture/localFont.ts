// The font for texts that become paths: one that is installed on this computer.
import { type ParsedFont, parseTtf } from './trueType.ts';

/** The fonts by preference, under the names that they have in themselves. */
const NAMES = [/^Inter(-Regular|Variable)?$/i, /^SegoeUI$/i, /^ArialMT$/i, /^Arial$/i];

interface InstalledFont {
  postscriptName: string;
  blob(): Promise<Blob>;
}
declare global {
  /** Missing in some browsers. The first list takes it 3 to 6 s. */
  var queryLocalFonts: (() => Promise<InstalledFont[]>) | undefined;
}

let found: Promise<ParsedFont | null> | undefined;

/** Looked for once, so ask for it as soon as it may be needed. Null when there is none, or no access to any. */
export function localPathFont(): Promise<ParsedFont | null> {
  found ??= firstUsable().catch(() => null); // the texts keep their font then, and the user is told
  return found;
}

async function firstUsable(): Promise<ParsedFont | null> {
  const fonts = (await globalThis.queryLocalFonts?.()) ?? [];
  for (const name of NAMES) {
    const font = fonts.find(({ postscriptName }) => name.test(postscriptName.replace(/\s/g, '')));
    const parsed = font && parseTtf(new Uint8Array(await (await font.blob()).arrayBuffer()));
    if (parsed) return parsed;
  }
  return null;
}
