// Handles that shape the groove preparation of a plate's ends right in the drawing.
import type { BevelPrep, PlatePart } from '#model/drawing/objects.ts';
import { localEdges } from '#model/drawing/parts/partEdges.ts';
import { MIN_U_ANGLE, uArc, upperShare } from '#model/drawing/parts/plateEnds.ts';
import {
  add,
  clamp,
  clean,
  dist,
  len,
  mul,
  newVec,
  radToDeg,
  sub,
  toLocal,
  toWorld,
  type Vec,
} from '#model/geometry/geometry.ts';
import { FINE_STEP, toStep } from './grid.ts';

type Side = 'R' | 'L';
type HandleKind = 'angle' | 'root' | 'radius';
export interface BevelHandle {
  id: `${Side}:${HandleKind}`;
  kind: HandleKind;
  side: Side;
  /** In the drawing, as is the anchor: where a dashed line joins the handle to the plate. */
  p: Vec;
  anchor?: Vec;
  /** The angle in degrees, or millimetres. */
  value: number;
}

/** How far the handles stand off the plate (mm). */
const ANGLE_HANDLE_REACH = 5.5;
export const ROOT_HANDLE_OUT = 3.2;
const MIN_ANGLE = 1;
const MAX_ANGLE = 80;
const MAX_RADIUS = 60;

const EDGES = { R: { field: 'bevelR', face: 'right' }, L: { field: 'bevelL', face: 'left' } } as const;

/** A prepared end of a plate, seen as a right end: points of a left one are mirrored. */
interface PlateEnd {
  bevel: BevelPrep;
  /** Half the width and half the thickness of the plate. */
  hw: number;
  ht: number;
  /** The flank from the top face down to the root. */
  flank: [Vec, Vec];
  /** Height of the root, where the upper groove ends and the root face begins. */
  root: number;
}

const mirrored = (side: Side, p: Vec): Vec => (side === 'L' ? newVec(0 - p.x, p.y) : p);

function plateEnd(plate: PlatePart, side: Side): PlateEnd | undefined {
  const { field, face } = EDGES[side];
  const bevel = plate[field];
  const edges = localEdges(plate);
  const flank = edges.find(({ name }) => name === field);
  const rootFace = edges.find(({ name }) => name === face);
  if (!bevel || !flank || !rootFace) return undefined;
  return {
    bevel,
    hw: plate.w / 2,
    ht: plate.t / 2,
    flank: [mirrored(side, flank.a), mirrored(side, flank.b)],
    root: Math.min(rootFace.a.y, rootFace.b.y),
  };
}

const arcOf = ({ hw, ht, root }: PlateEnd, bevel: BevelPrep) => uArc(bevel, hw, root, root + ht);

export function bevelHandles(plate: PlatePart): BevelHandle[] {
  return (['R', 'L'] as const).flatMap((side) => {
    const end = plateEnd(plate, side);
    if (!end) return [];
    const { bevel, hw, root } = end;
    const handle = (kind: HandleKind, value: number, p: Vec, anchor?: Vec): BevelHandle => ({
      id: `${side}:${kind}`,
      kind,
      side,
      p: toWorld(plate, mirrored(side, p)),
      anchor: anchor && toWorld(plate, mirrored(side, anchor)),
      value,
    });
    const [top, bottom] = end.flank;
    const outwards = mul(sub(top, bottom), ANGLE_HANDLE_REACH / (dist(top, bottom) || 1));
    const handles = [
      handle('angle', bevel.angle, add(top, outwards), top),
      handle('root', bevel.rootFace, newVec(hw + ROOT_HANDLE_OUT, root), newVec(hw, root)),
    ];
    if (bevel.shape === 'u') {
      const arc = arcOf(end, bevel);
      handles.push(handle('radius', arc.r, arc.at(arc.turn / 2)));
    }
    return handles;
  });
}

/** The changed bevel when the handle is dragged to a point of the drawing; none when no bevel would reach there. */
export function dragBevelHandle(
  plate: PlatePart,
  id: string,
  point: Vec,
  fine = false,
): Partial<Pick<PlatePart, 'bevelR' | 'bevelL'>> | undefined {
  const handle = bevelHandles(plate).find((other) => other.id === id);
  const end = handle && plateEnd(plate, handle.side);
  if (!end) return undefined;
  const change = draggedBevel(end, handle.kind, mirrored(handle.side, toLocal(plate, point)), fine);
  return change && { [EDGES[handle.side].field]: { ...end.bevel, ...change } };
}

/** The field that the handle changes, rounded to its step and within its limits. */
function draggedBevel(end: PlateEnd, kind: HandleKind, p: Vec, fine: boolean): Partial<BevelPrep> | undefined {
  const { bevel, hw, ht, root } = end;
  const isU = bevel.shape === 'u';
  const rounded = (value: number, step: number, low: number, high: number) =>
    clean(clamp(toStep(value, fine ? FINE_STEP : step), low, high), 3);

  if (kind === 'root') return { rootFace: rounded(rootFaceAt(end, p.y), 0.5, 0, 2 * ht - 0.5) };
  if (kind === 'angle') {
    if (root - p.y < 0.3) return undefined;
    const angle = isU ? uAngleTo(end, p) : radToDeg(Math.atan2(hw - p.x, root - p.y));
    return { angle: rounded(angle, 1, isU ? MIN_U_ANGLE : MIN_ANGLE, MAX_ANGLE) };
  }
  const radius = radiusThrough(end, p);
  const largest = arcOf(end, { ...bevel, radius: MAX_RADIUS }).r;
  return radius === undefined ? undefined : { radius: rounded(radius, 0.5, 1, largest) };
}

/** The root face whose upper end lies at the height y. */
function rootFaceAt({ bevel, ht }: PlateEnd, y: number): number {
  if (!bevel.double) return ht - y;
  // The root face grows both ways from where the grooves would meet. Dragged below that, y is where its lower end lies.
  const share = upperShare(bevel);
  const below = y - (2 * share - 1) * ht;
  return below < 0 ? -below / share : below / (1 - share);
}

/** Degrees by which a flank leans that runs from p to the arc. Within the arc's circle it starts as the arc does there. */
function uAngleTo(end: PlateEnd, p: Vec): number {
  const { r } = arcOf(end, end.bevel);
  const fromCentre = newVec(end.hw - p.x, end.root - r - p.y);
  const touch = Math.acos(Math.min(1, r / (len(fromCentre) || r)));
  return radToDeg(touch - Math.atan2(fromCentre.y, fromCentre.x));
}

/** The radius of the arc that leaves the root at a right angle to the root face and runs through p. */
function radiusThrough({ hw, root }: PlateEnd, p: Vec): number | undefined {
  const [dx, dy] = [p.x - hw, p.y - root];
  return dx < -0.01 && dy < -0.01 ? -(dx ** 2 + dy ** 2) / (2 * dy) : undefined;
}
