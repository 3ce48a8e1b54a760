import type { ChatDrawingRef } from '../provider/records.ts';

/** A message that is being written. */
export interface ChatDraft {
  text: string;
  image: Blob | null;
  tags: readonly ChatDrawingRef[];
}
export const NO_DRAFT: ChatDraft = { text: '', image: null, tags: [] };

export const isSendable = ({ text, image, tags }: ChatDraft): boolean =>
  text.trim() !== '' || image !== null || tags.length > 0;

const MENTION = /(?<=^|\s)@([^\s@]{0,40})$/;

/** The word after an "@" at whose end the caret stands; undefined where there is none. */
export const activeMention = (text: string, caret: number): string | undefined =>
  MENTION.exec(text.slice(0, caret))?.[1];

/** The text without that word, and where the caret is then. */
export function removeMention(text: string, caret: number): { text: string; caret: number } {
  const before = text.slice(0, caret).replace(MENTION, '');
  return { text: before + text.slice(caret), caret: before.length };
}
