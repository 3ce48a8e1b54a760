// Once a film has got its number it keeps it, whatever marks come and go: the number is written on the film. One that was
// taken keeps its place, too.
import { edited } from '../../change.ts';
import type { WeldLogProject } from '../../weldlog/record/project.ts';
import { tanksOf, withTanks } from '../../weldlog/tankViews.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { rootKey } from '../marks/extraKeys.ts';
import type { RulePlan } from '../marks/plannedMark.ts';
import { markEntry, takenKey } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { MarkStateEntry } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { numberField, settledNumber } from './filmNumbers.ts';
import { isAhead } from './markResults.ts';
import { keepRules, tankRulesOf } from './tankRules.ts';

/** The project with the numbers and places of its films stored: the very same one when they all are. */
export function syncFilmIds(project: WeldLogProject): WeldLogProject {
  const tanks = tanksOf(project);
  const next = edited(tanks, (tank) => {
    const { plan, links } = tankRulesOf(project, tank);
    const frozen = freezeFilmIds(tank, links, plan);
    keepRules(project, tank, frozen);
    return frozen;
  });
  return next === tanks ? project : withTanks(project, next);
}

function freezeFilmIds(tank: TankDefinition, links: TankLinks, { marks }: Pick<RulePlan, 'marks'>): TankDefinition {
  const { markState = {} } = tank;
  const films = marks.filter(
    ({ method, extent, filmNo }) => method === 'RT' && extent === 'spot' && filmNo !== undefined,
  );
  const next = editEntries<MarkStateEntry>(markState, [
    ...films
      .filter((mark) => settledNumber(tank, mark) !== mark.filmNo)
      .map((mark) => [mark.key, { [numberField(mark)]: mark.filmNo }] as const),
    ...films.flatMap((mark) => {
      const { key, auto, resultId, seam, pos } = mark;
      // What is left over stands for this film only until its horizontal seam is welded, which may never be.
      if (isAhead(links, mark) && !markEntry(tank, key).resultId) return [];
      const place = auto && rootKey(key) === key && { taken: pos, on: seam };
      return resultId ? [[takenKey(resultId), { ...place, mark: key }] as const] : [];
    }),
  ]);
  return next === markState ? tank : { ...tank, markState: next };
}
