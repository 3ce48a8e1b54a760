// Where a film lies on its seam, in px from the drawing's origin.
import { add, clamp, dist, dot, lerp, mul, norm, perp, sub, type Vec } from '#model/geometry/geometry.ts';
import { pathOf, type Scale, toPx } from './scale.ts';
import type { MarkThing } from './thing.ts';
import type { LabelProps, Writing } from './writing.ts';

type Ends = Pick<MarkThing, 'from' | 'to'>;

export interface MarkPlace {
  /** The ends of the seam. */
  from: Vec;
  to: Vec;
  centre: Vec;
  /** Along the seam, and at a right angle to it. */
  along: Vec;
  aside: Vec;
}

const lengthOf = ({ from, to }: Ends): number => dist(from, to) || 1;

/** `position` counts mm from the seam's first end. */
export function markPlace(ends: Ends, position: number, scale: Scale): MarkPlace {
  const [from, to] = [toPx(scale, ends.from), toPx(scale, ends.to)];
  const along = norm(sub(to, from));
  return { from, to, centre: lerp(from, to, position / lengthOf(ends)), along, aside: perp(along) };
}

/** Which whole millimetre of the seam is nearest to the point (mm of the drawing). */
export function positionAt(ends: Ends, point: Vec): number {
  const length = lengthOf(ends);
  const along = dot(sub(point, ends.from), norm(sub(ends.to, ends.from)));
  return Math.round(clamp(along, 0, length));
}

/** A bar from one point to the other. */
export function quad(from: Vec, to: Vec, width: number): string {
  const half = mul(perp(norm(sub(to, from))), width / 2);
  return `${pathOf([add(from, half), add(to, half), sub(to, half), sub(from, half)])}z`;
}

/** A bar of that length around the point. */
export const barAt = (centre: Vec, direction: Vec, length: number, width: number): string =>
  quad(sub(centre, mul(direction, length / 2)), add(centre, mul(direction, length / 2)), width);

/** A film that is small at this scale is drawn as large as that (px), but leaves two thirds of a short seam free. */
export const leastSize = (size: number, { room }: Pick<MarkThing, 'room'>, { k }: Scale): number =>
  Math.min(size, Math.max(3, (room * k) / 3));

/** Half of the bar of a film at a junction that lies across its seam (px). */
export const halfAcross = (thing: MarkThing, scale: Scale): number =>
  Math.max(leastSize(7, thing, scale), thing.cover.h * scale.k);

/** Its number, beside it. */
export function filmLabel(thing: MarkThing, scale: Scale): Writing[] {
  const { glyph, position, filmId: text, id } = thing;
  if (text === '' || (glyph !== 'spot' && glyph !== 'tee')) return [];
  const { centre, along, aside } = markPlace(thing, position, scale);
  const place = (): Pick<LabelProps, 'x' | 'y' | 'anchor'> => {
    if (glyph === 'tee') {
      const end = add(centre, mul(aside, halfAcross(thing, scale) + 4));
      return { x: end.x, y: end.y - 5, anchor: 'start' };
    }
    const isLevel = Math.abs(along.x) > 0.5;
    return isLevel ? { x: centre.x, y: centre.y - 7 } : { x: centre.x - 7, y: centre.y + 3, anchor: 'end' };
  };
  return [{ id, label: { ...place(), text, size: 8.5 } }];
}
