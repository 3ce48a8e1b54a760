// Brings the user's saves to the library's server, at once or when it can be reached again, and each only once.
import { textVersion } from '#bridge/fileText.ts';
import { errText } from '#model/errText.ts';
import { isRecord, textOf } from '#model/read.ts';
import { inTurn } from '#ui/page/inTurn.ts';
import { toBase64 } from '../provider/base64.ts';
import { copiedText } from '../provider/drawingCopy.ts';
import { AuthError, ConflictError, NotFoundError, OfflineError, PermissionError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import { jsonOf } from '../provider/jsonOf.ts';
import { libText } from '../provider/libText.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta, SaveInput, SaveResult } from '../provider/records.ts';
import type { AnswerCache } from './AnswerCache.ts';
import type { LibraryKv } from './libraryKv.ts';
import { inputOf, type PendingSave } from './pendingSave.ts';
import { SaveQueue } from './SaveQueue.ts';

interface SaverOptions {
  inner: LibraryProvider;
  storage: LibraryKv;
  server: string;
  now(): number;
}

/** A drawing whose save has waited. */
export interface SentDrawing {
  /** The id and the version by which the screens know it. */
  localId: string;
  from: string;
  /** The drawing as the server has it now. */
  meta: DrawingMeta;
  /** The new id of its document, when it has become a copy. */
  docId?: string;
}

export interface FlushResult {
  saved: SentDrawing[];
  conflicts: PendingSave[];
  failed: PendingSave[];
  /** How many still wait. */
  remaining: number;
  /** Why not all were sent. */
  stopped?: 'offline' | 'auth';
}

/** "overwrite" replaces what a colleague has saved. */
export type Settlement = 'discard' | 'overwrite' | 'copy';

// A new sign-in or name makes a new provider, while the last one may still be sending the same queue.
let isFlushing = false;
const turns = new Map<string, ReturnType<typeof inTurn>>();

/** One drawing's saves follow each other. */
function inTurnOf<Result>(id: string, work: () => Promise<Result>): Promise<Result> {
  const turn = turns.get(id) ?? inTurn();
  turns.set(id, turn);
  return turn(work);
}

export class Saver {
  readonly #options: SaverOptions;
  readonly #answers: AnswerCache;
  readonly #queue: SaveQueue;
  readonly #listeners = new Set<(sent?: SentDrawing) => void>();
  /** Saves without an answer that could not even wait, because the disk was full. They may have arrived all the same. */
  readonly #tried = new Map<string, PendingSave>();

  constructor(options: SaverOptions, answers: AnswerCache) {
    this.#options = options;
    this.#answers = answers;
    this.#queue = new SaveQueue(options.storage, options.server, () => this.#tell());
  }

  onChange(listener: (sent?: SentDrawing) => void): () => void {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  }

  #tell(sent?: SentDrawing): void {
    for (const listener of this.#listeners) listener(sent);
  }

  /** All that wait. One for another server has its address, one that somebody else has saved has their name. */
  async pending(): Promise<(PendingSave & { elsewhere?: string; colleague?: string })[]> {
    const { server } = this.#options;
    return (await this.#queue.all()).map((entry) => {
      if (entry.server !== server) return { ...entry, elsewhere: entry.server };
      return this.#isColleagues(entry) ? { ...entry, colleague: entry.savedBy?.name || entry.savedBy?.id } : entry;
    });
  }

  #isColleagues({ savedBy }: PendingSave): boolean {
    const user = this.#options.inner.currentUser();
    return savedBy !== undefined && user !== null && user.id !== savedBy.id;
  }

  async waiting(id: string): Promise<PendingSave | undefined> {
    const entry = await this.#queue.find(id);
    return entry?.server === this.#options.server ? entry : undefined;
  }

  /** What the server calls a drawing that was new when its save had to wait. */
  async serverId(id: string): Promise<string> {
    const sent = await this.#queue.sent(id);
    return sent?.isNew ? sent.id : id;
  }

  save(input: SaveInput): Promise<SaveResult> {
    const drawing = input.id ?? documentOf(input.vnl);
    const tried = this.#tried.get(drawing);
    const key = input.id ?? tried?.localId ?? input.newId ?? newDrawingId();
    return inTurnOf(key, async () => {
      const entry = await this.#entryOf(key, input, tried);
      const meta = await this.#send(entry).catch(async (error) => {
        if (!(error instanceof OfflineError)) throw error;
        this.#tried.set(drawing, entry);
        await this.#queue.put(entry);
        return null;
      });
      this.#tried.delete(drawing);
      if (!meta) return { meta: entry.meta, queued: true };
      await this.#answers.keepDrawing({ meta, vnl: input.vnl });
      // It is stored: whatever fails from here on must not make the user save it again.
      if (entry.earlier.length > 0) await this.#finish(entry, meta).catch(() => {});
      return { meta };
    });
  }

  /** The save as it waits. It takes the place of an older one of the same drawing, and goes on from there. */
  async #entryOf(key: string, input: SaveInput, tried?: PendingSave): Promise<PendingSave> {
    const { title, tags, standard, vnl, thumbPng } = input;
    const sent = await this.#queue.sent(key).catch(() => undefined);
    const isOurs = sent?.from.includes(input.baseUpdatedAt ?? '');
    const localId = sent && (isOurs || sent.isNew) ? sent.id : key;
    const base = isOurs ? sent?.to : input.baseUpdatedAt;
    const old = tried ?? (await this.waiting(localId).catch(() => undefined));
    const known = old?.meta ?? (await this.#answers.drawing(localId))?.meta;
    const user = this.#options.inner.currentUser();
    const at = new Date(this.#options.now()).toISOString();
    const meta: DrawingMeta = {
      ...{ ownerId: user?.id ?? '', ownerName: user?.name, createdAt: at, deleted: false },
      ...known,
      ...{ id: localId, title, tags: [...tags], standard },
      updatedAt: base ?? known?.updatedAt ?? at,
    };
    const isNew = old ? old.id === undefined : input.id === undefined;
    return {
      localId,
      id: isNew ? undefined : localId,
      newId: old?.newId ?? (isNew ? localId : (input.newId ?? newDrawingId())),
      server: this.#options.server,
      savedBy: user ? { id: user.id, name: user.name } : old?.savedBy,
      title,
      tags: [...tags],
      standard,
      vnl,
      thumbB64: thumbPng ? toBase64(thumbPng) : old?.thumbB64,
      // The screens know the older save by its own version; another one was the user's decision.
      baseUpdatedAt: old && (!base || base === old.meta.updatedAt) ? old.baseUpdatedAt : base,
      note: input.note ?? old?.note,
      queuedAt: old?.queuedAt ?? this.#options.now(),
      meta,
      earlier: old ? [...old.earlier, await textVersion(old.vnl)] : [],
    };
  }

  async #send(entry: PendingSave): Promise<DrawingMeta> {
    const { inner } = this.#options;
    const input = inputOf(entry);
    try {
      return (await inner.save(input)).meta;
    } catch (error) {
      if (!(error instanceof ConflictError) || entry.earlier.length === 0) throw error;
      // The server may hold an earlier text of this very save, of which only the answer was lost.
      const { meta, vnl } = await inner.get(entry.id ?? entry.newId).catch((error) => {
        if (error instanceof NotFoundError) return inner.get(entry.newId);
        throw error;
      });
      if (!entry.earlier.includes(await textVersion(vnl))) throw error;
      return (await inner.save({ ...input, id: meta.id, baseUpdatedAt: meta.updatedAt })).meta;
    }
  }

  async #finish(entry: PendingSave, meta: DrawingMeta, docId?: string): Promise<SentDrawing> {
    const sent = { localId: entry.localId, from: entry.meta.updatedAt, meta, docId };
    this.#tell(sent);
    // What was meant for another server has become a drawing here, and is still the same one there.
    const isOurs = entry.server === this.#options.server;
    // Also on a full disk it waits no longer in this run.
    await Promise.all([isOurs && this.#queue.remember(entry, meta), this.#queue.remove(entry.localId)]);
    return sent;
  }

  async flush(): Promise<FlushResult> {
    const saved: SentDrawing[] = [];
    let stopped: FlushResult['stopped'];
    if (!isFlushing) {
      isFlushing = true;
      try {
        await this.#queue.settle();
        for (const { localId } of await this.#queue.all()) {
          stopped = await inTurnOf(localId, () => this.#flushOne(localId, saved));
          if (stopped) break;
        }
      } finally {
        isFlushing = false;
      }
    }
    const left = await this.#queue.all();
    const conflicts = left.filter(({ conflict }) => conflict);
    const failed = left.filter(({ conflict, failed }) => failed && !conflict);
    return { saved, conflicts, failed, remaining: left.length, stopped };
  }

  async #flushOne(localId: string, saved: SentDrawing[]): Promise<FlushResult['stopped']> {
    const entry = await this.#queue.find(localId);
    if (!entry || entry.server !== this.#options.server || this.#isColleagues(entry)) return;
    if (entry.conflict || entry.failed?.kind === 'permission') return;
    let meta: DrawingMeta;
    try {
      meta = await this.#send(entry);
    } catch (error) {
      if (error instanceof OfflineError) return 'offline';
      if (error instanceof AuthError) return 'auth';
      const failed = {
        kind: error instanceof PermissionError ? ('permission' as const) : ('other' as const),
        message: errText(error),
        at: this.#options.now(),
      };
      const conflict = error instanceof ConflictError ? { serverUpdatedAt: error.serverUpdatedAt } : undefined;
      await this.#queue.put({ ...entry, conflict, failed: conflict ? undefined : failed });
      return;
    }
    await this.#answers.keepDrawing({ meta, vnl: entry.vnl });
    saved.push(await this.#finish(entry, meta));
  }

  /** Together with the save that waits, and while none is on its way: it would bring the drawing back. */
  remove(id: string): Promise<void> {
    return inTurnOf(id, async () => {
      await this.#options.inner.remove(id);
      if (await this.waiting(id)) await this.#queue.remove(id);
    });
  }

  /** Null when nothing is left to be saved. */
  resolveConflict(localId: string, how: Settlement): Promise<SaveResult | null> {
    return inTurnOf(localId, async () => {
      const entry = await this.#queue.find(localId);
      if (!entry) return null;
      if (how === 'discard') {
        await this.#queue.remove(localId);
        return null;
      }
      const next = how === 'copy' ? copyOf(entry) : await this.#overwriting(entry);
      const meta = await this.#send(next);
      await this.#answers.keepDrawing({ meta, vnl: next.vnl });
      await this.#finish(entry, meta, how === 'copy' ? next.newId : undefined);
      return { meta };
    });
  }

  async #overwriting(entry: PendingSave): Promise<PendingSave> {
    const stored = entry.id === undefined ? undefined : await this.#options.inner.get(entry.id);
    return { ...entry, baseUpdatedAt: stored?.meta.updatedAt };
  }
}

/** Sent again, it is word for word the same. */
function copyOf(entry: PendingSave): PendingSave {
  const title = libText('offlineCopy', { title: entry.title });
  const vnl = copiedText(entry.vnl, entry.newId);
  return { ...entry, id: undefined, baseUpdatedAt: undefined, title, vnl, earlier: [] };
}

/** The id that a drawing bears in its own text. */
function documentOf(vnl: string): string {
  const doc = jsonOf(vnl);
  return isRecord(doc) ? textOf(doc.id) : '';
}
