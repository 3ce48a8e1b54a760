// Keeps the copy up to date, and tells what others have changed.
import type { RemoteChange } from '#bridge/lan.ts';
import { changedFields } from '#model/sync/merge.ts';
import { collOf } from '#model/sync/recordKeys.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import type { SyncTransport } from '../protocol/SyncTransport.ts';
import { fileOf } from './edits.ts';
import type { RecordCopy } from './RecordCopy.ts';

export interface PullsParts {
  copy: RecordCopy;
  transport: SyncTransport;
  serial<T>(job: () => Promise<T>): Promise<T>;
  /** The page may have to show these records otherwise now. */
  changed(rks: readonly string[]): void;
  /**
   * Called before news are taken. The answer is called after that, with the keys of what this computer itself has changed:
   * what waits here follows the courses of its tanks.
   */
  following(): (own: ReadonlySet<string>) => void;
  onRemoteBy(kind: SyncKind, users: string[]): void;
  onRemoteChanges(changes: RemoteChange[]): void;
}

export class Pulls {
  readonly #parts: PullsParts;
  /** A pull that has not begun yet: it brings whatever is new until then. */
  #next: Promise<void> | undefined;

  constructor(parts: PullsParts) {
    this.#parts = parts;
  }

  /** Everything that is on the server now is in the copy when this answers. */
  pull(): Promise<void> {
    this.#next ??= this.#parts.serial(() => {
      this.#next = undefined;
      return this.#pull();
    });
    return this.#next;
  }

  /** The same within a job. */
  pullNow(): Promise<void> {
    return this.#pull();
  }

  /** Takes all records anew. */
  clone(modules: string): Promise<void> {
    return this.#parts.serial(() => this.#clone(modules));
  }

  async #clone(modules: string): Promise<void> {
    const { copy, transport, changed, following } = this.#parts;
    const snapshot = await transport.snapshot();
    const follow = following();
    const rks = copy.replace(snapshot, modules);
    follow(this.#ownOf(snapshot.records));
    changed(rks);
  }

  async #pull(): Promise<void> {
    const { copy, transport } = this.#parts;
    const pages: WireRecord[][] = [];
    let { seq } = copy;
    for (let more = true; more; ) {
      const page = copy.isEmpty ? 'gone' : await transport.changes(seq);
      if (page === 'gone') return this.#clone(copy.modules);
      pages.push(page.entries);
      ({ seq, more } = page);
    }
    this.#take(pages.flat(), seq); // at once: one act may have changed many records
    copy.saveSoon();
  }

  #ownOf(records: readonly WireRecord[]): Set<string> {
    const { deviceIdForPresence } = this.#parts.transport;
    return new Set(records.flatMap(({ rk, by }) => (by.deviceId === deviceIdForPresence ? rk : [])));
  }

  #take(entries: readonly WireRecord[], seq: number): void {
    const { copy, transport, changed, following, onRemoteBy, onRemoteChanges } = this.#parts;
    const remote: RemoteChange[] = [];
    const follow = following();
    const fresh = entries.filter((entry) => {
      const { rk, d, at, by, deleted } = entry;
      const before = copy.get(rk)?.d;
      if (!copy.take(entry)) return false;
      const kind = fileOf(rk);
      if (kind && by.user && by.deviceId !== transport.deviceIdForPresence) {
        const fields = changedFields(collOf(rk), before, deleted ? undefined : d);
        if (deleted || fields.length > 0)
          remote.push({ kind, rk, fields, user: by.user, at, ...(deleted && { deleted }) });
      }
      return true;
    });
    copy.seq = seq;
    follow(this.#ownOf(entries));
    changed(fresh.map(({ rk }) => rk));
    if (remote.length === 0) return;
    const byKind = Map.groupBy(remote, ({ kind }) => kind);
    for (const [kind, changes] of byKind) onRemoteBy(kind, [...new Set(changes.map(({ user }) => user))]);
    onRemoteChanges(remote);
  }
}
