// Resizing a part by one of its handles.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isPart, type Part, type PlatePart, type SectionPart, type ShapePart } from '#model/drawing/objects.ts';
import { add, clean, cleanVec, dirToLocal, dirToWorld, type Vec } from '#model/geometry/geometry.ts';
import { isFiniteNumber } from '#model/read.ts';
import { regenerateShape } from '#model/shapes/auxiliaryShapes.ts';
import { makeRoom, setPlate, setWidth, wallsOf } from '../thickness.ts';
import { bevelHandles, dragBevelHandle } from './bevelHandles.ts';
import { toStep } from './grid.ts';
import { resizeFreeform } from './resizeFreeform.ts';

/** Smallest size of a part in mm; twice as much where both sides move. */
const MIN_SIZE = 0.5;

/** The sizes that have a handle on either side. */
const SIZES: Record<Part['type'], readonly string[]> = {
  plate: ['w', 't'],
  rod: ['l', 'd'],
  tube: ['h'],
  section: ['w', 'h'],
  shape: ['w', 'h'],
  pass: [],
};

/**
 * The drag is the pointer's way in the drawing since the press. With a grid step (mm) the size becomes a multiple of it,
 * without one the drag is fine. Locked parts stay as they are.
 */
export function resizePart(doc: DrawingDocument, id: string, handle: string, drag: Vec, step?: number): void {
  const part = findObject(doc, id);
  if (!part || !isPart(part) || part.locked) return;
  if (part.type === 'shape' && part.segs) resizeFreeform(part, handle, drag, step);
  else if (part.type === 'plate' && handle.includes(':')) reshapeBevel(doc, part, handle, drag, step);
  else {
    const pull = pullOf(part, handle, drag, step);
    if (!pull) return;
    if (part.type === 'section') resizeSection(part, pull);
    else if (part.type === 'shape') resizeGenerated(part, pull);
    else if (part.type === 'plate')
      for (const wall of wallsOf(doc, id)) {
        setWidth(doc, wall, oneSideResized(wall, pull));
        if (pull.size === 't') makeRoom(doc, wall.id);
      }
    else Object.assign(part, oneSideResized(part, pull));
  }
}

function reshapeBevel(doc: DrawingDocument, plate: PlatePart, id: string, drag: Vec, step?: number): void {
  const handle = bevelHandles(plate).find((other) => other.id === id);
  if (handle) setPlate(doc, plate.id, dragBevelHandle(plate, id, add(handle.p, drag), step === undefined) ?? {});
}

/** One side of a part, pulled by a handle. */
interface Pull {
  size: string;
  axis: 'x' | 'y';
  /** Which way the side looks along its axis. */
  sign: 1 | -1;
  /** The size after the pull of one side, or of both at once. */
  resized(old: number, bothSides?: boolean): number;
}

function pullOf(part: Part, handle: string, drag: Vec, step?: number): Pull | undefined {
  const [, size, side] = /^(.)([+-])$/.exec(handle) ?? [];
  if (size === undefined || !SIZES[part.type].includes(size)) return undefined;
  const axis = size === 'w' || size === 'l' ? 'x' : 'y';
  const sign = side === '+' ? 1 : -1;
  const way = sign * dirToLocal(part, drag)[axis];
  const resized = (old: number, bothSides = false) => {
    const factor = bothSides ? 2 : 1;
    const wanted = Math.max(factor * MIN_SIZE, old + factor * way);
    return clean(step === undefined ? wanted : Math.max(step, toStep(wanted, step)));
  };
  return { size, axis, sign, resized };
}

/** The opposite side stays where it is. */
function oneSideResized(part: Part, { size, axis, sign, resized }: Pull): Partial<PlatePart> {
  const old: unknown = Reflect.get(part, size);
  if (!isFiniteNumber(old)) return {};
  const next = resized(old);
  const shift = { x: 0, y: 0, [axis]: (sign * (next - old)) / 2 };
  // The axis of a pipe whose wall this is stays as well.
  const axisY = part.type === 'plate' && isFiniteNumber(part.axisY) && { axisY: clean(part.axisY - shift.y) };
  return { [size]: next, ...axisY, ...cleanVec(add(part, dirToWorld(part, shift))) };
}

function resizeSection(section: SectionPart, { size, resized }: Pull): void {
  if (size === 'w') section.w = resized(section.w, true);
  else section.h = resized(section.h, true);
  if (section.shape === 'circle' || section.shape === 'square') section.h = section.w;
}

function resizeGenerated(shape: ShapePart, { size, resized }: Pull): void {
  const old = shape.other?.p[size];
  if (isFiniteNumber(old)) Object.assign(shape, regenerateShape(shape, { [size]: resized(old, true) }));
}
