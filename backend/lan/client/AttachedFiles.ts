// Files that people attach to records. The server knows each by a record of its own, which names the content; here they
// are downloaded when somebody opens them.
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import { findRemoved, placeOf } from '#backend/data/attachmentPlace.ts';
import { hashFile } from '#backend/files/digest.ts';
import { exists } from '#backend/files/missingFile.ts';
import { copyVerified } from '#backend/files/verifiedCopy.ts';
import { errText } from '#model/errText.ts';
import { type Stored, textOf } from '#model/read.ts';
import { rkOf } from '#model/sync/recordKeys.ts';
import { ATT_COLL } from '#model/sync/schema.ts';
import { NetError } from '../protocol/errors.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import type { SyncTransport } from '../protocol/SyncTransport.ts';
import type { RecordCopy } from './RecordCopy.ts';

export interface AttachedFilesParts {
  transport: SyncTransport;
  copy: RecordCopy;
  /** The server computer's is the data root's own, which the server keeps in order. */
  attachDir: string;
  now(): number;
  isOnline(): boolean;
  /** A file that was not taken, and why. */
  onRefused(text: string): void;
}

export class AttachedFiles {
  readonly #parts: AttachedFilesParts;

  constructor(parts: AttachedFilesParts) {
    this.#parts = parts;
  }

  /** The file lies in its place already. */
  async register(ref: string, sha256: string, size: number): Promise<void> {
    const { transport, attachDir, now } = this.#parts;
    const { id, scope, name, file } = partsOf(ref, attachDir);
    this.#demandConnection('eklenemez');
    if (!transport.local && !(await transport.blobHas(sha256))) await transport.blobPut(sha256, file);
    const set = { id, scope, name, sha256, size, addedAt: new Date(now()).toISOString() };
    await this.#send({ action: 'put', set }, id, 'Ek sunucuya kaydedilemedi.');
  }

  /** Takes over the files that records from before the LAN name. Fails when the connection does. */
  async takeOver(refs: Iterable<string>, fileOf: (ref: string) => Promise<string | null>): Promise<void> {
    const { transport, copy, attachDir, onRefused } = this.#parts;
    for (const ref of refs) {
      const file = copy.get(rkOf(ATT_COLL, idOf(ref))) ? null : await fileOf(ref);
      if (!file || !(await exists(file))) continue;
      try {
        if (!transport.local) await copyVerified(file, partsOf(ref, attachDir).file);
        const { sha256, size } = await hashFile(file);
        await this.register(ref, sha256, size);
      } catch (error) {
        if (error instanceof NetError || !this.#parts.isOnline()) throw error;
        onRefused(`${path.basename(file)}: ${errText(error)}`);
      }
    }
  }

  /** Here the file stays; the server puts its own aside. */
  async remove(ref: string): Promise<void> {
    const id = idOf(ref);
    if (!this.#parts.copy.get(rkOf(ATT_COLL, id))) return;
    this.#demandConnection('kaldırılamaz');
    await this.#send({ action: 'delete' }, id, 'Ek kaldırılamadı.');
  }

  /** Brings back one that was removed, by whomever. */
  async restore(ref: string): Promise<void> {
    const { copy, attachDir } = this.#parts;
    const { id, name, file } = partsOf(ref, attachDir);
    const rk = rkOf(ATT_COLL, id);
    if (copy.get(rk)) return;
    const known = copy.deleted(rk)?.d;
    if (known) {
      this.#demandConnection('geri getirilemez');
      await this.#send({ action: 'put', set: known }, id, 'Ek geri getirilemedi.');
      return;
    }
    // From before this start: only the file is left.
    const removed = await findRemoved(attachDir, ref);
    const { sha256, size } = await hashFile(removed ? path.join(removed, name) : file);
    await this.register(ref, sha256, size);
  }

  /** Null for a reference that is none. The file may be missing. */
  async path(ref: string): Promise<string | null> {
    const { transport, copy, attachDir } = this.#parts;
    const file = placeOf(attachDir, ref)?.file;
    if (!file) return null;
    const sha256 = textOf(copy.get(rkOf(ATT_COLL, idOf(ref)))?.d.sha256);
    if (sha256 !== '' && !transport.local && !(await exists(file))) await transport.blobGet(sha256, file);
    return file;
  }

  #demandConnection(what: string): void {
    if (!this.#parts.isOnline()) throw new Error(`Sunucuya bağlı değil: ek ${what} (salt okunur).`);
  }

  async #send(change: Pick<SyncOp, 'action'> & { set?: Stored }, id: string, failure: string): Promise<void> {
    const { transport, copy } = this.#parts;
    const rk = rkOf(ATT_COLL, id);
    const { rev: baseRev = 0 } = copy.get(rk) ?? copy.deleted(rk) ?? {};
    const [result] = await transport.ops([{ opId: randomUUID(), rk, baseRev, ...change }]);
    if (result?.record) copy.take(result.record);
    if (!isTaken(result)) throw new Error(result?.reason || failure);
  }
}

const isTaken = (result: OpResult | undefined): boolean => result?.status === 'ok' || result?.status === 'merged';

const idOf = (ref: string): string => ref.split('/')[1] ?? '';

function partsOf(ref: string, attachDir: string): { scope: string; id: string; name: string; file: string } {
  const file = placeOf(attachDir, ref)?.file;
  const [scope, id, name, ...rest] = ref.split('/');
  if (!file || !scope || !id || !name || rest.length > 0) throw new Error('Geçersiz ek.');
  return { scope, id, name, file };
}
