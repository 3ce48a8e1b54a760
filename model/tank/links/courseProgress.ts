// How much of each course, of the bottom and of the roof is welded, examined and accepted, by the length of the seams.
import { wholePercent } from '#model/rounding.ts';
import { segLength } from '../numbering/segments.ts';
import { segmentsOf } from '../plates/layoutIndex.ts';
import type { LayoutSeam, TankLayout } from '../plates/tankLayout.ts';
import { buildSequence } from '../record/courseNumbers.ts';
import type { TankDefinition } from '../record/tank.ts';
import { isAccepted, isNdtDone, isWelded, type MapState, type SeamMapState } from './seamStatus.ts';

export interface ProgressRow {
  /** "c0" for the lowest course, "bottom", "roof". */
  id: string;
  phys?: number;
  seams: number;
  /** In mm. */
  length: number;
  /** Whole percentages of that length. */
  welded: number;
  ndt: number;
  accepted: number;
  /** Whether a course is complete: the next one may stand on it. */
  complete: boolean;
  /** The rows are in this order. */
  buildOrder: number;
}

const BEFORE_ALL = -1;
/** The shell is jacked up under the roof, which lies on the course that is built first. */
const AFTER_THE_FIRST = 0.5;
const AFTER_ALL = 1_000_000;

/** The row in which a seam counts. A horizontal one is welded with the later of its two courses. */
export function seamGroup({ build }: TankDefinition, { view, kind, course = 0 }: LayoutSeam): string {
  if (view !== 'shell') return view;
  return `c${kind === 'H' && build === 'classic' ? course + 1 : course}`;
}

type Layout = Pick<TankLayout, 'seams' | 'segments'>;
type States = ReadonlyMap<string, Pick<SeamMapState, 'state'>>;

/** How the seam stands, with the length of that in mm. A long one may be welded plate by plate. */
export function standingAlong(
  layout: Layout,
  states: States,
  { key, length }: LayoutSeam,
): { state: MapState; length: number }[] {
  const parts = segmentsOf(layout, key).flatMap((segment) => {
    const own = states.get(segment.key);
    return own ? [{ state: own.state, length: segLength(segment) }] : [];
  });
  const rest = parts.reduce((left, part) => left - part.length, length);
  const state = states.get(key)?.state ?? 'pending';
  return [...parts, { state, length: Math.max(parts.length > 0 ? 0 : 1, rest) }];
}

export function courseProgress(tank: TankDefinition, layout: Layout, states: States): ProgressRow[] {
  const order = buildSequence(tank);
  const rows = new Map<string, ProgressRow>();
  const rowOf = (id: string) => {
    const found = rows.get(id);
    if (found) return found;
    const row: ProgressRow = { id, seams: 0, length: 0, welded: 0, ndt: 0, accepted: 0, complete: true, buildOrder: 0 };
    if (id === 'bottom') row.buildOrder = BEFORE_ALL;
    else if (id === 'roof') row.buildOrder = tank.build === 'jacking' ? AFTER_THE_FIRST : AFTER_ALL;
    else {
      row.phys = Number(id.slice(1));
      row.buildOrder = order.indexOf(row.phys);
    }
    rows.set(id, row);
    return row;
  };
  for (const phys of tank.courses.keys()) rowOf(`c${phys}`);
  rowOf('bottom');
  if (tank.roof) rowOf('roof');

  for (const seam of layout.seams) {
    const row = rowOf(seamGroup(tank, seam));
    row.seams++;
    for (const { state, length } of standingAlong(layout, states, seam)) {
      row.length += length;
      if (isWelded(state)) row.welded += length;
      else if (seam.kind === 'V') row.complete = false;
      if (isNdtDone(state)) row.ndt += length;
      if (isAccepted(state)) row.accepted += length;
    }
  }
  return [...rows.values()].map(withPercentages).sort((a, b) => a.buildOrder - b.buildOrder);
}

function withPercentages(row: ProgressRow): ProgressRow {
  const percent = (length: number) => wholePercent(length, row.length);
  const welded = percent(row.welded);
  const complete = row.phys === undefined ? row.seams > 0 && welded === 100 : row.complete;
  return { ...row, welded, ndt: percent(row.ndt), accepted: percent(row.accepted), complete };
}
