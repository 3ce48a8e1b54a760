// A plate of another thickness. A pipe keeps its outside diameter and its axis: its wall grows inwards.
import { wallBody } from '#model/drawing/axes.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { plainObjects, setPartParam } from '#model/drawing/objectList.ts';
import type { PlatePart, TubePart } from '#model/drawing/objects.ts';
import { add, clean, cleanVec, dirToWorld, newVec } from '#model/geometry/geometry.ts';
import { isFiniteNumber } from '#model/read.ts';

/** No wall closes the bore of its pipe: this radius (mm) stays open. */
const SMALLEST_BORE = 0.2;

export function setThickness(doc: DrawingDocument, id: string, t: number): void {
  const part = findObject(doc, id);
  if (part?.type === 'tube') setPartParam(doc, id, tubeOfWall(part, t));
  for (const plate of wallsOf(doc, id)) setPartParam(doc, plate.id, plateOfThickness(plate, t));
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
function plateOfThickness(plate: PlatePart, t: number): Partial<PlatePart> {
  const { axisY, t: old } = plate;
  if (!isFiniteNumber(axisY) || Math.abs(axisY) < clean(old / 2)) return { t };
  const radius = clean(Math.abs(axisY) + old / 2);
  const isSolid = radius === old;
  const next = isSolid ? t : Math.min(t, clean(radius - SMALLEST_BORE));
  const shift = ((next - old) / 2) * Math.sign(axisY) * (isSolid ? -1 : 1);
  return { t: next, axisY: clean(axisY - shift), ...cleanVec(add(plate, dirToWorld(plate, newVec(0, shift)))) };
}

function tubeOfWall(tube: TubePart, t: number): Partial<TubePart> {
  const next = Math.min(t, clean(tube.od / 2 - SMALLEST_BORE));
  return { t: next, ...cleanVec(add(tube, dirToWorld(tube, newVec((tube.t - next) / 2, 0)))) };
}
