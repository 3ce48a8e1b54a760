// Thin vertical seams need no film at every junction, but a quarter of their spots have to lie on one, and two per tank.
import { plainNumber } from '#model/rounding.ts';
import { citeApi650 } from '../../marks/clauses.ts';
import type { DraftMark } from '../../marks/plannedMark.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { markEntry } from '../../record/entries.ts';
import { FreeEnds, wholeUp } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';

/** Seams of one thickness up to 10 mm, with the spots that were chosen for them. */
export interface ThinGroup {
  thickness: number;
  /** One for each welder. */
  first: readonly DraftMark[];
  /** One for each further 30 m. */
  more: readonly DraftMark[];
  /**
   * Candidates for extra junction films when the chosen spots can't fill the tank's minimum.
   */
  welded: readonly LayoutSeam[];
}

/**
 * A share of the spots of one thickness, while PER_TANK counts over all thin groups together.
 */
const SHARE = 0.25;
const PER_TANK = 2;
const WHY = ' · kesişimde (≥ %25 kuralı)';

/**
 * Works in three steps: each thickness first fills its quarter from its own spots, then other
 * spots are taken until the tank has two, and at last new films are added. What is still short
 * goes to context.pending.
 */
export function junctionQuota(context: RuleContext, groups: readonly ThinGroup[]): void {
  const spotted = groups.filter(({ first, more }) => first.length + more.length > 0);
  if (spotted.length === 0) return;
  // One instance serves all three steps, so they draw on the same ends.
  const ends = new FreeEnds(context);
  const shares = spotted.map(({ thickness, first, more, welded }) => {
    const spots = [...more, ...first];
    // Rounded up: 5 spots give 1.25, so 2 are needed; 4 spots need 1.
    const need = wholeUp(SHARE * spots.length);
    return { thickness, spots, welded, need, placed: ends.takeSome(spots, need, WHY) };
  });
  let total = shares.reduce((sum, { placed }) => sum + placed, 0);

  const others = shares.flatMap(({ spots }) => spots).filter(({ junction }) => !junction);
  // The total is tested first, so that no further end is taken once the minimum is met.
  for (const spot of others) if (total < PER_TANK && ends.take(spot, WHY)) total++;

  const places = shares.flatMap((share) =>
    share.welded.map((seam) => {
      // The key depends on the seam alone, so a film recorded under it is found again here.
      const key = `auto:${seam.key}:RT:min`;
      return { share, seam, key, isTaken: markEntry(context.t, key).end !== undefined };
    }),
  );
  // Films that were taken count before others are asked for.
  for (const { share, seam, key, isTaken } of places.sort((a, b) => Number(b.isTaken) - Number(a.isTaken))) {
    // A film already taken is kept even beyond the minimum; a seam for which no end is found is
    // passed over.
    if ((total >= PER_TANK && !isTaken) || !ends.of(seam)) continue;
    const source = citeApi650('v_a', 'tank başına en az iki kesişim spotu');
    ends.take(context.add(seam, key, 'RT', 'spot', 'junctionMin', source), WHY);
    total++;
    // The new film also counts for the share of its thickness, but need stays as it was worked out
    // from the earlier spots.
    share.placed++;
  }

  // Reported last, since the films added above can still close a gap.
  for (const { thickness, need, placed } of shares)
    if (placed < need) context.pending.push(shareMissed(plainNumber(thickness), need, placed));
  if (total < PER_TANK) context.pending.push(minimumMissed(total));
}

const shareMissed = (t: string, need: number, placed: number) => ({
  key: `pend:vg:t${t}:junction`,
  kind: 'junctionQuota' as const,
  text: {
    tr: `t ${t} mm düşey: ${need} kesişim spotu gerekli, ${placed} yerleştirilebildi (üst / alt yatay dikiş montajda değil)`,
    en: `t ${t} mm verticals: ${need} junction spots required, ${placed} placed (no active horizontal joint)`,
  },
  source: citeApi650('v_a', 'spotların ≥ %25’i düşey/yatay kesişimde'),
});

const minimumMissed = (total: number) => ({
  key: 'pend:vj:min',
  kind: 'junctionQuota' as const,
  text: {
    tr: `Tank başına en az 2 kesişim spotu: ${total} yerleştirilebildi`,
    en: `At least 2 junction spots per tank: ${total} placed`,
  },
  source: citeApi650('v_a', 'tank başına en az iki kesişim'),
});
