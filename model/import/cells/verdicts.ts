// Words that say how an examination ended, and welding positions.
import { fold } from '#model/search.ts';

export type Verdict = 'accept' | 'reject' | 'pending';

/** An acceptance is a plain word, perhaps in two languages: with more beside it, somebody has to read it. */
const ACCEPTED =
  /^(?:(?:ok|a|k|acc|accept(?:ed|able)?|pass(?:ed)?|kabul(?: edildi)?|uygun(?:dur)?|tamam|olumlu|basarili|gecti|nsd|nad|nil|satisf(?:actory)?|evet|yes)(?:[\s./()]+|$))+$/;

/** In this order: "OK - repair" and "Kabul edilmedi" are rejections. */
const VERDICTS: readonly (readonly [Verdict, RegExp])[] = [
  ['accept', /^[✓✔√☑]$/],
  ['reject', /^[✗✘×x☒]$/],
  ['reject', /uygunsuz|uygun\s*degil|not\s*acc|non[\s-]*acc|n\.?o\.?k\b|reject|fail|unacc|unsat|olumsuz|basarisiz/],
  ['reject', /^(?:ok|kabul|uygun)\s.*(?:degil|m[ae][dz])/],
  ['reject', /tamir|repair|cut\s*out|kesil|^(?:nok|rej|redded|kaldi$|re[dt]\b)/],
  ['accept', ACCEPTED],
  ['pending', /^(?:bekl|pend|wait|hold|acik|open)|^p$/],
];

/** Empty when the text is none. */
export function verdictOf(text: string): Verdict | '' {
  const folded = fold(text).trim();
  return VERDICTS.find(([, words]) => words.test(folded))?.[0] ?? '';
}

const POSITION = '(?:P[A-HJ]|[HJ]-?L045|[1-6][GF]R?)';
const POSITIONS = new RegExp(`^${POSITION}(?:\\s*[+,/]\\s*${POSITION})*$`, 'i');

export const looksLikePosition = (text: string): boolean => POSITIONS.test(text.trim());
