// Searching in what people see: İŞÇİ, işçi and isci are one.

const MARKS = /\p{M}/gu;

export function fold(text: string): string {
  return text.toLocaleLowerCase('tr').replaceAll('ı', 'i').normalize('NFD').replace(MARKS, '');
}

/** Whether what was typed stands somewhere in the texts, read one after the other. */
export function matches(typed: string, ...texts: (string | undefined)[]): boolean {
  return fold(texts.filter(Boolean).join(' ')).includes(fold(typed.trim()));
}
