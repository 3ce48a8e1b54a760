// Marks that come to a seam by a clause that a user has chosen, or with an NDT request.
import { roundTo } from '#model/rounding.ts';
import type { LayoutSeam, Point } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { TankDefinition } from '../record/tank.ts';
import type { RuleSourceEntry } from './ruleSources.ts';
import { addMark, markKey } from './storedMarks.ts';

const marksOn = (tank: TankDefinition, key: string) => seamEntry(tank, key).marks ?? [];

/** Where a point of the developed shell lies along a seam, in mm. Only upright and level seams of the shell have such places. */
export function placeAlong({ kind, pts, length }: LayoutSeam, { x, y }: Point): number | undefined {
  if (kind !== 'V' && kind !== 'H') return undefined;
  const along = kind === 'H' ? x : y - (pts[0]?.y ?? 0);
  return Math.min(length, Math.max(0, along));
}

export interface MarkPlace {
  /** The key of the whole seam. */
  seam: string;
  /** The segment that the mark is about. */
  seg?: string;
  /** In mm along the seam. */
  pos?: number | undefined;
}

export function addRuleMark(
  tank: TankDefinition,
  { method, extent, source }: RuleSourceEntry,
  { seam, seg, pos }: MarkPlace,
  at = new Date().toISOString(),
): TankDefinition {
  return addMark(tank, seam, {
    key: markKey(seam, method, 'rule', marksOn(tank, seam)),
    method,
    extent,
    auto: false,
    ...(extent === 'spot' && pos !== undefined && { pos: roundTo(pos, 0) }),
    ...(seg && { seg }),
    source: { ...source, by: 'kullanıcı (kurala dayalı)', at },
  });
}

/** One for each method. What the seam or segment already has from this request stays the only one. */
export function addRequestMarks(
  tank: TankDefinition,
  key: string,
  methods: readonly string[],
  requestNo: string,
  at = new Date().toISOString(),
): TankDefinition {
  return methods.reduce((next, method) => {
    const marks = marksOn(next, key);
    if (marks.some((mark) => mark.method === method && mark.source.requestNo === requestNo)) return next;
    const source = { kind: 'request', requestNo, at } as const;
    return addMark(next, key, {
      key: markKey(key, method, 'request', marks),
      method,
      extent: 'spot',
      auto: false,
      source,
    });
  }, tank);
}
