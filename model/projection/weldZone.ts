// What a projection shows of the welds: their areas, and the outline around all of them.
import type { PassSide } from '#model/drawing/objects.ts';
import type { BBox } from '#model/geometry/geometry.ts';
import { isHigher, WELD_TOLERANCE } from './above.ts';
import { indexAcross } from './acrossIndex.ts';
import type { AxisSegments } from './edgeLines.ts';
import { EPS, type Interval, mergeIntervals, piecesOf, subtract } from './intervals.ts';
import { type Prism, topH } from './prism.ts';

/** On paper. */
export interface ProjectionWeld {
  /** The weld's. */
  id: string;
  rect: BBox;
  hidden: boolean;
  side: PassSide;
}

/** How finely a weld's outline is looked at, across the view. */
const SLICES = 24;

/** What the viewer sees of the weld across the view, and what lies under one of the other prisms. */
export function weldCoverage(weld: Prism, active: readonly Prism[]): Record<'vis' | 'hid', readonly Interval[]> {
  const width = (weld.uMax - weld.uMin) / SLICES;
  const slices: Record<'vis' | 'hid', Interval[]> = { vis: [], hid: [] };
  if (width <= EPS) return slices;
  for (let i = 0; i < SLICES; i += 1) {
    const u = weld.uMin + (i + 0.5) * width;
    const h = topH(weld.poly, u);
    const isHidden = active.some((other) => isHigher(other, u, h + WELD_TOLERANCE));
    if (h > -Infinity) slices[isHidden ? 'hid' : 'vis'].push([u - width / 2, u + width / 2]);
  }
  return { vis: mergeIntervals(slices.vis), hid: mergeIntervals(slices.hid) };
}

/** A piece of a weld that is visible or hidden all over. */
export interface WeldArea extends Pick<ProjectionWeld, 'id' | 'hidden' | 'side'> {
  u: Interval;
  s: Interval;
}

/** A piece of a prism's run along the depth, with all that lies above it there. */
interface Stretch {
  s: Interval;
  above: readonly Prism[];
}

/** Cuts the prism where something above it begins or ends. */
function stretchesOf({ s0, s1 }: Prism, above: readonly Prism[]): Stretch[] {
  const ends = above.flatMap((other) => [other.s0, other.s1]);
  return piecesOf([s0, s1], ends).map((s) => {
    const middle = (s[0] + s[1]) / 2;
    return { s, above: above.filter((other) => other.s0 < middle && other.s1 > middle) };
  });
}

export function weldAreas(weld: Prism, above: readonly Prism[]): WeldArea[] {
  const { id, side } = weld;
  return stretchesOf(weld, above).flatMap(({ s, above }) => {
    const { vis, hid } = weldCoverage(weld, above);
    return [
      ...vis.map((u) => ({ id, side, u, s, hidden: false })),
      ...hid.map((u) => ({ id, side, u, s, hidden: true })),
    ];
  });
}

/** Joins the rectangles of one weld that continue each other. */
export function mergeWelds(list: readonly ProjectionWeld[]): ProjectionWeld[] {
  const merged = new Map<string, ProjectionWeld[]>();
  for (const weld of list) {
    const key = `${weld.hidden} ${weld.id}`;
    const before = merged.get(key) ?? [];
    merged.set(key, before);
    const place = before.findIndex(({ rect }) => continues(rect, weld.rect));
    const joined = before[place];
    if (joined) before[place] = { ...joined, rect: { ...joined.rect, maxX: weld.rect.maxX, maxY: weld.rect.maxY } };
    else before.push(weld);
  }
  return [...merged.values()].flat();
}

function continues(a: BBox, b: BBox): boolean {
  const isSame = (p: number, q: number) => Math.abs(p - q) <= EPS;
  const isBelow = isSame(a.minX, b.minX) && isSame(a.maxX, b.maxX) && isSame(a.maxY, b.minY);
  return isBelow || (isSame(a.minY, b.minY) && isSame(a.maxY, b.maxY) && isSame(a.maxX, b.minX));
}

/** The lines around all areas that touch, as if they were one weld. */
export function weldOutline(areas: readonly WeldArea[]): AxisSegments {
  const { along, across }: AxisSegments = { along: [], across: [] };
  // Under a visible weld a hidden one has no lines, but not the other way round.
  const visible = pastEnds(areas.filter(({ hidden }) => !hidden));
  const all = pastEnds(areas);
  for (const { u, s, hidden } of areas) {
    for (const end of [0, 1] as const) {
      for (const r of subtract([s], (hidden ? all : visible).beside(u[end], end))) along.push({ c: u[end], r, hidden });
      if (hidden) continue;
      for (const r of subtract([u], visible.behind(u, s[end], end))) across.push({ c: s[end], r, hidden });
    }
  }
  return { along, across };
}

/** Answers what the areas cover past a place where one of them ends: along the depth, and across the view. */
function pastEnds(areas: readonly WeldArea[]) {
  const find = indexAcross(areas, ({ u }) => u);
  const known = [new Map<number, readonly Interval[]>(), new Map<number, readonly Interval[]>()] as const;
  return {
    // Found once for each place: joints below one another end at the same ones.
    beside(place: number, end: 0 | 1): readonly Interval[] {
      const found =
        known[end].get(place) ??
        mergeIntervals([...find([place, place])].flatMap(({ u, s }) => (continuesPast(u, place, end) ? [s] : [])));
      known[end].set(place, found);
      return found;
    },
    behind: (u: Interval, place: number, end: 0 | 1): Interval[] =>
      [...find(u)].flatMap((other) => (continuesPast(other.s, place, end) ? [other.u] : [])),
  };
}

/** Whether the interval lies on the far side of a place where another one has that end. */
const continuesPast = ([lo, hi]: Interval, place: number, end: 0 | 1): boolean =>
  end === 0 ? lo < place - EPS && hi > place - EPS : hi > place + EPS && lo < place + EPS;
