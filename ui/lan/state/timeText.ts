import { currentLanguage } from '../../text/language.ts';

/** An ISO time with its day, as people here write it. */
export function timeText(iso: string | null | undefined): string {
  const time = new Date(iso ?? '');
  return Number.isNaN(time.getTime()) ? '—' : time.toLocaleString(currentLanguage() === 'tr' ? 'tr-TR' : 'en-GB');
}
