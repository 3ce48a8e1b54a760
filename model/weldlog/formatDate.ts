import { dayToDate, isDay } from '#model/days.ts';
import type { Language } from '#model/language.ts';
import { oncePerText } from '#model/perRecord.ts';

/** A day as it is read: 05.03.2025 in Turkish. Whatever else was entered for it stays as it is. */
export const formatDate = (day: string | undefined, lang: Language): string =>
  day !== undefined && lang === 'tr' && isDay(day) ? day.split('-').reverse().join('.') : (day ?? '');

/** The same for the cell of a workbook. There are few days in a site's life, and many cells. */
const cellOf = oncePerText((day): Date | string => dayToDate(day) ?? day);
export const dateCell = (day: string | undefined): Date | string | undefined => (day ? cellOf(day) : undefined);
