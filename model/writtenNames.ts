// Records call a welder, a procedure or a heat by what is written on it. When that is corrected, those that name it can follow.
import { literally } from './search.ts';

export type NameKind = 'stamp' | 'wps' | 'heat';

/** What names it. "signed" is a weld whose approval vouches for the name; a "setting" gives it to new welds. */
export type Namer = 'weld' | 'signed' | 'plate' | 'setting' | 'test' | 'exam' | 'inspection';

/** Answers the text as it is to read from now on. The id is that of what names it, the member tells its texts apart. */
export type Rewrite = (text: string, namer: Namer, id: string, member: string) => string;

const [LETTER, DIGIT] = [/\p{L}/u, /\p{N}/u];

/** In free words "12" may be a size as well. Only a number with letters and digits is sure to be meant. */
export const withNumberInWords = (text: string, from: string, to: string): string =>
  LETTER.test(from) && DIGIT.test(from) ? withNumber(text, from, to) : text;

/** The text with another number in place of this one. A longer one that begins or ends like it stays: "W-1" is not in "W-10". */
export function withNumber(text: string, from: string, to: string): string {
  if (!LETTER.test(from) && !DIGIT.test(from)) return text; // a dash stands for none
  const whole = `(?<![\\p{L}\\p{N}_]|[\\p{L}\\p{N}][-.])${literally(from)}(?![\\p{L}\\p{N}_]|[-.][\\p{L}\\p{N}]|/\\p{N})`;
  return text.replace(new RegExp(whole, 'giu'), () => to);
}
