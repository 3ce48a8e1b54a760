/*
 * Adds and removes measurements of the shown tank through setTank, which makes each an undo step.
 * Without a shown tank nothing happens.
 */
import { changed } from '#model/change.ts';
import type { ToleranceRecord } from '#model/tank/record/seamEntry.ts';
import { uid } from '#model/uid.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { textsNow } from '#ui/text/texts.ts';
import { setTank, shownTank } from '../state/shownTank.ts';
import { TEXTS } from './texts.ts';

export function addTolerance(measured: Omit<ToleranceRecord, 'id'>): void {
  const now = shownTank();
  const entry = { ...measured, id: uid('tol') };
  if (now) setTank(now.place, (tank) => changed(tank, { tolerances: [...(tank.tolerances ?? []), entry] }));
}

/** Others may bear the same id. */
export async function removeTolerance(entry: ToleranceRecord): Promise<void> {
  // Taken before the question, so the answer is for this tank even if another is opened meanwhile.
  const now = shownTank();
  const { removal: title, remove: ok } = textsNow(TEXTS);
  if (!now || !(await confirm({ title, ok, danger: true }))) return;
  setTank(now.place, (tank) => {
    const all = tank.tolerances ?? [];
    // The very record comes first; its id serves only when the list no longer holds that object.
    const at = all.includes(entry) ? all.indexOf(entry) : all.findIndex(({ id }) => id === entry.id);
    return at < 0 ? tank : changed(tank, { tolerances: all.toSpliced(at, 1) });
  });
}
