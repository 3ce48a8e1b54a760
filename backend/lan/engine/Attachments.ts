// The files that people attach to records. Their content comes first, named by its hash; then a record that names it.
import { createHash, randomUUID } from 'node:crypto';
import { createWriteStream, rmSync } from 'node:fs';
import { readdir, stat, statfs } from 'node:fs/promises';
import path from 'node:path';
import type { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { findRemoved, moveAside, moveBack, placeOf, refsIn } from '#backend/data/attachmentPlace.ts';
import { isTemporary } from '#backend/data/rootNames.ts';
import { hashFile } from '#backend/files/digest.ts';
import { removeLeftovers, replaceFile } from '#backend/files/fileWriter.ts';
import { exists, ifThere } from '#backend/files/missingFile.ts';
import { Turns } from '#backend/files/turns.ts';
import { copyVerified } from '#backend/files/verifiedCopy.ts';
import { dayStamp } from '#model/days.ts';
import { isPortable } from '#model/fileName.ts';
import { isFiniteNumber, isRecord, type Stored, textOf } from '#model/read.ts';
import { collOf, parseRk, rkOf } from '#model/sync/recordKeys.ts';
import { ATT_COLL } from '#model/sync/schema.ts';
import type { SyncOp } from '../protocol/ops.ts';
import { SHA_RE } from '../protocol/protocol.ts';
import type { JournalEntry } from './Engine.ts';
import type { Records } from './Records.ts';
import { unhurried } from './unhurried.ts';

const MEGA = 1024 * 1024; // bytes
const MAX_BLOB = 100 * MEGA;
/** So much of the disk stays free for the records: else whoever may attach files could keep everybody from saving. */
const RESERVE = 1024 * MEGA;
/** How often an upload looks at that. */
const STEP = 4 * MEGA;
/** A content that no record names waits so long for one, in ms: whoever has sent it may have lost the connection. */
const UNNAMED = 30 * 86_400_000;
const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const SCOPE = /^[\w-]{1,40}$/;

const refOf = ({ scope, id, name }: Stored) => [scope, id, name].map(textOf).join('/');

export class Attachments {
  readonly #blobs: string;
  readonly #dir: string;
  readonly #records: Records;
  readonly #now: () => number;
  readonly #turns = new Turns<never, never>();
  /** While contents are being removed: those that somebody has asked for. */
  #asked: Set<string> | undefined;

  constructor(folder: string, attachDir: string, records: Records, now: () => number) {
    this.#blobs = path.join(folder, 'bloblar');
    this.#dir = attachDir;
    this.#records = records;
    this.#now = now;
  }

  /** The file that holds the content. Undefined when there is none. */
  async blobPath(sha256: string): Promise<string | undefined> {
    if (!SHA_RE.test(sha256)) return undefined;
    this.#asked?.add(sha256);
    if (await exists(this.#blobStaging(sha256))) return this.#blobStaging(sha256);
    for (const [, { d }] of this.#records.liveOf(ATT_COLL)) {
      const file = d.sha256 === sha256 ? placeOf(this.#dir, refOf(d))?.file : undefined;
      if (file && (await exists(file))) return file;
    }
    return undefined;
  }

  /** Fails with the code "TOO_LARGE", "DISK_FULL" or "BAD_HASH". The stream is left open, so that its sender can be answered. */
  async putBlob(sha256: string, content: Readable, most = MAX_BLOB): Promise<void> {
    if (!SHA_RE.test(sha256)) throw new Error('Geçersiz SHA-256.');
    this.#asked?.add(sha256);
    const chunks = content.iterator({ destroyOnReturn: false });
    if (await exists(this.#blobStaging(sha256))) {
      for await (const _ of chunks); // sent again
      return;
    }
    const hash = createHash('sha256');
    await replaceFile(this.#blobStaging(sha256), async (temporary) => {
      await demandRoom(temporary);
      let size = 0;
      let seen = STEP;
      await pipeline(async function* () {
        for await (const chunk of chunks) {
          size += chunk.length;
          if (size > seen) {
            await demandRoom(temporary);
            seen += STEP;
          }
          if (size > most) throw refusal('Dosya 100 MB sınırını aşıyor.', 'TOO_LARGE');
          hash.update(chunk);
          yield chunk;
        }
      }, createWriteStream(temporary));
      if (hash.digest('hex') !== sha256) throw refusal('SHA-256 uyuşmuyor.', 'BAD_HASH');
    });
  }

  /** Looks for the contents that these changes name. Answers those that are there, for `checkAttachment`. */
  async find(ops: readonly unknown[]): Promise<Set<string>> {
    const found = new Set<string>();
    for (const op of ops) {
      if (!isRecord(op) || op.action !== 'put' || collOf(textOf(op.rk)) !== ATT_COLL) continue;
      const d = { ...this.#records.get(textOf(op.rk))?.d, ...(isRecord(op.set) && op.set) };
      if (await this.#has(d)) found.add(contentKey(d));
    }
    return found;
  }

  /** What is wrong with a record of an attachment. */
  checkAttachment(rk: string, d: Stored, contents: ReadonlySet<string>): string | undefined {
    const { coll, key } = parseRk(rk);
    if (coll !== ATT_COLL) return undefined;
    const { id, scope, name, sha256, size } = d;
    const sameFolder = rkOf(ATT_COLL, key.toLowerCase()); // where letters in any case are the same
    const isOthers = sameFolder !== rk && this.#records.get(sameFolder) !== undefined;
    if (!UUID.test(key) || id !== key || isOthers) return 'Geçersiz ek kimliği.';
    if (!SCOPE.test(textOf(scope))) return 'Geçersiz ek kapsamı.';
    if (typeof name !== 'string' || !isFileName(name)) return 'Geçersiz dosya adı.';
    if (typeof sha256 !== 'string' || !SHA_RE.test(sha256)) return 'Geçersiz SHA-256.';
    if (!isFiniteNumber(size) || size < 0 || size > MAX_BLOB) return 'Geçersiz boyut.';
    const live = this.#records.live(rk)?.d;
    const isKnown = live !== undefined && contentKey(live) === contentKey(d);
    return isKnown || contents.has(contentKey(d)) ? undefined : 'Ek içeriği sunucuda yok (önce yüklenmeli).';
  }

  /** The files follow their records. One that can't be moved or copied stays: nothing is lost. */
  async follow(entries: readonly JournalEntry[]): Promise<void> {
    const changed = new Set(entries.map(({ rk }) => rk).filter((rk) => collOf(rk) === ATT_COLL));
    await Promise.all([...changed].map((rk) => this.#turns.take(rk, () => this.#settle(rk)).catch(() => {})));
  }

  /** Changes for the files that lie there without a record, and their contents. Files of records that lack them are copied. */
  async unknown(): Promise<{ ops: SyncOp[]; contents: Set<string> }> {
    for (const part of await namesIn(this.#blobs)) await removeLeftovers(path.join(this.#blobs, part)).catch(() => {});
    const known = [...this.#records.liveOf(ATT_COLL)].map(([rk]) => rk);
    for (const rk of known) await this.#turns.take(rk, () => this.#settle(rk)).catch(() => {});
    const ops: SyncOp[] = [];
    const contents = new Set<string>();
    for (const scope of await namesIn(this.#dir)) {
      if (scope.startsWith('_') || !SCOPE.test(scope)) continue;
      for (const id of await namesIn(path.join(this.#dir, scope))) {
        const rk = rkOf(ATT_COLL, id);
        if (!UUID.test(id) || this.#records.get(rk)) continue;
        const set = await describe(path.join(this.#dir, scope, id)).catch(() => undefined); // the next start tries again
        if (!set) continue;
        const d = { id, scope, ...set };
        ops.push({ opId: `sys-${randomUUID()}`, rk, action: 'put', baseRev: 0, set: d });
        contents.add(contentKey(d));
      }
    }
    return { ops, contents };
  }

  /**
   * Removes old contents that no record names any more. Where they were once attached, the attachment's own file has them:
   * from there they come back with an undo, a conflict that is decided, or a backup.
   */
  async removeUnnamed(): Promise<void> {
    const asked = new Set<string>();
    this.#asked = asked;
    try {
      const old = await this.#oldBlobs();
      if (old.length === 0) return;
      const { refs, attachments } = await unhurried(this.#named());
      for (const sha256 of old) {
        const naming = attachments.get(sha256) ?? [];
        if (naming.some((d) => refs.has(refOf(d)))) continue;
        const isKept = await Promise.all(naming.map((d) => this.#holdsOwn(d)));
        // At once: nobody can be told in between that the content is there.
        if (isKept.every(Boolean) && !asked.has(sha256)) rmSync(this.#blobStaging(sha256), { force: true });
      }
    } finally {
      this.#asked = undefined;
    }
  }

  async #oldBlobs(): Promise<string[]> {
    const old: string[] = [];
    for (const part of await namesIn(this.#blobs))
      for (const name of await namesIn(path.join(this.#blobs, part))) {
        const found = SHA_RE.test(name) ? await ifThere(stat(this.#blobStaging(name))) : null;
        if (found && this.#now() - found.mtimeMs >= UNNAMED) old.push(name);
      }
    return old;
  }

  /** The attachments that records name, and all that there ever were, by their contents. */
  *#named(): Generator<void, { refs: Set<string>; attachments: Map<string, Stored[]> }> {
    const refs = new Set<string>();
    const attachments = new Map<string, Stored[]>();
    for (const [rk, { d, del }] of [...this.#records.entries()]) {
      if (collOf(rk) === ATT_COLL) {
        const sha256 = textOf(d.sha256);
        attachments.set(sha256, [...(attachments.get(sha256) ?? []), d]);
      } else if (!del) for (const ref of refsIn(JSON.stringify(d))) refs.add(ref);
      yield;
    }
    return { refs, attachments };
  }

  /** Changes that bring back the removed attachments which these records name. */
  namedAgain(records: readonly SyncOp[]): SyncOp[] {
    const refs = [...refsIn(JSON.stringify(records.map(({ set }) => set)))];
    return refs.flatMap((ref) => {
      const rk = rkOf(ATT_COLL, ref.split('/')[1] ?? '');
      const record = this.#records.get(rk);
      return record?.del ? { opId: `sys-${randomUUID()}`, rk, action: 'put', baseRev: record.rev, set: {} } : [];
    });
  }

  async #settle(rk: string): Promise<void> {
    const record = this.#records.get(rk);
    const ref = refOf(record?.d ?? {});
    if (!record || record.del) return moveAside(this.#dir, ref, dayStamp(new Date(this.#now())));
    await moveBack(this.#dir, ref);
    const file = placeOf(this.#dir, ref)?.file;
    if (!file || (await exists(file))) return;
    const blob = await this.blobPath(textOf(record.d.sha256));
    if (blob) await copyVerified(blob, file);
  }

  async #has(d: Stored): Promise<boolean> {
    return (await this.blobPath(textOf(d.sha256))) !== undefined || this.#holdsOwn(d);
  }

  /** Whether the content lies in the attachment's own file, there or among the removed ones. */
  async #holdsOwn(d: Stored): Promise<boolean> {
    const ref = refOf(d);
    const removed = await findRemoved(this.#dir, ref);
    const own = removed ? path.join(removed, textOf(d.name)) : placeOf(this.#dir, ref)?.file;
    return own !== undefined && (await ifThere(hashFile(own)))?.sha256 === d.sha256;
  }

  #blobStaging(sha256: string): string {
    return path.join(this.#blobs, sha256.slice(0, 2), sha256);
  }
}

const contentKey = (d: Stored) => `${textOf(d.sha256)} ${refOf(d)}`;

/** Whether a file may bear the name. Those from before the LAN kept their names, with capital letters too. */
const isFileName = (name: string) => name.length <= 200 && isPortable(name) && !isTemporary(name);

async function demandRoom(file: string): Promise<void> {
  const { bavail, bsize } = await statfs(path.dirname(file));
  if (bavail * bsize < RESERVE) throw refusal('Sunucunun diski dolmak üzere: ek kaydedilmedi.', 'DISK_FULL');
}

const refusal = (message: string, code: 'TOO_LARGE' | 'DISK_FULL' | 'BAD_HASH') =>
  Object.assign(new Error(message), { code });

const namesIn = async (dir: string): Promise<string[]> => (await ifThere(readdir(dir))) ?? [];

/** Its first file. */
async function describe(folder: string): Promise<Stored | undefined> {
  const entries = await readdir(folder, { withFileTypes: true });
  const name = entries.find((entry) => entry.isFile() && !isTemporary(entry.name))?.name;
  if (name === undefined || !isFileName(name)) return undefined;
  const { sha256, size } = await hashFile(path.join(folder, name));
  return size > MAX_BLOB ? undefined : { name, sha256, size };
}
