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

/** Older versions don't say what they have seen. */
export function isBehind(
  ops: readonly (SyncOp | string)[],
  records: Records,
  history: () => readonly JournalEntry[],
): boolean {
  const seen = new Map<string, number>();
  for (const op of ops) {
    const tank = typeof op === 'string' || typeof op.seen !== 'number' ? undefined : tankAround(op.rk);
    if (tank !== undefined) seen.set(tank, (op as SyncOp).seen ?? 0);
  }
  const changed = [...seen].filter(([tank, seq]) => (records.get(tank)?.seq ?? 0) > seq);
  return changed.some(([tank, seq]) =>
    history().some((entry) => entry.rk === tank && entry.seq > seq && Object.hasOwn(entry.chg, 'courses')),
  );
}
