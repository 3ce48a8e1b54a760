// What the library's server has answered, for the time without a connection.
import { isRecord } from '#model/read.ts';
import type { DrawingFile, DrawingPage, DrawingQuery, TemplateMeta } from '../provider/records.ts';
import { findDrawings } from '../provider/storedDrawing.ts';
import { type LibraryKv, storedJson } from './libraryKv.ts';

const TEMPLATES = 'vnl:templates';
const drawingKey = (id: string) => `vnl:d:${id}`;

function listKey(query: DrawingQuery): string {
  const { tags = [], page = 1, perPage = 0, favoritesOnly = false, ownerId } = query;
  const asked = [query.query ?? '', tags, query.standard ?? '', page, perPage, favoritesOnly];
  return `vnl:list:${JSON.stringify(ownerId ? [...asked, ownerId] : asked)}`;
}
/** The list that is searched without a connection. */
const ANY = listKey({});

const isUnfiltered = ({ query = '', tags = [], standard, ownerId, favoritesOnly, page = 1 }: DrawingQuery): boolean =>
  page === 1 && query.trim() === '' && tags.length === 0 && !standard && !ownerId && !favoritesOnly;

export class AnswerCache {
  readonly #kv: LibraryKv;
  readonly #server: string;

  constructor(kv: LibraryKv, server: string) {
    this.#kv = kv;
    this.#server = server;
  }

  async keepPage(query: DrawingQuery, page: DrawingPage): Promise<void> {
    await this.#keep(listKey(query), page);
    if (isUnfiltered(query)) await this.#keep(ANY, page);
  }

  /** The last answer to this very question, or what matches of the last drawings that were asked for without a filter. */
  async page(query: DrawingQuery): Promise<DrawingPage | undefined> {
    const asked = await this.#kept<DrawingPage>(listKey(query));
    const any = asked ?? (await this.#kept<DrawingPage>(ANY));
    if (asked || !any) return asked;
    const items = findDrawings(any.items, query).filter(({ favorite }) => favorite || !query.favoritesOnly);
    return { ...any, items, page: 1, totalItems: items.length, totalPages: Math.min(1, items.length) };
  }

  keepDrawing(file: DrawingFile): Promise<void> {
    return this.#keep(drawingKey(file.meta.id), file);
  }
  drawing(id: string): Promise<DrawingFile | undefined> {
    return this.#kept(drawingKey(id));
  }

  keepTemplates(templates: readonly TemplateMeta[]): Promise<void> {
    return this.#keep(TEMPLATES, templates);
  }
  templates(): Promise<TemplateMeta[] | undefined> {
    return this.#kept(TEMPLATES);
  }
  forgetTemplates(): Promise<void> {
    return this.#kv.remove(TEMPLATES).catch(() => {}); // then an old list shows without a connection
  }

  /** What can't be kept is missing only without a connection. */
  async #keep(key: string, answer: unknown): Promise<void> {
    await this.#kv.set(key, JSON.stringify({ server: this.#server, answer })).catch(() => {});
  }

  async #kept<Answer>(key: string): Promise<Answer | undefined> {
    const stored = await storedJson(this.#kv, key).catch(() => undefined);
    return isRecord(stored) && stored.server === this.#server ? (stored.answer as Answer) : undefined;
  }
}
