// Where the marks of a seam come to lie: where a user has moved them, clear of each other, and on which segment.
import { clamp } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';
import { FILM, isFilm } from '../marks/films.ts';
import { junctionCover } from '../marks/junctionCover.ts';
import type { DraftMark, PlannedMark } from '../marks/plannedMark.ts';
import { segAt } from '../numbering/segments.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { markEntry } from '../record/entries.ts';
import { type JunctionEnd, tankKey } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

/** A mark of which some is settled already. */
export type OpenMark = DraftMark & Partial<Omit<PlannedMark, keyof DraftMark>>;

export const posOf = ({ pos = 0 }: DraftMark): number => pos;

/** In the order of their places; of two at one place the earlier one comes first. */
export const filmsOf = (marks: readonly OpenMark[]): OpenMark[] =>
  marks.filter(isFilm).sort((a, b) => posOf(a) - posOf(b));

const MOVED = 1;

/** Takes the mark to where a user has moved it. A film that leaves its junction is one like any other. */
export function moveToStored(tank: TankDefinition, seam: LayoutSeam, mark: OpenMark): void {
  const stored = markEntry(tank, mark.key);
  if (stored.pos === undefined || (stored.seam !== undefined && stored.seam !== seam.key)) return;
  const before = posOf(mark);
  mark.pos = clamp(stored.pos, 0, seam.length);
  mark.moved = true;
  if (!mark.junction || Math.abs(mark.pos - before) <= MOVED) return;
  mark.junction = false;
  delete mark.hSeam;
  delete mark.cover;
  delete mark.orient;
}

const [LEAST_GAP, GAP] = [10, 50];

/** Spots that the rules have put too close to the one before them move on. */
export function keepApart({ length }: LayoutSeam, films: readonly OpenMark[]): void {
  for (const [at, mark] of films.entries()) {
    const before = films[at - 1];
    if (!before || !mark.auto || mark.moved || mark.junction) continue;
    const { film = FILM } = mark;
    if (Math.abs(posOf(mark) - posOf(before)) >= film + LEAST_GAP) continue;
    mark.pos = roundTo(clamp(posOf(before) + film + GAP, film / 2, length - film / 2), 0);
  }
}

export const endOf = ({ length }: LayoutSeam, mark: DraftMark): JunctionEnd =>
  posOf(mark) >= length / 2 ? 'top' : 'bot';

/** Finds the segment on which the mark lies, and the horizontal seam that a junction film crosses. */
export function address(tank: TankDefinition, layout: TankLayout, seam: LayoutSeam, mark: OpenMark): void {
  if (seam.kind === 'H') {
    const own = mark.extent === 'full' ? mark.seg && segmentByKey(layout).get(mark.seg) : undefined;
    const segment = mark.extent === 'full' ? own : segAt(layout, seam.key, posOf(mark));
    if (segment) mark.seg = segment.key;
    else delete mark.seg;
  } else if (seam.kind === 'V' && mark.junction) {
    const { course = 0 } = seam;
    const there = tankKey.horizontal(endOf(seam, mark) === 'top' ? course : course - 1);
    const seams = seamByKey(layout);
    const crossed = (mark.hSeam && seams.get(mark.hSeam)) || seams.get(there);
    mark.cover ??= coverOf(tank, mark);
    if (!crossed) return;
    mark.hSeam = crossed.key;
    const segment = segAt(layout, crossed.key, seam.pts[0]?.x ?? 0);
    if (segment) mark.seg = segment.key;
  }
}

export function coverOf(tank: TankDefinition, { cover, orient }: DraftMark): { h: number; v: number } {
  if (cover) return cover;
  const { h, v } = junctionCover(tank, orient);
  return { h, v };
}
