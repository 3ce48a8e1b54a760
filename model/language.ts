// The two languages in which the program speaks.
export type Language = 'tr' | 'en';

/** One text in both languages. */
export type Bilingual = Record<Language, string>;
