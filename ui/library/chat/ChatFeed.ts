import { createStore } from 'zustand';
import { idOfDraft } from '../comments/unsent.ts';
import { OfflineError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { ChatMessage } from '../provider/records.ts';
import type { ChatDraft } from './chatDraft.ts';

/** Messages of a page. */
const PAGE = 30;
/** New messages of one answer. */
const MOST = 50;

interface Shown {
  /** The oldest first. */
  messages: readonly ChatMessage[];
  hasOlder: boolean;
  /** The library has answered at least once. */
  isLoaded: boolean;
  isOffline: boolean;
}

/** The messages that the chat's window shows. Whatever fails, its caller hears of it. */
export class ChatFeed {
  readonly shown = createStore<Shown>(() => ({ messages: [], hasOlder: false, isLoaded: false, isOffline: false }));
  readonly #provider: LibraryProvider;
  /** When the newest was written that was asked for. A colleague's may lie between it and a message just sent. */
  #upTo: string | undefined;

  constructor(provider: LibraryProvider) {
    this.#provider = provider;
  }

  /** Asks for what is new, at first for the newest page. Answers when the newest message was written. */
  async poll(): Promise<string | undefined> {
    const isFirst = this.#upTo === undefined;
    const found = await this.#list(isFirst ? { limit: PAGE } : { after: this.#upTo, limit: MOST });
    if (found[0]) this.#upTo = found[0].created;
    // A full answer may leave out some in between: the list begins anew with it.
    if (!isFirst && found.length >= MOST) this.#show(found, [], true);
    else this.#show(found, this.#messages, isFirst ? found.length >= PAGE : undefined);
    return this.#upTo;
  }

  async older(): Promise<void> {
    const found = await this.#list({ before: this.#messages[0]?.created, limit: PAGE });
    this.#show(found, this.#messages, found.length >= PAGE);
  }

  async send(draft: ChatDraft): Promise<void> {
    const { text, image, tags } = draft;
    const input = { newId: idOfDraft(draft), text, image: image ?? undefined, drawingIds: tags.map(({ id }) => id) };
    const message = await this.#ask(this.#provider.sendChat?.(input));
    if (message) this.#show([message]);
  }

  async remove(id: string): Promise<void> {
    await this.#provider.deleteChat?.(id);
    this.shown.setState(({ messages }) => ({ messages: messages.filter((message) => message.id !== id) }));
  }

  get #messages(): readonly ChatMessage[] {
    return this.shown.getState().messages;
  }

  #list = async (query: { after?: string; before?: string; limit: number }): Promise<ChatMessage[]> =>
    (await this.#ask(this.#provider.listChat?.(query))) ?? [];

  async #ask<Answer>(request: Promise<Answer> | undefined): Promise<Answer | undefined> {
    try {
      const answer = await request;
      if (this.shown.getState().isOffline) this.shown.setState({ isOffline: false });
      return answer;
    } catch (error) {
      if (error instanceof OfflineError) this.shown.setState({ isOffline: true });
      throw error;
    }
  }

  /** Each message once, by their times. */
  #show(found: readonly ChatMessage[], among = this.#messages, hasOlder = this.shown.getState().hasOlder): void {
    const known = new Set(among.map(({ id }) => id));
    const added = found.filter(({ id }) => !known.has(id));
    const messages = added.length > 0 ? [...among, ...added].sort(byTime) : among;
    const before = this.shown.getState();
    if (messages === before.messages && hasOlder === before.hasOlder && before.isLoaded) return;
    this.shown.setState({ messages, hasOlder, isLoaded: true });
  }
}

const byTime = (a: ChatMessage, b: ChatMessage): number => (a.created < b.created ? -1 : Number(a.created > b.created));
