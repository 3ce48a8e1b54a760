// The saves that wait for the library's server, in the order in which they go out. They exist nowhere else.
import { inTurn } from '#ui/page/inTurn.ts';
import type { DrawingMeta } from '../provider/records.ts';
import { type LibraryKv, storedJson } from './libraryKv.ts';
import { type PendingSave, readQueue, readSent, type SentSave } from './pendingSave.ts';

const QUEUE = 'vnl:queue';
const SENT = 'vnl:queue:sent';
/** How many of the saves that went out are remembered, and how many times of each. */
const [REMEMBERED, TIMES] = [1000, 10];

/** All providers of a page share one queue. */
const changes = inTurn();

export class SaveQueue {
  readonly #kv: LibraryKv;
  readonly #server: string;
  readonly #changed: () => void;

  constructor(kv: LibraryKv, server: string, changed: () => void) {
    this.#kv = kv;
    this.#server = server;
    this.#changed = changed;
  }

  /** All that waits, for other servers too. */
  async all(): Promise<PendingSave[]> {
    return readQueue(await storedJson(this.#kv, QUEUE), this.#server);
  }

  async find(localId: string): Promise<PendingSave | undefined> {
    return (await this.all()).find((entry) => entry.localId === localId);
  }

  /** Takes the place of the entry with its key, or comes last. */
  put(next: PendingSave): Promise<void> {
    return changes(async () => {
      const before = await this.#kv.get(QUEUE);
      const entries = await this.all();
      const place = entries.findIndex(({ localId }) => localId === next.localId);
      try {
        await this.#write(place < 0 ? [...entries, next] : entries.with(place, next));
      } catch (error) {
        // The user is told that it was not saved, and will save it again: it must not be written later all the same.
        await (before === null ? this.#kv.remove(QUEUE) : this.#kv.set(QUEUE, before)).catch(() => {});
        throw error;
      }
    });
  }

  remove(localId: string): Promise<void> {
    return changes(async () => this.#write((await this.all()).filter((entry) => entry.localId !== localId)));
  }

  /** Makes every entry as this version knows it, so that it stays the same from then on. */
  settle(): Promise<void> {
    return changes(async () => {
      const entries = await this.all();
      if (entries.length > 0 && JSON.stringify(entries) !== (await this.#kv.get(QUEUE))) await this.#write(entries);
    });
  }

  async #write(entries: readonly PendingSave[]): Promise<void> {
    await (entries.length > 0 ? this.#kv.set(QUEUE, JSON.stringify(entries)) : this.#kv.remove(QUEUE));
    this.#changed();
  }

  async sent(localId: string): Promise<SentSave | undefined> {
    return readSent(await storedJson(this.#kv, SENT)).get(localId);
  }

  /** Remembers what the server made of it: an open drawing and field tests may go on with what they know. */
  remember({ localId, id, meta: known }: PendingSave, meta: DrawingMeta): Promise<void> {
    return changes(async () => {
      const all = readSent(await storedJson(this.#kv, SENT));
      const last = all.get(localId);
      const from = [...new Set([...(last?.from ?? []), ...(last ? [last.to] : []), known.updatedAt])].slice(-TIMES);
      all.delete(localId); // as the newest, which stands last
      all.set(localId, { id: meta.id, from, to: meta.updatedAt, isNew: last?.isNew ?? id === undefined });
      await this.#kv.set(SENT, JSON.stringify(Object.fromEntries([...all].slice(-REMEMBERED))));
    });
  }
}
