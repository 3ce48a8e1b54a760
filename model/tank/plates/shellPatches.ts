// Plates that were let into the shell, with a weld for each of their sides.
import { placeAt } from '../geometry/ring.ts';
import { tankKey } from '../record/keys.ts';
import type { ShellPatch } from '../record/patches.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codedPlate, codedSeam, heatAndMaterial } from './elementData.ts';
import { courseAt, outsideShell } from './openingWelds.ts';
import type { LayoutCourse, LayoutIssue, LayoutPlate, LayoutSeam, PatchSide, Point } from './tankLayout.ts';

/**
 * Joined to the patch's tag to form the code handed to codedSeam: a patch tagged P1 gives P1-L and
 * P1-R, and P1-A and P1-U where it has a lower and an upper weld.
 */
const SIDE_LETTER: Readonly<Record<PatchSide, string>> = { left: 'L', right: 'R', bottom: 'A', top: 'U', circle: 'C' };

/**
 * A patch for which courseAt finds no course leaves only an issue, with neither plate nor welds,
 * and the rest are still laid out. Without a list of patches all three results are empty.
 */
export function shellPatches(tank: TankDefinition, courses: readonly LayoutCourse[]) {
  const plates: LayoutPlate[] = [];
  const seams: LayoutSeam[] = [];
  const issues: LayoutIssue[] = [];
  for (const patch of tank.patches ?? []) {
    const course = courseAt(courses, patch.elevation);
    if (!course) {
      issues.push(outsideShell('patchOutside', patch));
      continue;
    }
    const box = boxOf(patch, course);
    plates.push(plateOf(tank, patch, course, box));
    seams.push(...weldsOf(tank, patch, course, box));
  }
  return { plates, seams, issues };
}

interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** One as high as its course meets the horizontal seams. */
export const isFullHeight = ({ shape, h }: ShellPatch, { height }: LayoutCourse) => shape === 'rect' && h >= height - 1;

/**
 * The corner x, y is the lower left one, as y runs up. In a course 2400 high, a rectangle of 2399
 * is stretched to the whole course and its elevation no longer counts; one of 2398 keeps its
 * height, centred on its elevation.
 */
function boxOf(patch: ShellPatch, course: LayoutCourse): Box {
  const { shape, angle, elevation, w } = patch;
  const x = placeAt(angle, course.length) - w / 2;
  if (isFullHeight(patch, course)) return { x, y: course.y0, w, h: course.height };
  // For a circle w is the diameter, and a stored h is ignored.
  const h = shape === 'circle' ? w : patch.h;
  return { x, y: elevation - h / 2, w, h };
}

function plateOf(tank: TankDefinition, patch: ShellPatch, { phys }: LayoutCourse, box: Box): LayoutPlate {
  // The same key is named in the plates of each weld, which ties the welds to this plate.
  const key = tankKey.patchPlate(patch.id);
  return {
    ...codedPlate(tank, key, patch.tag),
    zone: 'patch',
    course: phys,
    seq: 1,
    length: Math.round(box.w),
    width: Math.round(box.h),
    thickness: patch.thickness,
    ...heatAndMaterial(tank, key),
    view: 'shell',
    rects: [box],
    label: { x: box.x + box.w / 2, y: box.y + box.h / 2 },
  };
}

function weldsOf(tank: TankDefinition, patch: ShellPatch, course: LayoutCourse, box: Box): LayoutSeam[] {
  const { id, tag, thickness, shape } = patch;
  const common = (side: PatchSide, seq: number) => ({
    ...codedSeam(tank, tankKey.patchSeam(id, side), `${tag}-${SIDE_LETTER[side]}`),
    kind: 'P' as const,
    seq,
    thickness,
    plates: [tankKey.patchPlate(id)],
    view: 'shell' as const,
    course: course.phys,
    patch: id,
    side,
  });
  const { x, y, w, h } = box;
  if (shape === 'circle') {
    const r = w / 2;
    // The elevation is the middle of the box here, since a circle never counts as full height.
    const circle = { cx: x + r, cy: patch.elevation, r };
    const label = { x: circle.cx + r, y: circle.cy };
    // The points stay empty because the circle carries the shape. A diameter of 600 gives a weld
    // of 1885.
    return [{ ...common('circle', 1), length: Math.round(Math.PI * w), pts: [], circle, label }];
  }
  const line = (side: PatchSide, seq: number, a: Point, b: Point): LayoutSeam => ({
    ...common(side, seq),
    length: Math.round(Math.hypot(b.x - a.x, b.y - a.y)),
    pts: [a, b],
    label: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 },
  });
  const [right, top] = [x + w, y + h];
  const upright = [line('left', 1, { x, y }, { x, y: top }), line('right', 2, { x: right, y }, { x: right, y: top })];
  // The upper and lower edges then lie on the course's own edges, so only the upright welds
  // remain. They come first so that left and right are 1 and 2 in either case.
  if (isFullHeight(patch, course)) return upright;
  return [
    ...upright,
    line('bottom', 3, { x, y }, { x: right, y }),
    line('top', 4, { x, y: top }, { x: right, y: top }),
  ];
}
