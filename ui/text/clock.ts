import { dayStamp, dayText } from '../../model/days.ts';
import type { Language } from '../../model/language.ts';

/** Hours and minutes of an ISO time, here: "17:05" in both languages. */
export const clock = (iso: string): string =>
  new Date(iso).toLocaleTimeString('tr', { hour: '2-digit', minute: '2-digit' });

/** The day and the time of an ISO time, here: "2026-03-05 17:05", in Turkish "05.03.2026 17:05". */
export const moment = (iso: string, language: Language): string =>
  `${dayText(dayStamp(new Date(iso)), language)} ${clock(iso)}`;
