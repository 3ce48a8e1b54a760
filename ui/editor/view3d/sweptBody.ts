// Bodies made by moving a flat profile: straight along the depth, or round an axis.
import { ShapeUtils, Vector2 } from 'three';
import { add, clamp, degToRad, dot, mul, norm, perp, signedArea, sub, type Vec } from '#model/geometry/geometry.ts';
import { sidesOf, simple } from '#model/geometry/polygon.ts';
import { distinctPoints } from '#model/geometry/polygonOffset.ts';
import { isFullSweep, type RevolveSpec } from '#model/geometry/revolve.ts';
import { cross3, type Vec3 } from '#model/joints/branch/space.ts';
import type { MeshSpec } from '#model/scene3d/meshSpec.ts';
import type { Lines, Surface } from '#ui/stage3d/surface.ts';
import { EDGE_COS } from './triangleBody.ts';

/** Where the profile stands at one step of its way: its origin in the scene, and where its x and y point. */
interface Frame {
  at: Vec3;
  x: Vec3;
  y: Vec3;
}

/** A way leaves the profile's plane on the side from which the profile's y is counterclockwise of its x. */
interface Way {
  frames: Frame[];
  /** It ends where it began. */
  isClosed: boolean;
  /** It turns about the profile's y axis. */
  turns: boolean;
}

/** Closer points of a profile count as one (mm). */
const SAME_POINT = 1e-4;

/** Adds the body of a spec without triangles of its own. The edges are left out without lines. */
export function addSweptBody(spec: MeshSpec, surface: Surface, lines?: Lines): void {
  const { type, outline, hole, revolve, z0, depth } = spec;
  const way = revolve ? wayAround(revolve) : wayAlong(z0, depth);
  const contour = profileOf(revolve?.profile ?? outline, 1);
  if (contour.length < 3) return;
  const inner = profileOf((!revolve && hole) || [], -1);
  const contours = inner.length < 3 ? [contour] : [contour, inner];
  const addBody = () => {
    for (const each of contours) addSides(each, way, surface, lines);
    if (!way.isClosed) addEnds(contours, way, surface);
  };
  if (type === 'section' || simple(contour)) addBody();
  else surface.bothSides(addBody);
  if (lines && !way.isClosed) for (const each of contours) outlineEnds(each, way, lines);
}

/** Distinct points; the profile's material lies on the left when it runs the given way round. */
function profileOf(pts: readonly Vec[], turn: 1 | -1): Vec[] {
  const kept = distinctPoints(pts, SAME_POINT);
  return signedArea(kept) * turn < 0 ? kept.reverse() : kept;
}

/** From the front to the back: the drawing's y points down. */
function wayAlong(z0: number, depth: number): Way {
  const frame = (z: number): Frame => ({ at: { x: 0, y: 0, z }, x: { x: 1, y: 0, z: 0 }, y: { x: 0, y: -1, z: 0 } });
  return { frames: [frame(z0 + depth), frame(z0)], isClosed: false, turns: false };
}

/** The profile starts in the drawing's plane and turns away from the viewer. */
function wayAround({ a, b, side, sweepDeg }: RevolveSpec): Way {
  const sweep = degToRad(clamp(sweepDeg, 1, 360));
  const count = clamp(Math.round(sweep * 18), 24, 96);
  const u = norm(sub(b, a));
  const n = perp(u);
  const frames = Array.from({ length: count + 1 }, (_, j): Frame => {
    const [cos, sin] = [Math.cos((sweep * j) / count), Math.sin((sweep * j) / count)];
    return {
      at: { x: a.x, y: -a.y, z: 0 },
      x: { x: cos * side * n.x, y: -cos * side * n.y, z: -sin },
      y: { x: u.x, y: -u.y, z: 0 },
    };
  });
  return { frames: side > 0 ? frames.reverse() : frames, isClosed: isFullSweep(sweepDeg), turns: true };
}

const directed = ({ x, y }: Frame, p: Vec): Vec3 => ({
  x: x.x * p.x + y.x * p.y,
  y: x.y * p.x + y.y * p.y,
  z: x.z * p.x + y.z * p.y,
});
function placed(frame: Frame, p: Vec): Vec3 {
  const { x, y, z } = directed(frame, p);
  return { x: frame.at.x + x, y: frame.at.y + y, z: frame.at.z + z };
}

function addSides(contour: readonly Vec[], { frames, turns }: Way, surface: Surface, lines?: Lines): void {
  /** The corners that one profile point leaves on its way; answers the first. */
  const trace = (p: Vec, normal: Vec): number => {
    const numbers = frames.map((frame) => surface.corner(placed(frame, p), directed(frame, normal)));
    return numbers[0] ?? 0;
  };
  const stays = (p: Vec) => turns && p.x < SAME_POINT;
  const sides = sidesOf(contour).map(([a, b]) => ({ a, b, normal: norm(mul(perp(sub(b, a)), -1)), from: 0, to: 0 }));
  for (const [i, side] of sides.entries()) {
    const before = sides.at(i - 1) ?? side;
    const isEdge = dot(before.normal, side.normal) < EDGE_COS;
    if (isEdge) {
      before.to = trace(side.a, before.normal);
      side.from = trace(side.a, side.normal);
      if (lines && !stays(side.a)) traceLine(side.a, frames, lines);
    } else {
      side.from = trace(side.a, norm(add(before.normal, side.normal)));
      before.to = side.from;
    }
  }
  for (const { a, b, from, to } of sides) {
    if (stays(a) && stays(b)) continue;
    for (let j = 0; j + 1 < frames.length; j += 1) {
      surface.triangle(from + j, to + j, from + j + 1);
      surface.triangle(to + j, to + j + 1, from + j + 1);
    }
  }
}

function traceLine(p: Vec, frames: readonly Frame[], lines: Lines): void {
  let last: Vec3 | undefined;
  for (const frame of frames) {
    const next = placed(frame, p);
    if (last) lines.line(last, next);
    last = next;
  }
}

/** The flat faces at both ends of the way. */
function addEnds(contours: readonly Vec[][], { frames }: Way, surface: Surface): void {
  const [contour = [], ...holes] = contours.map((pts) => pts.map(({ x, y }) => new Vector2(x, y)));
  const points = contours.flat();
  const triangles = ShapeUtils.triangulateShape(contour, holes);
  for (const [frame, out] of [
    [frames[0], -1],
    [frames.at(-1), 1],
  ] as const) {
    if (!frame) continue;
    const normal = out > 0 ? cross3(frame.x, frame.y) : cross3(frame.y, frame.x);
    const numbers = points.map((p) => surface.corner(placed(frame, p), normal));
    for (const triangle of triangles) {
      const [a = 0, b = 0, c = 0] = triangle.map((corner) => numbers[corner] ?? 0);
      if (out > 0) surface.triangle(a, b, c);
      else surface.triangle(a, c, b);
    }
  }
}

function outlineEnds(contour: readonly Vec[], { frames, turns }: Way, lines: Lines): void {
  for (const frame of [frames[0], frames.at(-1)]) {
    if (!frame) continue;
    for (const [a, b] of sidesOf(contour))
      if (!turns || a.x >= SAME_POINT || b.x >= SAME_POINT) lines.line(placed(frame, a), placed(frame, b));
  }
}
