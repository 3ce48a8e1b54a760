/*
 * Holds a few fields for each kind of record in memory and mirrors them in one JSON file; `load`
 * has to run first, because `of` answers from memory alone.
 */
import path from 'node:path';
import { readSettings, writeSettings } from '#backend/files/settingsFile.ts';
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import type { SyncKind } from '#model/sync/schema.ts';

/** What this computer has chosen for itself in each record file, such as the open project. */
export class LocalFields {
  readonly #file: string;
  #fields: Partial<Record<SyncKind, Stored>> = {};

  constructor(folder: string) {
    this.#file = path.join(folder, 'yerel.json');
  }

  async load(): Promise<void> {
    this.#fields = (await readSettings(this.#file)).values as Partial<Record<SyncKind, Stored>>;
  }

  of(kind: SyncKind): Stored {
    return this.#fields[kind] ?? {};
  }

  keep(kind: SyncKind, fields: Stored): void {
    if (deepEqual(fields, this.of(kind))) return;
    this.#fields = { ...this.#fields, [kind]: fields };
    // Not waited for: when writing fails, the error is logged and the new fields still hold until
    // the program ends.
    writeSettings(this.#file, this.#fields, 1).catch((error) => console.error('[lan] önbellek', error));
  }
}
