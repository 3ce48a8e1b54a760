// The keys of a tank's seams and plates follow the order of its courses. Whoever has not heard yet that courses have come or gone
// would change other seams than those that were meant.
import { collOf, recordAbove } from '#model/sync/recordKeys.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { JournalEntry } from './Engine.ts';
import type { Records } from './Records.ts';

/** The tank in which the record lies, or which it is. */
export function tankAround(rk: string): string | undefined {
  const coll = collOf(rk);
  if (coll === 'tank.def') return rk;
  return coll === 'tank.seam' || coll === 'tank.plate' ? recordAbove(rk) : undefined;
}

/**
 * Whether a tank's courses have changed since the sender has heard of it; or its seams and plates, when the sender changes the
 * courses. Older versions don't say what they have seen.
 */
export function isBehind(
  ops: readonly (SyncOp | string)[],
  records: Records,
  history: () => readonly JournalEntry[],
): boolean {
  const seen = new Map<string, number>();
  const rebuilt = new Set<string>();
  for (const op of ops) {
    if (typeof op === 'string' || typeof op.seen !== 'number') continue;
    const { rk, set = {} } = op;
    const tank = tankAround(rk);
    if (tank === undefined) continue;
    seen.set(tank, op.seen);
    if (rk === tank && Object.hasOwn(set, 'courses')) rebuilt.add(tank);
  }
  const seqOf = (rk: string) => records.get(rk)?.seq ?? 0;
  const isNews = (tank: string, seq: number) => seq > (seen.get(tank) ?? Number.POSITIVE_INFINITY);
  if ([...rebuilt].some((tank) => records.below(tank).some((rk) => isNews(tank, seqOf(rk))))) return true;
  const changed = [...seen.keys()].filter((tank) => isNews(tank, seqOf(tank)));
  if (changed.length === 0) return false;
  const known = history();
  const last = known.at(-1)?.seq ?? 0; // what is being written is not in there yet
  return (
    changed.some((tank) => seqOf(tank) > last) ||
    known.some(({ rk, seq, chg }) => isNews(rk, seq) && Object.hasOwn(chg, 'courses'))
  );
}
