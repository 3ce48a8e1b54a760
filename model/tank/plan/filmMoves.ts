// Films that were taken belong to the weld that has reported them. They go with it, and keep what is written on them.
import { type Change, changed } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankById } from '#model/weldlog/tankViews.ts';
import { keepLayout, layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { hasWork } from '../links/weldWork.ts';
import { ownKey, rootKey } from '../marks/extraKeys.ts';
import { withoutRetests } from '../marks/markState.ts';
import { offsetOn, placeOn, segMidX } from '../numbering/segments.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { editEntries } from '../record/entryEdits.ts';
import type { FormerMark, MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codeOn, nameJunction, numberField } from './filmNumbers.ts';
import type { OpenMark } from './markPlaces.ts';
import { hasResult, isAcross, isFilmOf, isFromBefore, isOfAnother, isResultOf, weldUnder } from './markResults.ts';
import { asideKey, filmOn, isAside, placedFilm, withoutAside } from './takenFilms.ts';
import { tankRulesOf } from './tankRules.ts';

/** The tank with its films where their welds lie by now. */
export function withFilmsMoved(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  if (!tank.markState) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const next = withFilmsFromBefore(withFilmsOfWelds(tank, layout, links, project.welds), layout, links);
  keepLayout(next, tank);
  keepLinks(next, tank);
  return next;
}

const NO_JUNCTION = { junction: undefined, across: undefined } as const;
const NO_FILM = { film: undefined, jfilm: undefined, taken: undefined } as const;

const formerMark = (key: string, { seam, pos, across }: TakenFilm): FormerMark => ({
  ...{ key, seam, pos },
  ...(across !== undefined && { across }),
});

/** On which seams or segments the results lie, by their ids. */
const placesOf = ({ bySeam }: TankLinks): ReadonlyMap<string, string> =>
  new Map([...bySeam].flatMap(([key, { ndt }]) => ndt.map(({ id }) => [id, key] as const)));

/** A film that doesn't lie where it was taken any more. */
interface Leaving {
  entry: MarkStateEntry;
  taken: TakenFilm;
  mark: OpenMark | undefined;
  /** The key of the seam or segment of its weld; undefined while that lies on none of this tank. */
  there: string | undefined;
}

interface Move {
  /** The key of its next mark. */
  to: string;
  film: Change<MarkStateEntry>;
}

/** Where the films go that leave their marks, by the keys of these. */
function movesOf(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  welds: readonly WeldRecord[],
): ReadonlyMap<string, Move> {
  const leaving = filmsLeaving(tank, layout, links, welds);
  const moves = new Map<string, Move>();
  const given = new Set<string>();
  const isFree = (key: string) => !given.has(key) && (leaving.has(key) || !markEntry(tank, key).taken);
  for (const [key, { entry, taken, mark, there }] of leaving) {
    const code = taken.code ?? (mark && codeOf(tank, layout, mark));
    const next = changed(takenAt(layout, taken, mark, there), { code });
    const placed = there === undefined || !next.junction ? undefined : markAt(tank, layout, '', next);
    const hasLeft = placed && !isAcross(links, placed, next);
    const film = hasLeft ? changed(next, { ...NO_JUNCTION, was: formerMark(withoutAside(key), taken) }) : next;
    const wanted = there === undefined ? asideKey(key, isFree) : keyAt(withoutAside(key), taken, film);
    // Where a user has moved that mark says nothing of a film from elsewhere.
    const isPlain = film.pos === taken.pos && film.seam === taken.seam;
    const to =
      isFree(wanted) && (isPlain || markEntry(tank, wanted).pos === undefined) ? wanted : ownKey(film.seam, film);
    const number = (mark && entry[numberField(mark)]) ?? entry.film ?? entry.jfilm;
    const field = there === undefined ? 'film' : numberField(markAt(tank, layout, to, film) ?? {});
    given.add(to);
    moves.set(key, { to, film: { [field]: number, taken: film } });
  }
  return moves;
}

/**
 * A film follows its weld to another seam. While that lies on none it is put aside: what is written on it is written on no film of
 * the next weld there.
 */
function withFilmsOfWelds(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  welds: readonly WeldRecord[],
): TankDefinition {
  const moves = movesOf(tank, layout, links, welds);
  if (moves.size === 0) return tank;
  const changes = new Map<string, Change<MarkStateEntry>>([...moves.keys()].map((key) => [key, NO_FILM]));
  for (const { to, film } of moves.values()) changes.set(to, { ...changes.get(to), ...film });
  return { ...tank, markState: editEntries(tank.markState ?? {}, changes) };
}

/**
 * What people have decided about a film says nothing of the next one there: what lies beside it is dismissed for it alone, it was
 * chosen for the weld that it has shown, and what was dismissed for one weld is asked of the next. Done before the films move, by
 * those who may decide.
 */
export function withDecisionsMoved(
  project: WeldLogProject,
  tank: TankDefinition,
  before: WeldLogProject,
): TankDefinition {
  const { markState } = tank;
  if (!markState) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const changes: [key: string, change: Change<MarkStateEntry>][] = [];
  for (const [key, { to }] of movesOf(tank, layout, links, project.welds))
    for (const beside of to === key ? [] : Object.keys(markState)) {
      const { taken, dismissed } = markEntry(tank, beside);
      if (taken || !dismissed || !beside.startsWith(`${key}:`) || rootKey(beside) !== rootKey(key)) continue;
      changes.push([beside, { dismissed: undefined }], [to + beside.slice(key.length), { dismissed }]);
    }
  for (const key of Object.keys(markState)) {
    const { taken, resultId } = markEntry(tank, key);
    const mark = taken?.junction && taken.result === resultId ? markAt(tank, layout, key, taken) : undefined;
    if (taken && mark && isOfAnother(links, mark, taken)) changes.push([key, { resultId: undefined }]);
  }
  const old = tankById(before, tank.id);
  const isRelinked = old && old.seamData !== tank.seamData && old.courses === tank.courses;
  for (const mark of isRelinked ? tankRulesOf(before, old).plan.marks : []) {
    const { dismissed } = mark.status === 'dismissed' ? markEntry(tank, mark.key) : {};
    const [was, now] = [dismissed && weldUnder(linksOf(before, old as TankDefinition), mark), weldUnder(links, mark)];
    if (hasWork(was) && now && now.id !== was.id)
      changes.push([mark.key, { dismissed: undefined }], [asideKey(mark.key, () => true), { dismissed }]);
  }
  return changes.length === 0 ? tank : { ...tank, markState: editEntries(markState, changes) };
}

function filmsLeaving(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  welds: readonly WeldRecord[],
): ReadonlyMap<string, Leaving> {
  const places = placesOf(links);
  let listed: ReadonlySet<string> | undefined;
  const isListed = (resultId: string) => {
    listed ??= new Set(welds.flatMap(({ ndt }) => ndt.map(({ id }) => id)));
    return listed.has(resultId);
  };
  const leaving = new Map<string, Leaving>();
  for (const key of Object.keys(tank.markState ?? {})) {
    const entry = markEntry(tank, key);
    const { taken, resultId } = entry;
    if (!taken) continue;
    const there = places.get(taken.result);
    const mark = markAt(tank, layout, key, taken);
    // A user may have given it a film of the next segment.
    const isChosen = resultId === taken.result && there !== undefined && wholeSeam(layout, there) === taken.seam;
    const isHere = mark !== undefined && (isChosen || isResultOf(links, mark, taken.result));
    const isOff = () => !isAside(key) && mark && isListed(taken.result);
    if (isHere ? isAside(key) : there !== undefined || isOff()) leaving.set(key, { entry, taken, mark, there });
  }
  return leaving;
}

/** The mark where its film was taken; undefined when that seam is gone. */
function markAt(tank: TankDefinition, layout: TankLayout, key: string, taken: TakenFilm): OpenMark | undefined {
  const seam = seamByKey(layout).get(taken.seam);
  if (!seam) return undefined;
  const mark = placedFilm(tank, layout, key, filmOn(seam, taken));
  nameJunction(layout, seam, mark);
  return mark;
}

function codeOf(tank: TankDefinition, layout: TankLayout, mark: OpenMark): string | undefined {
  const seam = seamByKey(layout).get(mark.seam);
  return seam && codeOn(tank, layout, seam, mark);
}

const wholeSeam = (layout: TankLayout, key: string): string => segmentByKey(layout).get(key)?.seam ?? key;

/** The film on another seam, or another segment: there it lies as it has lain here. */
function takenAt(layout: TankLayout, taken: TakenFilm, mark: OpenMark | undefined, to: string | undefined): TakenFilm {
  if (to === undefined) return taken;
  const { pos = taken.pos, junction = taken.junction, seg = '' } = mark ?? ({} as Partial<OpenMark>);
  const seam = seamByKey(layout).get(wholeSeam(layout, to));
  const [old, next] = [seg, to].map((key) => segmentByKey(layout).get(key));
  const there = changed({ ...taken, pos, seam: seam?.key ?? to }, { seg: next?.key });
  if (!seam || !next) return changed(there, { junction: (seam?.kind === 'V' && junction) || undefined });
  return changed(there, { pos: old ? placeOn(next, offsetOn(old, pos)) : segMidX(next), junction: undefined });
}

/** The rules ask for the same films on other seams. What somebody has asked for stays where it was. */
function keyAt(key: string, { seam: from }: TakenFilm, film: TakenFilm): string {
  if (from === film.seam || !`:${key}:`.includes(`:${from}:`)) return key;
  return key.startsWith('auto:')
    ? `${key}:`.replace(`:${from}:`, `:${film.seam}:`).slice(0, -1)
    : ownKey(film.seam, film);
}

/**
 * A junction is radiographed anew when one of its seams is welded later, or once more. The film from before stays one of the seam
 * whose weld has reported it, with its number, whether or not the rules still ask for one at that junction.
 */
function withFilmsFromBefore(tank: TankDefinition, layout: TankLayout, links: TankLinks): TankDefinition {
  const { markState = {} } = tank;
  const changes: [key: string, change: Change<MarkStateEntry>][] = [];
  for (const key of Object.keys(markState)) {
    const entry = markEntry(tank, key);
    const { taken, resultId } = entry;
    if (!taken || isAside(key)) continue;
    const back = taken.was && filmBack(tank, layout, links, key, taken, taken.was);
    if (taken.was && back && !changes.some(([other]) => other === taken.was?.key)) {
      changes.push(
        [key, NO_FILM],
        [taken.was.key, { [numberField(back.mark)]: entry.film ?? entry.jfilm, taken: back.film }],
      );
      continue;
    }
    const mark = taken.junction ? markAt(tank, layout, key, taken) : undefined;
    if (!mark) continue;
    if (resultId === taken.result || !isFromBefore(links, mark, taken)) continue;
    const code = taken.code ?? codeOf(tank, layout, mark);
    const isAlongOther = mark.hSeam && !hasResult(links.bySeam.get(taken.seam), taken.result);
    const x = seamByKey(layout).get(taken.seam)?.pts[0]?.x ?? 0;
    const own = changed(taken, {
      ...NO_JUNCTION,
      code,
      was: formerMark(key, taken),
      ...(isAlongOther && { seam: mark.hSeam, pos: x }),
    });
    const field = numberField(mark);
    changes.push([key, { [field]: undefined, taken: undefined }]);
    changes.push([ownKey(own.seam, own), { film: entry[field], taken: own }]);
  }
  return changes.length === 0 ? tank : { ...tank, markState: editEntries(markState, changes) };
}

/** The film on the junction that it has left, if its welds are there again and no other was taken. */
function filmBack(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  key: string,
  taken: TakenFilm,
  { key: former, ...place }: FormerMark,
): { film: TakenFilm; mark: OpenMark } | undefined {
  const film = changed(taken, { ...place, junction: true, was: undefined, seg: undefined });
  const mark = former === key || !markEntry(tank, former).taken ? markAt(tank, layout, former, film) : undefined;
  return mark?.junction && mark.hSeam && isFilmOf(links, mark, film) ? { film, mark } : undefined;
}

/** A film after a repair is found its place anew when somebody has said where it lies. */
export function withFilmsTold(
  tank: TankDefinition,
  welds: readonly WeldRecord[],
  before: ReadonlyMap<string, WeldRecord>,
) {
  const { markState } = tank;
  const told = new Set<string>();
  for (const { id, ndt } of markState ? welds : []) {
    const old = before.get(id)?.ndt;
    if (!old || old === ndt) continue;
    const known = new Map(old.map((one) => [one.id, one]));
    for (const { id: resultId, cycle, location } of ndt)
      if (cycle > 0 && known.has(resultId) && known.get(resultId)?.location !== location) told.add(resultId);
  }
  return told.size === 0 ? tank : withoutRetests(tank, told);
}
