// Searching in what people see: İŞÇİ, işçi and isci are one.

const MARKS = /\p{M}/gu;

// biome-ignore lint/suspicious/noControlCharactersInRegex: all of ASCII
const PLAIN = /^[\x00-\x7f]*$/;

/** The Turkish lower case would give the same here, but takes three times as long. */
export function fold(text: string): string {
  const lower = text.toLowerCase();
  return PLAIN.test(text) ? lower : lower.replaceAll('ı', 'i').normalize('NFD').replace(MARKS, '');
}

/** Whether what was typed stands somewhere in the texts, read one after the other. */
export function matches(typed: string, ...texts: (string | undefined)[]): boolean {
  return fold(texts.filter(Boolean).join(' ')).includes(fold(typed.trim()));
}

/** A pattern for a regular expression that finds this very text. */
export const literally = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

const APART = /[\s\u00a0\u202f\-_./\\\u2010-\u2015]/g;
const LEADING_ZEROS = /(?<!\d)0+(?=\d)/g;

/** "T1-V01-003" is "T1-V1-3". */
export const withoutLeadingZeros = (text: string): string => text.replace(LEADING_ZEROS, '');

/** The key under which different writings of a number are the same: "Ş-12 / A" is "s12a". */
export function normKey(text: string, { ignoreLeadingZeros = false } = {}): string {
  const key = fold(text.trim()).replace(APART, '');
  return ignoreLeadingZeros ? withoutLeadingZeros(key) : key;
}
