// The library of the demo: a shared folder of its own, in which a colleague answers whatever the user writes.
import type { Bilingual } from '#model/language.ts';
import { isRecord, withoutMissing } from '#model/read.ts';
import { currentLanguage, tx } from '#ui/text/language.ts';
import { type FolderOptions, FolderProvider } from '../folder/FolderProvider.ts';
import { readDrawingFile, readIndex, timeAfter } from '../folder/folderRecords.ts';
import { toBase64 } from '../provider/base64.ts';
import { CHAT_CHANNEL_DEFAULT, validateChatInput } from '../provider/chatInput.ts';
import { NotFoundError, PermissionError } from '../provider/errors.ts';
import { ID_LEN } from '../provider/idQuery.ts';
import type {
  ChatDrawingRef,
  ChatInput,
  ChatMessage,
  ChatQuery,
  DrawingPage,
  DrawingQuery,
  LibraryComment,
  LibraryNotification,
} from '../provider/records.ts';
import { readMessages, readNotifications } from './demoRecords.ts';

/** Who answers: the name, and the id too. */
export const DEMO_REPLIER = 'Kaynak Mühendisi · İzmir';
const COMMENT_REPLY: Bilingual = {
  tr: 'Teşekkürler, şablonu inceleyip deneyeceğim.',
  en: 'Thanks, I will look at the template and try it.',
};
/**
 * sendChat takes them in turn by the number of stored entries, so the order here decides which
 * answer follows. The tests count on it.
 */
const CHAT_REPLIES: readonly Bilingual[] = [
  { tr: 'Teşekkürler, faydalı bilgi.', en: 'Thanks, that is useful.' },
  {
    tr: 'Ben de benzer bir durumda ISO 15614-1 Tablo 7’ye bakmıştım, kapsam doğru görünüyor.',
    en: 'I once looked into ISO 15614-1 Table 7 for something similar; the range looks right.',
  },
  {
    tr: 'Şablonu kütüphaneden açtım, kendi projeme uyarlayacağım.',
    en: 'I opened the template from the library and will adapt it to my project.',
  },
  { tr: 'Güzel paylaşım, elinize sağlık.', en: 'Nice one, well done.' },
];

/**
 * The name serves as the id too and follows the language of the moment. A stored reply keeps the
 * name it was written with, even when the language changes later.
 */
const replier = (): { authorId: string; authorName: string } => {
  const name = tx(currentLanguage(), DEMO_REPLIER, 'Welding Engineer · İzmir');
  return { authorId: name, authorName: name };
};

interface DemoOptions extends Pick<FolderOptions, 'root' | 'fs' | 'userName' | 'now'> {
  /**
   * True unless given. When false, neither comments nor chat messages get an answer, and no notice
   * is written.
   */
  autoReply?: boolean;
}

/**
 * Drawings and comments stay with the shared folder's provider. This class adds pictures to the
 * list, answers to what the user writes, and the notices and the chat, which lie as two JSON lists
 * at the root of the folder.
 */
export class DemoProvider extends FolderProvider {
  readonly #autoReply: boolean;
  /**
   * Raised with each new id, so that two made one right after the other differ even when the clock
   * has not moved.
   */
  #seq = 0;

  constructor({ autoReply = true, ...options }: DemoOptions) {
    super(options);
    this.#autoReply = autoReply;
  }

  /**
   * Reads the pictures of one page side by side. A drawing whose picture is missing or empty is
   * listed without one, and the page does not fail for it.
   */
  override async list(query: DrawingQuery): Promise<DrawingPage> {
    const page = await super.list(query);
    const items = page.items.map(async (meta) => {
      const svg = await this.files.text(this.files.at('drawings', meta.id, 'thumb.svg')).catch(() => null);
      // The text becomes UTF-8 bytes first, because base64 encodes bytes and a picture may hold
      // letters such as ğ.
      const thumbUrl = svg ? `data:image/svg+xml;base64,${toBase64(new TextEncoder().encode(svg))}` : undefined;
      return withoutMissing({ ...meta, thumbUrl });
    });
    return { ...page, items: await Promise.all(items) };
  }

  /**
   * Waits for the answer to be stored, so whoever lists the comments or the notices next finds it
   * there.
   */
  override async addComment(drawingId: string, text: string): Promise<LibraryComment> {
    const comment = await super.addComment(drawingId, text);
    if (this.#autoReply) await this.#answer(comment);
    return comment;
  }

  /**
   * Stores the reply first and its notice second, so the notice's commentId points to a comment
   * that exists. Both carry the same text and time.
   */
  async #answer({ drawingId, createdAt: before }: LibraryComment): Promise<void> {
    const id = `${drawingId}:${this.#id('r')}`;
    // Later than the comment even when the clock stands still; otherwise the two could not be told
    // apart by time.
    const createdAt = timeAfter(this.now(), before);
    const reply = { text: COMMENT_REPLY[currentLanguage()], createdAt };
    const { authorId, authorName } = replier();
    const notification = { id: this.#id('n'), kind: 'reply', actorId: authorId, actorName: authorName };
    // Read for the title alone. Without a readable file the notice simply has none.
    const drawing = readDrawingFile(await this.files.json(this.files.at('drawings', drawingId, 'meta.json')));
    const about = { drawingId, drawingTitle: drawing?.meta.title, commentId: id, read: false };
    await this.#change(this.files.at('drawings', drawingId, 'comments.json'), (stored) => [
      ...stored,
      { id, drawingId, authorId, authorName, ...reply },
    ]);
    await this.#change(this.#notifications, (stored) => [...stored, { ...notification, ...about, ...reply }]);
  }

  /**
   * Latest first. Read ones are left out only when unreadOnly is set. The sort works in place, but
   * on the new array that filter has made.
   */
  override async listNotifications({ unreadOnly = false } = {}): Promise<LibraryNotification[]> {
    const all = readNotifications(await this.files.json(this.#notifications));
    return all.filter(({ read }) => !(unreadOnly && read)).sort((a, b) => laterFirst(a.createdAt, b.createdAt));
  }

  /**
   * Changes the stored entries as they are, not as the reader returns them, so damaged ones and
   * unknown fields survive. Ids are compared as text.
   */
  override async markNotificationsRead(ids: readonly string[] | 'all' = 'all'): Promise<void> {
    const isMeant = (stored: unknown): stored is { id: string } =>
      isRecord(stored) && (ids === 'all' || ids.includes(`${stored.id}`));
    await this.#change(this.#notifications, (stored) =>
      stored.map((one) => (isMeant(one) ? { ...one, read: true } : one)),
    );
  }

  override async unreadCount(): Promise<number> {
    return (await this.listNotifications({ unreadOnly: true })).length;
  }

  /**
   * Both bounds are exclusive and compare the stored times as text. The latest come first and the
   * cut follows the sort, so a limit keeps the newest. The limit is held between 1 and 100, and an
   * empty channel means the default one.
   */
  async listChat({ channel, after, before, limit = 30 }: ChatQuery = {}): Promise<ChatMessage[]> {
    const wanted = channel || CHAT_CHANNEL_DEFAULT;
    return readMessages(await this.files.json(this.#chat))
      .filter((message) => (message.channel || CHAT_CHANNEL_DEFAULT) === wanted)
      .filter(({ created }) => (!after || created > after) && (!before || created < before))
      .sort((a, b) => laterFirst(a.created, b.created))
      .slice(0, Math.min(100, Math.max(1, limit)));
  }

  async sendChat(input: ChatInput): Promise<ChatMessage> {
    const user = this.currentUser();
    if (!user) throw new PermissionError();
    // Checked before anything is written, so refused input leaves the chat as it was.
    const { channel, text, drawingIds } = validateChatInput(input);
    const { image } = input;
    const message = withoutMissing({
      ...{ id: this.#id('m'), channel, authorId: user.id, authorName: user.name, text },
      drawings: await this.#refs(drawingIds),
      created: '',
      imageUrl: image && `data:${image.type};base64,${toBase64(new Uint8Array(await image.arrayBuffer()))}`,
    });
    // The time is set inside the change, where the stored list is at hand. It is written into the
    // message object itself, which is what the caller gets back; until then created is empty.
    await this.#change(this.#chat, (stored) => {
      // The latest by time, wherever it stands in the list. In an empty chat there is none.
      const [last] = readMessages(stored).sort((a, b) => laterFirst(a.created, b.created));
      message.created = timeAfter(this.now(), last?.created);
      if (!this.#autoReply) return [...stored, message];
      // The count is taken before the new message is added and includes damaged entries: with 10
      // stored, 10 % 4 = 2 gives the third reply. Its time is later than the message's, so it is
      // listed above it.
      const reply: ChatMessage = {
        ...{ id: this.#id('m'), channel, ...replier(), drawings: [] },
        text: CHAT_REPLIES[stored.length % CHAT_REPLIES.length]?.[currentLanguage()] ?? '',
        created: timeAfter(this.now(), message.created),
      };
      return [...stored, message, reply];
    });
    return message;
  }

  /**
   * Only the author may delete, and an id that is gone already is an error too. The colleague's
   * reply to the message stays.
   */
  async deleteChat(id: string): Promise<void> {
    const message = readMessages(await this.files.json(this.#chat)).find((message) => message.id === id);
    if (!message) throw new NotFoundError();
    if (message.authorId !== this.currentUser()?.id) throw new PermissionError();
    await this.#change(this.#chat, (stored) => stored.filter((one) => !(isRecord(one) && one.id === id)));
  }

  /**
   * Keeps the order of the ids. A drawing that is unknown or deleted stays in the list as missing,
   * so the message still shows that something was attached.
   */
  async #refs(ids: readonly string[]): Promise<ChatDrawingRef[]> {
    const drawings = readIndex(await this.files.json(this.files.at('index.json')));
    return ids.map((id) => {
      const drawing = drawings.find((meta) => meta.id === id && !meta.deleted);
      return drawing
        ? withoutMissing({ id, title: drawing.title, ownerName: drawing.ownerName })
        : { id, title: '', missing: true };
    });
  }

  get #notifications(): string {
    return this.files.at('notifications.json');
  }
  get #chat(): string {
    return this.files.at('chat.json');
  }

  /**
   * Each write that this class does itself goes through here, under the folder's lock in the
   * user's name. The change gets the whole stored list, whose entries may be anything, and returns
   * the whole new one.
   */
  #change(file: string, change: (stored: readonly unknown[]) => readonly unknown[]): Promise<void> {
    return this.files.locked(this.currentUser()?.name ?? '', (put) => this.files.changeList(put, file, change));
  }

  /**
   * The prefix, the time and the counter in base 36, cut or filled with zeros to the fixed length
   * of an id.
   */
  #id(prefix: 'r' | 'n' | 'm'): string {
    this.#seq++;
    const id = prefix + this.now().toString(36) + this.#seq.toString(36);
    return id.slice(0, ID_LEN).padEnd(ID_LEN, '0');
  }
}

/**
 * For sort: '2026-05-05' against '2026-05-03' gives -1 and so comes first; equal times give 0. It
 * suits times written in one format, where the order of the text is that of time.
 */
const laterFirst = (a: string, b: string): number => Number(a < b) - Number(a > b);
