import { deepEqual } from '#model/deepEqual.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { rkTank } from '#ui/records/access/lanRecordKeys.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { asTankProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { textsNow } from '#ui/text/texts.ts';
import { type CourseRemoval, carryOver } from './definition/carryOver.ts';
import { asStanding } from './definition/newTank.ts';
import { TEXTS } from './texts.ts';

interface Definition {
  tank: TankDefinition;
  /** The stored tank from which it came; absent: a new one. */
  opened: TankDefinition | undefined;
  removals: readonly CourseRemoval[];
}

/** One undo step. False when nothing was stored: the user has been told why, or goes on. */
export async function saveTank(projectId: string, { tank, opened, removals }: Definition): Promise<boolean> {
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
  /** The tank as it was when the user chose the own values over those of others. */
  let known = opened;
  for (;;) {
    const met: { now?: TankDefinition; next?: TankDefinition; contested: (keyof TankDefinition)[] } = { contested: [] };
    const isTaken = changeTank(projectId, opened.id, (view) => {
      const carried = carryOver(tank, opened, view.tank, removals);
      met.now = view.tank;
      met.contested = carried?.contested.filter((member) => !deepEqual(view.tank[member], known[member])) ?? [];
      if (!carried || met.contested.length > 0) return view;
      met.next = carried.tank;
      return carried.tank === view.tank ? view : asTankProject({ ...view, tank: carried.tank });
    });
    if (isTaken) showToast(text.updated);
    else if (!met.now) return fail(text.tankGone);
    else if (met.contested.length > 0) {
      if (!(await overwrites(rkTank(projectId, opened.id), met.contested))) return false;
      known = met.now;
      continue;
    } else if (!met.next) return fail(text.rebuilt);
    return isTaken || met.next === met.now;
  }
}

/** The steps of the wizard in which the members are entered; all others belong to the first one. */
const STEP_OF: { readonly [Member in keyof TankDefinition]?: 'shell' | 'bottom' | 'numbering' } = {
  diameter: 'shell',
  courses: 'shell',
  capacity: 'shell',
  minStagger: 'shell',
  catalog: 'shell',
  bottom: 'bottom',
  numbering: 'numbering',
  hSegRef: 'numbering',
  codes: 'numbering',
  scheme: 'numbering',
};

/** Others have changed the same since the wizard was opened. */
function overwrites(rk: string, members: readonly (keyof TankDefinition)[]): Promise<boolean> {
  const { contested, discard, ...text } = textsNow(TEXTS);
  const edits = useLan.getState().remote.get(rk);
  const listed = (names: (string | undefined)[]) => [...new Set(names)].filter((name) => name).join(', ');
  const users = listed(members.map((member) => edits?.get(member)?.user)) || contested.somebody;
  const steps = listed(members.map((member) => text.titles[STEP_OF[member] ?? 'general']));
  return confirm({
    title: contested.title,
    text: contested.text({ users, steps }),
    ok: contested.mine,
    cancel: discard.stay,
  });
}
