// Tables of standards whose rows hold for a band of values.

export interface Band<Value> {
  upTo: number;
  value: Value;
}

/** To which band a value belongs that lies right on a bound: "upTo 25" holds for 25, or only below it. */
export type Bound = 'included' | 'excluded';

export interface Ends {
  readonly upTo: number;
  /** Without it a band begins where the one before it ends. */
  readonly from?: number;
  /** Where the bands of one table differ, each tells its own. */
  readonly bound?: Bound;
}

/** The first band that reaches the value; the bands are in rising order. */
export const bandOf = <Of extends Ends>(
  bands: readonly Of[],
  value: number,
  bound: Bound = 'included',
): Of | undefined =>
  bands.find(
    ({ upTo, from = Number.NEGATIVE_INFINITY, bound: own = bound }) =>
      from <= value && (own === 'included' ? value <= upTo : value < upTo),
  );

/** `[8, 0.2], [25, 0.3]`: as the table is printed, a row for each bound. */
export const bandsOf = <Value>(...rows: readonly (readonly [upTo: number, value: Value])[]): readonly Band<Value>[] =>
  rows.map(([upTo, value]) => ({ upTo, value }));

export interface Range<Value> extends Band<Value> {
  from: number;
  bound: Bound;
}

/** `[3, 8, 0.2], [8, 25, 0.3]`: rows that tell both their ends; only the last one holds for its upper end too. */
export const rangesOf = <Value>(
  ...rows: readonly (readonly [from: number, upTo: number, value: Value])[]
): readonly Range<Value>[] =>
  rows.map(([from, upTo, value], index) => ({
    from,
    upTo,
    bound: index === rows.length - 1 ? 'included' : 'excluded',
    value,
  }));
