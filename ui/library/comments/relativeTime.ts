/*
 * Turns a stamp into a short age, climbing from seconds to years and stopping at the first unit
 * that fits.
 */
import type { LibraryTexts } from '../texts/strings.ts';

/** How long ago something happened; empty for a time that can't be read. */
export function relativeTimeShort(stamp: string, { ago }: Pick<LibraryTexts, 'ago'>, now = Date.now()): string {
  const seconds = Math.round((now - Date.parse(stamp.replace(' ', 'T'))) / 1000);
  if (Number.isNaN(seconds)) return '';
  // Stamps in the future give negative seconds and end here as well.
  if (seconds < 60) return ago.now;
  const minutes = Math.floor(seconds / 60);
  if (minutes < 60) return ago.min({ n: minutes });
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return ago.hour({ n: hours });
  const days = Math.floor(hours / 24);
  if (days < 30) return ago.day({ n: days });
  // 364 days give 12 months, 365 give 1 year.
  return days < 365 ? ago.month({ n: Math.floor(days / 30) }) : ago.year({ n: Math.floor(days / 365) });
}
