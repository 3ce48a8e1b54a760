// Puts parts, texts and arrows into a drawing that the program itself makes. Millimetres, y downwards.
import { type AnnotationAnchor, nearestEdge } from '#model/drawing/annotations/anchor.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import {
  type DrawingObject,
  isPart,
  makeText,
  type Part,
  type PassPart,
  type PlatePart,
  type TextAnnotation,
  type Visibility,
} from '#model/drawing/objects.ts';
import { worldEdges } from '#model/drawing/parts/partEdges.ts';
import { assignGroup } from '#model/edit/groups.ts';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { roundTo } from '#model/rounding.ts';

/** The objects are added as one group. Change the ones that come back: they are copies. */
export function place(doc: DrawingDocument, objects: DrawingObject[]): DrawingObject[] {
  const placed = assignGroup(objects);
  doc.objects.push(...placed);
  return placed;
}

export const addLoose = (doc: DrawingDocument, ...objects: DrawingObject[]): void => void doc.objects.push(...objects);

export const partsOf = (objects: readonly DrawingObject[]): Part[] => objects.filter(isPart);
/** In their order: of a joint the left one first. */
export const plates = (objects: readonly DrawingObject[]): PlatePart[] => objects.filter((o) => o.type === 'plate');
export const passesOf = ({ objects }: DrawingDocument): PassPart[] => objects.filter((o) => o.type === 'pass');

/** A small text of several lines, never in 3D. */
export function notes(
  doc: DrawingDocument,
  at: Vec,
  lines: readonly string[],
  views: Omit<Visibility, '3d'> = { 1: true, 2: true },
): TextAnnotation {
  const text = makeText({
    ...at,
    text: lines.join('\n'),
    size: 's',
    color: 'gray',
    visible: { ...views, '3d': false },
  });
  addLoose(doc, text);
  return text;
}

/** An arrow to the nearest straight edge, if wanted one of these names; without any, to the point itself. */
export function edgeAnchor(parts: readonly Part[], p: Vec, names?: readonly string[]): AnnotationAnchor {
  const nearest = nearestEdge(parts, p, names);
  if (!nearest) return { kind: 'point', p, marker: 'arrow' };
  const { edge, t } = nearest;
  return { kind: 'edge', ref: { obj: edge.obj, edge: edge.name }, t: roundTo(t, 4) };
}

/** Where the top face of the left plate ends at the groove. */
export function bevelTip(left: PlatePart): Vec {
  const top = worldEdges(left).find(({ name }) => name === 'top');
  return top?.b ?? newVec(left.x + left.w / 2, left.y - left.t / 2);
}
