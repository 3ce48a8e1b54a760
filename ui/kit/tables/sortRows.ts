// Puts the rows of a table in order by a column, fast enough to do so at every edit.
import { byNumberedText } from '#model/collation.ts';

export type SortValue = string | number | undefined;

export interface Sort {
  column: string;
  descending: boolean;
}

/** What a press on a column's header makes of the order: ascending, then descending, then as the rows come. */
export function nextSort(sort: Sort | undefined, column: string): Sort | undefined {
  if (sort?.column !== column) return { column, descending: false };
  return sort.descending ? undefined : { column, descending: true };
}

function compare(a: SortValue, b: SortValue): number {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  return byNumberedText(String(a ?? ''), String(b ?? ''));
}

/** Above so many new values, it is quicker to sort all of them than to place one after the other. */
const FEW = 100;

/**
 * Sorts by one column, again and again. Comparing texts by the alphabet is slow: a value gets a rank when it is first
 * met, and rows are compared by their ranks. Sorting begins with the order of the last time, which an edit hardly changes.
 */
export class RowSorter<Row> {
  readonly #ranks = new Map<SortValue, number>();
  /** One value of each rank, in order. */
  #steps: { value: SortValue; rank: number }[] = [];
  // The last time's rows, what was asked of them, their ranks, and their places in order.
  #rows: readonly Row[] = [];
  #valueOf?: (row: Row) => SortValue;
  #rowRanks: number[] = [];
  #order: number[] = [];

  /** The rows in order. Those with equal values stay as they come, whichever the direction. */
  sort(rows: readonly Row[], valueIn: (row: Row) => SortValue, descending: boolean): Row[] {
    if (valueIn !== this.#valueOf) this.#rows = [];
    this.#valueOf = valueIn;
    const changed: { place: number; value: SortValue }[] = [];
    for (let place = 0; place < rows.length; place++) {
      const row = rows[place] as Row;
      if (row !== this.#rows[place]) changed.push({ place, value: valueIn(row) });
    }
    this.#learn(new Set(changed.map(({ value }) => value)));
    for (const { place, value } of changed) this.#rowRanks[place] = this.#ranks.get(value) ?? 0;
    if (this.#order.length !== rows.length) this.#order = rows.map((_, place) => place);
    const ranks = this.#rowRanks;
    const sign = descending ? -1 : 1;
    this.#order.sort((a, b) => sign * ((ranks[a] as number) - (ranks[b] as number)) || a - b);
    this.#rows = rows;
    return this.#order.map((place) => rows[place] as Row);
  }

  /** Ranks a value between its neighbours. False when no number is left between theirs. */
  #place(value: SortValue): boolean {
    let from = 0;
    let to = this.#steps.length;
    while (from < to) {
      const middle = (from + to) >> 1;
      if (compare(this.#steps[middle]?.value, value) < 0) from = middle + 1;
      else to = middle;
    }
    const next = this.#steps[from];
    if (next && compare(next.value, value) === 0) {
      this.#ranks.set(value, next.rank);
      return true;
    }
    const above = next?.rank ?? (this.#steps.at(-1)?.rank ?? 0) + 2;
    const below = this.#steps[from - 1]?.rank ?? above - 2;
    const rank = (below + above) / 2;
    if (rank <= below || rank >= above) return false;
    this.#steps.splice(from, 0, { value, rank });
    this.#ranks.set(value, rank);
    return true;
  }

  #learn(values: Set<SortValue>): void {
    const unknown = [...values].filter((value) => !this.#ranks.has(value));
    if (unknown.length <= FEW && unknown.every((value) => this.#place(value))) return;
    this.#rankAll(unknown);
    this.#rowRanks = this.#rows.map((row) => this.#ranks.get(this.#valueOf?.(row)) ?? 0);
  }

  #rankAll(unknown: Iterable<SortValue>): void {
    const values = [...new Set([...this.#ranks.keys(), ...unknown])].sort(compare);
    this.#steps = [];
    for (const value of values) {
      const last = this.#steps.at(-1);
      const same = last && compare(last.value, value) === 0;
      const rank = same ? last.rank : this.#steps.length;
      if (!same) this.#steps.push({ value, rank });
      this.#ranks.set(value, rank);
    }
  }
}
