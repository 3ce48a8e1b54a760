// The words of a header, without case, accents and punctuation.
import { fold } from '#model/search.ts';

const BETWEEN_WORDS = /[^a-z0-9%#]+/;

/** Programs export names such as StampNumber. */
const RUN_TOGETHER = /(?<=\p{Ll})(?=\p{Lu})/gu;

/** "Kaynak No." is kaynak and no. */
export const foldWords = (text: string): string[] =>
  fold(text.replace(RUN_TOGETHER, ' ')).split(BETWEEN_WORDS).filter(Boolean);

/** "Çap (inç)" is capinc. */
export const foldName = (text: string): string => foldWords(text).join('');
