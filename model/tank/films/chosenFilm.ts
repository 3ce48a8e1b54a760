// Users may say which film shows the place of a mark.
import type { NdtResult } from '#model/weldlog/record/weld.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { linkMarkResult, linkRetest, withoutRetests } from '../marks/markState.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { hasResult, isAhead, isOlder, weldExamined, weldsUnder } from '../plan/markResults.ts';
import { isRetestOf } from '../plan/retests.ts';
import type { TankDefinition } from '../record/tank.ts';

interface Rules {
  plan: Pick<RulePlan, 'marks'>;
  links: TankLinks;
}

/**
 * The films of the welds there that can show the place. Of a junction that is none from before one of its welds; of a place that is
 * repaired, only one of the repaired weld; and never the reject beside which the mark lies, nor one before that.
 */
export function filmsToChoose({ plan, links }: Rules, mark: PlannedMark): readonly NdtResult[] {
  const isRepaired = mark.awaitsRetest || mark.again !== undefined;
  const repaired = isRepaired ? weldExamined(links, mark) : undefined;
  const canShow = (film: NdtResult) =>
    !isAhead(links, mark) &&
    !isOlder(links, mark, film) &&
    !isParentOf(plan, film, mark) &&
    (!repaired || hasResult(repaired, film.id));
  return weldsUnder(links, mark)
    .flatMap(({ ndt }) => ndt)
    .filter((film) => film.method === 'RT' && (film === mark.result || canShow(film)));
}

/** Whether the film is the reject beside which the mark lies, or one before that. */
function isParentOf({ marks }: Rules['plan'], film: NdtResult, { parent }: PlannedMark): boolean {
  const above = parent === undefined ? undefined : marks.find(({ key }) => key === parent);
  return above !== undefined && (above.resultId === film.id || isParentOf({ marks }, film, above));
}

/** A film after a repair shows its place again. One that has shown the repair of another place leaves that to the film of this mark. */
export function withChosenFilm(tank: TankDefinition, rules: Rules, mark: PlannedMark, film: NdtResult): TankDefinition {
  const { plan, links } = rules;
  if (mark.again?.includes(film.id) || !filmsToChoose(rules, mark).includes(film)) return tank;
  const isRetest = (place: PlannedMark, one: NdtResult) =>
    weldsUnder(links, mark).some((weld) => hasResult(weld, one.id) && isRetestOf(place, one, weld));
  if (isRetest(mark, film)) return linkRetest(tank, mark.key, film.id);
  const repaired = plan.marks.find(({ again }) => again?.includes(film.id));
  const linked = linkMarkResult(tank, mark.key, film.id);
  if (!repaired || linked === tank) return linked;
  const { result } = mark;
  const left = result && isRetest(repaired, result) ? linkRetest(tank, repaired.key, result.id) : tank;
  return linkMarkResult(withoutRetests(left, new Set([film.id])), mark.key, film.id);
}
