// The plates, seams, films and openings of a tank as surfaces.
import { degToRad } from '#model/geometry/geometry.ts';
import { cross3, norm3, sub3, type Vec3 } from '#model/joints/branch/space.ts';
import type { SceneFlat, SceneMark, SceneOpening, ScenePanel } from '#model/tank/scene/tankScene.ts';
import { outwards } from '#model/tank/scene/tankSpace.ts';
import type { Lines, Surface } from '#ui/stage3d/surface.ts';

const UP: Vec3 = { x: 0, y: 1, z: 0 };

/** `from`, and so far along each of the directions. */
function moved(from: Vec3, ...ways: readonly (readonly [length: number, direction: Vec3])[]): Vec3 {
  let { x, y, z } = from;
  for (const [length, direction] of ways) {
    x += length * direction.x;
    y += length * direction.y;
    z += length * direction.z;
  }
  return { x, y, z };
}

/** Joins two rows of corners, which count on in the same way. */
function addStrip(surface: Surface, first: number, second: number, count: number): void {
  for (let at = 0; at < count; at += 1) {
    surface.triangle(first + at, second + at, first + at + 1);
    surface.triangle(second + at, second + at + 1, first + at + 1);
  }
}

/** A shell plate is flat for so many degrees. */
const FACET = 3;

export function addPanel(surface: Surface, R: number, { th0, th1, y0, y1 }: ScenePanel): void {
  const count = Math.max(2, Math.ceil((th1 - th0) / FACET));
  const row = (y: number) => {
    const corners = Array.from({ length: count + 1 }, (_, at) => {
      const normal = outwards(th0 + ((th1 - th0) * at) / count);
      return surface.corner({ x: R * normal.x, y, z: R * normal.z }, normal);
    });
    return corners[0] ?? 0;
  };
  addStrip(surface, row(y0), row(y1), count);
}

/** Above the plate that it surrounds. */
const OUTLINE = 2;

export function addFlat(surface: Surface, lines: Lines, { zone, pts }: SceneFlat): void {
  const isRing = zone === 'annular' || zone === 'roof';
  const [a, b, c] = isRing ? [pts[0], pts[1], pts.at(-1)] : pts;
  if (!a || !b || !c) return;
  const across = norm3(cross3(sub3(b, a), sub3(c, a)));
  const isDown = across.y < 0;
  const normal = isDown ? sub3({ x: 0, y: 0, z: 0 }, across) : across;
  const corners = (isDown ? pts.toReversed() : pts).map((point) => surface.corner(point, normal));
  const [first = 0, last = 0] = [corners[0], corners.at(-1)];
  if (isRing) {
    // Its outer edge and its inner one run towards each other.
    for (let at = 0; at < pts.length / 2 - 1; at += 1) {
      surface.triangle(first + at, first + at + 1, last - at);
      surface.triangle(first + at + 1, last - at - 1, last - at);
    }
  } else for (let at = first + 1; at < last; at += 1) surface.triangle(first, at, at + 1);
  const above = pts.map(({ x, y, z }) => ({ x, y: y + OUTLINE, z }));
  for (const [at, point] of above.entries()) lines.line(above.at(at - 1) ?? point, point);
}

interface Tube {
  pts: readonly Vec3[];
  radius: number;
  sides: number;
  /** Square to the tube at a point of it. */
  square?(at: Vec3): Vec3;
}

/** From the tank's axis. */
export const squareToShell = ({ x, z }: Vec3): Vec3 => norm3({ x, y: 0, z });
const squareToPlan = () => UP;

export function addTube(surface: Surface, { pts, radius, sides, square = squareToPlan }: Tube): void {
  const turns = Array.from({ length: sides + 1 }, (_, side) => (2 * Math.PI * side) / sides);
  const circle = turns.map((turn) => [Math.cos(turn), Math.sin(turn)] as const);
  const [first, last] = [pts[0], pts.at(-1)];
  const isClosed = first && last && first.x === last.x && first.y === last.y && first.z === last.z;
  let before: number | undefined;
  for (const [at, point] of pts.entries()) {
    const next = pts[at + 1] ?? (isClosed ? pts[1] : undefined) ?? point;
    const previous = pts[at - 1] ?? (isClosed ? pts.at(-2) : undefined) ?? point;
    const u = square(point);
    const v = norm3(cross3(sub3(next, previous), u));
    const ring = circle.map(([cos, sin]) => {
      const normal = { x: cos * u.x + sin * v.x, y: cos * u.y + sin * v.y, z: cos * u.z + sin * v.z };
      return surface.corner(moved(point, [radius, normal]), normal);
    })[0];
    if (before !== undefined && ring !== undefined) addStrip(surface, ring, before, sides);
    before = ring;
  }
}

/** Half its length, width and thickness, each in its direction. */
type Box = readonly [
  length: readonly [number, Vec3],
  width: readonly [number, Vec3],
  thickness: readonly [number, Vec3],
];

function addBox(surface: Surface, centre: Vec3, box: Box): void {
  for (const [at, [away, normal]] of box.entries())
    for (const side of [1, -1]) {
      const [[a, u], [b, v]] = [box[(at + 1) % 3], box[(at + 2) % 3]] as unknown as Box;
      const face = moved(centre, [side * away, normal]);
      const out = moved({ x: 0, y: 0, z: 0 }, [side, normal]);
      const corner = (i: number, j: number) => surface.corner(moved(face, [i * a, u], [j * b, v]), out);
      const [first, second] = [corner(-1, -1), corner(side, -side)];
      const [third, fourth] = [corner(1, 1), corner(-side, side)];
      surface.triangle(first, second, third);
      surface.triangle(first, third, fourth);
    }
}

const LEAST = 120;
const [WIDTH, JUNCTION_WIDTH, THICKNESS] = [100, 60, 30];
/** The length of the film's bar along the upright seam of a junction. */
const UPRIGHT = 75;
/** A film is seen on both sides of its plate. */
const [OUTSIDE, INSIDE] = [30, -60];

/** The bars of a film, above or beside its seam. At a junction they cross. */
export function addFilm(surface: Surface, { kind, at, tangent, normal, len }: SceneMark): void {
  const thickness = [THICKNESS / 2, normal] as const;
  const bar = (centre: Vec3, length: number, along: Vec3, width: number) => {
    const across = cross3(normal, along);
    addBox(surface, centre, [[Math.max(LEAST, length) / 2, along], [width / 2, across], thickness]);
  };
  for (const away of [OUTSIDE, INSIDE]) {
    const centre = moved(at, [away, normal]);
    if (kind !== 'junction') bar(centre, len, tangent, WIDTH);
    else {
      bar(centre, len, { x: -normal.z, y: 0, z: normal.x }, JUNCTION_WIDTH);
      bar(centre, UPRIGHT, UP, JUNCTION_WIDTH);
    }
  }
}

/** Along a seam that is examined as a whole: the tube of the seam would cover one that lies where the film does. */
export function addLongFilm(surface: Surface, pts: readonly Vec3[]): void {
  for (const away of [OUTSIDE + 10, INSIDE]) {
    const beside = pts.map((point) => moved(point, [away, squareToShell(point)]));
    addTube(surface, { pts: beside, radius: 18, sides: 5, square: squareToShell });
  }
}

const NECK = { length: 350, inside: 5 };
const PAD = 12;

/** Its neck, and the ring that strengthens the plate around it. */
export function addOpening(neck: Surface, pad: Surface, { center, normal, r, padR }: SceneOpening): void {
  const square = norm3(cross3(normal, Math.abs(normal.y) > 0.5 ? { x: 1, y: 0, z: 0 } : UP));
  const pts = [-NECK.inside, NECK.length - NECK.inside].map((away) => moved(center, [away, normal]));
  addTube(neck, { pts, radius: r, sides: 28, square: () => square });
  if (padR === null) return;
  const second = cross3(normal, square);
  const ring = (radius: number) => {
    const corners = Array.from({ length: 41 }, (_, at) => {
      const angle = degToRad(9 * at);
      const place = moved(
        center,
        [PAD, normal],
        [radius * Math.cos(angle), square],
        [radius * Math.sin(angle), second],
      );
      return pad.corner(place, normal);
    });
    return corners[0] ?? 0;
  };
  addStrip(pad, ring(r), ring(padR), 40);
}
