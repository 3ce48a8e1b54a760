// All that the server does not have: edits on their way or waiting to be sent, and conflicts that wait for a decision. Two
// files keep it. What others have typed at this computer stays in them until they have signed in again.
import path from 'node:path';
import { readList, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import type { KeptConflict } from './Conflicts.ts';
import { type Author, type Edit, isBy, type OpBatch, type Signer } from './edits.ts';
import { liesIn } from './requests.ts';

export class WaitingLists {
  #user: Signer | undefined;
  #conflicts: readonly KeptConflict[] = [];
  #ownConflicts: readonly KeptConflict[] = [];
  #batches: OpBatch[] = [];
  /** The batches that wait until the user sends them again. */
  readonly #held = new Set<OpBatch>();
  /** The files lack something that has to survive. */
  #isDirty = false;
  #saved: Promise<void> = Promise.resolve();
  readonly #writes = new Turns<undefined, void>();
  /** The conflicts on the disk, when that is known. */
  #kept: readonly KeptConflict[] | undefined;
  readonly #folder: string;
  readonly #changed: () => void;

  /** `changed` hears when other edits wait, or other conflicts. */
  constructor(folder: string, changed: () => void) {
    this.#folder = folder;
    this.#changed = changed;
  }

  async load(): Promise<void> {
    this.#conflicts = (await readList(this.#file('cakismalar'))).values as KeptConflict[];
    this.#batches = (await readList(this.#file('gonderilemedi'))).values as OpBatch[];
    this.#kept = this.#conflicts;
    this.#ownConflicts = this.#conflicts.filter(this.#isOwn);
    for (const batch of this.#batches) this.#held.add(batch);
  }

  readonly #isOwn = (one: Author): boolean => this.#user === undefined || isBy(one, this.#user);

  /** Somebody works here from now on. Answers the names of the others whose changes wait here. */
  belongTo(user: Signer): Set<string> {
    this.#user = user;
    this.#ownConflicts = this.#conflicts.filter(this.#isOwn);
    this.#changed();
    const others = [...this.#batches, ...this.#conflicts].filter((one) => !this.#isOwn(one));
    return new Set(others.map(({ author = '?' }) => author)); // older versions have noted no name
  }

  get conflicts(): readonly KeptConflict[] {
    return this.#ownConflicts;
  }

  set conflicts(next: readonly KeptConflict[]) {
    this.#conflicts = [...this.#conflicts.filter((one) => !this.#isOwn(one)), ...next];
    this.#ownConflicts = next.filter(this.#isOwn);
    this.#isDirty = true;
    this.#changed();
  }

  /** In the order in which they were made. */
  get batches(): readonly OpBatch[] {
    return this.#batches.filter(this.#isOwn);
  }

  get unsent(): OpBatch[] {
    return this.batches.filter((batch) => this.#held.has(batch));
  }

  /** What the page shows besides the server's records, in the order in which it was typed. */
  *shown(): Iterable<Edit> {
    for (const { later } of this.conflicts) yield* later;
    for (const { ops } of this.batches) yield* ops;
  }

  add(batch: OpBatch): void {
    this.#batches.push(batch);
  }

  hold(batch: OpBatch): void {
    this.#held.add(batch);
    this.#isDirty = true;
    this.#changed();
  }

  drop(batch: OpBatch): void {
    this.#batches = this.#batches.filter((one) => one !== batch);
    if (!this.#held.delete(batch)) return;
    this.#isDirty = true;
    this.#changed();
  }

  isHeld(batch: OpBatch): boolean {
    return this.#held.has(batch);
  }

  heldKeys(): Set<string> {
    return new Set(this.unsent.flatMap(({ ops }) => ops.map(({ rk }) => rk)));
  }

  /** The edits whose record waits, or the making or deletion of one around it. */
  behindHeld(edits: readonly Edit[]): Set<Edit> {
    const waiting = this.heldKeys();
    const held = this.unsent.flatMap(({ ops }) => ops.filter(({ from, mine }) => !from || !mine));
    const leaving = edits.filter(({ rk, mine }) => !mine && waiting.has(rk));
    const around = new Set([...held, ...leaving].map(({ rk }) => rk));
    return new Set(edits.filter(({ rk }) => waiting.has(rk) || liesIn(rk, around)));
  }

  /** All of it is on the disk when this answers. */
  secure(): Promise<void> {
    return this.#isDirty || this.#held.size < this.#batches.length ? this.#save() : this.#saved;
  }

  /** The same for what waits. What is only on its way is no reason to write. */
  async secureWaiting(): Promise<void> {
    if (this.#isDirty) await this.#save();
  }

  /** One after the other: an earlier list must not take the place of a later one. */
  #save(): Promise<void> {
    this.#saved = this.#writes.write('', undefined, () => this.#write());
    return this.#saved;
  }

  /** With what is on its way: nobody knows yet whether it has arrived. */
  async #write(): Promise<void> {
    this.#batches = this.#batches.filter((batch) => batch.ops.length > 0 || !this.#held.delete(batch));
    this.#isDirty = this.#held.size < this.#batches.length;
    // As they are now: what leaves them meanwhile is not among these conflicts.
    const [conflicts, batches] = [this.#conflicts, this.#batches.map((batch) => ({ ...batch }))];
    const isKept = conflicts === this.#kept;
    const isLess = conflicts.length < (this.#kept?.length ?? 0);
    this.#kept = undefined;
    try {
      // What moves from one to the other is in both for a moment, never in none.
      if (!isKept && !isLess) await writeSettings(this.#file('cakismalar'), conflicts, 1);
      await writeSettings(this.#file('gonderilemedi'), batches, 1);
      if (isLess) await writeSettings(this.#file('cakismalar'), conflicts, 1);
    } catch (error) {
      this.#isDirty = true;
      throw error;
    }
    this.#kept = conflicts;
  }

  #file(name: string): string {
    return path.join(this.#folder, `${name}.json`);
  }
}
