// Films that were taken belong to the weld that has reported them. They go with it, and keep what is written on them.
import { type Change, changed } from '#model/change.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { keepLinks, linksOf } from '../links/linksOf.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { ownKey, rootKey } from '../marks/extraKeys.ts';
import { NO_FILM, type StateChange, setStates } from '../marks/markState.ts';
import { middleOf, offsetOn, placeOn, segMidX } from '../numbering/segments.ts';
import { codeOn, nameJunction, numberField } from '../plan/filmNumbers.ts';
import type { OpenMark } from '../plan/markPlaces.ts';
import { hasResult, isAcross, isAfterWelding, isFilmOf, isFromBefore, isResultOf } from '../plan/markResults.ts';
import { asideKey, filmOn, isAside, placedFilm, withoutAside } from '../plan/takenFilms.ts';
import { onDemand } from '../plan/tankRules.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntries, markEntry } from '../record/entries.ts';
import { wholeSeam } from '../record/keys.ts';
import type { FormerMark, MarkStateEntry, TakenFilm } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';
import { withRemovedFilms } from './removedFilms.ts';

/** The tank with its films where their welds lie by now. */
export function withFilmsMoved(project: WeldLogProject, tank: TankDefinition): TankDefinition {
  if (!tank.markState && !tank.orphans) return tank;
  const [layout, links] = [layoutOf(tank), linksOf(project, tank)];
  const known = withRemovedFilms(tank, links);
  const moved = withFilmsOfWelds(withFilmsBack(known, layout, links), layout, links, project.welds);
  // What has left its junction makes room for the film from before.
  const next = withFilmsBack(withFilmsFromBefore(moved, layout, links), layout, links);
  keepLinks(next, tank);
  return next;
}

const NO_JUNCTION = { junction: undefined, across: undefined } as const;

export const formerMark = (key: string, { seam, pos, unplaced, junction, across, seg }: TakenFilm): FormerMark =>
  changed<FormerMark>({ key, seam, pos }, { unplaced, junction, across, seg });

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
  /** It was put aside, and its weld lies there again. */
  isBack: boolean;
}

interface Move {
  /** The key of its next mark. */
  to: string;
  film: Change<MarkStateEntry>;
}

/** Where the films go that leave their marks, by the keys of these. */
export function movesOf(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  welds: readonly WeldRecord[],
): ReadonlyMap<string, Move> {
  const leaving = filmsLeaving(tank, layout, links, welds);
  const moves = new Map<string, Move>();
  const given = new Set<string>();
  const isFree = (key: string) => !given.has(key) && (leaving.has(key) || !markEntry(tank, key).taken);
  for (const [key, { entry, taken, mark, there, isBack }] of leaving) {
    const code = taken.code ?? (mark && codeOf(tank, layout, mark));
    const next = changed(isBack ? taken : takenAt(layout, taken, mark, there), { code });
    const placed = there === undefined || !next.junction ? undefined : markAt(tank, layout, '', next);
    const isThere = isBack || there === undefined || (placed && isAcross(links, placed, next));
    const hasLeft = taken.junction && !isThere;
    const isPlain = next.pos === taken.pos && next.seam === taken.seam;
    const was = isPlain && !hasLeft ? taken.was : formerMark(withoutAside(key), taken);
    const film = changed(next, { ...(hasLeft && NO_JUNCTION), was });
    const wanted = there === undefined ? asideKey(key, isFree) : keyAt(withoutAside(key), taken, film);
    // Where a user has moved that mark says nothing of a film from elsewhere.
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
  return setStates(tank, [
    ...[...moves.keys()].map((key): StateChange => [key, NO_FILM]),
    ...[...moves.values()].map(({ to, film }): StateChange => [to, film]),
  ]);
}

function filmsLeaving(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  welds: readonly WeldRecord[],
): ReadonlyMap<string, Leaving> {
  const places = onDemand(() => placesOf(links));
  const listed = onDemand(() => new Set(welds.flatMap(({ ndt }) => ndt.map(({ id }) => id))));
  const leaving = new Map<string, Leaving>();
  for (const [key, entry] of markEntries(tank)) {
    const { taken, resultId } = entry;
    if (!taken) continue;
    const own = (!taken.junction && taken.seg) || taken.seam;
    if (hasResult(links.bySeam.get(own), taken.result) && !isAside(key)) continue;
    const there = places().get(taken.result);
    const mark = markAt(tank, layout, key, taken);
    // A user may have given it a film of the next segment.
    const isChosen = resultId === taken.result && !taken.seg && there !== undefined && wholeSeam(there) === taken.seam;
    const isHere = mark !== undefined && (isChosen || isResultOf(links, mark, taken.result));
    const isOff = () => !isAside(key) && listed().has(taken.result);
    if (isHere ? isAside(key) : there !== undefined || isOff())
      leaving.set(key, { entry, taken, mark, there, isBack: isHere });
  }
  return leaving;
}

/** The mark where its film was taken; undefined when that seam is gone. */
export function markAt(tank: TankDefinition, layout: TankLayout, key: string, taken: TakenFilm): OpenMark | undefined {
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

/**
 * The film on another seam, or another segment: there it lies as it has lain here. Where it would lie on a seam of another kind is
 * nowhere said.
 */
function takenAt(layout: TankLayout, taken: TakenFilm, mark: OpenMark | undefined, to: string | undefined): TakenFilm {
  const seam = to === undefined ? undefined : seamByKey(layout).get(wholeSeam(to));
  if (!seam || to === undefined) return taken;
  const [old, next] = [mark?.seg ?? '', to].map((key) => segmentByKey(layout).get(key));
  const there = { ...taken, seam: seam.key, seg: next?.key };
  if (taken.seam.split(':')[0] !== seam.key.split(':')[0])
    return changed(there, { pos: middleOf(seam, next), unplaced: true, junction: undefined });
  const { pos = taken.pos, junction = taken.junction } = mark ?? {};
  if (!next) return changed(there, { pos, junction: (seam.kind === 'V' && junction) || undefined });
  return changed(there, { pos: old ? placeOn(next, offsetOn(old, pos)) : segMidX(next), junction: undefined });
}

/** The rules ask for the same films on other seams. What somebody has asked for stays where it was. */
function keyAt(key: string, { seam: from }: TakenFilm, film: TakenFilm): string {
  if (from === film.seam) return key;
  return key.startsWith('auto:')
    ? `${key}:`.replace(`:${from}:`, `:${film.seam}:`).slice(0, -1)
    : ownKey(film.seam, film);
}

/** Whether films were taken beside that of the mark. */
export const hasBeside = (tank: TankDefinition, key: string): boolean =>
  markEntries(tank).some(([one, { taken }]) => taken && one !== key && rootKey(one) === key);

/** Films go back to the marks that they have left, once their welds are there again and no other film was taken. */
function withFilmsBack(tank: TankDefinition, layout: TankLayout, links: TankLinks): TankDefinition {
  const changes = new Map<string, Change<MarkStateEntry>>();
  for (const [key, { taken, film, jfilm }] of markEntries(tank)) {
    if (!taken?.was) continue;
    const { key: former, ...place } = taken.was;
    if (changes.has(former) || (former !== key && markEntry(tank, former).taken)) continue;
    const next = changed(taken, { ...NO_JUNCTION, seg: undefined, unplaced: undefined, was: undefined, ...place });
    const mark = markAt(tank, layout, former, next);
    if (!mark || !isFilmOf(links, mark, next)) continue;
    // Without a weld across it has never lain there. A reject stays with the films that were taken beside it.
    const isNew = next.junction && next.across === undefined;
    if (isNew && (!mark.junction || hasBeside(tank, key) || !isAfterWelding(links, mark, taken.result))) continue;
    changes.set(key, NO_FILM).set(former, { ...NO_FILM, [numberField(mark)]: film ?? jfilm, taken: next });
  }
  return setStates(tank, changes);
}

/**
 * A junction is radiographed anew when one of its seams is welded later, or once more. The film from before stays one of the seam
 * whose weld has reported it, with its number, whether or not the rules still ask for one at that junction.
 */
function withFilmsFromBefore(tank: TankDefinition, layout: TankLayout, links: TankLinks): TankDefinition {
  const changes: StateChange[] = [];
  for (const [key, entry] of markEntries(tank)) {
    const { taken, resultId } = entry;
    const mark = taken?.junction && !isAside(key) ? markAt(tank, layout, key, taken) : undefined;
    if (!taken || !mark || resultId === taken.result || !isFromBefore(links, mark, taken)) continue;
    const code = taken.code ?? codeOf(tank, layout, mark);
    const isAlongOther = mark.hSeam && !hasResult(links.bySeam.get(taken.seam), taken.result);
    const x = seamByKey(layout).get(taken.seam)?.pts[0]?.x ?? 0;
    const own = changed(taken, {
      ...NO_JUNCTION,
      code,
      was: (taken.across === '' && taken.was) || formerMark(key, taken),
      ...(isAlongOther ? { seam: mark.hSeam, pos: x } : { seg: undefined }),
    });
    changes.push([key, NO_FILM]);
    changes.push([ownKey(own.seam, own), { film: entry.film ?? entry.jfilm, taken: own }]);
  }
  return setStates(tank, changes);
}
