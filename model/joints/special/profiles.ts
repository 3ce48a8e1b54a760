// Single plates and profiles, and a plate under a layer of weld metal.
import { clamp, newVec, radToDeg } from '../../drawing/geometry.ts';
import { makePlate } from '../../drawing/objects.ts';
import { arc, run } from '../auxiliaryOutlines.ts';
import { type BuiltObjects, builtObjects } from '../placing.ts';
import { brk, dLen, N } from '../toolkit.ts';
import { dDist, NEAR, type SpecialSizes, shape, thickness } from './specialDrawing.ts';

export function area({ w = 40, t = 24 }: SpecialSizes): BuiltObjects {
  const plate = makePlate({ w, t });
  return builtObjects([plate], [thickness(plate, newVec(-(w / 2 + NEAR), 0)), dLen(plate, 'top', -NEAR)]);
}

/** The end of a flat bar would be an arc of an endless radius: it bulges a little all the same. */
const LEAST_BULGE = 0.01;

/** The right end bulges, at most into half a circle. */
export function plateConvex({ t = 12, w = 40, bulge = 0.6 * t }: SpecialSizes): BuiltObjects {
  const [face, end] = [t / 2, w / 2];
  const height = clamp(bulge, LEAST_BULGE, face);
  const r = (face ** 2 + height ** 2) / (2 * height);
  const half = radToDeg(Math.asin(Math.min(1, face / r)));
  const plate = shape([
    N(-end, -face, 'top'),
    ...run(arc(end + height - r, 0, r, r, -half, half), 'bottom'),
    ...brk(newVec(-end, face), newVec(-end, -face)),
  ]);
  return builtObjects([plate], [thickness(plate, newVec(-end - NEAR, 0)), dLen(plate, 'top', -NEAR)]);
}

/** A foot (t1) with a leg (t2) at its left end. */
export function shapeL({ w = 40, h = 40, t = 8, t1 = t, t2 = t }: SpecialSizes): BuiltObjects {
  const profile = shape([
    ...brk(newVec(0, 0), newVec(t2, 0)),
    N(t2, 0, 'innerV'),
    N(t2, h - t1, 'innerH'),
    ...brk(newVec(w, h - t1), newVec(w, h)),
    N(w, h, 'bottom'),
    N(0, h, 'outerV'),
  ]);
  return builtObjects(
    [profile],
    [
      dDist(profile, 'outerV', profile, 'innerV', newVec(0, -6)),
      dDist(profile, 'bottom', profile, 'innerH', newVec(w - 10, 0)),
    ],
  );
}

/** A web (t1) between two legs (t2), open above. */
export function shapeU({ w = 50, h = 40, t = 8, t1 = t, t2 = t }: SpecialSizes): BuiltObjects {
  const profile = shape([
    ...brk(newVec(0, 0), newVec(t2, 0)),
    N(t2, 0, 'innerL'),
    N(t2, h - t1, 'floor'),
    N(w - t2, h - t1, 'innerR'),
    ...brk(newVec(w - t2, 0), newVec(w, 0)),
    N(w, 0, 'outerR'),
    N(w, h, 'bottom'),
    N(0, h, 'outerL'),
  ]);
  return builtObjects(
    [profile],
    [
      dDist(profile, 'outerL', profile, 'innerL', newVec(0, -6)),
      dDist(profile, 'bottom', profile, 'floor', newVec(w / 2, 0)),
    ],
  );
}

/** Beads side by side on a plate (t1) make a layer of the thickness t2. */
export function overlay({ t = 20, t1 = t, t2 = 4, w = 60 }: SpecialSizes): BuiltObjects {
  const base = makePlate({ w, t: t1, breaks: { left: true, right: true } });
  const face = -t1 / 2;
  const [beads, end] = [5, w / 2 - 8];
  const pitch = (2 * end) / beads;
  // Half of each bead lies under the next one; the middle side of an arc is flat and as high as the layer.
  const layer = shape(
    [
      N(end, face, 'bottom'),
      ...Array.from({ length: beads }, (_, k) => {
        const x = -end + (k + 0.5) * pitch;
        return arc(x, face, pitch / 2, t2, 180, 360, 7);
      }).flatMap((bead) => run(bead)),
    ],
    { seam: true },
  );
  return builtObjects([layer, base], [thickness(base, newVec(-w / 2 - NEAR, 0))]);
}
