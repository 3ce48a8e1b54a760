import { changed } from '../../../../model/change.ts';
import type { TankDefinition } from '../../../../model/tank/record/tank.ts';
import { showToast } from '../../../feedback/toast.ts';
import { asTankProject, useWeldLog } from '../../../records/weldLogStore.ts';
import { textsNow } from '../../../text/texts.ts';
import { type CourseRemoval, carryOver } from './definition/carryOver.ts';
import { asStanding } from './definition/newTank.ts';
import { TEXTS } from './texts.ts';

interface Definition {
  tank: TankDefinition;
  /** The stored tank from which it came; absent: a new one. */
  opened: TankDefinition | undefined;
  removals: readonly CourseRemoval[];
}

/** One undo step. False when nothing was stored: the user has been told why. */
export function saveTank(projectId: string, { tank, opened, removals }: Definition): boolean {
  const { projects, addTank, changeTank } = useWeldLog.getState();
  const text = textsNow(TEXTS);
  const fail = (why: string) => {
    showToast(why, true);
    return false;
  };
  if (!opened) {
    if (!projects.some(({ id }) => id === projectId)) return fail(text.projectGone);
    if (!addTank(asStanding(tank), projectId)) return false;
    showToast(text.created);
    return true;
  }
  const met: { next?: TankDefinition | undefined; now?: TankDefinition } = {};
  const isTaken = changeTank(projectId, opened.id, (view) => {
    met.now = view.tank;
    met.next = carryOver(tank, opened, view.tank, removals);
    return met.next ? changed(asTankProject(view), { tank: met.next }) : view;
  });
  if (isTaken) showToast(text.updated);
  else if (!met.now) return fail(text.tankGone);
  else if (!met.next) return fail(text.rebuilt);
  return isTaken || met.next === met.now;
}
