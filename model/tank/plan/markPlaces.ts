// Where the marks of a seam come to lie: where a user has moved them, clear of each other, and on which segment.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { FILM, isFilm } from '../marks/films.ts';
import { junctionCover } from '../marks/junctionCover.ts';
import type { DraftMark, PlannedMark } from '../marks/plannedMark.ts';
import { middleOf, segAt } from '../numbering/segments.ts';
import { seamByKey, segmentByKey, segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment, TankLayout } from '../plates/tankLayout.ts';
import { markEntry, seamEntry } from '../record/entries.ts';
import { type JunctionEnd, ROOF_SHELL, SHELL_BOTTOM, tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

/** A mark of which some is settled already. */
export type OpenMark = DraftMark & Partial<Omit<PlannedMark, keyof DraftMark>>;

export const posOf = ({ pos = 0 }: Pick<DraftMark, 'pos'>): number => pos;

/** In the order of their places; of two at one place the earlier one comes first. */
export const filmsOf = (marks: readonly OpenMark[]): OpenMark[] =>
  marks.filter(isFilm).sort((a, b) => posOf(a) - posOf(b));

/** How far a film may be off its junction, in mm. */
export const MOVED = 1;

/** A film that was reported with the horizontal weld shows that: it can't lie on the vertical one alone. */
export function isHeldAcross(tank: TankDefinition, key: string): boolean {
  const { junction, across, seam = '' } = markEntry(tank, key).taken ?? {};
  const { weldId } = seamEntry(tank, seam);
  return Boolean(junction && across) && (!weldId || weldId === across);
}

/** Takes the mark to where a user has moved it. A film that leaves its junction is one like any other. */
export function moveToStored(tank: TankDefinition, seam: LayoutSeam, mark: OpenMark): void {
  const stored = markEntry(tank, mark.key);
  if (stored.pos === undefined || (stored.seam !== undefined && stored.seam !== seam.key)) return;
  if (isHeldAcross(tank, mark.key)) return;
  const before = posOf(mark);
  mark.proposed = { pos: before, ...(mark.junction && { junction: true }) };
  mark.pos = clamp(stored.pos, 0, seam.length);
  mark.moved = true;
  if (!mark.junction || Math.abs(mark.pos - before) <= MOVED) return;
  mark.junction = false;
  delete mark.hSeam;
  delete mark.cover;
  delete mark.orient;
}

const [LEAST_GAP, GAP] = [10, 50];

/**
 * Spots that the rules have put too close to the one before them move on. Films that were taken stay, and so do those that
 * belong to a place: at an opening, across a junction, beside a reject.
 */
export function keepApart(
  { length }: LayoutSeam,
  films: readonly OpenMark[],
  taken: ReadonlyMap<string, unknown>,
): void {
  const isFixed = ({ key, bound }: OpenMark) => bound ?? taken.has(key);
  const isFree = (mark: OpenMark) => mark.auto && !mark.moved && !mark.junction && !mark.parent && !isFixed(mark);
  const areClose = (a: OpenMark, b: OpenMark) => Math.abs(posOf(a) - posOf(b)) < (a.film ?? FILM) + LEAST_GAP;
  const fixed = films.filter(isFixed);
  // Past all that lie side by side there.
  for (const mark of films.filter(isFree)) for (const one of fixed) if (areClose(mark, one)) mark.pos = posOf(one);
  const inOrder = films.toSorted((a, b) => posOf(a) - posOf(b) || Number(isFixed(b)) - Number(isFixed(a)));
  for (const [at, mark] of inOrder.entries()) {
    const before = inOrder[at - 1];
    const { film = FILM } = mark;
    if (!before || !isFree(mark) || posOf(mark) - posOf(before) >= film + LEAST_GAP) continue;
    mark.pos = roundTo(clamp(posOf(before) + film + GAP, film / 2, length - film / 2), 0);
  }
}

/** The place of a film of which only the weld is known: as near to the middle of that as the others allow. */
export function freePlace(
  seam: LayoutSeam,
  segment: SeamSegment | undefined,
  films: readonly Pick<OpenMark, 'pos' | 'film'>[],
): number {
  const [{ length }, middle] = [seam, middleOf(seam, segment)];
  const step = FILM + GAP;
  const places = Array.from(
    { length: 2 * films.length + 1 },
    (_, at) => middle + (at % 2 ? -1 : 1) * Math.ceil(at / 2) * step,
  );
  const isFree = (pos: number) => films.every((one) => Math.abs(posOf(one) - pos) >= (one.film ?? FILM) + LEAST_GAP);
  return roundTo(places.find((pos) => pos >= FILM / 2 && pos <= length - FILM / 2 && isFree(pos)) ?? middle, 0);
}

export const endOf = ({ length }: LayoutSeam, mark: DraftMark): JunctionEnd =>
  posOf(mark) >= length / 2 ? 'top' : 'bot';

/** Finds the segment on which the mark lies, and the horizontal seam that a junction film crosses. */
export function address(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, mark: OpenMark): void {
  const reported = segmentByKey(layout).get(mark.weldAt ?? '');
  if (seam.kind === 'H' || segmentsOf(layout, seam.key).length > 0) {
    const own = mark.extent === 'full' ? mark.seg && segmentByKey(layout).get(mark.seg) : undefined;
    const segment = mark.extent === 'full' ? own : (reported ?? segAt(layout, seam.key, posOf(mark)));
    if (segment) mark.seg = segment.key;
    else delete mark.seg;
  } else if (seam.kind === 'V' && mark.junction) {
    const { course = 0 } = seam;
    const isTop = endOf(seam, mark) === 'top';
    const seams = seamByKey(layout);
    const there =
      seams.get(tankKey.horizontal(isTop ? course : course - 1)) ?? seams.get(isTop ? ROOF_SHELL : SHELL_BOTTOM);
    const crossed = (mark.hSeam && seams.get(mark.hSeam)) || there;
    mark.cover ??= coverOf(tank, mark);
    if (!crossed) return;
    mark.hSeam = crossed.key;
    const segment = reported?.seam === crossed.key ? reported : segAt(layout, crossed.key, seam.pts[0]?.x ?? 0);
    if (segment) mark.seg = segment.key;
  }
}

/** A copy of the mark where it comes to lie, before its seam's turn has come. */
export function placed(t: TankDefinition, layout: TankLayout, draft: DraftMark): OpenMark {
  const mark: OpenMark = { ...draft };
  const seam = seamByKey(layout).get(mark.seam);
  if (!seam) return mark;
  moveToStored(t, seam, mark);
  address(t, layout, seam, mark);
  return mark;
}

export function coverOf(tank: TankDefinition, { cover, orient }: DraftMark): { h: number; v: number } {
  if (cover) return cover;
  const { h, v } = junctionCover(tank, orient);
  return { h, v };
}
