// The server's library, also without a connection: what it has answered is kept, and saves wait until it is back.
import {
  FeatureUnavailableError,
  type LibraryFeature,
  libError,
  OfflineError,
  PermissionError,
} from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type {
  DrawingFile,
  DrawingPage,
  DrawingQuery,
  SaveInput,
  SaveResult,
  TemplateMeta,
} from '../provider/records.ts';
import { AnswerCache } from './AnswerCache.ts';
import type { LibraryKv } from './libraryKv.ts';
import { type FlushResult, Saver, type SentDrawing, type Settlement } from './Saver.ts';

export interface CachedOptions {
  inner: LibraryProvider;
  storage: LibraryKv;
  /** The address of its server: what is kept is used with this one only. */
  server: string;
  /**
   * Defaults to Date.now and goes only to the Saver, which stamps queued saves and failed sends
   * with it, in ms.
   */
  now?(): number;
}

/** Passes on whatever the server's library answers. */
type Forwarded = (...args: unknown[]) => Promise<never>;

/**
 * Pages, drawings and the template list are read through #orKept, which stores each answer on its
 * way out and gives it back when the server can't be reached. Saves and removals go to the Saver,
 * which owns the queue. The remaining calls go to the inner provider and have no fallback here.
 */
export class CachedProvider implements LibraryProvider {
  readonly #inner: LibraryProvider;
  readonly #answers: AnswerCache;
  readonly #saver: Saver;

  constructor({ inner, storage, server, now = Date.now }: CachedOptions) {
    this.#inner = inner;
    this.#answers = new AnswerCache(storage, server);
    // The Saver gets the same AnswerCache, so a drawing it has sent is also what get() finds later
    // without a connection.
    this.#saver = new Saver({ inner, storage, server, now }, this.#answers);
  }

  get kind() {
    return this.#inner.kind;
  }
  currentUser = () => this.#inner.currentUser();
  login = (identity: string, password: string) => this.#inner.login(identity, password);
  logout = () => this.#inner.logout();
  /**
   * Field initializers run before the constructor body, when #inner is still undefined. This works
   * because #forward reads #inner only once the returned function is called; the #feature and
   * #manage fields below rely on the same.
   */
  register = this.#forward('register', () => libError('noRegister'));

  list(query: DrawingQuery): Promise<DrawingPage> {
    return this.#orKept(
      () => this.#inner.list(query),
      (page) => this.#answers.keepPage(query, page),
      async () => {
        const kept = await this.#answers.page(query);
        // With nothing kept this stays undefined, which makes #orKept rethrow the OfflineError.
        // The flag lets a caller tell a kept page from a fresh one.
        return kept && { ...kept, fromCache: true };
      },
    );
  }

  /** A drawing whose save waits is that save, also with a connection. */
  async get(id: string): Promise<DrawingFile> {
    const waiting = await this.#saver.waiting(id);
    if (waiting) return { meta: waiting.meta, vnl: waiting.vnl };
    // A drawing first saved offline is known here by its local id. If the server stored "a" as
    // "b", get("a") asks for "b", and the kept copy is looked up under "b" too.
    const serverId = await this.#saver.serverId(id);
    return this.#orKept(
      () => this.#inner.get(serverId),
      (file) => this.#answers.keepDrawing(file),
      () => this.#answers.drawing(serverId),
    );
  }

  save = (input: SaveInput): Promise<SaveResult> => this.#saver.save(input);

  remove = (id: string): Promise<void> => this.#saver.remove(id);

  duplicate = (id: string, title?: string) => this.#inner.duplicate(id, title);
  listRevisions = (drawingId: string) => this.#inner.listRevisions(drawingId);
  getRevision = (id: string) => this.#inner.getRevision(id);
  addFavorite = (drawingId: string) => this.#inner.addFavorite(drawingId);
  removeFavorite = (drawingId: string) => this.#inner.removeFavorite(drawingId);

  listTemplates = (): Promise<TemplateMeta[]> =>
    this.#orKept(
      () => this.#inner.listTemplates(),
      (templates) => this.#answers.keepTemplates(templates),
      () => this.#answers.templates(),
    );
  getTemplate = (id: string) => this.#inner.getTemplate(id);
  canManageTemplates = () => this.#inner.canManageTemplates?.() ?? false;
  publishTemplate = this.#manage('publishTemplate');
  updateTemplate = this.#manage('updateTemplate');
  removeTemplate = this.#manage('removeTemplate');

  listComments = this.#feature('listComments', 'comments');
  commentCounts = this.#feature('commentCounts', 'comments');
  addComment = this.#feature('addComment', 'comments');
  deleteComment = this.#feature('deleteComment', 'comments');
  listNotifications = this.#feature('listNotifications', 'notifications');
  markNotificationsRead = this.#feature('markNotificationsRead', 'notifications');
  /**
   * A count of 0 stays 0; null means that the inner provider has no unreadCount or gave no number.
   */
  unreadCount = async (): Promise<number | null> => (await this.#inner.unreadCount?.()) ?? null;
  listChat = this.#feature('listChat', 'chat');
  sendChat = this.#feature('sendChat', 'chat');
  deleteChat = this.#feature('deleteChat', 'chat');

  /** Hears of every change of the queue, and of each save that has arrived. Answers how to stop listening. */
  onChange = (listener: (sent?: SentDrawing) => void): (() => void) => this.#saver.onChange(listener);
  pending = () => this.#saver.pending();
  flush = (): Promise<FlushResult> => this.#saver.flush();
  resolveConflict = (localId: string, how: Settlement): Promise<SaveResult | null> =>
    this.#saver.resolveConflict(localId, how);

  async #orKept<Answer>(
    ask: () => Promise<Answer>,
    keep: (answer: Answer) => Promise<void>,
    kept: () => Promise<Answer | undefined>,
  ): Promise<Answer> {
    try {
      const answer = await ask();
      await keep(answer);
      return answer;
    } catch (error) {
      // Only a lost connection falls back to what is kept. A refusal such as a PermissionError is
      // the server's answer and must reach the caller. A kept empty list still counts, as only
      // undefined means nothing was kept.
      const last = error instanceof OfflineError ? await kept() : undefined;
      if (last === undefined) throw error;
      return last;
    }
  }

  #forward(name: keyof LibraryProvider, missing: () => Error): Forwarded {
    return async (...args) => {
      // Looked up at each call, since a provider may lack the method; the async wrapper turns the
      // throw below into a rejected promise.
      const job = this.#inner[name] as Forwarded | undefined;
      if (!job) throw missing();
      return job.apply(this.#inner, args);
    };
  }

  #feature(name: keyof LibraryProvider, feature: LibraryFeature): Forwarded {
    return this.#forward(name, () => new FeatureUnavailableError(feature));
  }

  #manage(name: keyof LibraryProvider): Forwarded {
    const change = this.#forward(name, () => new PermissionError(libText('templateAdminOnly'), 'templateAdminOnly'));
    return async (...args) => {
      const answer = await change(...args);
      // The change has altered the list, so it is fetched again for offline use. When that fetch
      // fails, the kept list is dropped rather than left showing the old state, and the change
      // still counts as done.
      await this.#inner.listTemplates().then(
        (templates) => this.#answers.keepTemplates(templates),
        () => this.#answers.forgetTemplates(),
      );
      return answer;
    };
  }
}
