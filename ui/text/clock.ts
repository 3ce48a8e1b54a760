import { dayStamp, dayText } from '#model/days.ts';
import type { Language } from '#model/language.ts';

/** Hours and minutes of an ISO time, here: "17:05" in both languages. */
export const clock = (iso: string): string =>
  new Date(iso).toLocaleTimeString('tr', { hour: '2-digit', minute: '2-digit' });

/**
 * The day and the time of an ISO time, here: "2026-03-05 17:05", in Turkish "05.03.2026 17:05". With seconds where
 * several of a minute stand below each other; a dash for what is no time.
 */
export function moment(iso: string | null | undefined, language: Language, precision?: 'seconds'): string {
  const at = new Date(iso ?? '');
  if (Number.isNaN(at.getTime())) return '—';
  const time = precision ? at.toLocaleTimeString('tr') : clock(at.toISOString());
  return `${dayText(dayStamp(at), language)} ${time}`;
}

/** The stamp of a backup, "2026-03-05_17-05-33", as a time. Whatever else stands beside it stays. */
export const stampText = (stamp: string, language: Language): string =>
  stamp.replace(
    /(\d{4}-\d\d-\d\d)_(\d\d)-(\d\d)-(\d\d)/,
    (_, day, ...time) => `${dayText(day, language)} ${time.slice(0, 3).join(':')}`,
  );
