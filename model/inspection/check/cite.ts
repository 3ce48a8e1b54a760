import { inLanguage, type Language } from '#model/language.ts';
import type { CheckCite } from './standardDef.ts';

/** Citations of one copy of a standard, whose printed page numbers run that many behind those of the file. */
export const citesBehind =
  (pages: number) =>
  (ref: CheckCite['ref'], page: number): CheckCite => ({ ref, page, label: String(page - pages) });

/** With the page as it is printed there: "Table 3 · s. 28". */
export const citeText = ({ ref, page, label = `${page}` }: CheckCite, lang: Language): string =>
  page === undefined ? inLanguage(ref, lang) : `${inLanguage(ref, lang)} · ${lang === 'tr' ? 's.' : 'p.'} ${label}`;
