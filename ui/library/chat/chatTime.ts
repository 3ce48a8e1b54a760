import type { InUse } from '#ui/text/texts.ts';
import type { CHAT } from './texts.ts';

/** How long ago a message was written; empty for a time that can't be read. */
export function relativeTime(
  stamp: string,
  text: Pick<InUse<typeof CHAT>, 'now' | 'minAgo' | 'hourAgo' | 'dayAgo'>,
  now = Date.now(),
): string {
  const minutes = Math.floor((now - Date.parse(stamp.replace(' ', 'T'))) / 60_000);
  if (Number.isNaN(minutes)) return '';
  if (minutes < 1) return text.now;
  if (minutes < 60) return text.minAgo({ n: minutes });
  const hours = Math.floor(minutes / 60);
  return hours < 24 ? text.hourAgo({ n: hours }) : text.dayAgo({ n: Math.floor(hours / 24) });
}
