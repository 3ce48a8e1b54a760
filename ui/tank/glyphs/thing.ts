// What is drawn of a tank and can be pointed at: where it lies (mm of the drawing), how it looks and what it is called.
import {
  type BBox,
  bboxCenter,
  bboxOf,
  dist,
  distToSegment,
  pointInPolygon,
  type Vec,
} from '#model/geometry/geometry.ts';
import type { MapState } from '#model/tank/links/seamStatus.ts';
import type { MarkStatus } from '#model/tank/marks/plannedMark.ts';
import type { SeamJunction } from '#model/tank/numbering/junctions.ts';
import type { Circle, Point, SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { PlateLook } from '../look/plateLook.ts';

interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}
export type Shape =
  | { form: 'boxes'; boxes: readonly Box[] }
  | { form: 'area'; points: readonly Point[] }
  | { form: 'line'; points: readonly Point[] }
  | { form: 'disc'; circle: Circle }
  /** Only its edge. */
  | { form: 'ring'; circle: Circle };

interface ThingOf<Kind extends string> {
  kind: Kind;
  /** No other thing of the drawing has it. */
  id: string;
  /** The key of what is shown: of the seam, the plate, the film… */
  key: string;
  /** The name that a screen reader says. */
  name: string;
  /** What the pointer is told of it. */
  hint?: string;
  shape: Shape;
  /** In which the arrow keys reach it. */
  row: number;
}

export interface PlateThing extends ThingOf<'plate'> {
  look: PlateLook;
}
export interface SeamThing extends ThingOf<'seam'> {
  seam: SeamKind;
  /** The key of the whole seam, where a segment was drawn. */
  whole: string;
  state: MapState;
  isGhost: boolean;
  isClash: boolean;
  width: number;
  /** It can be dragged by its weld. */
  opening?: string;
}
export interface OpeningThing extends ThingOf<'opening'> {
  tag: string;
  neck: Circle;
  /** Its welds alone show it, as in plans. */
  isOpen: boolean;
}
export interface JunctionThing extends ThingOf<'junction'> {
  junction: SeamJunction;
  /** The length of the vertical seam on which it lies (mm). */
  room: number;
}
export interface MarkThing extends ThingOf<'mark'> {
  /** A film along the seam, or across or along it at a junction, or in both directions there; or the whole seam. */
  glyph: 'spot' | 'across' | 'along' | 'tee' | 'full';
  seam: string;
  status: MarkStatus;
  /** The ends of the seam. */
  from: Point;
  to: Point;
  position: number;
  film: number;
  cover: { h: number; v: number };
  isExtra: boolean;
  isMoved: boolean;
  filmId: string;
  /** From one end to the other (mm). */
  length: number;
  /** How much is free around it (mm). */
  room: number;
}
export interface ToleranceThing extends ThingOf<'tolerance'> {
  ok: boolean | null;
}
export type Thing = PlateThing | SeamThing | OpeningThing | JunctionThing | MarkThing | ToleranceThing;

export function boxOfShape(shape: Shape): BBox {
  if (shape.form === 'boxes')
    return bboxOf(
      shape.boxes.flatMap(({ x, y, w, h }) => [
        { x, y },
        { x: x + w, y: y + h },
      ]),
    );
  if ('points' in shape) return bboxOf(shape.points);
  const { cx, cy, r } = shape.circle;
  return { minX: cx - r, minY: cy - r, maxX: cx + r, maxY: cy + r };
}

/** The centre of its largest piece. */
export function centreOf(shape: Shape): Vec {
  if (shape.form !== 'boxes') return bboxCenter(boxOfShape(shape));
  const [{ x, y, w, h } = { x: 0, y: 0, w: 0, h: 0 }] = shape.boxes.toSorted((a, b) => b.w - a.w);
  return { x: x + w / 2, y: y + h / 2 };
}

/** In mm; 0 inside of what has an inside. */
export function distanceTo(shape: Shape, point: Vec): number {
  if (shape.form === 'boxes')
    return Math.min(
      ...shape.boxes.map(({ x, y, w, h }) =>
        Math.hypot(Math.max(x - point.x, 0, point.x - x - w), Math.max(y - point.y, 0, point.y - y - h)),
      ),
    );
  if (shape.form === 'area') return pointInPolygon(point, shape.points) ? 0 : Infinity;
  if (shape.form === 'line') return toLine(shape.points, point);
  const { cx, cy, r } = shape.circle;
  const beyond = dist(point, { x: cx, y: cy }) - r;
  return shape.form === 'ring' ? Math.abs(beyond) : Math.max(0, beyond);
}

function toLine(points: readonly Vec[], point: Vec): number {
  let [least, a] = [Infinity, points[0]];
  for (const b of points) {
    if (a) least = Math.min(least, distToSegment(point, a, b));
    a = b;
  }
  return least;
}
