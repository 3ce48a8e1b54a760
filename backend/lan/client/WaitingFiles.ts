// All that the server does not have: edits on their way or waiting to be sent, and conflicts that wait for a decision. Two
// files keep it. What others have typed at this computer stays in them until they have signed in again.
import path from 'node:path';
import { readList, writeSettings } from '#backend/files/settingsFile.ts';
import { Turns } from '#backend/files/turns.ts';
import type { KeptConflict } from './Conflicts.ts';
import type { OpBatch } from './edits.ts';

export class WaitingFiles {
  #conflicts: readonly KeptConflict[] = [];
  /** In the order in which they were made. */
  batches: readonly OpBatch[] = [];
  /** The batches that wait until somebody sends them again. */
  readonly #held = new Set<OpBatch>();
  /** The files lack something that has to survive. */
  #isDirty = false;
  #saved: Promise<void> = Promise.resolve();
  readonly #writes = new Turns<undefined, void>();
  /** The conflicts on the disk, when that is known. */
  #kept: readonly KeptConflict[] | undefined;
  readonly #folder: string;
  /** Other edits wait, or other conflicts. */
  readonly #changed: () => void;

  constructor(folder: string, changed: () => void) {
    this.#folder = folder;
    this.#changed = changed;
  }

  async load(): Promise<void> {
    this.#conflicts = (await readList(this.#file('cakismalar'))).values as KeptConflict[];
    this.batches = (await readList(this.#file('gonderilemedi'))).values as OpBatch[];
    this.#kept = this.#conflicts;
    for (const batch of this.batches) this.#held.add(batch);
  }

  get conflicts(): readonly KeptConflict[] {
    return this.#conflicts;
  }

  set conflicts(next: readonly KeptConflict[]) {
    this.#conflicts = next;
    this.#isDirty = true;
    this.#changed();
  }

  add(batch: OpBatch): void {
    this.batches = [...this.batches, batch];
  }

  hold(batch: OpBatch): void {
    this.#held.add(batch);
    this.#isDirty = true;
    this.#changed();
  }

  drop(batch: OpBatch): void {
    this.batches = this.batches.filter((one) => one !== batch);
    if (!this.#held.delete(batch)) return;
    this.#isDirty = true;
    this.#changed();
  }

  isHeld(batch: OpBatch): boolean {
    return this.#held.has(batch);
  }

  /** All of it is on the disk when this answers. */
  secure(): Promise<void> {
    return this.#isDirty || this.#held.size < this.batches.length ? this.#save() : this.#saved;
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
    this.batches = this.batches.filter((batch) => batch.ops.length > 0 || !this.#held.delete(batch));
    this.#isDirty = this.#held.size < this.batches.length;
    // As they are now: what leaves them meanwhile is not among these conflicts.
    const [conflicts, batches] = [this.#conflicts, this.batches.map((batch) => ({ ...batch }))];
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
