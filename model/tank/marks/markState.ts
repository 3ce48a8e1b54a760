// What users decide about marks: whether they are needed, where they lie and which result is theirs. It is kept in the tank
// under the key of the mark and outlives every new plan.
import { type Change, changed } from '#model/change.ts';
import { roundTo } from '#model/rounding.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { rootKey } from './extraKeys.ts';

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

/** Gives the mark a result of its weld. Another mark that had it makes way. */
export function linkMarkResult(tank: TankDefinition, key: string, resultId: string): TankDefinition {
  const others = markEntries(tank).filter(([, entry]) => entry.result === resultId || entry.resultId === resultId);
  return setState(unlinkMarkResults(tank, ...others.map(([other]) => other)), key, { resultId, result: undefined });
}

/** The marks take the results of their weld in their order again. */
export const unlinkMarkResults = (tank: TankDefinition, ...keys: readonly string[]): TankDefinition =>
  keys.reduce((next, key) => setState(next, key, { resultId: undefined, result: undefined }), tank);

/** Forgets a mark that is deleted, and the spots beside it. The next mark may get its key, but none of its decisions. */
export function forgetMark(tank: TankDefinition, key: string): TankDefinition {
  const entries = Object.entries(tank.markState ?? {});
  const kept = entries.filter(([other]) => rootKey(other) !== key);
  return kept.length === entries.length ? tank : { ...tank, markState: Object.fromEntries(kept) };
}
