// A part of another size that stays where it belongs. A plate keeps the face on which another part of its joint lies. A
// pipe keeps its outside diameter and its axis: its wall grows inwards.
import { wallBody } from '#model/drawing/axes.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { plainObjects, setPartParam } from '#model/drawing/objectList.ts';
import { isPart, type PlatePart, type RodPart, type TubePart } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { endChain } from '#model/drawing/parts/plateEnds.ts';
import {
  add,
  clean,
  cleanVec,
  dirToLocal,
  dirToWorld,
  newVec,
  type Placement,
  sub,
  toLocal,
  type Vec,
} from '#model/geometry/geometry.ts';
import { sidesOf } from '#model/geometry/polygon.ts';
import { isFiniteNumber } from '#model/read.ts';
import { partRefs } from './edgeReferences.ts';

/** No wall closes the bore of its pipe: this radius (mm) stays open. */
const SMALLEST_BORE = 0.2;

export function setThickness(doc: DrawingDocument, id: string, t: number): void {
  const part = findObject(doc, id);
  if (part?.type === 'tube') setPartParam(doc, id, tubeOfWall(part, t));
  for (const plate of wallsOf(doc, id)) {
    setPartParam(doc, plate.id, plateOfThickness(doc, plate, t));
    makeRoom(doc, plate.id);
  }
}

/** A part that goes on at one end only, behind a break line, grows there: at its other end is the joint. */
export function setLength(doc: DrawingDocument, id: string, length: number): void {
  const part = findObject(doc, id);
  if (part?.type === 'rod') setPartParam(doc, id, { l: length, ...grown(part, length - part.l) });
  if (part?.type === 'tube') setPartParam(doc, id, { h: length, ...grown(part, length - part.h) });
  for (const plate of wallsOf(doc, id)) setWidth(doc, plate, { w: length, ...grown(plate, length - plate.w) });
}

/**
 * `wider`: the plate's new width and place. Dimensions that stand beyond one of its ends stay there. A fitting that it
 * belongs to does not count it as moved.
 */
export function setWidth(doc: DrawingDocument, plate: PlatePart, wider: Partial<PlatePart>): void {
  const { id, w: old, fitting } = plate;
  const { w = old, x = plate.x, y = plate.y } = wider;
  for (const dimension of plainObjects(doc).filter((o) => o.type === 'dimension')) {
    const { kind, offset } = dimension;
    const isBeyond = (kind === 'distance' || kind === 'diameter') && Math.abs(offset) > old / 2;
    if (isBeyond && partRefs(dimension).every(({ obj }) => obj === id))
      setPartParam(doc, dimension.id, { offset: clean(offset + (Math.sign(offset) * (w - old)) / 2) });
  }
  const way = dirToLocal(plate, sub({ x, y }, plate));
  const home = fitting && { ...fitting.home, ...movedBy(fitting.home, way) };
  setPartParam(doc, id, { ...wider, ...(fitting && { fitting: { ...fitting, home } }) });
}

function grown(part: PlatePart | TubePart | RodPart, by: number): Vec {
  const { breaks: { left, right, top, bottom } = {} } = part;
  const end = (isOpen?: boolean) => (isOpen ? by / 2 : 0);
  return movedBy(part, newVec(end(right) - end(left), end(bottom) - end(top)));
}

const movedBy = (place: Placement, way: Vec): Vec => cleanVec(add(place, dirToWorld(place, way)));

/** Changes a plate, and with it the opposite wall of its pipe. */
export function setPlate(doc: DrawingDocument, id: string, fields: Partial<PlatePart>): void {
  for (const plate of wallsOf(doc, id)) {
    setPartParam(doc, plate.id, fields);
    makeRoom(doc, plate.id);
  }
}

/** What stays of a plate's face behind its groove (mm). */
const FACE = 10;

/** A plate that goes on behind a break line is drawn as long as its groove needs: a longer groove takes its face away. */
export function makeRoom(doc: DrawingDocument, id: string): void {
  const plate = findObject(doc, id);
  if (plate?.type !== 'plate' || !plate.breaks?.left === !plate.breaks?.right) return;
  const { w, t, bevelL, bevelR } = plate;
  const depthOf = (bevel: PlatePart['bevelL']) =>
    w / 2 - Math.min(...endChain(bevel, w / 2, t / 2).pts.map(({ x }) => x));
  const needed = Math.ceil(depthOf(bevelL) + depthOf(bevelR) + FACE);
  if (needed > w) setWidth(doc, plate, { w: needed, ...grown(plate, needed - w) });
}

/** The plate and the opposite wall of its pipe. Cut along the axis, both are one piece of metal and change together. */
export function wallsOf(doc: DrawingDocument, id: string): PlatePart[] {
  const plates = plainObjects(doc).filter((o) => o.type === 'plate');
  const plate = plates.find((o) => o.id === id);
  const body = plate && wallBody(plate);
  const isOpposite = (o: PlatePart) => o.group === plate?.group && !o.locked && wallBody(o) === body;
  return plates.filter((o) => o === plate || (body !== undefined && isOpposite(o)));
}

/** Half a solid bar grows outwards from its axis, a whole one to both sides. */
function plateOfThickness(doc: DrawingDocument, plate: PlatePart, t: number): Partial<PlatePart> {
  const { axisY, t: old } = plate;
  if (!isFiniteNumber(axisY)) return { t, ...movedBy(plate, newVec(0, (heldFace(doc, plate) * (old - t)) / 2)) };
  if (Math.abs(axisY) < clean(old / 2)) return { t };
  const radius = clean(Math.abs(axisY) + old / 2);
  const isSolid = radius === old;
  const next = isSolid ? t : Math.min(t, clean(radius - SMALLEST_BORE));
  const shift = ((next - old) / 2) * Math.sign(axisY) * (isSolid ? -1 : 1);
  return { t: next, axisY: clean(axisY - shift), ...movedBy(plate, newVec(0, shift)) };
}

/** In mm. */
const TOUCH = 0.01;

/**
 * The face on which another part of the joint lies, else the one that is flush with one: -1 for the upper, 1 for the lower
 * face as the plate lies in its own frame. 0 when both are alike, as those of a butt joint.
 */
function heldFace(doc: DrawingDocument, plate: PlatePart): number {
  const { id, group, w, t } = plate;
  const others = plainObjects(doc).filter((o) => o.group === group && o.id !== id);
  const sides = others.filter(isPart).flatMap((other) => sidesOf(worldOutline(other)));
  const hold = (y: number) => {
    const along = sides
      .map((side) => side.map((p) => toLocal(plate, p)))
      .filter((side) => side.every((p) => Math.abs(p.y - y) < TOUCH))
      .map((side) => side.map(({ x }) => x));
    const isOn = (xs: number[]) => Math.min(w / 2, Math.max(...xs)) - Math.max(-w / 2, Math.min(...xs)) > TOUCH;
    return along.some(isOn) ? 2 : along.length > 0 ? 1 : 0;
  };
  return Math.sign(hold(t / 2) - hold(-t / 2));
}

function tubeOfWall(tube: TubePart, t: number): Partial<TubePart> {
  const next = Math.min(t, clean(tube.od / 2 - SMALLEST_BORE));
  return { t: next, ...movedBy(tube, newVec((tube.t - next) / 2, 0)) };
}
