// Mirroring and turning parts. What is attached to them follows by itself, what stands free is taken along.
import { resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { clampWeldOffset } from '#model/drawing/annotations/annotationWeld.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { listedObjects, plainObjects } from '#model/drawing/objectList.ts';
import { type DrawingObject, isPart, type Part, type ViewNumber } from '#model/drawing/objects.ts';
import { partBBox, worldOutline } from '#model/drawing/parts/outline.ts';
import {
  add,
  type BBox,
  bboxCenter,
  bboxIntersects,
  bboxOf,
  clean,
  cleanVec,
  dist,
  isVec,
  newVec,
  rotate,
  sub,
  unionBBox,
  withinTurn,
} from '#model/geometry/geometry.ts';
import { partRefs } from './edgeReferences.ts';
import { freePoints, reflectFreePoints, turnFreePoints } from './freePoints.ts';
import { hiddenPasses, withHiddenPasses } from './hiddenPasses.ts';

/** Mirrors the part in place: for the axis "x" about the vertical line x = c, for "y" about the horizontal y = c. */
export function reflectPlacement(part: Part, axis: 'x' | 'y', c: number): void {
  part[axis] = clean(2 * c - part[axis]);
  // Mirroring about a horizontal line is mirroring about a vertical one and half a turn.
  part.rot = withinTurn(axis === 'x' ? -part.rot : -(part.rot + 180));
  part.flipX = !part.flipX;
  part.hatch = part.hatch === 'up' ? 'down' : 'up';
}

/** A mirrored edge runs the other way, so that its length would be drawn on its other side. */
export function reflectLength(o: DrawingObject): void {
  if (o.type === 'dimension' && o.kind === 'length') o.offset = 0 - o.offset;
}

/** Parts that flip as one, about the centre of the box. */
interface Whole {
  parts: readonly Part[];
  box: BBox;
}

/** Each group with the passes that lie in its groove, which don't count for the box; then each other part by itself. */
function wholesOf(parts: readonly Part[]): Whole[] {
  const groups = [...Map.groupBy(parts, ({ group, id }) => group || id).values()];
  const wholes = groups.map((members): Whole => ({ parts: members, box: bboxOf(members.flatMap(worldOutline)) }));
  const isWeld = (whole: Whole) => whole.parts.every(({ type }) => type === 'pass');
  const joints = wholes.filter((whole) => whole.parts[0]?.group && !isWeld(whole));
  const others = wholes.filter((whole) => !joints.includes(whole));
  const byJoint = Map.groupBy(others, (whole) =>
    isWeld(whole) ? joints.find(({ box }) => bboxIntersects(box, whole.box)) : undefined,
  );
  return [
    ...joints.map((joint): Whole => {
      const members = [joint, ...(byJoint.get(joint) ?? [])];
      return { box: joint.box, parts: members.flatMap((whole) => whole.parts) };
    }),
    ...(byJoint.get(undefined) ?? []),
  ];
}

/**
 * Turns the text of a weld symbol or note to the other side of what it points at, before that is mirrored about the line. A
 * weld symbol always stands above its arrow: there its height stays, and it comes to lie on no part.
 */
function reflectOffset(doc: DrawingDocument, o: DrawingObject, axis: 'x' | 'y', c: number): void {
  if ((o.type !== 'weld' && o.type !== 'note') || !isVec(o.offset)) return;
  const tip = resolveAnchor(doc, o.anchor);
  if (o.type === 'note' || axis === 'x') o.offset[axis] = 0 - o.offset[axis];
  else if (tip) Object.assign(o.offset, cleanVec(clampWeldOffset(add(o.offset, newVec(0, 2 * (tip.y - c))))));
}

/**
 * Mirrors the objects in place: groups as a whole, any other part by itself. What stands free goes with the nearest, and
 * the passes that the view doesn't show go with their joint.
 */
export function flipObjects(doc: DrawingDocument, ids: ReadonlySet<string>, axis: 'x' | 'y', view?: ViewNumber): void {
  const listed = listedObjects(doc, ids).filter(({ locked }) => !locked);
  const passesOf = hiddenPasses(doc, view);
  const wholes = wholesOf(listed.filter(isPart))
    .filter(({ box }) => isVec(bboxCenter(box)))
    .map(({ box, parts }): Whole => {
      const passes = passesOf(new Set(parts.map(({ id }) => id))).map((id) => findObject(doc, id));
      return { box, parts: [...parts, ...passes.filter((pass) => pass?.type === 'pass')] };
    });
  const middleOf = ({ box }: Whole) => bboxCenter(box)[axis];
  const middles = new Map(wholes.flatMap((whole) => whole.parts.map(({ id }) => [id, middleOf(whole)])));
  for (const follower of doc.objects) {
    const middle = middles.get(partRefs(follower)[0]?.obj ?? '');
    if (middle === undefined) continue;
    reflectLength(follower);
    reflectOffset(doc, follower, axis, middle);
  }
  for (const free of listed.filter((o) => freePoints(o).length > 0)) {
    const place = bboxCenter(bboxOf(freePoints(free)));
    const away = ({ box }: Whole) => dist(bboxCenter(box), place);
    const [nearest] = wholes.toSorted((a, b) => away(a) - away(b));
    if (!nearest) continue;
    reflectOffset(doc, free, axis, middleOf(nearest));
    reflectFreePoints(free, axis, middleOf(nearest));
  }
  for (const whole of wholes) for (const part of whole.parts) reflectPlacement(part, axis, middleOf(whole));
}

/** The box of the listed parts; none when no part with a geometry is listed. */
export function selectionBBox(doc: DrawingDocument, ids: ReadonlySet<string>): BBox | undefined {
  const parts = plainObjects(doc).filter(isPart);
  const boxes = parts.filter(({ id }) => ids.has(id)).map(partBBox);
  const box = boxes.reduce(unionBBox, bboxOf([]));
  return isVec(bboxCenter(box)) ? box : undefined;
}

/**
 * Turns the objects about the centre of their common box, to which locked ones count as well, and with them the passes that
 * the view doesn't show.
 */
export function rotateObjects(doc: DrawingDocument, ids: ReadonlySet<string>, degrees = 90, view?: ViewNumber): void {
  const box = selectionBBox(doc, ids);
  if (!box) return;
  const centre = bboxCenter(box);
  for (const object of listedObjects(doc, withHiddenPasses(doc, ids, view)).filter(({ locked }) => !locked)) {
    turnFreePoints(object, centre, degrees);
    if (!isPart(object)) continue;
    Object.assign(object, cleanVec(add(centre, rotate(sub(object, centre), degrees))));
    object.rot = withinTurn(object.rot + degrees);
  }
}
