// What users decide about marks: whether they are needed, where they lie and which result is theirs. It is kept in the tank
// under the key of the mark and outlives every new plan.
import { type Change, changed } from '#model/change.ts';
import { isRecord } from '#model/read.ts';
import { roundTo } from '#model/rounding.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { ownKey, rootKey } from './extraKeys.ts';

const now = () => new Date().toISOString();

/** What a mark loses with its film. */
export const NO_FILM = { film: undefined, jfilm: undefined, taken: undefined } as const;

export type StateChange = readonly [key: string, change: Change<MarkStateEntry>];

/** Gives many marks a new state each. An entry in which nothing is left goes away. */
export function setStates(tank: TankDefinition, changes: Iterable<StateChange>): TankDefinition {
  const { markState = {} } = tank;
  const next = editEntries(markState, changes);
  if (next === markState) return tank;
  const left = Object.entries(next).filter(([, entry]) => !isRecord(entry) || Object.keys(entry).length > 0);
  return { ...tank, markState: Object.fromEntries(left) };
}

export const setState = (tank: TankDefinition, key: string, change: Change<MarkStateEntry>): TankDefinition =>
  setStates(tank, [[key, change]]);

export const dismissMark = (tank: TankDefinition, key: string, reason: string, by?: string, at = now()) =>
  setState(tank, key, { dismissed: { reason, ...(by && { by }), at } });

export const restoreMark = (tank: TankDefinition, key: string) => setState(tank, key, { dismissed: undefined });

/** The position is in millimetres along that seam. A film that has left the mark before stays where it is by now. */
export function moveMark(tank: TankDefinition, key: string, seam: string, pos: number, by?: string, at = now()) {
  const left = markEntries(tank).flatMap(([other, { taken }]): StateChange[] =>
    taken?.was?.key === key && other !== key ? [[other, { taken: changed(taken, { was: undefined }) }]] : [],
  );
  return setStates(tank, [...left, [key, { pos: roundTo(pos, 0), seam, ...(by && { movedBy: by }), movedAt: at }]]);
}

export const resetMarkPos = (tank: TankDefinition, key: string) =>
  setState(tank, key, { pos: undefined, seam: undefined, movedBy: undefined, movedAt: undefined });

/**
 * Without an id the mark keeps the film that was taken for it, or takes the next one of its weld. A film that lies on another mark
 * changes places with this one.
 */
export function linkMarkResult(tank: TankDefinition, key: string, resultId?: string): TankDefinition {
  const entry = markEntry(tank, key);
  const isUnasked = (one: string, taken: TakenFilm) => one === ownKey(taken.seam, taken);
  const [otherKey = key, other = entry] = markEntries(tank).find(([, { taken }]) => taken?.result === resultId) ?? [];
  if (!resultId || !entry.taken?.result || !other.taken || otherKey === key) {
    if (resultId && entry.taken && isUnasked(key, entry.taken)) return tank;
    const others = markEntries(tank).filter(([one, { resultId: chosen }]) => one !== key && chosen === resultId);
    const freed = resultId ? others.map(([one]): StateChange => [one, { resultId: undefined }]) : [];
    return setStates(tank, [...freed, [key, { resultId }]]);
  }
  const keyOf = (one: string, there: TakenFilm, film: TakenFilm) =>
    isUnasked(one, there) ? ownKey(there.seam, film) : one;
  const next = keyOf(key, entry.taken, other.taken);
  return setStates(tank, [
    [key, NO_FILM],
    [otherKey, { ...NO_FILM, resultId: undefined }],
    [keyOf(otherKey, other.taken, entry.taken), inPlaceOf(other, entry.taken)],
    [next, { ...inPlaceOf(entry, other.taken), ...(next === key && { resultId }) }],
  ]);
}

/** The film where the other one was, and with its number. */
function inPlaceOf({ film, jfilm, taken }: MarkStateEntry, { result, cycle, method, again }: TakenFilm) {
  return { film, jfilm, taken: taken && changed(taken, { result, cycle, method, again, across: undefined }) };
}

/** The marks without these films after repairs. */
export const withoutRetests = (tank: TankDefinition, results: ReadonlySet<string>): TankDefinition =>
  setStates(
    tank,
    markEntries(tank).flatMap(([key, { taken }]): StateChange[] => {
      const again = taken?.again?.filter((id) => !results.has(id)) ?? [];
      if (!taken?.again || again.length === taken.again.length) return [];
      return [[key, { taken: changed(taken, { again: again.length > 0 ? again : undefined }) }]];
    }),
  );

/** The film after a repair shows the rejected place of this mark, and no other. */
export function linkRetest(tank: TankDefinition, key: string, resultId: string): TankDefinition {
  const others = markEntries(tank).filter(([, { taken }]) => taken?.result === resultId);
  const freed = setStates(
    withoutRetests(tank, new Set([resultId])),
    others.map(([other]) => [other, { resultId: undefined, taken: undefined }]),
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
  const own = taken?.result && ownKey(taken.seam, taken);
  const kept = entries.flatMap(([one, entry]) =>
    own && rootKey(one) === key ? [[own + one.slice(key.length), entry]] : [],
  );
  return { ...tank, markState: Object.fromEntries([...others, ...kept]) };
}
