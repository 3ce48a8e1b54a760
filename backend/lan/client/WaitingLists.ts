// What waits here of one user. What others have typed at this computer lies in the same files, out of sight.
import type { KeptConflict } from './Conflicts.ts';
import { type Author, type Edit, isBy, type OpBatch, type Signer } from './edits.ts';
import { liesIn } from './requests.ts';
import type { WaitingFiles } from './WaitingFiles.ts';

export class WaitingLists {
  readonly #files: WaitingFiles;
  #isOwn: (one: Author) => boolean;
  /** The conflicts of all from which the own ones were taken. */
  #all: readonly KeptConflict[] | undefined;
  #own: readonly KeptConflict[] = [];

  /** Whose these lists are. Until somebody has signed in, all that waits is theirs. */
  constructor(files: WaitingFiles, isOwn: (one: Author) => boolean = () => true) {
    this.#files = files;
    this.#isOwn = isOwn;
  }

  /** Somebody works here from now on. */
  belongTo(user: Signer): void {
    this.#isOwn = (one) => isBy(one, user);
    this.#all = undefined;
  }

  /** The others whose changes wait here, each once. */
  get others(): Author[] {
    const all = [...this.#files.batches, ...this.#files.conflicts].filter((one) => !this.#isOwn(one));
    return [...new Map(all.map(({ by, author }) => [by, { by, author }])).values()];
  }

  /** What waits of one of them. */
  listsOf(user: Author['by']): WaitingLists {
    return new WaitingLists(this.#files, ({ by }) => by === user);
  }

  /** The same list for as long as none of its own conflicts is another one. */
  get conflicts(): readonly KeptConflict[] {
    const all = this.#files.conflicts;
    if (this.#all !== all) {
      const own = all.filter(this.#isOwn);
      const isSame = own.length === this.#own.length && own.every((one, place) => one === this.#own[place]);
      if (!isSame) this.#own = own;
      this.#all = all;
    }
    return this.#own;
  }

  set conflicts(next: readonly KeptConflict[]) {
    this.#files.conflicts = [...this.#files.conflicts.filter((one) => !this.#isOwn(one)), ...next];
  }

  /** In the order in which they were made. */
  get batches(): readonly OpBatch[] {
    return this.#files.batches.filter(this.#isOwn);
  }

  get unsent(): OpBatch[] {
    return this.batches.filter((batch) => this.#files.isHeld(batch));
  }

  /** What the page shows besides the server's records, in the order in which it was typed. */
  *shown(): Iterable<Edit> {
    for (const { later } of this.conflicts) yield* later;
    for (const { ops } of this.batches) yield* ops;
  }

  add(batch: OpBatch): void {
    this.#files.add(batch);
  }

  hold(batch: OpBatch): void {
    this.#files.hold(batch);
  }

  drop(batch: OpBatch): void {
    this.#files.drop(batch);
  }

  isHeld(batch: OpBatch): boolean {
    return this.#files.isHeld(batch);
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

  secure(): Promise<void> {
    return this.#files.secure();
  }

  secureWaiting(): Promise<void> {
    return this.#files.secureWaiting();
  }
}
