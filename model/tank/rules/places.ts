// What the rules of all standards share: which seams they are about, how many spots a length asks for, and where these lie.
import { byText } from '#model/collation.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamKind, TankLayout } from '../plates/tankLayout.ts';
import type { JunctionEnd } from '../record/keys.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { TakenFilm } from '../record/seamEntry.ts';
import type { RuleContext } from './ruleContext.ts';

export const isNewWeld = ({ origin }: RuleContext, seam: LayoutSeam): boolean =>
  origin(seam) === 'newNew' || origin(seam) === 'newExisting';

/**
 * The active seams in the order of the layout, but for some kinds. Patches have rules of their own; on an existing tank
 * the standard it is built to is about new welds alone.
 */
export const candidates = (context: RuleContext, except: readonly SeamKind[] = ['P']): readonly LayoutSeam[] =>
  context.layout.seams.filter(
    (seam) =>
      context.active.has(seam.key) &&
      !except.includes(seam.kind) &&
      (!context.t.api653?.enabled || isNewWeld(context, seam)),
  );

/** The seams that are welded, the first one first. */
export const inWeldingOrder = ({ weld, welded, orderOf }: RuleContext, seams: readonly LayoutSeam[]): LayoutSeam[] =>
  seams
    .flatMap((seam) => {
      const found = weld(seam);
      return found && welded(seam) ? [{ seam, order: orderOf(found, seam.key) }] : [];
    })
    .sort((a, b) => byText(a.order, b.order))
    .map(({ seam }) => seam);

/**
 * Of the seams that were welded on one day those come first on which such a film was taken or is asked for: it stays there when a
 * weld gets another number.
 */
export function filmedFirst(
  { taken, weld }: RuleContext,
  welded: readonly LayoutSeam[],
  keysOf: (seam: string) => readonly string[],
): LayoutSeam[] {
  const rankOf = (seam: LayoutSeam) => Number(!keysOf(seam.key).some((key) => taken.has(key)));
  const days = Map.groupBy(welded, (seam) => weld(seam)?.date);
  return [...days.values()].flatMap((day) => day.toSorted((a, b) => rankOf(a) - rankOf(b)));
}

export const lengthOf = (seams: readonly LayoutSeam[]): number => seams.reduce((sum, { length }) => sum + length, 0);

/** Rounded up, but not for the last digits of a fraction: 0.1 × 30 is 3. */
export const wholeUp = (value: number): number => Math.ceil(value - 1e-9);

/** So many places of a list, evenly spread from the first one on. */
export const spread = (count: number, picked: number): number[] =>
  Array.from({ length: picked }, (_, at) => Math.floor((at * count) / picked));

export interface SeamPlace {
  seam: LayoutSeam;
  /** In mm from its start. */
  offset: number;
}

/** The place at a distance along seams that are laid end to end. Past their end it is the middle of the last one. */
export function placeAlong(seams: readonly LayoutSeam[], distance: number): SeamPlace | undefined {
  let before = 0;
  for (const seam of seams) {
    if (before + seam.length >= distance) return { seam, offset: distance - before };
    before += seam.length;
  }
  const last = seams.at(-1);
  return last && { seam: last, offset: last.length / 2 };
}

export const byKindAndThickness = ({ kind, thickness }: LayoutSeam): string => `${kind} ${thickness}`;

/** Adds films that are a share of all seams of a group. */
export const sharesOf =
  ({ add, byKey }: RuleContext, groupOf: (seam: LayoutSeam) => string): RuleContext['add'] =>
  (seam, ...film) => {
    const mark = add(seam, ...film);
    mark.askedOn = seam.key;
    const there = byKey.get(mark.seam);
    if (there && (there.kind !== seam.kind || groupOf(there) !== groupOf(seam))) mark.astray = true;
    return mark;
  };

/** The middle of a plate's stretch that is nearest to x: away from where the seam crosses others. */
export function segMid(layout: Pick<TankLayout, 'segments'>, seam: string, x: number): number {
  const middles = segmentsOf(layout, seam).flatMap(({ spans }) => spans.map(({ x0, x1 }) => (x0 + x1) / 2));
  return middles.reduce(
    (nearest, middle) => (Math.abs(middle - x) < Math.abs(nearest - x) ? middle : nearest),
    middles[0] ?? x,
  );
}

/** On a vertical seam. */
export const endPos = ({ length }: LayoutSeam, end: JunctionEnd): number => (end === 'top' ? length : 0);

/** Marks that are added at junctions because too few spots lie there. */
const FOR_SHARE = /^auto:(?:vj:min:|.+:jMin:)/;

/** The ends of vertical seams to which spots can be moved when too few of them lie on a junction. Each takes one. */
export class FreeEnds {
  readonly #context: RuleContext;
  readonly #given = new Set<string>();
  /** Films of junctions that were taken, with the keys of their marks: by the keys of their seams. */
  readonly #filmed: ReadonlyMap<string, readonly (readonly [key: string, film: TakenFilm])[]>;

  constructor(context: RuleContext) {
    this.#context = context;
    this.#filmed = Map.groupBy(
      [...context.taken].filter(([, { junction }]) => junction),
      ([, { seam }]) => seam,
    );
  }

  /** The seams with a film at a free end first, the others in their order. */
  inOrder(seams: readonly LayoutSeam[]): LayoutSeam[] {
    const isFilmed = (seam: LayoutSeam) => this.#free(seam).some((end) => this.#filmsAt(seam, end).length > 0);
    return [...seams.filter(isFilmed), ...seams.filter((seam) => !isFilmed(seam))];
  }

  /** The next free end of the seam. */
  of(seam: LayoutSeam): JunctionEnd | undefined {
    const free = this.#free(seam);
    return free.find((end) => this.#filmsAt(seam, end).length > 0) ?? free[0];
  }

  #free(seam: LayoutSeam): JunctionEnd[] {
    return this.#context.junctionEnds(seam).filter((end) => !this.#given.has(`${seam.key} ${end}`));
  }

  #filmsAt(seam: LayoutSeam, end: JunctionEnd): string[] {
    const films = this.#filmed.get(seam.key) ?? [];
    return films.filter(([, { pos }]) => pos === endPos(seam, end)).map(([key]) => key);
  }

  /** Asks for a film at the next free end of the seam. One that was taken there for another mark does. */
  add(seam: LayoutSeam, key: string, source: MarkSource, why: string): void {
    const end = this.of(seam);
    const films = end ? this.#filmsAt(seam, end) : [];
    const known = films.find((film) => FOR_SHARE.test(film));
    if (films.length > 0 && !known) this.#given.add(`${seam.key} ${end}`);
    else this.take(this.#context.add(seam, known ?? key, 'RT', 'spot', 'junctionMin', source), why);
  }

  /** Makes a junction film of the spot and says why. False when its seam has no free end without a film. */
  take(spot: DraftMark, why: string): boolean {
    const seam = this.#context.byKey.get(spot.seam);
    const open = seam && this.#free(seam).find((end) => this.#filmsAt(seam, end).length === 0);
    const end = spot.junction ? (spot.pos === 0 ? 'bot' : 'top') : open;
    if (!seam || !end) return false;
    this.#given.add(`${seam.key} ${end}`);
    spot.junction = true;
    spot.pos = endPos(seam, end);
    spot.source = { ...spot.source, note: `${spot.source.note}${why}` };
    return true;
  }
}

/** Films that were taken stay where they are: of the spots those that can lie on a junction, the ones that do so come first. */
export function movable({ taken }: RuleContext, spots: readonly DraftMark[]): readonly DraftMark[] {
  const open = spots.filter(({ key, junction }) => junction || !taken.has(key));
  return [...open.filter(({ junction }) => junction), ...open.filter(({ junction }) => !junction)];
}
