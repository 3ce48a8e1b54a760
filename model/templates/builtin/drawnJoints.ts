// How the ready-made joints are drawn: plates side by side, a plate that stands on another one, and the wall of a pipe.
import type { AnnotationAnchor } from '#model/drawing/annotations/anchor.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { type BevelPrep, makePlate, type PlatePart } from '#model/drawing/objects.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { clean, newVec, type Vec } from '#model/geometry/geometry.ts';
import { type JointKind, type JointSizes, makeJoint } from '#model/joints/buttJoints.ts';
import { standingPlate, thickness } from '#model/joints/specialDrawing.ts';
import { bevelTip, edgeAnchor, place, plates } from './place.ts';
import { filletTri, fillGrooves, type Layers, regionPasses, sum } from './weldPasses.ts';

/** What the drawn parts tell of the rest. */
export interface DrawnJoint {
  /** At which the weld symbol points. */
  arrow: AnnotationAnchor;
  /** The upper left corner of the notes. */
  notesAt: Vec;
}

type Draw = (doc: DrawingDocument) => DrawnJoint;

interface SideLayers {
  A: Layers;
  B?: Layers;
}

/** At the left plate's edge of the groove. */
export const atGroove = (left: PlatePart) => edgeAnchor([left], bevelTip(left), ['top']);

/** Two plates with a groove between them; the middle of the root gap is the origin. */
export const butt =
  (kind: JointKind, name: string, sizes: JointSizes, { A, B }: SideLayers, notesAt: Vec): Draw =>
  (doc) => {
    const { objects } = makeJoint(kind, newVec(0, 0), sizes);
    for (const plate of plates(objects)) plate.name = name;
    place(doc, objects);
    fillGrooves(doc, A, B);
    return { arrow: atGroove(objects[0]), notesAt };
  };

/** The upper wall of two pipes, cut along their axis, and its notes below. */
export const pipeButt =
  (
    kind: JointKind,
    name: string,
    { od, ...sizes }: JointSizes & { od: number; t: number },
    layers: Layers,
    notesX: number,
  ): Draw =>
  (doc) => {
    const axisY = clean((od - sizes.t) / 2);
    // The outer surface and the axis lie as far above and below the origin.
    const { objects } = makeJoint(kind, newVec(0, clean(od / 4 - axisY)), sizes);
    for (const plate of plates(objects)) Object.assign(plate, { name, axisY });
    const [left] = objects;
    place(doc, objects);
    fillGrooves(doc, layers);
    return { arrow: atGroove(left), notesAt: newVec(notesX, left.y + sizes.t / 2 + 30) };
  };

export interface TeeSizes {
  /** Thickness and width of the lying plate. */
  t1: number;
  w: number;
  /** Thickness and height of the standing one. */
  t2: number;
  h: number;
  gap?: number;
  /** The bevel at the foot of the standing plate. */
  bevel?: BevelPrep;
  baseName: string;
  stemName: string;
}

interface TeePlates {
  base: PlatePart;
  stem: PlatePart;
}

/** The middle of the lying plate is the origin. */
function teePlates(doc: DrawingDocument, sizes: TeeSizes): TeePlates {
  const { t1, w, t2, h, gap = 0, bevel = null, baseName, stemName } = sizes;
  const foot = -(t1 / 2 + gap);
  const base = makePlate({ w, t: t1, breaks: { left: true, right: true }, name: baseName });
  const stem = { ...standingPlate(newVec(0, foot), h, t2), bevelR: bevel, name: stemName };
  const dims = [thickness(base, newVec(-(w / 2 + 8), 0)), thickness(stem, newVec(0, foot - h - 8))];
  place(doc, [base, stem, ...dims]);
  return { base, stem };
}

/** A plate on another one. The arrow lies so far beside the standing plate: below 0 to its left. */
export const tee =
  (sizes: TeeSizes, weld: (doc: DrawingDocument, plates: TeePlates) => void, arrowAside: number, notesAt: Vec): Draw =>
  (doc) => {
    const drawn = teePlates(doc, sizes);
    weld(doc, drawn);
    const { minX, maxX } = partBBox(drawn.stem);
    const at = newVec((arrowAside < 0 ? minX : maxX) + arrowAside, -sizes.t1 / 2);
    return { arrow: edgeAnchor([drawn.base], at, ['top']), notesAt };
  };

/** Passes in the grooves that the plates leave. */
export const inGrooves = (A: Layers, B?: Layers) => (doc: DrawingDocument) => fillGrooves(doc, A, B);

/** Fillet welds with these legs on both sides of the standing plate. */
export const fillets =
  (leg: number, layers: Layers) =>
  (doc: DrawingDocument, { base, stem }: TeePlates): void => {
    const { minX, maxX } = partBBox(stem);
    const face = base.y - base.t / 2;
    const left = regionPasses(filletTri(newVec(minX, face), -1, leg), layers, 'up');
    const right = regionPasses(filletTri(newVec(maxX, face), 1, leg), layers, 'up', 1 + sum(layers));
    doc.objects.unshift(...left, ...right.map((pass) => ({ ...pass, side: 'B' as const })));
  };
