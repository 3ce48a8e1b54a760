import { changed } from '#model/change.ts';
import { erectionSequence } from '#model/tank/erection/erectionUnits.ts';
import { autoStagger } from '#model/tank/layout/stagger.ts';
import { defaultTank, type TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { copyTankDefinition, newTankId, tanksOf } from '#model/weldlog/tankViews.ts';
import { asked } from './shellEdits.ts';

/** The first free one of T-01, T-02 and so on. */
export function nextTag(project: WeldLogProject): string {
  const taken = new Set(tanksOf(project).map(({ tag }) => tag.toLocaleUpperCase('tr')));
  let count = 1;
  const tag = () => `T-${String(count).padStart(2, '0')}`;
  while (taken.has(tag())) count++;
  return tag();
}

/** A tank that the project doesn't have yet, like the given one. */
export function newTank(project: WeldLogProject, like?: TankDefinition): TankDefinition {
  const [tag, id] = [nextTag(project), newTankId(project)];
  if (like) return copyTankDefinition(like, tag, id);
  const tank = defaultTank({ tag, id });
  return { ...tank, courses: autoStagger(tank).map(asked) };
}

/** The tank for repairs: all that there is stands already. Days, persons and notes that were entered stay. */
export function withRepairMode(tank: TankDefinition): TankDefinition {
  const { api653, erection = {} } = tank;
  const standing = erectionSequence(tank).map((unit) => {
    const entry = Object.hasOwn(erection, unit) ? erection[unit] : undefined;
    return [unit, changed(entry ?? { state: 'erected' }, { state: 'erected' })];
  });
  return {
    ...tank,
    api653: { ...api653, enabled: true },
    erection: { ...erection, ...Object.fromEntries(standing) },
  };
}

/** A new tank with all of it standing or nothing, whatever courses it got after repairs were chosen. */
export const asStanding = (tank: TankDefinition): TankDefinition =>
  tank.api653?.enabled ? withRepairMode({ ...tank, erection: {} }) : { ...tank, erection: {} };
