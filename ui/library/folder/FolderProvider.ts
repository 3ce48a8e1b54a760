// A library that is an ordinary folder, which several installations reach. Its users are known by their names alone.
import { copiedText } from '../provider/drawingCopy.ts';
import { AuthError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type {
  DrawingFile,
  DrawingMeta,
  DrawingPage,
  DrawingQuery,
  LibraryComment,
  LibraryNotification,
  LibraryUser,
  RevisionFile,
  RevisionMeta,
  SaveInput,
  SaveResult,
  TemplateFile,
  TemplateInput,
  TemplateMeta,
} from '../provider/records.ts';
import { findDrawings } from '../provider/storedDrawing.ts';
import { readMeta } from '../provider/storedMeta.ts';
import { FolderComments } from './FolderComments.ts';
import { FolderDrawings } from './FolderDrawings.ts';
import { FolderFiles, isFileName } from './FolderFiles.ts';
import type { LockTimes } from './FolderLock.ts';
import { FolderTemplates } from './FolderTemplates.ts';
import type { LibraryFs } from './libraryFs.ts';

/**
 * Only root and fs must be given. The constructor fills in each of the others, the lock times
 * included.
 */
export interface FolderOptions extends Partial<LockTimes> {
  root: string;
  fs: LibraryFs;
  /** Who is signed in from the start. */
  userName?: string;
  /** Makes the ids of new drawings and templates. */
  newId?(): string;
  /** Kept of each drawing. */
  maxRevisions?: number;
}

const sleepFor = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * Passes the work on to three stores for drawings, comments and templates, which share one
 * FolderFiles and one clock. What this class adds is the signed-in user, that user's favorites and
 * the paging. Methods that change a drawing, comment, template or favorite go through requireUser
 * first, while reading works for nobody signed in as well.
 */
export class FolderProvider implements LibraryProvider {
  readonly kind = 'folder';
  protected readonly files: FolderFiles;
  protected readonly now: () => number;
  readonly #newId: () => string;
  readonly #drawings: FolderDrawings;
  readonly #comments: FolderComments;
  readonly #templates: FolderTemplates;
  /**
   * Null while nobody is signed in. It lives in memory only: login and logout change this field
   * and write nothing to the folder.
   */
  #user: LibraryUser | null;

  /**
   * The files come before the three stores, as each store is built on them. A default applies when
   * an option is left out or undefined, so a caller can replace just the clock or the sleep.
   */
  constructor({ root, fs, userName = '', newId = newDrawingId, maxRevisions = 20, ...times }: FolderOptions) {
    const { now = Date.now, sleep = sleepFor, lockStaleMs = 10_000, lockWaitMs = 15_000 } = times;
    this.now = now;
    this.#newId = newId;
    this.files = new FolderFiles(root, fs, { now, sleep, lockStaleMs, lockWaitMs });
    this.#drawings = new FolderDrawings(this.files, { now, newId, maxRevisions });
    this.#comments = new FolderComments(this.files, now);
    this.#templates = new FolderTemplates(this.files, now);
    this.#user = userName === '' ? null : userOf(userName);
  }

  currentUser(): LibraryUser | null {
    return this.#user;
  }

  /**
   * There is no password: the trimmed name is the whole sign-in, so " Ada " signs in as "Ada". A
   * blank name throws before the field is set, and whoever was signed in stays so.
   */
  async login(name: string): Promise<LibraryUser> {
    if (name.trim() === '') throw new AuthError('auth', libText('nameEmpty'));
    this.#user = userOf(name.trim());
    return this.#user;
  }

  async logout(): Promise<void> {
    this.#user = null;
  }

  /**
   * Called as an argument or on a method's first line, so that a signed-out caller fails before a
   * store is asked to do anything. In the async methods the throw becomes a rejected promise.
   */
  protected requireUser(): LibraryUser {
    if (!this.#user) throw new AuthError('auth', libText('nameFirst'));
    return this.#user;
  }

  /**
   * Filters and sorts the whole library first and cuts the page out last, since the totals have to
   * count every match and not just the rows shown.
   */
  async list(query: DrawingQuery): Promise<DrawingPage> {
    const { favoritesOnly, page = 1, perPage = 30 } = query;
    const [drawings, favorites] = await Promise.all([this.#drawings.all(), this.#favorites()]);
    // Newest first: the times are compared as texts, so "2024-05-02…" comes before "2024-05-01…".
    // Equal times answer 0 and keep the order they had.
    const found = findDrawings(drawings, query)
      .filter(({ id }) => !favoritesOnly || favorites.has(id))
      .sort(({ updatedAt: a }, { updatedAt: b }) => (a === b ? 0 : a < b ? 1 : -1));
    // Pages count from 1: page 2 of 30 takes the rows 30 to 59. A page past the end is empty.
    const shown = found.slice((page - 1) * perPage, page * perPage);
    // Only the rows of this page are checked. If they are out of date, the query starts again from
    // the beginning, because a changed drawing can also move to another page or no longer match.
    if (!(await this.#drawings.areCurrent(shown))) return this.list(query);
    const items = shown.map((meta) => ({ ...readMeta(meta), favorite: favorites.has(meta.id) }));
    // With 30 a page, 61 matches make 3 pages and no match makes 0.
    return { items, page, perPage, totalItems: found.length, totalPages: Math.ceil(found.length / perPage) };
  }

  async get(id: string): Promise<DrawingFile> {
    const [{ meta, vnl }, favorites] = await Promise.all([this.#drawings.get(id), this.#favorites()]);
    return { meta: { ...meta, favorite: favorites.has(id) }, vnl };
  }

  async save(input: SaveInput): Promise<SaveResult> {
    return { meta: await this.#drawings.save(this.requireUser(), input) };
  }

  /**
   * The user is checked before anything is read. The copy is saved as a new input that names
   * neither the original's id nor its favorite mark.
   */
  async duplicate(id: string, title?: string): Promise<DrawingMeta> {
    const user = this.requireUser();
    const { meta, vnl } = await this.#drawings.get(id);
    const thumbPng = (await this.getThumb(id)) ?? undefined;
    const { tags, standard } = meta;
    // Only a missing title gets the "copy" text: an empty one is passed on as it is.
    const copy = {
      title: title ?? libText('copy', { title: meta.title }),
      tags,
      standard,
      vnl: copiedText(vnl),
      thumbPng,
    };
    return this.#drawings.save(user, copy);
  }

  async remove(id: string): Promise<void> {
    await this.#drawings.remove(this.requireUser(), id);
  }

  async listRevisions(drawingId: string): Promise<RevisionMeta[]> {
    return this.#drawings.revisions(drawingId);
  }

  async getRevision(id: string): Promise<RevisionFile> {
    return this.#drawings.revision(id);
  }

  async getThumb(id: string): Promise<Uint8Array<ArrayBuffer> | null> {
    return this.#drawings.thumb(id);
  }

  /** Answers the number of drawings, the deleted ones included. */
  async rebuildIndex(): Promise<number> {
    // Works without a user too, and then hands over an empty name.
    return this.#drawings.rebuildIndex(this.#user?.name ?? '');
  }

  async addFavorite(drawingId: string): Promise<void> {
    // The set keeps the order and drops a repeated id, so adding a favorite twice leaves one
    // entry.
    await this.#changeFavorites((ids) => [...new Set([...ids, drawingId])]);
  }

  async removeFavorite(drawingId: string): Promise<void> {
    await this.#changeFavorites((ids) => ids.filter((id) => id !== drawingId));
  }

  /**
   * Takes a function instead of a finished list, so that the change is worked out on the list that
   * changeList hands over while the lock is held. Entries are unknown because the file may hold
   * anything.
   */
  async #changeFavorites(change: (ids: readonly unknown[]) => readonly unknown[]): Promise<void> {
    const { name } = this.requireUser();
    const file = this.files.at('favorites', `${name}.json`);
    await this.files.locked(name, (put) => this.files.changeList(put, file, change));
  }

  /**
   * Empty for a signed-out user, for a name that cannot be a file name, and for content that is
   * not a list. Without a user the name reads "undefined.json", but the check on the user comes
   * first and no such file is opened.
   */
  async #favorites(): Promise<Set<unknown>> {
    const name = `${this.#user?.name}.json`;
    const ids = this.#user && isFileName(name) ? await this.files.json(this.files.at('favorites', name)) : null;
    return new Set(Array.isArray(ids) ? ids : []);
  }

  async listTemplates(): Promise<TemplateMeta[]> {
    return this.#templates.list();
  }

  async getTemplate(id: string): Promise<TemplateFile> {
    return this.#templates.get(id);
  }

  /** A folder has no roles. */
  canManageTemplates(): boolean {
    // Being signed in is enough. The methods that write templates still check for themselves
    // through requireUser.
    return this.#user !== null;
  }

  async publishTemplate(input: TemplateInput): Promise<TemplateMeta> {
    // The id is made here, after the user check, and not by the template store.
    return this.#templates.publish(this.requireUser(), this.#newId(), input);
  }

  async updateTemplate(id: string, input: TemplateInput): Promise<TemplateMeta> {
    return this.#templates.update(this.requireUser(), id, input);
  }

  async removeTemplate(id: string): Promise<void> {
    await this.#templates.remove(this.requireUser(), id);
  }

  async listComments(drawingId: string): Promise<LibraryComment[]> {
    return this.#comments.list(drawingId);
  }

  async commentCounts(drawingIds: readonly string[]): Promise<Map<string, number>> {
    return this.#comments.counts(drawingIds);
  }

  async addComment(drawingId: string, text: string): Promise<LibraryComment> {
    return this.#comments.add(this.requireUser(), drawingId, text);
  }

  async deleteComment(id: string): Promise<void> {
    await this.#comments.remove(this.requireUser(), id);
  }

  /**
   * A folder keeps no notifications: the list is empty, marking does nothing and the unread count
   * is 0, whatever is asked.
   */
  async listNotifications(_options?: { unreadOnly?: boolean }): Promise<LibraryNotification[]> {
    return [];
  }

  async markNotificationsRead(_ids: readonly string[] | 'all'): Promise<void> {}

  async unreadCount(): Promise<number | null> {
    return 0;
  }
}

/**
 * The name doubles as the id, so two people who sign in with the same name are one user here and
 * share their favorites. It is defined below the class, which works because it is first called
 * when a provider is built.
 */
const userOf = (name: string): LibraryUser => ({ id: name, name, email: '', role: 'editor' });
