// Frames within the drawing. A builder places its parts in a frame of its own; where that frame lies now can be read off
// any of them, whatever was done to the whole since.
import { add, clean, cleanVec, type Placement, rotate, sub, type Vec, withinTurn } from '#model/geometry/geometry.ts';

const mirrored = (p: Vec, isMirrored: boolean): Vec => (isMirrored ? { x: -p.x, y: p.y } : p);
const cleanTurn = (degrees: number): number => clean(withinTurn(degrees)) % 360;

/** Where a part lies in the drawing when it lies at `home` in the frame. */
export function composePlacement(frame: Placement, home: Placement): Placement {
  return {
    ...cleanVec(add(rotate(mirrored(home, frame.flipX), frame.rot), frame)),
    rot: cleanTurn(frame.flipX ? frame.rot - home.rot : frame.rot + home.rot),
    flipX: frame.flipX !== home.flipX,
  };
}

/** Where the frame lies, read off a part of it: the inverse of composePlacement. */
export function solvePlacement(part: Placement, home: Placement): Placement {
  const flipX = part.flipX !== home.flipX;
  const rot = cleanTurn(flipX ? part.rot + home.rot : part.rot - home.rot);
  return { ...cleanVec(sub(part, rotate(mirrored(home, flipX), rot))), rot, flipX };
}

/** Rounding keeps placements that should be the same closer than this, in mm and degrees. */
const TOLERANCE = 0.01;

export function isSamePlacement(a: Placement, b: Placement): boolean {
  const [dx, dy, turn] = [a.x - b.x, a.y - b.y, withinTurn(a.rot - b.rot + 180) - 180];
  return a.flipX === b.flipX && [dx, dy, turn].every((difference) => Math.abs(difference) < TOLERANCE);
}
