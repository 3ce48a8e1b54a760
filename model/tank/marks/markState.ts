// What users decide about marks: whether they are needed, where they lie and which result is theirs. It is kept in the tank
// under the key of the mark and outlives every new plan.
import { type Change, changed } from '#model/change.ts';
import { roundTo } from '#model/rounding.ts';
import { markEntry } from '../record/entries.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { ownKey, rootKey } from './extraKeys.ts';

const now = () => new Date().toISOString();

/** An entry in which nothing is left goes away. */
export function setState(tank: TankDefinition, key: string, patch: Change<MarkStateEntry>): TankDefinition {
  const before = markEntry(tank, key);
  const entry = changed(before, patch);
  if (entry === before) return tank;
  const { [key]: _, ...others } = tank.markState ?? {};
  const isEmpty = Object.keys(entry).length === 0;
  return { ...tank, markState: isEmpty ? others : { ...tank.markState, [key]: entry } };
}

export const dismissMark = (tank: TankDefinition, key: string, reason: string, by?: string, at = now()) =>
  setState(tank, key, { dismissed: { reason, ...(by && { by }), at } });

export const restoreMark = (tank: TankDefinition, key: string) => setState(tank, key, { dismissed: undefined });

/** The position is in millimetres along that seam. */
export const moveMark = (tank: TankDefinition, key: string, seam: string, pos: number, by?: string, at = now()) =>
  setState(tank, key, { pos: roundTo(pos, 0), seam, ...(by && { movedBy: by }), movedAt: at });

export const resetMarkPos = (tank: TankDefinition, key: string) =>
  setState(tank, key, { pos: undefined, seam: undefined, movedBy: undefined, movedAt: undefined });

/** Without an id the mark keeps the film that was taken for it, or takes the next one of its weld. */
export const linkMarkResult = (tank: TankDefinition, key: string, resultId?: string) =>
  setState(tank, key, { resultId });

/** The marks without these films after repairs. */
export const withoutRetests = (tank: TankDefinition, results: ReadonlySet<string>): TankDefinition =>
  Object.keys(tank.markState ?? {}).reduce((next, key) => {
    const { taken } = markEntry(next, key);
    const again = taken?.again?.filter((id) => !results.has(id)) ?? [];
    if (!taken?.again || again.length === taken.again.length) return next;
    return setState(next, key, { taken: changed(taken, { again: again.length > 0 ? again : undefined }) });
  }, tank);

/** The film after a repair shows the rejected place of this mark, and no other. */
export function linkRetest(tank: TankDefinition, key: string, resultId: string): TankDefinition {
  const others = Object.keys(tank.markState ?? {}).filter((one) => markEntry(tank, one).taken?.result === resultId);
  const freed = others.reduce(
    (next, other) => setState(next, other, { resultId: undefined, taken: undefined }),
    withoutRetests(tank, new Set([resultId])),
  );
  const { taken } = markEntry(freed, key);
  return taken ? setState(freed, key, { taken: { ...taken, again: [...(taken.again ?? []), resultId] } }) : tank;
}

/**
 * Forgets a mark that is deleted, and the spots beside it. The next mark may get its key, but none of its decisions. The film that
 * was taken for it stays, and what was decided about those beside that.
 */
export function forgetMark(tank: TankDefinition, key: string): TankDefinition {
  const entries = Object.entries(tank.markState ?? {});
  const others = entries.filter(([other]) => rootKey(other) !== key);
  if (others.length === entries.length) return tank;
  const { taken } = markEntry(tank, key);
  const own = taken && ownKey(taken.seam, taken);
  const kept = entries.flatMap(([one, entry]) =>
    own && rootKey(one) === key ? [[own + one.slice(key.length), entry]] : [],
  );
  return { ...tank, markState: Object.fromEntries([...others, ...kept]) };
}
