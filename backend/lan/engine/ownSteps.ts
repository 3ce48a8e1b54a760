// Whether users take back what they have just added or deleted themselves.
import { SYSTEM } from './Changes.ts';
import type { JournalEntry, SyncActor } from './Engine.ts';

/** So long after it, in ms. A session that nobody uses ends then, too. */
const UNDO_TIME = 12 * 3_600_000;

/** `entries` are those of the record, the oldest first; `now` is in ms. */
export function isOwnStep(entries: readonly JournalEntry[], { deviceId, user }: SyncActor, now: number): boolean {
  const last = entries.at(-1);
  // A deletion by itself, else all since the record came.
  const begin = last?.deleted ? entries.length - 1 : entries.findLastIndex(({ deleted }) => deleted) + 1;
  const [first, ...others] = entries.slice(begin);
  if (!first || (begin === 0 && !first.deleted && first.rev !== 1)) return false; // it is older than what is known
  const isHis = ({ by }: JournalEntry) => by.deviceId === deviceId && by.user === user;
  const isServers = ({ by }: JournalEntry) => by.deviceId === SYSTEM.deviceId;
  return isHis(first) && others.every((one) => isHis(one) || isServers(one)) && now - Date.parse(first.at) < UNDO_TIME;
}
