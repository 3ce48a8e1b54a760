// The film of a junction may be taken, and entered in the log, before the other weld of the junction is, or be reported with the one
// that nobody has asked for.
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { rootKey } from '../marks/extraKeys.ts';
import { isFilm } from '../marks/films.ts';
import { setStates } from '../marks/markState.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { filmExaminations, ownersOf } from '../marks/weldFilms.ts';
import { type OpenMark, placed, posOf } from '../plan/markPlaces.ts';
import { isAfterWelding, isAhead, isOlder, isResultOf, weldsThere } from '../plan/markResults.ts';
import { allRules } from '../plan/ruleMarks.ts';
import { takenFilms } from '../plan/takenFilms.ts';
import { onDemand, tankRulesOf } from '../plan/tankRules.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import type { FormerMark } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { ruleRun } from '../rules/ruleRun.ts';

/** The junctions for whose films the rules ask, by the keys of their marks: also where only one of the two welds is logged. */
export function junctionsAsked(project: WeldLogProject, tank: TankDefinition): ReadonlyMap<string, OpenMark> {
  const { layout, links, plan } = tankRulesOf(project, tank);
  const taken = takenFilms(tank, layout, links);
  const active = new Set(layout.seams.map(({ key }) => key));
  const { context, drafts } = ruleRun({ t: tank, layout, links, active, taken });
  allRules(context);
  // What is a share of many seams depends on how much of them is there.
  const own = drafts.filter(({ role }) => role === 'junction').map((draft) => placed(tank, layout, draft));
  const marks = [...own, ...plan.marks.filter(({ auto, role }) => auto && role && role !== 'defect')];
  return new Map(marks.flatMap((mark) => (mark.junction && isFilm(mark) ? [[mark.key, mark]] : [])));
}

/** Whether a film was taken for that junction that doesn't lie there. */
export const hasLeft = (tank: TankDefinition, key: string): boolean =>
  markEntries(tank).some(([, { taken }]) => taken?.was?.key === key);

export const junctionMark = ({ key, seam, ...mark }: OpenMark): FormerMark => ({
  key,
  seam,
  pos: posOf(mark),
  junction: true,
});

/**
 * The junction for which a film was taken that has answered no other mark. It lies there once the other weld turns out to have been
 * there by then: that isn't logged yet, or with another day.
 */
export function junctionMeant(
  tank: TankDefinition,
  links: TankLinks,
  asked: ReadonlyMap<string, OpenMark>,
  resultId: string,
): FormerMark | undefined {
  const isOpen = (mark: OpenMark) => {
    const { taken, dismissed } = markEntry(tank, mark.key);
    return !mark.result && !taken && !dismissed && !hasLeft(tank, mark.key);
  };
  const mark = [...asked.values()].find(
    (one) => isResultOf(links, one, resultId) && !isAfterWelding(links, one, resultId) && isOpen(one),
  );
  return mark && junctionMark(mark);
}

/**
 * The films of a weld that lie on no mark for which anybody has asked. A new reject has a mark in any case, and others beside that:
 * these are no decision yet.
 */
export function looseFilms(
  tank: TankDefinition,
  { marks, asked }: Pick<RulePlan, 'marks' | 'asked'>,
): (weld: WeldRecord) => readonly NdtResult[] {
  const owners = onDemand(() => {
    const isNew = ({ key, auto, role }: PlannedMark) => auto && !role && !markEntry(tank, key).taken;
    const unasked = new Set(marks.filter(isNew).map(({ key }) => key));
    return ownersOf([...marks.filter(({ key }) => !unasked.has(rootKey(key))), ...asked]);
  });
  return (weld) => filmExaminations(weld, owners()).flatMap(({ first }) => (owners().has(first.id) ? [] : first));
}

/** What a request asks of one weld of a junction may be reported with the other, once that has no other film to take. */
export function withFilmsAcross(
  project: WeldLogProject,
  tank: TankDefinition,
  links: TankLinks,
  plan: Pick<RulePlan, 'marks' | 'asked'>,
): TankDefinition {
  const loose = looseFilms(tank, plan);
  for (const mark of plan.marks) {
    const { taken } = markEntry(tank, mark.key);
    if (!mark.junction || taken?.result !== '' || mark.dismissed || isAhead(links, mark)) continue;
    for (const weld of weldsThere(links, mark).toReversed()) {
      const isAsked = weld && requestRowsOf(project, weld.id).some(({ item }) => taken.rows?.includes(item.id));
      const film = weld && !isAsked ? loose(weld).find((one) => !isOlder(links, mark, one)) : undefined;
      if (film) return setStates(tank, [[mark.key, { taken: { ...taken, result: film.id, cycle: film.cycle } }]]);
    }
  }
  return tank;
}
