// All records of the server, in memory.
import { parentKeyOf, parseRk, ROOT_KEY, rkOf } from '#model/sync/recordKeys.ts';
import { CHILDREN, COLL_KIND, PARENT_COLL, type SyncKind } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import type { WireRecord } from '#model/sync/wireRecord.ts';
import { NumberIndex } from './NumberIndex.ts';
import { numbersOf } from './numbersOf.ts';

export interface StoredRecord extends Omit<WireRecord, 'rk' | 'deleted'> {
  /** Deleted; the data is the last that it had. */
  del?: true;
}

export const isLive = (record: StoredRecord | undefined): record is StoredRecord => record !== undefined && !record.del;

export function wireOf(rk: string, { d, rev, seq, at, by, del }: StoredRecord): WireRecord {
  return del ? { rk, d, rev, seq, at, by, deleted: true } : { rk, d, rev, seq, at, by };
}

/** Stored records are replaced, never changed in place. */
export class Records {
  /** The number of the last change. */
  seq = 0;
  readonly numbers = new NumberIndex();
  readonly #all = new Map<string, StoredRecord>();
  /** The keys of all that ever lay in a place, by "collection|parent's key". */
  readonly #families = new Map<string, Set<string>>();

  get(rk: string): StoredRecord | undefined {
    return this.#all.get(rk);
  }

  live(rk: string): StoredRecord | undefined {
    const record = this.#all.get(rk);
    return isLive(record) ? record : undefined;
  }

  entries(): Iterable<[string, StoredRecord]> {
    return this.#all;
  }

  /** Without a record there is none any more, as before a change that is taken back. */
  set(rk: string, record: StoredRecord | undefined): void {
    const { coll, key } = parseRk(rk);
    this.numbers.set(rk, isLive(record) ? numbersOf(coll, key, record.d) : []);
    const isNew = !this.#all.has(rk);
    if (record) this.#all.set(rk, record);
    else this.#all.delete(rk);
    if (isNew === (record === undefined) || key === ROOT_KEY) return;
    const family = rkOf(coll, parentKeyOf(key));
    const members = this.#families.get(family) ?? new Set();
    if (record) this.#families.set(family, members.add(rk));
    else members.delete(rk);
  }

  /** Live records of the collection; under this parent only, when it is given. */
  *liveOf(coll: string, parentKey = ROOT_KEY): Iterable<[rk: string, record: StoredRecord]> {
    for (const rk of this.#families.get(rkOf(coll, parentKey)) ?? []) {
      const record = this.live(rk);
      if (record) yield [rk, record];
    }
  }

  /** Keys of the live records in this one, the deepest first. */
  below(rk: string): string[] {
    const { coll, key } = parseRk(rk);
    const colls = new Set(Object.values(CHILDREN.get(coll) ?? {}).map(({ spec }) => spec.coll));
    const own = [...colls].flatMap((child) => [...this.liveOf(child, key)].map(([below]) => below));
    return own.flatMap((child) => [...this.below(child), child]);
  }

  /** The nearest record around this one that was deleted. */
  deletedAbove(rk: string): string | undefined {
    const { coll, key } = parseRk(rk);
    const parent = PARENT_COLL.get(coll);
    if (!parent || parentKeyOf(key) === ROOT_KEY) return undefined;
    const above = rkOf(parent, parentKeyOf(key));
    return this.get(above)?.del ? above : this.deletedAbove(above);
  }

  liveSet(kind: SyncKind): RecordSet {
    const set: RecordSet = new Map();
    for (const [rk, { d, del }] of this.#all) if (!del && COLL_KIND.get(parseRk(rk).coll) === kind) set.set(rk, d);
    return set;
  }
}
