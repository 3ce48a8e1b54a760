// What the page has of the records. Each of its saves is compared with the very text from which it grew: against a
// newer one it would take back what others have changed meanwhile, and delete what it never got.
import { randomUUID } from 'node:crypto';
import type { SharedRecords } from '#bridge/records.ts';
import type { Stored } from '#model/read.ts';
import type { SyncKind } from '#model/sync/schema.ts';
import { type RecordSet, split } from '#model/sync/split.ts';
import { Strays } from './Strays.ts';

export interface PageView {
  readonly mark: string;
  /** The records of the text, then those of each save that grew from it. */
  set: RecordSet;
  /** The number of that save, 0 for none. Undefined when the page did not tell. */
  save: number | undefined;
  /** The last edit that they contain, by record key. */
  readonly edits: Map<string, string>;
  /** How many edits had strayed when it was loaded. */
  readonly strays: number;
}

/** Loads that the page may still work with. */
const KEPT = 3;

/** Outlives a client that starts anew for the same server: the page goes on with what it has. */
export class PageViews {
  strays = new Strays();
  #serverId: string | null = null;
  readonly #loads = new Map<SyncKind, PageView[]>();
  /** Under which the page has saved last: it may do so again until it can take a newer text over. */
  readonly #used = new Map<SyncKind, PageView>();

  /** Marks of another server are worth nothing. */
  belongTo(serverId: string): void {
    if (this.#serverId !== null && this.#serverId !== serverId) {
      this.#loads.clear();
      this.#used.clear();
      this.strays = new Strays();
    }
    this.#serverId = serverId;
  }

  /** Notes a document that is about to go to the page. */
  add(kind: SyncKind, document: Stored | undefined, edits: Map<string, string>): PageView {
    const view = { mark: randomUUID(), set: split(kind, document), save: 0, edits, strays: this.strays.count };
    this.#loads.set(kind, [...(this.#loads.get(kind) ?? []), view].slice(-KEPT));
    return view;
  }

  /** The records that the page has named, when they are known here. */
  shared(kind: SyncKind, { mark, save }: SharedRecords): RecordSet | undefined {
    return this.#known(kind).find((one) => one.mark === mark && one.save === save)?.set;
  }

  #known(kind: SyncKind): PageView[] {
    return [this.#used.get(kind) ?? [], this.#loads.get(kind) ?? []].flat();
  }

  newest(kind: SyncKind): PageView | undefined {
    return this.#loads.get(kind)?.at(-1);
  }

  /** Finds the view from which a save has grown. Without a mark that is the newest load. */
  find(kind: SyncKind, mark?: string): PageView | undefined {
    const view = mark === undefined ? this.newest(kind) : this.#known(kind).find((one) => one.mark === mark);
    if (view) this.#used.set(kind, view);
    return view;
  }
}
