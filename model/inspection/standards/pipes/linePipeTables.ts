// How far line pipe may deviate: four tables of API 5L, and those of ISO 3183, Annex A, that stand in their place.
import { bandOf, type Ends } from '#model/bands.ts';
import { type Allowance, allowed } from '../../check/allowance.ts';

/** One value for both directions, or one for each. */
export type Tolerance = Allowance | { plus: Allowance; minus: Allowance };
/**
 * Indexed with `welded ? 1 : 0`, so the order of the pair is part of the contract.
 */
type ByPipe<Value> = readonly [seamless: Value, welded: Value];
/**
 * Indexed with `atEnd ? 1 : 0`. It has the same shape as `ByPipe`, so swapping the two meanings
 * would go unnoticed by the compiler.
 */
type ByPlace<Value> = readonly [body: Value, end: Value];

/**
 * Tolerances are chosen by place and then by pipe type; ovality is chosen by D/t and then by
 * place, with no distinction between seamless and welded.
 */
interface DiameterRow extends Ends {
  body: ByPipe<Tolerance>;
  end: ByPipe<Tolerance>;
  /** Largest minus smallest diameter; of thin-walled pipe, whose D/t is above 75, in `thin`. */
  oval: ByPlace<Allowance> | null;
  /**
   * Null means the row exists but gives no limit for such pipe, which `oorLimit` passes on as
   * undefined.
   */
  thin: ByPlace<Allowance> | null;
}

/**
 * Carries `plus` and `minus` itself, so a whole row can be handed to `inMm` as a two-sided
 * tolerance.
 */
interface WallRow extends Ends {
  plus: Allowance;
  minus: Allowance;
}

/**
 * Rows run from small to large in each list. The diameter tables stop at 1422 mm, whereas the
 * wall, offset and bead lists end in an unbounded row.
 */
export interface LinePipeTables {
  diameters: readonly DiameterRow[];
  walls: ByPipe<readonly WallRow[]>;
  offsets: readonly (Ends & { max: Allowance })[];
  beads: readonly (Ends & { inside: number; outside: number })[];
}

/**
 * A share of the nominal size, with optional bounds in mm. `of(0.005, { max: 1.6 })` on a 508 mm
 * pipe would be 2.54 mm, so the cap of 1.6 mm applies.
 */
const of = (share: number, bounds: { min?: number; max?: number } = {}) => ({ share, ...bounds });
/**
 * Fills both places of a pair; `as const` keeps it a tuple of two instead of an open-ended array.
 */
const same = <Value>(value: Value) => [value, value] as const;
/**
 * Marks a row whose `upTo` belongs to the next row: a pipe of exactly 60.3 mm is judged by the
 * second diameter row.
 */
const BELOW = 'excluded';
const ABOVE = Number.POSITIVE_INFINITY;

/**
 * Uneven on purpose of the table: twice as much is allowed under the nominal diameter as over it,
 * the reverse of `SMALL_END`.
 */
const SMALL_PIPE = { plus: 0.4, minus: 0.8 };
const SMALL_END = { plus: 1.6, minus: 0.4 };

/** API 5L, Table 10. */
// biome-ignore format: one line is one printed row
const TABLE_10: readonly DiameterRow[] = [
  { upTo: 60.3, bound: BELOW, body: same(SMALL_PIPE),                       end: same(SMALL_PIPE),              oval: [1.2, 0.9],                                      thin: [1.2, 0.9] },
  { upTo: 168.3,              body: same(of(0.0075)),                       end: same(SMALL_END),               oval: [of(0.02), of(0.015)],                           thin: null },
  { upTo: 610,                body: [of(0.0075), of(0.0075, { max: 3.2 })], end: same(of(0.005, { max: 1.6 })), oval: [of(0.02), of(0.015)],                           thin: null },
  { upTo: 1422,               body: [of(0.01), of(0.005, { max: 4 })],      end: [2, 1.6],                      oval: [of(0.015, { max: 15 }), of(0.01, { max: 13 })], thin: null },
];

/**
 * The floor matters on small pipe: 0.5 % of 88.9 mm is about 0.44 mm, so 0.5 mm is allowed.
 */
const ISO_END = of(0.005, { min: 0.5, max: 1.6 });
/**
 * Here the floor stops mattering at about 66.7 mm, where 0.75 % reaches 0.5 mm.
 */
const ISO_BODY = of(0.0075, { min: 0.5 });

/** ISO 3183, Table A.3. */
// biome-ignore format: one line is one printed row
const TABLE_A3: readonly DiameterRow[] = [
  { upTo: 60.3, bound: BELOW, body: same(0.5),                                    end: same(0.5),     oval: null,                                            thin: null },
  { upTo: 168.3,              body: same(ISO_BODY),                               end: same(ISO_END), oval: [of(0.02), of(0.015)],                           thin: [of(0.02), of(0.015)] },
  { upTo: 610,                body: [ISO_BODY, of(0.0075, { min: 0.5, max: 3 })], end: same(ISO_END), oval: [of(0.02), of(0.015)],                           thin: [of(0.02), of(0.015)] },
  { upTo: 1422,               body: [of(0.01), of(0.005, { max: 4 })],            end: [2, 1.6],      oval: [of(0.015, { max: 15 }), of(0.01, { max: 13 })], thin: [of(0.02), of(0.015)] },
];

/** The same in API 5L, Table 11, and ISO 3183, Table A.4. */
const SEAMLESS_WALLS: readonly WallRow[] = [
  { upTo: 4, plus: 0.6, minus: 0.5 },
  { upTo: 25, bound: BELOW, plus: of(0.15), minus: of(0.125) },
  { upTo: ABOVE, plus: of(0.1, { min: 3.7 }), minus: of(0.1, { min: 3 }) },
];

/** API 5L, Table 11. */
const WELDED_WALLS: readonly WallRow[] = [
  { upTo: 5, plus: 0.5, minus: 0.5 },
  { upTo: 15, bound: BELOW, plus: of(0.1), minus: of(0.1) },
  { upTo: ABOVE, plus: 1.5, minus: 1.5 },
];

/** ISO 3183, Table A.4. */
const ISO_WELDED_WALLS: readonly WallRow[] = [
  { upTo: 10, plus: 0.5, minus: 0.5 },
  { upTo: 15, bound: BELOW, plus: of(0.1), minus: of(0.05) },
  { upTo: 20, bound: BELOW, plus: 1.5, minus: of(0.05) },
  { upTo: ABOVE, plus: 1.5, minus: 1 },
];

/**
 * `satisfies` checks the shape yet keeps the literal keys, from which `LinePipeKind` is derived. A
 * further key would widen that type, but code that only tests for 'iso' would treat the new kind
 * as API.
 */
export const LINE_PIPE_TABLES = {
  api: {
    diameters: TABLE_10,
    walls: [SEAMLESS_WALLS, WELDED_WALLS],
    // Table 14.
    offsets: [
      { upTo: 15, max: 1.5 },
      { upTo: 25, max: of(0.1) },
      { upTo: ABOVE, max: 2.5 },
    ],
    // Table 16.
    beads: [
      { upTo: 13, inside: 3.5, outside: 3.5 },
      { upTo: ABOVE, inside: 3.5, outside: 4.5 },
    ],
  },
  iso: {
    diameters: TABLE_A3,
    walls: [SEAMLESS_WALLS, ISO_WELDED_WALLS],
    // Table A.5.
    offsets: [
      { upTo: 10, max: 1 },
      { upTo: 20, max: of(0.1) },
      { upTo: ABOVE, max: 2 },
    ],
    // Table A.6.
    beads: [
      { upTo: 15, inside: 3, outside: 3 },
      { upTo: ABOVE, inside: 3, outside: 4 },
    ],
  },
} satisfies Record<string, LinePipeTables>;

export type LinePipeKind = keyof typeof LINE_PIPE_TABLES;

/**
 * Widens the literal tables to the common interface so that the lookups below work on either kind.
 */
const tablesOf = (kind: LinePipeKind): LinePipeTables => LINE_PIPE_TABLES[kind];

/**
 * A share is an object too, so `'plus' in` tells the two apart. The `typeof` test has to come
 * first, because `in` throws on a plain number.
 */
export const sides = (tolerance: Tolerance) =>
  typeof tolerance === 'object' && 'plus' in tolerance ? tolerance : { plus: tolerance, minus: tolerance };

function inMm(tolerance: Tolerance, nominal: number): readonly [plus: number, minus: number] {
  const { plus, minus } = sides(tolerance);
  return [allowed(plus, nominal), allowed(minus, nominal)];
}

/** Nothing above the table. */
export function diameterTol(kind: LinePipeKind, diameter: number, welded: boolean, atEnd: boolean) {
  // No row is found above the table; the `&&` then returns that empty result, and the caller turns
  // it into a manual verdict.
  const row = bandOf(tablesOf(kind).diameters, diameter);
  return row && inMm(row[atEnd ? 'end' : 'body'][welded ? 1 : 0], diameter);
}

/** Nothing where the standard gives no limit of its own. */
export function oorLimit(kind: LinePipeKind, diameter: number, wall: number, atEnd: boolean): number | undefined {
  const row = bandOf(tablesOf(kind).diameters, diameter);
  // Strictly above 75 counts as thin. An ISO pipe of 1219 × 15 mm has D/t of 81.3, so its body may
  // be 2 % or 24.38 mm out of round; at 20 mm wall the other column applies, capped at 15 mm.
  const limits = row?.[diameter / wall > 75 ? 'thin' : 'oval'];
  return limits ? allowed(limits[atEnd ? 1 : 0], diameter) : undefined;
}

/**
 * Falls back to a pair of NaN, not to undefined, because the caller spreads the result into
 * arguments.
 */
export function wallTol(kind: LinePipeKind, wall: number, welded: boolean): readonly [plus: number, minus: number] {
  const row = bandOf(tablesOf(kind).walls[welded ? 1 : 0], wall);
  return row ? inMm(row, wall) : [Number.NaN, Number.NaN];
}

/**
 * For a 20 mm wall both kinds allow 10 %, or 2 mm; NaN stands for a wall that matches no row.
 */
export const offsetLimit = (kind: LinePipeKind, wall: number): number =>
  allowed(bandOf(tablesOf(kind).offsets, wall)?.max ?? Number.NaN, wall);

/**
 * Plain millimetres by wall thickness, so nothing is scaled: 20 mm API pipe gives 3.5 inside and
 * 4.5 outside.
 */
export function beadLimits(kind: LinePipeKind, wall: number): readonly [inside: number, outside: number] {
  const row = bandOf(tablesOf(kind).beads, wall);
  return row ? [row.inside, row.outside] : [Number.NaN, Number.NaN];
}
