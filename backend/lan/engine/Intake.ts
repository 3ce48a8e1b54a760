// How changes come into the records: those that users send, and those that somebody has made in the record files.
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import { writeSettings } from '#backend/files/settingsFile.ts';
import { timeStamp } from '#backend/files/timeStamp.ts';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import { everything } from '../accounts/roles.ts';
import type { OpResult, SyncOp } from '../protocol/ops.ts';
import { TokenBucket } from '../protocol/TokenBucket.ts';
import type { Attachments } from './Attachments.ts';
import type { AuditLog } from './AuditLog.ts';
import { type Changes, SYSTEM } from './Changes.ts';
import type { Ledger } from './Ledger.ts';
import type { Numbering } from './Numbering.ts';
import { type BatchContext, type BatchParts, OpBatch } from './OpBatch.ts';

export interface IntakeParts {
  /** The server's own folder. */
  dir: string;
  ledger: Ledger;
  numbering: Numbering;
  attachments: Attachments;
  audit: AuditLog;
  now(): number;
  /** Fails when nothing may be written any more. */
  checkOpen(): void;
  /** These changes are on the disk. */
  written(changes: Changes): void;
}

type ConflictSave =
  /** Values that gave way to those of somebody who has decided a conflict for himself. */
  | { type: 'overwrite'; items: object[] }
  /** Changes of a record file that met others. */
  | { type: 'reconcile'; kind: SyncKind; conflicts: OpResult[]; ops: SyncOp[] };

const OWN_ROLE: LanRole = { id: 'sistem', name: 'Sistem', perms: everything() };

export class Intake {
  readonly #parts: IntakeParts;
  readonly #batchParts: Omit<BatchParts, 'checkAttachment'>;
  /** Refused changes of each device that are noted: else one that sends nothing else fills the disk. */
  readonly #denials: TokenBucket;

  constructor(parts: IntakeParts) {
    this.#parts = parts;
    const { numbering, now } = parts;
    const { records, journal } = parts.ledger;
    this.#batchParts = { records, opIndex: journal.opIndex, numbering, history: () => journal.since(0) };
    this.#denials = new TokenBucket(1, 100, now);
  }

  /** `known` are the contents of attachments that are there, when somebody has looked already. */
  async apply(ops: readonly unknown[], context: BatchContext, known?: ReadonlySet<string>): Promise<OpResult[]> {
    const { ledger, attachments, checkOpen } = this.#parts;
    await ledger.journal.ready();
    const contents = known ?? (await attachments.find(ops));
    checkOpen();
    const checkAttachment = (rk: string, d: Stored) => attachments.checkAttachment(rk, d, contents);
    const { deviceId, user } = context.actor;
    const { results, entries } = await ledger.commits.write(
      { deviceId, user },
      (changes) => {
        const batch = new OpBatch({ ...this.#batchParts, checkAttachment }, changes, ops, context);
        return { batch, results: batch.run(), entries: changes.entries };
      },
      (changes, { batch }) => this.#follow(changes, batch),
    );
    await attachments.follow(entries);
    return results;
  }

  /** What the system itself has found, and not a user. `by` is told to others. */
  applyOwn(by: string, ops: readonly SyncOp[], known?: ReadonlySet<string>): Promise<OpResult[]> {
    const actor = { ...SYSTEM, userId: 'sistem', user: by };
    return this.apply(ops, { actor, role: OWN_ROLE, keepsNumbers: true }, known);
  }

  /** What others see of a batch that is on the disk. */
  #follow(changes: Changes, { audit, overwritten }: OpBatch): void {
    const { by, at, entries } = changes;
    const isNoted = ([type]: [string, object]) => type !== 'op.denied' || this.#denials.take(by.deviceId);
    for (const [type, detail] of audit.filter(isNoted)) this.#parts.audit.add(type, detail);
    if (entries.length === 0) return;
    if (overwritten.length > 0) {
      const items = overwritten.map((one) => ({ ...one, by, at }));
      void this.#saveConflict({ type: 'overwrite', items });
    }
    this.#parts.written(changes);
  }

  /** Takes what somebody has changed in a record file; `isFirst` when there were no records before. */
  async takeFromFile(kind: SyncKind, ops: SyncOp[], isFirst: boolean, by = 'Dosyadan (dış değişiklik)'): Promise<void> {
    const author = isFirst ? 'İlk içe aktarma' : by;
    const results = await this.applyOwn(author, ops);
    const attachments = this.#parts.attachments.namedAgain(ops);
    if (attachments.length > 0) await this.applyOwn(author, attachments);
    const conflicts = results.filter(({ status }) => status === 'conflict');
    if (conflicts.length > 0) {
      const refused = new Set(conflicts.map(({ opId }) => opId));
      await this.#saveConflict({
        type: 'reconcile',
        kind,
        conflicts,
        ops: ops.filter(({ opId }) => refused.has(opId)),
      });
    }
    this.#parts.audit.add('reconcile', { kind, ops: ops.length, conflicts: conflicts.length, first: isFirst });
  }

  /** What a user typed or the server had is never dropped without a copy. */
  async #saveConflict(conflict: ConflictSave): Promise<void> {
    const { dir, now } = this.#parts;
    const name = `${timeStamp(new Date(now()))}-${randomUUID().slice(0, 8)}.json`;
    await writeSettings(path.join(dir, 'cakisma', name), conflict, 1).catch((error) =>
      console.error('[lan] çakışma kaydı', error),
    );
  }
}
