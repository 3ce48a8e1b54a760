// What the special joints are drawn with. Each builder works in a frame of its own; the whole is centred afterwards.
import { type DimensionObject, makePlate, type Part, type PlatePart } from '#model/drawing/objects.ts';
import { clean, type Vec } from '#model/geometry/geometry.ts';
import { drawingTools } from '#model/shapes/toolkit.ts';

/** Lengths in mm, angles in degrees. What each one means, and what it is unless given, stands with the joint. */
// biome-ignore format: one line a subject
type SpecialSize =
  // Thicknesses: of all plates, of the first and the second one, of a sleeve.
  | 't' | 't1' | 't2' | 'ts'
  // Lengths of the pieces, and how far they overlap.
  | 'w' | 'h' | 'l' | 'l2' | 'overlap'
  // Diameters: of a pipe; of a bar, a stud, a branch or a spot; of a hole.
  | 'od' | 'd' | 'hole'
  // Grooves, slots and rounded ends. The depth d2 is that of a second bevel, with the angle2.
  | 'angle' | 'angle2' | 'rootFace' | 'gap' | 'radius' | 'depth' | 'd2' | 'bulge';
/** A joint takes what it knows and leaves the rest. */
export type SpecialSizes = Partial<Record<SpecialSize, number>>;

export const { edge, shape, dDist, dDia, dAng } = drawingTools({ family: 'specials', hatch: 'up' });

/** Dimensions stand so far beyond the end of a part: its thickness, and behind that a diameter. */
export const [NEAR, FAR] = [7, 16];

/** The distance of a part's two faces, written where the point is. */
export const thickness = (part: Part, through: Vec, text?: string): DimensionObject =>
  dDist(part, 'top', part, 'bottom', through, text);

/** A plate with its foot on the point, cut short above. Its top is the face to the right. */
export const standingPlate = (foot: Vec, h: number, t: number): PlatePart =>
  makePlate({
    x: clean(foot.x),
    y: clean(foot.y - h / 2),
    w: h,
    t,
    rot: 90,
    breaks: { left: true },
    hatch: 'down',
  });
