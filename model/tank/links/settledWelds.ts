// Some welds get their number and all that is said of them at once, as with a new course. Their seam has had its say by then.
import type { WeldRecord } from '#model/weldlog/record/weld.ts';

const settled = new WeakSet<WeldRecord>();

/** Marks changed welds as settled: nothing follows their new numbers any more. */
export function settleWelds(welds: readonly WeldRecord[], before: readonly WeldRecord[]): void {
  for (const [at, weld] of welds.entries()) if (weld !== before[at]) settled.add(weld);
}

export const isSettled = (weld: WeldRecord): boolean => settled.has(weld);
