import type { Language } from '#model/language.ts';

/** The first row numbers of several. */
export const rowsText = (rows: readonly (number | string)[], named: number): string =>
  rows.slice(0, named).join(', ') + (rows.length > named ? ' …' : '');

/** Days within a text as the language writes them. */
export const withDays = (text: string, language: Language): string =>
  language === 'tr' ? text.replace(/\b(\d{4})-(\d\d)-(\d\d)\b/g, '$3.$2.$1') : text;
