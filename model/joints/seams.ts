// Weld seams as shapes of their own: the weld metal alone, as it fills a corner, a groove or a spot.
import { type DimensionObject, makeDimension, makeSection, makeShape, type Part } from '#model/drawing/objects.ts';
import { bboxCenter, bboxOf, clean, degToRad, newVec, type Vec } from '#model/geometry/geometry.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { arc } from '#model/shapes/auxiliaryOutlines.ts';
import { N, nodeAt, type OutlineNode, outlineFields, ref } from '#model/shapes/toolkit.ts';
import { type BuiltObjects, builtObjects } from './placing.ts';

/** Throat legs, pipe diameter, thickness, angle of a flank (degrees), gap, root face, width, height. */
type SeamSize = 'a' | 'a1' | 'a2' | 'od' | 't' | 'angle' | 'gap' | 'rootFace' | 'w' | 'h';
export type SeamSizes = Partial<Record<SeamSize, number>>;

/** What is measured: the length of one edge, or the distance of two. */
type Measured = [edges: string[], offset: number];

interface SeamOutline {
  nodes: OutlineNode[];
  measured: Measured[];
}

function fillet({ a = 6, a1 = a, a2 = a }: SeamSizes): SeamOutline {
  return {
    nodes: [N(0, 0, 'legH'), N(a1, 0, 'face'), N(0, -a2, 'legV')],
    measured: [
      [['legH'], 5],
      [['legV'], 5],
    ],
  };
}

/** Half the widths of a groove at its top and bottom, and the depth at which its flanks end. */
function grooveSize({ t, angle, gap, rootFace }: Record<'t' | 'angle' | 'gap' | 'rootFace', number>) {
  const face = Math.min(rootFace, t - 1);
  const depth = t - face;
  return { face, depth, root: gap / 2, top: gap / 2 + depth * Math.tan(degToRad(angle)) };
}

/** What fills a V groove. */
function butt({ t = 10, angle = 30, gap = 2, rootFace = 0 }: SeamSizes): SeamOutline {
  const { face, depth, root, top } = grooveSize({ t, angle, gap, rootFace });
  const below = face > 0 ? [N(root, t, 'bottom'), N(-root, t, 'faceL')] : [];
  return {
    nodes: [
      N(-top, 0, 'top'),
      N(top, 0, 'flankR'),
      N(root, depth, face > 0 ? 'faceR' : 'bottom'),
      ...below,
      N(-root, depth, 'flankL'),
    ],
    measured: [
      [['top'], -5],
      [['top', 'bottom'], -(top + 7)],
    ],
  };
}

/** What fills a groove of which only the right plate is bevelled. */
function butt12({ t = 10, angle = 45, gap = 2, rootFace = 0 }: SeamSizes): SeamOutline {
  const { face, depth, root, top } = grooveSize({ t, angle, gap, rootFace });
  return {
    nodes: [
      N(-root, 0, 'top'),
      N(top, 0, 'flank'),
      N(root, depth, face > 0 ? 'face' : 'bottom'),
      ...(face > 0 ? [N(root, t, 'bottom')] : []),
      N(-root, t, 'side'),
    ],
    measured: [
      [['top'], -5],
      [['top', 'bottom'], -(root + 7)],
    ],
  };
}

const SPOT_SIDES = 32;

/** A polygon around the ellipse: its named sides touch it where it is widest and highest, and measure it exactly. */
function spot({ w = 16, h = 8 }: SeamSizes): SeamOutline {
  const [step, k] = [360 / SPOT_SIDES, 0.5 / Math.cos(Math.PI / SPOT_SIDES)];
  const corners = arc(0, 0, k * w, k * h, -step / 2, 360 - step / 2, SPOT_SIDES).slice(0, -1);
  const names: Partial<Record<number, string>> = { 0: 'right', 8: 'bottom', 16: 'left', 24: 'top' };
  return {
    nodes: corners.map((p, i) => nodeAt(p, names[i])),
    measured: [
      [['left', 'right'], h / 2 + 5],
      [['top', 'bottom'], -(w / 2 + 5)],
    ],
  };
}

function box({ w = 20, h = 6 }: SeamSizes): SeamOutline {
  const names = ['top', 'right', 'bottom', 'left'];
  return {
    nodes: rectangle(w / 2, h / 2).map((p, i) => nodeAt(p, names[i])),
    measured: [
      [['top'], -6],
      [['right'], -6],
    ],
  };
}

const seamShape =
  (outline: (sizes: SeamSizes) => SeamOutline) =>
  (at: Vec, sizes: SeamSizes): BuiltObjects => {
    const { nodes, measured } = outline(sizes);
    const center = bboxCenter(bboxOf(nodes.map(({ p }) => p)));
    const shape = makeShape({ x: at.x, y: at.y, hatch: 'up', seam: true, ...outlineFields(nodes, center) });
    return builtObjects(
      [shape],
      measured.map(([edges, offset]) => dimension(shape, edges, offset)),
    );
  };

function dimension(part: Part, edges: readonly string[], offset: number): DimensionObject {
  const kind = edges.length === 1 ? 'length' : 'distance';
  return makeDimension({ kind, refs: edges.map((edge) => ref(part, edge)), offset: clean(offset) });
}

/** A fillet round a pipe, seen along it. */
function filletAround(at: Vec, { od = 30, a = 6 }: SeamSizes): BuiltObjects {
  const w = od + 2 * a;
  const ring = makeSection({ x: at.x, y: at.y, shape: 'circle', w, h: w, t: a, hatch: 'up', seam: true });
  const refs = [ref(ring, 'axisH'), ref(ring, 'top')];
  return builtObjects([ring], [makeDimension({ kind: 'diameter', refs, offset: clean(-(od / 2 + a + 8)) })]);
}

const SEAMS = {
  fillet: seamShape(fillet),
  filletAround,
  butt: seamShape(butt),
  butt12: seamShape(butt12),
  spot: seamShape(spot),
  rectangle: seamShape(box),
};
export type SeamKind = keyof typeof SEAMS;
/** In the order of the palette. */
export const SEAM_KINDS = Object.keys(SEAMS) as SeamKind[];

/** The middle of the outline's box comes to lie on the point, of a fillet round a pipe the pipe's centre. */
export const makeSeam = (kind: SeamKind, at: Vec = newVec(0, 0), sizes: SeamSizes = {}): BuiltObjects =>
  SEAMS[kind](at, sizes);
