// What the rules of all standards share: which seams they are about, how many spots a length asks for, and where these lie.
import { byText } from '#model/collation.ts';
import type { DraftMark } from '../marks/plannedMark.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamKind, TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import type { JunctionEnd } from '../record/keys.ts';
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

/**
 * The ends of vertical seams to which spots can be moved when too few of them lie on a junction. Each takes one. A film that
 * was taken stays where it was taken.
 */
export class FreeEnds {
  readonly #context: RuleContext;
  readonly #taken = new Set<string>();

  constructor(context: RuleContext) {
    this.#context = context;
  }

  /** The next free end of the seam. */
  of(seam: LayoutSeam): JunctionEnd | undefined {
    return this.#context.junctionEnds(seam).find((end) => !this.#taken.has(`${seam.key} ${end}`));
  }

  /** The end at which the spot was filmed: null when that was along its seam, undefined when it is still to be taken. */
  #filmedAt({ key }: DraftMark): JunctionEnd | null | undefined {
    const { end } = markEntry(this.#context.t, key);
    return end === 'along' ? null : end;
  }

  /** Makes junction films of so many spots, the first ones, and of all that were taken there. Answers how many. */
  takeSome(spots: readonly DraftMark[], wanted: number, why: string): number {
    const isThere = (spot: DraftMark) => Boolean(this.#filmedAt(spot));
    let taken = 0;
    for (const spot of spots) if (isThere(spot) && this.take(spot, why)) taken++;
    for (const spot of spots) if (taken < wanted && !isThere(spot) && this.take(spot, why)) taken++;
    return taken;
  }

  /** Makes a junction film of the spot and says why. False when its seam has no free end, or it was filmed elsewhere. */
  take(spot: DraftMark, why: string): boolean {
    const seam = this.#context.byKey.get(spot.seam);
    const filmedAt = this.#filmedAt(spot);
    const end = filmedAt === undefined ? seam && this.of(seam) : filmedAt;
    if (!seam || !end) return false;
    this.#taken.add(`${seam.key} ${end}`);
    spot.junction = true;
    spot.pos = endPos(seam, end);
    spot.source = { ...spot.source, note: `${spot.source.note}${why}` };
    return true;
  }
}
