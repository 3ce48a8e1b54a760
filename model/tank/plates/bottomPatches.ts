// Patches on the bottom, each with one weld around it.
import { dist } from '#model/geometry/geometry.ts';
import { rectangle } from '#model/geometry/polygon.ts';
import { polar } from '../geometry/plane.ts';
import { tankKey } from '../record/keys.ts';
import type { BottomPatch } from '../record/patches.ts';
import type { TankDefinition } from '../record/tank.ts';
import { codedPlate, codedSeam } from './elementData.ts';
import type { LayoutPlate, LayoutSeam, Point } from './tankLayout.ts';

/**
 * Turns each patch into one plate and one seam in plan, both taken from a single drawing so that
 * they can't drift apart. The drawing is made in the patch's own axes, x along the shell and y
 * outwards, and then turned and moved to its angle and radius. A circle carries its weld as a
 * circle and has no weld points, while the other shapes carry a line of points. A tank without
 * patches gives two empty lists.
 */
export function bottomPatches(tank: TankDefinition): { plates: LayoutPlate[]; seams: LayoutSeam[] } {
  const drawn = (tank.bottomPatches ?? []).map((patch) => ({ patch, ...drawingOf(tank, patch) }));
  return {
    plates: drawn.map(({ patch, centre, outline }) => ({
      ...codedPlate(tank, tankKey.bottomPatchPlate(patch.id), patch.tag),
      zone: 'bpatch',
      seq: 1,
      length: Math.round(patch.w),
      width: Math.round(patch.h),
      thickness: patch.thickness,
      view: 'bottom',
      poly: outline,
      label: centre,
    })),
    seams: drawn.map(({ patch, centre, weld }) => weldOf(tank, patch, centre, weld)),
  };
}

function weldOf(tank: TankDefinition, patch: BottomPatch, { x, y }: Point, weld: readonly Point[]): LayoutSeam {
  const { id, tag, thickness, w, shape } = patch;
  // The first point is measured against itself and adds 0. The step from the last point back to
  // the first isn't counted, so a closed weld has to repeat its first point.
  const length = weld.reduce((sum, point, at) => sum + dist(weld[at - 1] ?? point, point), 0);
  const isRound = shape === 'circle';
  return {
    ...codedSeam(tank, tankKey.bottomPatchSeam(id), `${tag}-K`),
    kind: 'BP',
    seq: 1,
    thickness,
    length: Math.round(isRound ? Math.PI * w : length),
    plates: [tankKey.bottomPatchPlate(id)],
    view: 'bottom',
    pts: weld,
    ...(isRound && { circle: { cx: x, cy: y, r: w / 2 } }),
    label: weld[0] ?? { x: x + w / 2, y },
    patch: id,
  };
}

interface Drawing {
  centre: Point;
  outline: readonly Point[];
  /** Empty for a circle. */
  weld: readonly Point[];
}

function drawingOf({ diameter }: TankDefinition, patch: BottomPatch): Drawing {
  const { shape, angle, radius, w, h } = patch;
  const centre = polar(radius, angle);
  // Unit vectors of the patch's own axes: outwards from the tank's centre, and a quarter turn
  // further on.
  const [out, along] = [polar(1, angle), polar(1, angle + 90)];
  /** A point beside the centre: along the shell and outwards. */
  const place = ({ x, y }: Point): Point => ({
    x: centre.x + x * along.x + y * out.x,
    y: centre.y + x * along.y + y * out.y,
  });
  if (shape === 'circle') {
    // Needs no turning by place, since a circle looks the same at each angle. The 36 points serve
    // the outline alone; the weld's length comes from w.
    const outline = Array.from({ length: 36 }, (_, at) => polar(w / 2, 90 + at * 10));
    return { centre, outline: outline.map(({ x, y }) => ({ x: centre.x + x, y: centre.y + y })), weld: [] };
  }
  if (shape === 'rect') {
    const outline = rectangle(w / 2, h / 2).map(place);
    // The first corner comes again at the end, or the last side would be missing from the weld and
    // its length.
    return { centre, outline, weld: [...outline, ...outline.slice(0, 1)] };
  }
  // A tombstone stands on the shell, which needs no weld of the patch, and is round towards the centre.
  const half = w / 2;
  // The straight sides reach out to half the tank's diameter, but at least h / 2 beyond the
  // centre. With a diameter of 20000, a radius of 9700 and h of 400 that is 300.
  const outer = Math.max(diameter / 2 - radius, h / 2);
  // The centre of the arc, set so that its innermost point lies at -h / 2. With w 300 and h 400 it
  // is -50, and the arc reaches -200.
  const inner = half - h / 2;
  const arc = Array.from({ length: 13 }, (_, at) => {
    const turn = (Math.PI * at) / 12;
    return { x: half * Math.cos(turn), y: inner - half * Math.sin(turn) };
  });
  // Left open on purpose of the shape: the step between the last and the first point is the edge
  // on the shell, which weldOf doesn't measure.
  const weld = [{ x: half, y: outer }, ...arc, { x: -half, y: outer }].map(place);
  return { centre, outline: weld, weld };
}
