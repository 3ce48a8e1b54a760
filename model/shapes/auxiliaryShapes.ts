// Shapes that are made from a few numbers and remember them, so that a number can be changed later.
import type { ShapePart } from '#model/drawing/objects.ts';
import { bboxCenter, bboxOf, clamp, clean } from '#model/geometry/geometry.ts';
import { isFiniteNumber, type Stored } from '#model/read.ts';
import { GENERATORS, type ShapeSize, type ShapeSizes } from './auxiliaryOutlines.ts';
import { outlineFields } from './toolkit.ts';

export type Generator = keyof typeof GENERATORS;

/** A number that the user can change. */
export interface GenParam {
  key: ShapeSize;
  min: number;
  max?: number;
  int?: boolean;
  /** In degrees. */
  angle?: boolean;
}

const BOX: GenParam[] = [
  { key: 'w', min: 0.5 },
  { key: 'h', min: 0.5 },
];
const PROFILE: GenParam[] = [
  { key: 'w', min: 2 },
  { key: 'h', min: 2 },
  { key: 'tv', min: 0.5 },
  { key: 'th', min: 0.5 },
  { key: 'r', min: 0.5 },
];
/** In the order of their fields. */
export const GEN_PARAMS: Record<Generator, GenParam[]> = {
  rect: BOX,
  ellipse: BOX,
  poly: [{ key: 'n', int: true, min: 3, max: 64 }, ...BOX],
  pill: BOX,
  profileR: PROFILE,
  profileC: PROFILE,
  arcband: [
    { key: 'r', min: 1 },
    { key: 't', min: 0.5 },
    { key: 'ang', angle: true, min: 10, max: 340 },
  ],
  probe: [
    { key: 'w', min: 2 },
    { key: 'h', min: 2 },
    { key: 'ang', angle: true, min: 0, max: 80 },
    { key: 'len', min: 1 },
  ],
  cross: [
    { key: 'w', min: 1 },
    { key: 'h', min: 1 },
    { key: 'lw', min: 0.1 },
  ],
};

/** None for a shape that has no such numbers. */
export const genParamsOf = ({ other }: ShapePart): readonly GenParam[] =>
  other && isGenerator(other.kind) ? GEN_PARAMS[other.kind] : [];

/** The generators whose shapes are resized by handles. */
export const RESIZABLE_GENS: Generator[] = ['rect', 'ellipse', 'poly', 'pill', 'profileR', 'profileC', 'cross'];

/** The fields of a shape that its numbers decide. Its outline lies around its centre. */
export type GeneratedFields = Pick<ShapePart, 'pts' | 'names' | 'axis' | 'other'>;

/** The outline, around its centre. A number that a stored shape has lost counts as the smallest one, as in its field. */
function buildGen(kind: Generator, p: Stored): Omit<GeneratedFields, 'other'> {
  const sizes = GEN_PARAMS[kind].map(({ key, min }) => [key, isFiniteNumber(p[key]) ? p[key] : min]);
  const { nodes, axis } = GENERATORS[kind]({ ...p, ...Object.fromEntries(sizes) } as ShapeSizes);
  return outlineFields(nodes, bboxCenter(bboxOf(nodes.map((node) => node.p))), axis);
}

/** Brings the numbers into their limits and makes the outline from them. */
export function genFields(kind: Generator, params: Stored): GeneratedFields {
  const p = { ...params };
  for (const { key, min, max = Infinity, int } of GEN_PARAMS[kind]) {
    const value = p[key];
    if (isFiniteNumber(value)) p[key] = clean(clamp(int ? Math.round(value) : value, min, max));
  }
  return { ...buildGen(kind, p), other: { kind, p } };
}

/** The fields to assign to a shape whose numbers change; it keeps its place. None for a shape without such numbers. */
export function regenerateShape({ other, axis }: ShapePart, patch: Stored): GeneratedFields | undefined {
  if (!other || !isGenerator(other.kind)) return undefined;
  return { ...(axis && { axis: undefined }), ...genFields(other.kind, { ...other.p, ...patch }) };
}

const isGenerator = (kind: string): kind is Generator => Object.hasOwn(GENERATORS, kind);
