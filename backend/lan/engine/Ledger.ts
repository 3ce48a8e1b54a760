// The records with all that keeps them over a crash: the journal, the file of all records, and the copies of each day.
import { chmod, mkdir } from 'node:fs/promises';
import { removeLeftovers } from '#backend/files/fileWriter.ts';
import { Commits } from './Commits.ts';
import { DayCopies } from './DayCopies.ts';
import { Journal, type JournalSizes } from './Journal.ts';
import { Pauses } from './Pauses.ts';
import { Records } from './Records.ts';
import { ServerMeta } from './ServerMeta.ts';
import { readSnapshot, writeSnapshot } from './SnapshotFile.ts';

interface LedgerOptions extends JournalSizes {
  dir: string;
  /** The server's name for others. */
  name: string | undefined;
  now: () => number;
  /** From a change to the file of all records, in ms. */
  snapshotDelay: number;
  copiesDaily: boolean;
}

export class Ledger {
  readonly records = new Records();
  readonly journal: Journal;
  readonly commits: Commits;
  readonly meta: ServerMeta;
  /** False when both the file of all records and the start of the journal were lost: the record files may know more. */
  isWhole = true;
  readonly #options: LedgerOptions;
  readonly copies: DayCopies;
  readonly #snapshots: Pauses<'records'>;

  static async open(options: LedgerOptions): Promise<Ledger> {
    const { dir, name, now } = options;
    await mkdir(dir, { recursive: true });
    await chmod(dir, 0o700).catch(() => {}); // a PIN follows from its hash; some disks know no rights
    await removeLeftovers(dir).catch(() => {}); // they only take space
    const copies = new DayCopies(dir, now);
    const ledger = new Ledger(options, copies, await ServerMeta.open(dir, copies, name, new Date(now()).toISOString()));
    await ledger.#read();
    return ledger;
  }

  private constructor(options: LedgerOptions, copies: DayCopies, meta: ServerMeta) {
    this.#options = options;
    this.copies = copies;
    this.meta = meta;
    this.journal = new Journal(options.dir, options);
    this.commits = new Commits(this.records, this.journal, options.now);
    this.#snapshots = new Pauses(options.snapshotDelay, () => this.#takeSnapshot());
  }

  async #read(): Promise<void> {
    const { records } = this;
    await readSnapshot(this.copies, records);
    const entries = await this.journal.open(records.seq);
    this.isWhole = (entries[0]?.seq ?? 0) <= records.seq + 1;
    for (const { rk, d, rev, seq, at, by, deleted } of entries) {
      const last = records.get(rk)?.d ?? {};
      records.set(rk, { d: d ?? last, rev, seq, at, by, ...(deleted && { del: true }) });
      records.seq = Math.max(records.seq, seq);
    }
  }

  snapshotSoon(): void {
    this.#snapshots.soon('records');
  }

  async #takeSnapshot(): Promise<void> {
    const { dir, copiesDaily } = this.#options;
    try {
      await this.journal.checkFile();
      const { seq, records } = await this.commits.read(() => ({
        seq: this.records.seq,
        records: [...this.records.entries()],
      }));
      await writeSnapshot(dir, seq, records);
      await this.meta.save();
    } catch (error) {
      console.error('[lan] anlık görüntü', error);
      return;
    }
    if (copiesDaily) await this.copies.make().catch((error) => console.error('[lan] günlük yedek', error));
  }

  async flush(): Promise<void> {
    this.snapshotSoon();
    await this.#snapshots.flush();
  }
}
