import type { GivenNumber } from './numbersOf.ts';

/** Who has which number, and the highest of each series: among 20,000 records nobody has to look. */
export class NumberIndex {
  readonly #given = new Map<string, readonly GivenNumber[]>();
  /** The keys of the records that bear a number, by scope and text. */
  readonly #holders = new Map<string, Set<string>>();
  /** The numbers by scope, then by year or day. */
  readonly #series = new Map<string, Map<string, Series>>();

  /** All that the record has now. */
  set(rk: string, numbers: readonly GivenNumber[]): void {
    for (const number of this.#given.get(rk) ?? []) this.#remove(rk, number);
    for (const number of numbers) this.#add(rk, number);
    if (numbers.length > 0) this.#given.set(rk, numbers);
    else this.#given.delete(rk);
  }

  /** Whether another record than this one has the number. */
  isTaken(scope: string, text: string, but: string): boolean {
    const holders = this.#holders.get(`${scope}|${text}`);
    return holders !== undefined && holders.size > (holders.has(but) ? 1 : 0);
  }

  /** 0 when there is none. */
  highest(scope: string, series: string): number {
    return this.#series.get(scope)?.get(series)?.highest ?? 0;
  }

  *highestOf(scope: string): Iterable<[series: string, highest: number]> {
    for (const [series, { highest }] of this.#series.get(scope) ?? []) if (highest > 0) yield [series, highest];
  }

  #add(rk: string, { scope, text, series, n = 0 }: GivenNumber): void {
    const holders = this.#holders.get(`${scope}|${text}`) ?? new Set();
    if (holders.has(rk)) return; // a welder has got a former number again
    this.#holders.set(`${scope}|${text}`, holders.add(rk));
    if (series === undefined) return;
    const all = this.#series.get(scope) ?? new Map<string, Series>();
    this.#series.set(scope, all);
    const { counts, highest } = all.get(series) ?? { counts: new Map<number, number>(), highest: 0 };
    all.set(series, { counts: counts.set(n, (counts.get(n) ?? 0) + 1), highest: Math.max(highest, n) });
  }

  #remove(rk: string, { scope, text, series = '', n = 0 }: GivenNumber): void {
    const holders = this.#holders.get(`${scope}|${text}`);
    if (!holders?.delete(rk)) return;
    if (holders.size === 0) this.#holders.delete(`${scope}|${text}`);
    const given = this.#series.get(scope)?.get(series);
    const count = given?.counts.get(n) ?? 0;
    if (!given || count === 0) return;
    if (count > 1) given.counts.set(n, count - 1);
    else given.counts.delete(n);
    if (count === 1 && n === given.highest) given.highest = [...given.counts.keys()].reduce(higher, 0);
  }
}

interface Series {
  /** Number of records that have each number. */
  counts: Map<number, number>;
  highest: number;
}

const higher = (a: number, b: number) => Math.max(a, b);
