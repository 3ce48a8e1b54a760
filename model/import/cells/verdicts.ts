// Words that say how an examination ended, and welding positions.
import { fold } from '#model/search.ts';
import { parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import type { Verdict } from '#model/weldlog/record/weld.ts';

/** Signs that stand for a verdict in lists alone. */
const SIGNS: readonly (readonly [Verdict, RegExp])[] = [
  ['accept', /^[✓✔√☑]$/],
  ['reject', /^[✗✘×x☒]$/],
];

/** Empty when the text is none. */
export function verdictOf(text: string): Verdict | '' {
  const folded = fold(text).trim();
  return SIGNS.find(([, sign]) => sign.test(folded))?.[0] ?? parseVerdict(text);
}

const POSITION = '(?:P[A-HJ]|[HJ]-?L045|[1-6][GF]R?)';
const POSITIONS = new RegExp(`^${POSITION}(?:\\s*[+,/]\\s*${POSITION})*$`, 'i');

export const looksLikePosition = (text: string): boolean => POSITIONS.test(text.trim());
