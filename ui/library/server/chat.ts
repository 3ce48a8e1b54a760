/*
 * Reads, sends and deletes chat messages as records of one collection. The author and the
 * mentioned drawings come expanded within the same answer, and mapChatRecord turns that into a
 * ChatMessage for reading and sending alike. Requests run through feature, so a server without the
 * collection reports the chat as unavailable.
 */
import { recordsOf, type Stored, textOf, withoutMissing } from '#model/read.ts';
import { currentLanguage, tx } from '#ui/text/language.ts';
import { CHAT_CHANNEL_DEFAULT, validateChatInput } from '../provider/chatInput.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import type { ChatDrawingRef, ChatInput, ChatMessage, ChatQuery } from '../provider/records.ts';
import { recordsPath } from '../rest.ts';
import { feature } from './feature.ts';
import { and, q } from './filter.ts';
import { formOf } from './form.ts';
import type { ServerLink } from './ServerLink.ts';
import { expanded, type FileUrl, given, userName } from './serverRecords.ts';
import { storeOnce } from './storeOnce.ts';

const CHAT = recordsPath('chat_messages');
const EXPAND = { expand: 'author,drawings,drawings.owner' };
const unknown = () => tx(currentLanguage(), 'Bilinmiyor', 'Unknown');
const ENDINGS: Partial<Record<string, string>> = { 'image/jpeg': 'jpg', 'image/webp': 'webp' };

export function chatOf(link: ServerLink) {
  const fileUrl = link.fileUrl.bind(link);
  return {
    // Messages come newest first, and after and before are both exclusive: a message made at
    // exactly that time is left out.
    async listChat({ channel, after, before, limit = 30 }: ChatQuery = {}): Promise<ChatMessage[]> {
      const terms = [`channel = ${q(channel || CHAT_CHANNEL_DEFAULT)}`];
      if (after) terms.push(`created > ${q(pbStamp(after))}`);
      if (before) terms.push(`created < ${q(pbStamp(before))}`);
      // Kept within 1 to 100: a limit of 0 asks for 1 message, and 500 asks for 100.
      const perPage = Math.min(100, Math.max(1, limit));
      const query = { perPage, skipTotal: 1, sort: '-created', filter: and(terms), ...EXPAND };
      const { items } = await feature('chat', link.json(CHAT, { query }));
      return recordsOf(items).map((record) => mapChatRecord(record, fileUrl));
    },

    async sendChat(input: ChatInput): Promise<ChatMessage> {
      const { id: author, name } = link.needUser();
      const { channel, text, drawingIds } = validateChatInput(input);
      // A caller that repeats a lost send should pass the same newId; without one each call makes
      // a fresh id and so a new message.
      const { image, newId: id = newDrawingId() } = input;
      // The file's ending follows the image type, and a type that ENDINGS doesn't list gets png.
      const picture = image && { name: `ekran.${ENDINGS[image.type] ?? 'png'}`, type: image.type, content: image };
      const body = formOf({ id, channel, author, text, drawings: drawingIds, image: picture });
      const record = await feature('chat', storeOnce(link, 'chat_messages', id, { body, query: EXPAND }));
      const message = mapChatRecord(record, fileUrl);
      // When the answer carries no author name, the sender's own name from the session stands in,
      // so nobody sees their own message as unknown.
      return message.authorName === unknown() ? { ...message, authorName: name } : message;
    },

    async deleteChat(id: string): Promise<void> {
      // A 404 on deleting a single record arrives as a PermissionError, so feature doesn't take a
      // message that is gone for a missing chat.
      await feature('chat', link.request(recordsPath('chat_messages', id), { method: 'DELETE' }));
    },
  };
}

/** The server compares times as texts, each like "2025-03-07 10:00:00.123Z". */
function pbStamp(time: string): string {
  // An ISO time has a "T" where the server has a space, and "T" sorts after a space, so unchanged
  // it would compare wrongly within the same day. Text that is no date goes out as it is.
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? time : date.toISOString().replace('T', ' ');
}

function mapChatRecord(record: Stored, fileUrl: FileUrl): ChatMessage {
  const id = textOf(record.id);
  const image = textOf(record.image);
  const drawings = expanded(record, 'drawings');
  // The ids in the record decide which drawings are listed, in their order. One for which the
  // server expanded nothing still gets a reference, marked as missing by refOf.
  return withoutMissing({
    id,
    channel: textOf(record.channel) || CHAT_CHANNEL_DEFAULT,
    authorId: textOf(record.author),
    authorName: userName(expanded(record, 'author')[0]) || unknown(),
    text: textOf(record.text),
    imageUrl: image ? fileUrl(textOf(record.collectionId) || 'chat_messages', id, image) : undefined,
    drawings: [record.drawings ?? []]
      .flat()
      .map(textOf)
      .filter(Boolean)
      .map((id) =>
        refOf(
          id,
          drawings.find((drawing) => drawing.id === id),
        ),
      ),
    created: textOf(record.created),
  });
}

function refOf(id: string, drawing: Stored | undefined): ChatDrawingRef {
  const title = textOf(drawing?.title);
  // A deleted drawing keeps its title here, though it counts as missing.
  if (!drawing || drawing.deleted) return { id, title, missing: true };
  return withoutMissing({ id, title, ownerName: given(userName(expanded(drawing, 'owner')[0])) });
}
