// What one batch has changed. It can be taken back until it is on the disk.
import { deepEqual } from '#model/deepEqual.ts';
import type { Stored } from '#model/read.ts';
import { memberOf } from '#model/sync/merge.ts';
import { kindOfRk } from '#model/sync/recordKeys.ts';
import type { JournalEntry } from './Engine.ts';
import type { OpIndex } from './OpIndex.ts';
import type { Records, StoredRecord } from './Records.ts';
import { trunc } from './trunc.ts';

export type Author = JournalEntry['by'];

/** The author of what the server changes by itself. */
export const SYSTEM: Author = { deviceId: 'sunucu', user: 'Sistem' };

export class Changes {
  /** ISO time. */
  readonly at: string;
  readonly by: Author;
  readonly entries: JournalEntry[] = [];
  /** "ekler" too. */
  readonly kinds = new Set<string>();
  readonly #records: Records;
  readonly #opIndex: OpIndex;
  readonly #taken: string[] = [];
  /** The number of the last change before these. */
  readonly #start: number;
  /** In the order in which they were first changed. */
  readonly #before = new Map<string, StoredRecord | undefined>();

  constructor(records: Records, opIndex: OpIndex, at: string, by: Author) {
    this.#records = records;
    this.#opIndex = opIndex;
    this.#start = records.seq;
    this.at = at;
    this.by = by;
  }

  /** Without data the record is deleted. Whoever knows already what differs gives it. */
  commit(
    rk: string,
    d: Stored | undefined,
    { by = this.by, opId, note, chg }: Partial<Pick<JournalEntry, 'opId' | 'note' | 'by' | 'chg'>> = {},
  ): StoredRecord {
    const old = this.#records.get(rk);
    if (!this.#before.has(rk)) this.#before.set(rk, old);
    const { at } = this;
    const rev = (old?.rev ?? 0) + 1;
    this.#records.seq++;
    const { seq } = this.#records;
    const next: StoredRecord = { d: d ?? old?.d ?? {}, rev, seq, at, by };
    if (!d) next.del = true;
    this.#records.set(rk, next);
    const changed = chg ?? changesOf(old && !old.del ? old.d : {}, d ?? {});
    this.entries.push({ seq, at, opId, rk, rev, d, deleted: d ? undefined : true, by, chg: changed, note });
    this.kinds.add(kindOfRk(rk) ?? '');
    if (opId !== undefined) this.take(opId, rk);
    return next;
  }

  /** An operation is not taken again, also when it has changed nothing. */
  take(opId: string, rk: string): void {
    this.#opIndex.add(opId, rk);
    this.#taken.push(opId);
  }

  takeBack(): void {
    for (const opId of this.#taken) this.#opIndex.remove(opId);
    for (const [rk, before] of this.#before) this.#records.set(rk, before);
    this.#records.seq = this.#start;
  }
}

/** Each member that differs, before and after. Most are the very same. */
export function changesOf(before: Stored, after: Stored): JournalEntry['chg'] {
  const changed = [
    ...Object.keys(before).filter((name) => before[name] !== after[name]),
    ...Object.keys(after).filter((name) => before[name] !== after[name] && !Object.hasOwn(before, name)),
  ].filter((name) => !deepEqual(memberOf(before, name), memberOf(after, name)));
  return Object.fromEntries(
    changed.map((name) => [name, [trunc(memberOf(before, name)), trunc(memberOf(after, name))]]),
  );
}
