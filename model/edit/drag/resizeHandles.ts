// The handles by which a part is resized in the drawing.
import type { Part, SectionPart, ShapePart } from '#model/drawing/objects.ts';
import { freeformSides, isArcSeg } from '#model/drawing/parts/freeform.ts';
import { localOutline } from '#model/drawing/parts/outline.ts';
import { arcMid } from '#model/geometry/bulge.ts';
import { bboxCenter, bboxOf, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { oneOf } from '#model/read.ts';
import { RESIZABLE_GENS } from '#model/shapes/auxiliaryShapes.ts';
import { bevelHandles } from './bevelHandles.ts';

export interface ResizeHandle {
  id: string;
  /** In the drawing. */
  p: Vec;
}
/** In the part's own frame. */
type LocalHandle = [id: string, x: number, y: number];

export function resizeHandles(part: Part): ResizeHandle[] {
  const handles = localHandles(part).map(([id, x, y]) => ({ id, p: toWorld(part, { x, y }) }));
  return part.type === 'plate' ? [...handles, ...bevelHandles(part).map(({ id, p }) => ({ id, p }))] : handles;
}

function localHandles(part: Part): LocalHandle[] {
  switch (part.type) {
    case 'plate':
      return [...sides('w', part.w / 2), ...faces('t', part.t / 2)];
    case 'rod':
      return [...sides('l', part.l / 2), ...faces('d', part.d / 2)];
    case 'tube':
      return faces('h', part.h / 2);
    case 'section':
      return sectionHandles(part);
    case 'shape':
      return part.segs ? freeformHandles(part) : generatedHandles(part);
    default:
      return [];
  }
}

const sides = (size: string, x: number): LocalHandle[] => [
  [`${size}+`, x, 0],
  [`${size}-`, -x, 0],
];
const faces = (size: string, y: number): LocalHandle[] => [
  [`${size}-`, 0, -y],
  [`${size}+`, 0, y],
];

function sectionHandles({ shape, w, h, quarter }: SectionPart): LocalHandle[] {
  const hasHeight = shape === 'rect' || shape === 'ellipse';
  const [rx, ry] = [w / 2, (hasHeight ? h : w) / 2];
  if (!quarter) return [...sides('w', rx), ...(hasHeight ? faces('h', ry) : [])];
  // Only the upper right sides of a quarter are drawn.
  return [['w+', rx, -ry / 2], ...(hasHeight ? [['h-', rx / 2, -ry] satisfies LocalHandle] : [])];
}

function freeformHandles(shape: ShapePart): LocalHandle[] {
  const chain = freeformSides(shape);
  const arcs = chain.flatMap(({ a, b, seg }, i): LocalHandle[] => {
    if (!isArcSeg(seg)) return [];
    const { x, y } = arcMid(a, b, seg.bulge);
    return [[`b:${i}`, x, y]];
  });
  return [...chain.map(({ a }, i): LocalHandle => [`v:${i}`, a.x, a.y]), ...arcs];
}

function generatedHandles(shape: ShapePart): LocalHandle[] {
  if (!oneOf(shape.other?.kind, RESIZABLE_GENS, undefined)) return [];
  const box = bboxOf(localOutline(shape));
  const { x, y } = bboxCenter(box);
  return [
    ['w+', box.maxX, y],
    ['w-', box.minX, y],
    ['h-', x, box.minY],
    ['h+', x, box.maxY],
  ];
}
