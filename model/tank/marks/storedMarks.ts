// Marks that users put on a seam: examinations that are asked for whatever the rules say.
import { roundTo } from '#model/rounding.ts';
import { setSeam } from '../links/seamEdits.ts';
import type { SeamJunction } from '../numbering/junctions.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { markEntry, seamEntry } from '../record/entries.ts';
import type { MarkSource, NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { junctionCover } from './junctionCover.ts';
import { forgetMark } from './markState.ts';

const marksOn = (tank: TankDefinition, seamKey: string): readonly NdtMark[] => seamEntry(tank, seamKey).marks ?? [];

/**
 * The lowest free number, counted from 1: with 1 and 3 taken it gives 2. The number of a deleted
 * mark is thus used again, which is why removeMark also has to forget what was stored under its
 * key.
 */
const freeKey = (base: string, isTaken: (key: string) => boolean): string => {
  let n = 1;
  while (isTaken(`${base}:${n}`)) n++;
  return `${base}:${n}`;
};

/** "manual:V:1:3:RT:1" for the first RT mark that a user has put on that seam. */
export const markKey = (
  seamKey: string,
  method: string,
  kind: MarkSource['kind'],
  marks: readonly Pick<NdtMark, 'key'>[],
): string => freeKey(`${kind}:${seamKey}:${method}`, (key) => marks.some((mark) => mark.key === key));

/** In place of the mark with its key, if there is one. */
export const addMark = (tank: TankDefinition, seamKey: string, mark: NdtMark): TankDefinition =>
  setSeam(tank, seamKey, { marks: [...marksOn(tank, seamKey).filter(({ key }) => key !== mark.key), mark] });

export function removeMark(tank: TankDefinition, seamKey: string, key: string): TankDefinition {
  const marks = marksOn(tank, seamKey);
  const kept = marks.filter((mark) => mark.key !== key);
  // Equal lengths mean that no mark had the key, and the same tank goes back so that callers can
  // see that nothing changed.
  return kept.length === marks.length ? tank : forgetMark(setSeam(tank, seamKey, { marks: kept }), key);
}

const now = () => new Date().toISOString();

export interface UserMark {
  method?: string;
  extent: NdtMark['extent'];
  pos?: number | undefined;
  seg?: string | undefined;
  by?: string | undefined;
  at?: string;
}

/**
 * The key is numbered among the marks already on the seam, so a new mark never replaces one of
 * them. Values that are missing are left out rather than stored as undefined. A position of 0 is
 * kept, and 12.5 becomes 13.
 */
export function addUserMark(
  tank: TankDefinition,
  seamKey: string,
  { method = 'RT', extent, pos, seg, by, at = now() }: UserMark,
): TankDefinition {
  const note = seg ? 'segmentin tamamı RT' : 'dikişin tamamı RT';
  return addMark(tank, seamKey, {
    key: markKey(seamKey, method, 'manual', marksOn(tank, seamKey)),
    method,
    extent,
    auto: false,
    ...(pos !== undefined && { pos: roundTo(pos, 0) }),
    ...(seg && { seg }),
    source: { kind: 'manual', ...(by && { by }), at, ...(extent === 'full' && { note }) },
  });
}

/** A film across the end of a vertical seam. The very same tank when there is one already that nobody has dismissed. */
export function addJunctionMark(
  tank: TankDefinition,
  layout: TankLayout,
  { v, h, end }: SeamJunction,
  by?: string,
  at = now(),
): TankDefinition {
  const seam = seamByKey(layout).get(v);
  const marks = marksOn(tank, v);
  // A dismissal may stand on the mark itself or in the entry that the tank keeps for its key.
  // Either one makes room for a new film.
  const stands = ({ key, dismissed }: NdtMark) => !dismissed && !markEntry(tank, key).dismissed;
  const isThere = marks.some((mark) => mark.junction && mark.hSeam === h && mark.method === 'RT' && stands(mark));
  if (!seam || isThere) return tank;

  const orient = tank.standard === 'EN14015' ? 'h' : undefined;
  // The source goes into the text of the note only, since the mark itself counts as manual. What
  // remains is the reach along both seams, such as 50 mm and 75 mm.
  const { source, ...cover } = junctionCover(tank, orient);
  const note = `T-kesişim filmi — ${source.standard} ${source.clause} (s.${source.page}): ${source.note}`;
  // The ":T" is added after the number is chosen, so both forms have to be looked up. Otherwise a
  // second film would get "RT:1:T" again, and addMark would put it in place of the first.
  const isTaken = (key: string) => marks.some((mark) => mark.key === key || mark.key === `${key}:T`);
  // Positions run from the bottom of the vertical seam, so the top is at the length of the seam
  // and the bottom at 0.
  return addMark(tank, v, {
    key: `${freeKey(`manual:${v}:RT`, isTaken)}:T`,
    method: 'RT',
    extent: 'spot',
    auto: false,
    junction: true,
    role: 'junction',
    pos: end === 'top' ? seam.length : 0,
    hSeam: h,
    cover,
    ...(orient && { orient }),
    source: { kind: 'manual', ...(by && { by }), at, note },
  });
}
