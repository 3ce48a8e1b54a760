import type { Bilingual } from '../../../model/language.ts';

/** As the refusal of a field whose record keeps no more than so many characters. */
export const tooLong =
  (longest: number) =>
  (text: string): Bilingual | undefined =>
    text.length > longest ? { tr: `En çok ${longest} karakter.`, en: `At most ${longest} characters.` } : undefined;
