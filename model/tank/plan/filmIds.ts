// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film.
import { edited } from '../../change.ts';
import type { WeldLogProject } from '../../weldlog/record/project.ts';
import { tanksOf, withTanks } from '../../weldlog/tankViews.ts';
import type { RulePlan } from '../marks/plannedMark.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { TankDefinition } from '../record/tank.ts';
import { numberField, settledNumber } from './filmNumbers.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/** The project with the numbers of its films stored: the very same one when they all are. */
export function syncFilmIds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => {
    const frozen = freezeFilmIds(tank, tankRulesOf(project, tank).plan);
    keepRules(project, tank, frozen);
    return frozen;
  });
  return next === tanks ? project : withTanks(project, next);
}

function freezeFilmIds(tank: TankDefinition, { marks }: Pick<RulePlan, 'marks'>): TankDefinition {
  const { markState = {} } = tank;
  const open = marks.filter(
    (mark) =>
      mark.method === 'RT' &&
      mark.extent === 'spot' &&
      mark.filmNo !== undefined &&
      settledNumber(tank, mark) === undefined,
  );
  const next = editEntries(
    markState,
    open.map((mark) => [mark.key, { [numberField(mark)]: mark.filmNo }]),
  );
  return next === markState ? tank : { ...tank, markState: next };
}
