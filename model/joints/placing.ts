// What a builder makes, and how a new build is centred on a point.
import { type DrawingObject, isPart, type Part } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { add, type BBox, bboxCenter, bboxOf, cleanVec, sub, unionBBox, type Vec } from '#model/geometry/geometry.ts';

export interface BuiltObjects {
  /** The parts, then what belongs to them. */
  objects: DrawingObject[];
  /** The ids of the parts. */
  selectIds: string[];
}

export function builtObjects(parts: readonly Part[], others: readonly DrawingObject[] = []): BuiltObjects {
  return { objects: [...parts, ...others], selectIds: parts.map(({ id }) => id) };
}

const outlineBox = (part: Part): BBox => bboxOf(worldOutline(part));

/** The build with the middle of its parts' common box on the point. Dimensions follow their parts. */
export function centredOn(at: Vec, { objects, selectIds }: BuiltObjects, boxOf = outlineBox): BuiltObjects {
  const box = objects.filter(isPart).map(boxOf).reduce(unionBBox);
  const shift = cleanVec(sub(at, bboxCenter(box)));
  return { objects: objects.map((o) => (isPart(o) ? { ...o, ...cleanVec(add(o, shift)) } : o)), selectIds };
}
