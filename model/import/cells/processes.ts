// Welding processes as lists name them: by number, by their English name, or as the workshop calls them.
import { bareCode } from '#model/qualification/codes/codeSystem.ts';
import { processEntry } from '#model/qualification/codes/processCodes.ts';
import { fold } from '#model/search.ts';

/** By ISO 4063 number. */
const OF_WORKSHOP: readonly (readonly [string, RegExp])[] = [
  ['141', /^(?:argon|tig kaynagi|gazalti tig)/],
  ['111', /^(?:elektro[dt]|ortulu elektro[dt]|ark|el ark|stick)\b/],
  ['121', /^(?:tozalti|toz alti)/],
  ['136', /^(?:ozlu tel|flux cored)/],
  ['135', /^(?:gazalti|gaz alti|mig\/mag|mag\/mig)/],
];

/** "Argon" is 141; other texts stay as they are. */
export function processOfWorkshop(text: string): string {
  const folded = fold(text).trim();
  return OF_WORKSHOP.find(([, name]) => name.test(folded))?.[0] ?? text;
}

/** "GTAW+SAW" names two. */
export const looksLikeProcess = (text: string): boolean =>
  processOfWorkshop(text) !== text ||
  bareCode(text)
    .split(/[\s+/,;&]+/)
    .filter(Boolean)
    .every((part) => processEntry(part) !== undefined);

/** The processes with which a text begins: "141/111 6G" tells more than them. */
export function leadingProcess(text: string): string {
  const [first = ''] = text.trim().split(/\s+(?![+/,&])(?<![+/,&]\s+)/);
  return looksLikeProcess(text) || !looksLikeProcess(first) ? text : first;
}
