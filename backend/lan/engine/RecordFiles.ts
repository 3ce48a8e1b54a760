// The record files of the data root follow the server's records, for backups and for the time after the LAN. What has
// changed there meanwhile, as a restored backup does, becomes changes of the records.
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import type { DataStore } from '#backend/data/DataStore.ts';
import { isJson } from '#backend/data/recordText.ts';
import { sha256Hex } from '#backend/files/digest.ts';
import { writeAtomic } from '#backend/files/fileWriter.ts';
import { ifThere } from '#backend/files/missingFile.ts';
import { readText } from '#backend/files/textFile.ts';
import type { Stored } from '#model/read.ts';
import { assemble } from '#model/sync/assemble.ts';
import { diffRecord, diffSets, type RecordChange } from '#model/sync/change.ts';
import { documentText } from '#model/sync/documentText.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { type Indent, indentOf, splitString, stringifyLike } from '#model/sync/splitString.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { Commits } from './Commits.ts';
import { Pauses } from './Pauses.ts';
import type { Records } from './Records.ts';
import type { ServerMeta, WrittenFile } from './ServerMeta.ts';
import { unhurried } from './unhurried.ts';

export interface RecordFilesParts {
  folder: string;
  store: Pick<DataStore, 'file' | 'read' | 'write'>;
  records: Records;
  commits: Commits;
  meta: ServerMeta;
  /** What this computer chose for itself, such as the open project. */
  localFields(kind: SyncKind): Stored;
  /** From a change to the written file, in ms. */
  delay: number;
  /** Takes changes that come from a file; `isFirst` when there were no records before. `by` is told to others. */
  take(kind: SyncKind, ops: SyncOp[], isFirst: boolean, by?: string): Promise<void>;
}

export class RecordFiles {
  readonly #parts: RecordFilesParts;
  readonly #indent = new Map<SyncKind, Indent>();
  readonly #pauses: Pauses<SyncKind>;
  /** Tried again with the next change, and at the end. */
  readonly #failed = new Set<SyncKind>();

  constructor(parts: RecordFilesParts) {
    this.#parts = parts;
    this.#pauses = new Pauses(parts.delay, (kind) =>
      this.#materialize(kind).then(
        () => void this.#failed.delete(kind),
        (error) => {
          this.#failed.add(kind);
          console.error('[lan] maddeleştirme', kind, error);
        },
      ),
    );
  }

  scheduleMaterialize(kind: SyncKind): void {
    this.#pauses.soon(kind);
  }

  /** Writes at once what waits. */
  flush(): Promise<void> {
    for (const kind of this.#failed) this.scheduleMaterialize(kind);
    return this.#pauses.flush();
  }

  /** Ends what is being written. From then on nothing is, until the answered function is called. */
  hold(): Promise<() => void> {
    return this.#pauses.hold();
  }

  async #materialize(kind: SyncKind): Promise<void> {
    const { records, commits, store, meta, localFields } = this.#parts;
    const { document, seq } = await commits.read(() => ({
      document: assemble(kind, records.liveSet(kind), localFields(kind)),
      seq: records.seq,
    }));
    if (!document) return;
    const indent = this.#indent.get(kind) ?? 0;
    const text = indent === 0 ? await unhurried(documentText(kind, document)) : stringifyLike(document, indent);
    const bytes = Buffer.from(text); // once for both: a long text takes its time
    const hash = sha256Hex(bytes);
    const last = meta.materialized.get(kind);
    if (hash === last?.hash && !last.next) return;
    // After a crash the file has to be known for ours, whether it was replaced or not.
    meta.materialized.set(kind, { hash: last?.hash ?? '', seq, next: hash });
    await meta.save();
    await store.write(kind, text);
    await this.#know(kind, bytes, { hash, seq });
  }

  /** The file holds this text. */
  async #know(kind: SyncKind, text: string | Uint8Array, written: WrittenFile): Promise<void> {
    const { meta } = this.#parts;
    meta.materialized.set(kind, { ...written, next: written.hash }); // until the rest is done, too
    await writeAtomic(this.#lastText(kind), text);
    meta.materialized.set(kind, written);
    await meta.save();
  }

  /** The text that was written last: against it the file is compared when others have changed it. */
  #lastText(kind: SyncKind): string {
    return path.join(this.#parts.folder, `son-${kind}.json`);
  }

  /** Without `knowsLast` the records are incomplete, and the file may have some that they lack. */
  async reconcile(kinds: readonly SyncKind[], knowsLast = true, by?: string): Promise<void> {
    for (const kind of kinds) await this.#reconcile(kind, knowsLast, by);
    await this.#parts.meta.save();
  }

  async #reconcile(kind: SyncKind, knowsLast: boolean, by: string | undefined): Promise<void> {
    const { store, records, commits, meta, take } = this.#parts;
    const live = await commits.read(() => records.liveSet(kind));
    const written = meta.materialized.get(kind);
    const isOurs = (text: string | null) =>
      text !== null && knowsLast && written && [written.hash, written.next].includes(sha256Hex(text));
    const there = await ifThere(readText(store.file(kind)));
    if (live.size > 0 && !isOurs(there) && (there === null || !isJson(there))) {
      // The store would repair it from an older copy. The records know more than that.
      meta.materialized.set(kind, { hash: '', seq: records.seq });
      this.scheduleMaterialize(kind);
      return;
    }
    const { content: text } = await store.read(kind); // what others write there from now on is kept
    const isKnown = isOurs(text);
    const file = isKnown || text === null ? undefined : splitString(kind, text);
    if (text === null || (!isKnown && !file)) return;
    this.#indent.set(kind, indentOf(text));
    if (file) {
      const isFirst = live.size === 0 && !written;
      const last = isFirst || !knowsLast ? null : await ifThere(readText(this.#lastText(kind)));
      const base = last === null ? undefined : splitString(kind, last)?.set;
      const ops = diffSets(base ?? live, file.set, kind)
        .filter(({ action }) => base || action !== 'delete') // what the file lacks may be newer than the file
        .map((change) => this.#opOf(change, file.set));
      if (ops.length > 0) await take(kind, ops, isFirst, by);
    }
    if (file || written?.next) await this.#know(kind, text, { hash: sha256Hex(text), seq: records.seq });
    this.scheduleMaterialize(kind); // it may have stopped before the latest changes
  }

  /** The file's values stand, also over those that somebody has just changed. */
  #opOf({ rk, action, create, ...change }: RecordChange, file: RecordSet): SyncOp {
    const stored = this.#parts.records.get(rk);
    const op = { opId: `sys-${randomUUID()}`, rk, action, baseRev: stored?.rev ?? 0 };
    if (action === 'delete') return op;
    if (!stored) return { ...op, set: file.get(rk) ?? {} };
    if (!create) return { ...op, ...change };
    // A record that was deleted comes back as it is in the file.
    if (!stored.del) return { ...op, baseRev: 0, ...change };
    const { set = {}, unset = [], base = {} } = diffRecord(rk, stored.d, file.get(rk)) ?? {};
    return { ...op, set, unset, base };
  }
}
