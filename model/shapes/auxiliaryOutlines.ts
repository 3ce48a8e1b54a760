// The outlines of auxiliary shapes, each made from a few numbers: lengths in mm, angles in degrees. Where an outline lies
// in its frame does not matter.
import type { ShapePart } from '#model/drawing/objects.ts';
import { bboxOf, degToRad, dist, type Vec } from '#model/geometry/geometry.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { N, nodeAt, type OutlineNode } from './toolkit.ts';

/** Width, height, corners; thickness of a profile's leg and foot; radius, thickness, angle, length, line thickness. */
export type ShapeSize = 'w' | 'h' | 'n' | 'tv' | 'th' | 'r' | 't' | 'ang' | 'len' | 'lw';
/** Which axis a shape has, if any, and how far it stands off. */
type AxisChoice = Partial<Record<'axis' | 'axisDx' | 'axisDy', number>>;
type Sizes<S extends ShapeSize> = Record<S, number> & AxisChoice;
export type ShapeSizes = Sizes<ShapeSize>;

export interface AuxiliaryOutline {
  nodes: OutlineNode[];
  axis?: ShapePart['axis'];
}

/** Segments of a quarter arc. */
const ARC_STEPS = 8;

/** Both ends included; the angles run clockwise on screen from the x axis. */
export function arc(x: number, y: number, rx: number, ry: number, start: number, end: number, steps = ARC_STEPS) {
  return Array.from({ length: steps + 1 }, (_, i): Vec => {
    const angle = degToRad(start + ((end - start) * i) / steps);
    return { x: x + rx * Math.cos(angle), y: y + ry * Math.sin(angle) };
  });
}

/** An unnamed run whose last point begins the named edge. */
export const run = (pts: readonly Vec[], name?: string): OutlineNode[] =>
  pts.map((p, i) => nodeAt(p, i === pts.length - 1 ? name : undefined));

/** The lines through the middle of a box, along it (1) and across it (2). */
function middleAxis(w: number, h: number, choice?: number): ShapePart['axis'] {
  if (choice === 1) return { a: { x: -w / 2, y: 0 }, b: { x: w / 2, y: 0 } };
  return choice === 2 ? { a: { x: 0, y: -h / 2 }, b: { x: 0, y: h / 2 } } : undefined;
}

function genRect({ w, h, axis, axisDx = 0, axisDy = 0 }: Sizes<'w' | 'h'>): AuxiliaryOutline {
  const [x, y] = [w / 2 + axisDx, h / 2 + axisDy];
  const beside = { a: { x, y: -h / 2 - 3 }, b: { x, y: h / 2 + 3 } };
  const below = { a: { x: -w / 2, y }, b: { x: w / 2, y } };
  const names = ['top', 'right', 'bottom', 'left'];
  return {
    nodes: rectangle(w / 2, h / 2).map((p, i) => nodeAt(p, names[i])),
    axis: axis === 3 ? below : axis === 4 ? beside : middleAxis(w, h, axis),
  };
}

const genEllipse = ({ w, h, axis }: Sizes<'w' | 'h'>): AuxiliaryOutline => ({
  nodes: run(arc(0, 0, w / 2, h / 2, 0, 360, 48).slice(0, -1)),
  axis: middleAxis(w, h, axis),
});

/** A regular polygon with a flat top, stretched to fill the box. */
function genPoly({ n, w, h }: Sizes<'n' | 'w' | 'h'>): AuxiliaryOutline {
  const first = -90 + 180 / n;
  const corners = arc(0, 0, 1, 1, first, first + 360, n).slice(0, -1);
  const { minX, minY, maxX, maxY } = bboxOf(corners);
  const [kx, ky] = [w / (maxX - minX), h / (maxY - minY)];
  return { nodes: corners.map(({ x, y }, i) => N(x * kx, y * ky, `e${i + 1}`)) };
}

function genPill({ w, h }: Sizes<'w' | 'h'>): AuxiliaryOutline {
  const r = Math.min(w, h) / 2;
  const [x, y] = [w / 2 - r, h / 2 - r];
  const nodes = [
    ...run(arc(x, -y, r, r, -90, 0), 'right'),
    ...run(arc(x, y, r, r, 0, 90), 'bottom'),
    ...run(arc(-x, y, r, r, 90, 180), 'left'),
    ...run(arc(-x, -y, r, r, 180, 270), 'top'),
  ];
  // Where two arcs meet there is no side between them: neither its start nor its name is left.
  return { nodes: nodes.filter(({ p }, i) => dist(p, (nodes[i + 1] ?? nodes[0] ?? { p }).p) > 1e-9) };
}

/** An angle section: a leg on the left and a foot below, with a fillet or a chamfer in the corner between them. */
function genProfile({ w, h, tv, th, r }: Sizes<'w' | 'h' | 'tv' | 'th' | 'r'>, isChamfered: boolean): AuxiliaryOutline {
  const leg = Math.min(tv, 0.8 * w);
  const foot = h - Math.min(th, 0.8 * h);
  const size = Math.max(0.1, Math.min(r, w - leg - 0.1, foot - 0.1));
  const corner = isChamfered
    ? [N(leg, foot - size, 'chamfer'), N(leg + size, foot, 'foot')]
    : run(arc(leg + size, foot - size, size, size, 180, 90), 'foot');
  return {
    nodes: [N(0, 0, 'top'), N(leg, 0, 'leg'), ...corner, N(w, foot, 'right'), N(w, h, 'bottom'), N(0, h, 'left')],
  };
}

/** A band of the radius at its outer side, bent like an arch. */
function genArcband({ r, t, ang }: Sizes<'r' | 't' | 'ang'>): AuxiliaryOutline {
  const inner = r - Math.min(t, r - 0.1);
  const steps = Math.max(6, Math.round(ang / 6));
  const [start, end] = [-90 - ang / 2, -90 + ang / 2];
  return {
    nodes: [
      ...run(arc(0, 0, r, r, start, end, steps), 'end'),
      ...run(arc(0, 0, inner, inner, end, start, steps), 'start'),
    ],
  };
}

/** An ultrasound probe; its axis is the beam, which leaves the lower face. */
function genProbe({ w, h, ang, len }: Sizes<'w' | 'h' | 'ang' | 'len'>): AuxiliaryOutline {
  const slant = Math.min(h * Math.tan(degToRad(ang)), 0.6 * w);
  const from = { x: w / 4, y: h / 2 };
  const [to] = arc(from.x, from.y, len, len, 90 - ang, 90);
  return {
    nodes: [
      N(-w / 2, -h / 2, 'top'),
      N(w / 2 - slant, -h / 2, 'front'),
      N(w / 2, h / 2, 'bottom'),
      N(-w / 2, h / 2, 'back'),
    ],
    axis: to && { a: from, b: to },
  };
}

function genCross({ w, h, lw }: Sizes<'w' | 'h' | 'lw'>): AuxiliaryOutline {
  const [x, y, t] = [w / 2, h / 2, Math.min(lw, w, h) / 2];
  // biome-ignore format: one arm a line
  return {
    nodes: [
      N(-t, -y), N(t, -y), N(t, -t),
      N(x, -t), N(x, t), N(t, t),
      N(t, y), N(-t, y), N(-t, t),
      N(-x, t), N(-x, -t), N(-t, -t),
    ],
  };
}

export const GENERATORS = {
  rect: genRect,
  ellipse: genEllipse,
  poly: genPoly,
  pill: genPill,
  profileR: (sizes: ShapeSizes) => genProfile(sizes, false),
  profileC: (sizes: ShapeSizes) => genProfile(sizes, true),
  arcband: genArcband,
  probe: genProbe,
  cross: genCross,
} satisfies Record<string, (sizes: ShapeSizes) => AuxiliaryOutline>;
