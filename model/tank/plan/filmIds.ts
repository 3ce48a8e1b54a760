// Once a film has got its number and its result it keeps them, whatever marks come and go: the number is written on the film.
import { type Change, edited } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tanksOf, withTanks } from '#model/weldlog/tankViews.ts';
import { isFilm } from '../marks/films.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { numberField, settledNumber } from './filmNumbers.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/** The project with the numbers and results of its films stored: the very same one when they all are. */
export function syncFilmIds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => {
    const { plan } = tankRulesOf(project, tank);
    const frozen = freezeFilmIds(tank, plan);
    // Others may be asked for when the result of a film was deleted, or when it was taken where a user has moved it.
    const asksAnew = ({ key, resultId, moved }: PlannedMark) =>
      markEntry(tank, key).end === undefined ? moved && resultId : !resultId;
    if (!plan.marks.some(asksAnew)) keepRules(project, tank, frozen);
    return frozen;
  });
  return next === tanks ? project : withTanks(project, next);
}

function freezeFilmIds(tank: TankDefinition, { marks }: Pick<RulePlan, 'marks'>): TankDefinition {
  const { markState = {} } = tank;
  const entries = marks.filter(isFilm).map((mark): [key: string, Change<MarkStateEntry>] => {
    const isNumbered = mark.method !== 'RT' || settledNumber(tank, mark) !== undefined;
    const where = mark.junction ? (mark.pos === 0 ? 'bot' : 'top') : 'along';
    return [
      mark.key,
      {
        ...(!isNumbered && { [numberField(mark)]: mark.filmNo }),
        result: mark.resultId,
        end: mark.resultId ? where : undefined,
      },
    ];
  });
  const next = editEntries(markState, entries);
  return next === markState ? tank : { ...tank, markState: next };
}
