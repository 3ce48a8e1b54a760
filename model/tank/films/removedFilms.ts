// With its course a film is put aside. It is taken up again when its weld comes back onto a seam of the tank.
import { changed } from '#model/change.ts';
import { isRecord } from '#model/read.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { type StateChange, setStates } from '../marks/markState.ts';
import { hasResult } from '../plan/markResults.ts';
import { asideKey } from '../plan/takenFilms.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';

export function withRemovedFilms(tank: TankDefinition, { bySeam }: TankLinks): TankDefinition {
  const removed = (tank.orphans ?? []).flatMap((orphan) =>
    isRecord(orphan) && isRecord(orphan.markState) ? markEntries({ markState: orphan.markState }) : [],
  );
  if (!removed.some(([, { taken }]) => taken?.result)) return tank;
  const there = new Set([...bySeam.values()].flatMap(({ ndt }) => ndt.map(({ id }) => id)));
  for (const [, { taken }] of markEntries(tank))
    for (const id of [taken?.result, taken?.twin, ...(taken?.again ?? [])]) if (id) there.delete(id);
  const changes = new Map<string, StateChange[1]>();
  // Its course may have been removed more than once.
  for (const [key, entry] of removed.toReversed()) {
    const { taken, film, jfilm } = entry;
    if (!taken || !there.delete(taken.result)) continue;
    const isFree = (one: string) => !changes.has(one) && !markEntry(tank, one).taken;
    const isBack = hasResult(bySeam.get((!taken.junction && taken.seg) || taken.seam), taken.result);
    if (isBack && isFree(key)) changes.set(key, changed(entry, { resultId: undefined }));
    else changes.set(asideKey(key, isFree), { film, jfilm, taken });
  }
  return setStates(tank, changes);
}
