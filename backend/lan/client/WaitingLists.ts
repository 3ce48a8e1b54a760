// Two files keep what the server does not have: conflicts that wait for a decision, and edits that wait to be sent.
import path from 'node:path';
import { readList, writeSettings } from '../../files/settingsFile.ts';
import type { KeptConflict } from './Conflicts.ts';
import type { OpBatch } from './edits.ts';

export class WaitingLists {
  readonly #folder: string;
  /** The conflicts on the disk, when that is known. */
  #kept: readonly KeptConflict[] | undefined;

  constructor(folder: string) {
    this.#folder = folder;
  }

  async load(): Promise<{ conflicts: KeptConflict[]; batches: OpBatch[] }> {
    const conflicts = (await readList(this.#file('cakismalar'))).values as KeptConflict[];
    const batches = (await readList(this.#file('gonderilemedi'))).values as OpBatch[];
    this.#kept = conflicts;
    return { conflicts, batches };
  }

  /** What moves from one to the other is in both for a moment, never in none. */
  async save(conflicts: readonly KeptConflict[], batches: readonly OpBatch[]): Promise<void> {
    const isKept = conflicts === this.#kept;
    const isLess = conflicts.length < (this.#kept?.length ?? 0);
    this.#kept = undefined;
    if (!isKept && !isLess) await writeSettings(this.#file('cakismalar'), conflicts, 1);
    await writeSettings(this.#file('gonderilemedi'), batches, 1);
    if (isLess) await writeSettings(this.#file('cakismalar'), conflicts, 1);
    this.#kept = conflicts;
  }

  #file(name: string): string {
    return path.join(this.#folder, `${name}.json`);
  }
}
