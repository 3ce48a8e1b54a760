// Where the pictures of a pipe's joint look: at its weld and the walls beside it, not across the whole pipe.
import { resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { drawDimension, findEdges, resolveDimension } from '#model/drawing/annotations/dimension.ts';
import { dimensionPoints } from '#model/drawing/annotations/dimensionHit.ts';
import { objectBox } from '#model/drawing/annotations/objectBox.ts';
import { worldAxis } from '#model/drawing/axes.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type DrawingObject, isPart, type Part, type ViewNumber } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import {
  type BBox,
  bboxIntersects,
  bboxOf,
  clamp,
  dot,
  inflate,
  newVec,
  sub,
  unionBBox,
  type Vec,
} from '#model/geometry/geometry.ts';
import { textOf } from '#model/read.ts';
import { pointedWeld } from '#ui/drawing/picture/pointedWeld.ts';
import { PADDING_MM } from '#ui/drawing/picture/renderSvg.ts';

/** How far from the weld something still belongs to its joint, sideways and upwards or downwards (mm). */
const [ASIDE, ABOVE] = [85, 10];

interface JointPicture {
  /** Without the texts, symbols and dimensions that belong elsewhere: the picture would cut them off. */
  doc: DrawingDocument;
  /** In mm of the drawing; without one the picture shows everything. */
  region?: BBox;
  /** The drawing's texts that stand too far away to be in the picture. */
  notes: string[];
}

/** Where no pipe is cut lengthwise, the view is shown as it is. */
export function jointPicture(drawn: DrawingDocument, view: ViewNumber): JointPicture {
  const isShown = ({ visible }: DrawingObject) => visible[view];
  const joint = jointOf(drawn, drawn.objects.filter(isShown));
  const doc = joint ? { ...drawn, objects: drawn.objects.map((object) => besideJoint(drawn, object, joint)) } : drawn;
  const shown = doc.objects.filter(isShown);
  const found = joint && shown.map((object) => ({ object, box: boxWithin(doc, object, joint) }));
  const boxes = found?.map(({ box }) => box).filter((box) => box !== null) ?? [];
  if (!found || boxes.length === 0) return { doc, notes: [] };

  const away = new Set(found.filter(({ object, box }) => !box && !isPart(object)).map(({ object }) => object));
  const objects = doc.objects.map((object) =>
    away.has(object) ? { ...object, visible: { ...object.visible, [view]: false } } : object,
  );
  return {
    doc: { ...doc, objects },
    region: inflate(boxes.reduce(unionBBox), PADDING_MM),
    notes: [...away].filter((object) => object.type === 'text').map(({ text }) => textOf(text)),
  };
}

/** The weld with its surroundings; without passes that of the upper wall. */
function jointOf(doc: DrawingDocument, shown: readonly DrawingObject[]): BBox | undefined {
  const walls = shown.filter(isPart).filter(isPipeWall).map(outlineBox);
  if (walls.length === 0) return undefined;
  const upper = walls.reduce((top, wall) => (wall.minY < top.minY ? wall : top));
  const weld = pointedWeld(doc, doc.objects); // the passes may show in the other view only
  const { minX, minY, maxX, maxY } = weld ? bboxOf(weld) : upper;
  const joint = { minX: minX - ASIDE, minY: minY - ABOVE, maxX: maxX + ASIDE, maxY: maxY + ABOVE };
  // The edge of the picture would cut through the other weld of a small branch.
  const passes = doc.objects.filter(isPart).filter(({ type }) => type === 'pass');
  const beside = passes.map(outlineBox).filter((pass) => bboxIntersects(pass, inflate(joint, PADDING_MM)));
  return beside.map((pass) => inflate(pass, ABOVE)).reduce(unionBBox, joint);
}

/** What measures gap and walls of a fitting is drawn below the whole pipe and beyond its end: here it stands at the weld. */
function besideJoint(doc: DrawingDocument, object: DrawingObject, joint: BBox): DrawingObject {
  if (object.type !== 'dimension' || object.kind !== 'distance') return object;
  const weld = inflate({ ...joint, minX: joint.minX + ASIDE, maxX: joint.maxX - ASIDE }, 1);
  const edges = findEdges(doc, object.refs);
  if (!edges?.every(({ a, b }) => bboxIntersects(bboxOf([a, b]), weld))) return object;
  const tipAt = (offset: number) => drawDimension(doc, { ...object, offset })?.arrows[0]?.tip;
  const [tip, next] = [tipAt(object.offset), tipAt(object.offset + 1)];
  if (!tip || !next) return object;
  const place = newVec(clamp(tip.x, joint.minX, joint.maxX), clamp(tip.y, joint.minY, joint.maxY));
  const shift = dot(sub(place, tip), sub(next, tip));
  return shift === 0 ? object : { ...object, offset: object.offset + shift };
}

const outlineBox = (part: Part): BBox => bboxOf(worldOutline(part));

/** Whether the part is the wall of a pipe: its axis lies beside it. */
function isPipeWall(part: Part): boolean {
  const axis = worldAxis(part);
  return axis !== undefined && !bboxIntersects(outlineBox(part), bboxOf([axis.a, axis.b]));
}

/** What the object adds to the joint's picture: of a part what lies within, of others all that they say about it. */
function boxWithin(doc: DrawingDocument, object: DrawingObject, joint: BBox): BBox | null {
  const whole = objectBox(doc, object);
  if (!whole) return null;
  if (isPart(object)) return overlap(outlineBox(object), joint);
  const isNear = (p: Vec) => bboxIntersects(bboxOf([p]), joint);
  if (object.type === 'dimension') {
    const drawing = resolveDimension(doc, object);
    // The arc of an angle may be drawn far out from its corner.
    const belongs = drawing?.arrows.every(({ tip }) => isNear(tip)) || drawing?.arcs.some((arc) => isNear(arc.center));
    if (!drawing || !belongs) return null;
    // The line of a diameter runs on to the far wall; its arrow and its text stand at this one.
    return object.kind === 'diameter' ? bboxOf(dimensionPoints({ ...drawing, lines: [] })) : whole;
  }
  const tip = object.type === 'text' ? null : resolveAnchor(doc, object.anchor);
  return (tip ? isNear(tip) : bboxIntersects(whole, joint)) ? whole : null;
}

function overlap(a: BBox, b: BBox): BBox | null {
  if (!bboxIntersects(a, b)) return null;
  return {
    minX: Math.max(a.minX, b.minX),
    minY: Math.max(a.minY, b.minY),
    maxX: Math.min(a.maxX, b.maxX),
    maxY: Math.min(a.maxY, b.maxY),
  };
}
