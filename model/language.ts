// The two languages in which the program speaks.
export type Language = 'tr' | 'en';

/** One text in both languages. */
export type Bilingual = Record<Language, string>;

/** One text for both languages, or one for each. */
export type Words = string | Bilingual;

export const inLanguage = (words: Words, lang: Language): string => (typeof words === 'string' ? words : words[lang]);

/** A text that is put together, written once for each language. */
export const inBoth = (write: (lang: Language) => string): Bilingual => ({ tr: write('tr'), en: write('en') });
