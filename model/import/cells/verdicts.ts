// Words that say how an examination ended, and welding positions.
import { oncePerText, oncePerVersion } from '#model/perRecord.ts';
import { fold } from '#model/search.ts';
import { parseVerdict } from '#model/weldlog/columns/cellParsers.ts';
import type { Verdict } from '#model/weldlog/record/weld.ts';
import type { CellColumn } from './parse.ts';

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

/**
 * What the marks of a column mean where that is not what they say alone: as a legend tells, or nothing. Beside letters that
 * nobody knows the others may mean something else, too: "K" is "Kabul", but beside "G" it is "Kaldı".
 */
const marksOf = oncePerVersion((column: CellColumn): ReadonlyMap<string, Verdict | ''> => {
  const texts = [...column.texts()].map((text) => fold(text).trim());
  const letters = texts.filter((text) => /^\p{L}$/u.test(text) && !column.legend.has(text));
  const isStrange = letters.some((letter) => verdictOf(letter) === '');
  const unclear = isStrange ? letters.filter((letter) => letter === 'x' || !letters.includes('r')) : [];
  // Who has passed, or who waits?
  const passed = texts.some((text) => verdictOf(text) === 'accept') ? [] : letters.filter((letter) => letter === 'p');
  return new Map([...[...unclear, ...passed].map((letter) => [letter, ''] as const), ...column.legend]);
});

const reader = (read: (text: string) => Verdict | '') => {
  const ofColumn = oncePerVersion((column: CellColumn) =>
    oncePerText((text) => marksOf(column).get(fold(text).trim()) ?? read(text)),
  );
  return (text: string, column?: CellColumn) => (column ? ofColumn(column)(text) : read(text));
};
/** The verdict in the light of its column. */
export const verdictIn = reader(verdictOf);

const NOT_PASSED =
  /\b(?:not (?:yet )?(?:certified|qualified|issued|successful)|disqualified|(?:does|did) not (?:meet|comply|pass)|karsilamam\w+|saglamam\w+|onaylanmadi|verilmedi|verilmez|kazanamadi|gecemedi|tekrar sinav|yeniden sinav|retest|resit)\b/;
const PASSED =
  /\b(?:uygundur|basarili(?:dir)?|gecti|gecmistir|hak kazan(?:di|mistir)|passed|successful(?:ly)?|certified|qualified|gecerli(?:dir)?|valid|meets (?:the )?requirements|onayla(?:ndi|nmistir)|(?:verile|duzenlene)bilir|verildi|verilir|duzenlendi)[. ]*$/;
const IN_PART = /sart|kismen|kismi|condition|provisional|partial|gecici/;
export const CROSS = /^[x×✗✘☒]$/i;
const REPAIR = /repair|tamir/i;

/** How a test of a welder ended, also in a sentence. */
function testVerdict(text: string): Verdict | '' {
  // Crosses mark what somebody may weld, and repairs are their work.
  const said = CROSS.test(text) || REPAIR.test(text) ? '' : verdictOf(text);
  if (said) return said;
  const folded = fold(text);
  if (NOT_PASSED.test(folded)) return 'reject';
  return PASSED.test(folded) && !IN_PART.test(folded) ? 'accept' : '';
}

export const testVerdictIn = reader(testVerdict);

const POSITION = '(?:P[A-HJ]|[HJ]-?L045|[1-6][GF]R?)';
const POSITIONS = new RegExp(`^${POSITION}(?:\\s*[+,/]\\s*${POSITION})*$`, 'i');

export const looksLikePosition = (text: string): boolean => POSITIONS.test(text.trim());
