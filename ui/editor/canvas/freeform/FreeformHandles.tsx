import type { ShapePart } from '#model/drawing/objects.ts';
import { freeformSides, isArcSeg, sidePoints } from '#model/drawing/parts/freeform.ts';
import { arcMid } from '#model/geometry/bulge.ts';
import { lerp, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { pointList } from '#ui/drawing/scene/svg.ts';
import styles from './Freeform.module.css';
import { Corner } from './FreeformDraft.tsx';
import { pickedOf, useFreeform } from './freeformStore.ts';

/** Half the side of a corner's handle (px). */
const HANDLE = 6;

interface FreeformHandlesProps {
  shape: ShapePart;
  toScreen(p: Vec): Vec;
  color: string;
}

/** The corners and arcs of the selected outline, and what is picked of it. */
export function FreeformHandles({ shape, toScreen, color }: FreeformHandlesProps) {
  const picked = pickedOf(
    shape,
    useFreeform((state) => state.sel),
  );
  const place = (p: Vec) => toScreen(toWorld(shape, p));
  const sides = freeformSides(shape);
  const side = picked?.kind === 's' ? sides[picked.i] : undefined;
  return (
    <g color={color}>
      {side && <polyline className={styles.picked} points={pointList([...sidePoints(side), side.b].map(place))} />}
      {sides.map(({ a, b, seg }, i) => {
        if (!isArcSeg(seg)) return null;
        const [chord, middle] = [place(lerp(a, b, 0.5)), place(arcMid(a, b, seg.bulge))];
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: corners may lie on each other
          <g key={i}>
            <polyline className={styles.tether} points={pointList([chord, middle])} />
            <circle
              className={styles.corner}
              data-full={picked?.kind === 's' && picked.i === i}
              cx={middle.x}
              cy={middle.y}
              r={HANDLE - 1}
            />
          </g>
        );
      })}
      {sides.map(({ a }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        <Corner key={i} at={place(a)} half={HANDLE} full={picked?.kind === 'v' && picked.i === i} />
      ))}
    </g>
  );
}
