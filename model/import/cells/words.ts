// The words of a header, without case, accents and punctuation.
import { fold } from '#model/search.ts';

const BETWEEN_WORDS = /[^a-z0-9%#]+/;

/** Programs export names such as StampNumber and WELDER1. */
const RUN_TOGETHER = /(?<=\p{Ll})(?=\p{Lu})|(?<=\p{L}{4})(?=\d)/gu;

/** "Welder's ID" */
const OF_SOMEBODY = /['’]s\b/gi;
const DIAMETER = /[øØ⌀]/g;

/** "Kaynak No." is kaynak and no. */
export const foldWords = (text: string): string[] =>
  fold(text.replace(OF_SOMEBODY, '').replace(RUN_TOGETHER, ' ').replace(DIAMETER, ' dia '))
    .split(BETWEEN_WORDS)
    .filter(Boolean);

/** "Çap (inç)" is capinc. */
export const foldName = (text: string): string => foldWords(text).join('');
