// The words of a header, without case, accents and punctuation.
import { fold } from '../../search.ts';

const BETWEEN_WORDS = /[^a-z0-9%#]+/;

/** "Kaynak No." is kaynak and no. */
export const foldWords = (text: string): string[] => fold(text).split(BETWEEN_WORDS).filter(Boolean);

/** "Çap (inç)" is capinc. */
export const foldName = (text: string): string => foldWords(text).join('');
