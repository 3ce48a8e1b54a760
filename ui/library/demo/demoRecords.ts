// What the demo keeps beside its shared folder. Each record may be damaged, or written by a newer version.
import { choice, flagOr, list, optional, optionalText, record, text, textOr } from '#model/record.ts';
import { CHAT_CHANNEL_DEFAULT } from '../provider/chatInput.ts';
import type { ChatMessage, LibraryNotification } from '../provider/records.ts';

/**
 * The fields are those that DemoProvider stores with an answer; a field added there must be added
 * here to be read.
 */
const notification = record({
  id: text,
  kind: choice(['comment', 'reply'], 'comment'),
  actorId: optionalText,
  actorName: optionalText,
  drawingId: optionalText,
  drawingTitle: optionalText,
  commentId: optionalText,
  text,
  read: flagOr(false),
  createdAt: text,
});

/**
 * The entries of drawings have the shape that sendChat stores, including those marked as missing.
 */
const message = record({
  id: text,
  channel: textOr(CHAT_CHANNEL_DEFAULT),
  authorId: text,
  authorName: text,
  text,
  imageUrl: optionalText,
  drawings: list(record({ id: text, title: text, ownerName: optionalText, missing: optional(flagOr(false)) })),
  created: text,
});

/**
 * Entries are marked and deleted by id, so one without an id could not be reached and is dropped.
 */
const hasId = ({ id }: { id: string }) => id !== '';
/**
 * Returns a new array, which callers may sort in place.
 */
export const readNotifications = (stored: unknown): LibraryNotification[] => list(notification)(stored).filter(hasId);
export const readMessages = (stored: unknown): ChatMessage[] => list(message)(stored).filter(hasId);
