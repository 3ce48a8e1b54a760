import { isDay } from '../days.ts';
import type { Language } from '../language.ts';

/** A day as it is read: 05.03.2025 in Turkish. Whatever else was entered for it stays as it is. */
export const formatDate = (day: string | undefined, lang: Language): string =>
  day !== undefined && lang === 'tr' && isDay(day) ? day.split('-').reverse().join('.') : (day ?? '');
