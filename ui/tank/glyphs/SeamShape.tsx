/*
 * Turns shapes in mm into SVG paths in px and strokes seams with them. `outlineOf` builds the
 * path, `Outline` draws it unfilled, and `SeamShape` lays several of them over each other. Their
 * order matters, as later strokes cover earlier ones: the clash's wide band, the weld, then a
 * white core.
 */
import type { SVGProps } from 'react';
import { CLASH, CUT_DASH, GHOST, STATE_COLOR } from '../look/seamLook.ts';
import { pathOf, type Scale, tenth, toPx } from './scale.ts';
import type { SeamThing, Shape } from './thing.ts';

/** A seam in the colour of its weld. */
export function SeamShape({ thing, scale }: { thing: SeamThing; scale: Scale }) {
  const { shape, state, isGhost, isClash, width } = thing;
  // The white core splits the stroke in two: at width 3 it is 5.2 px wide, less 1.5 in the middle,
  // which leaves two lines of 1.85.
  const isDouble = state === 'approval' && !isGhost;
  return (
    <>
      {isClash && (
        <Outline
          {...{ shape, scale }}
          stroke={CLASH}
          strokeOpacity={0.45}
          strokeWidth={width + 8}
          strokeDasharray="6 4"
        />
      )}
      <Outline
        {...{ shape, scale }}
        stroke={isGhost ? GHOST.color : STATE_COLOR[state]}
        strokeOpacity={isGhost ? 0.85 : undefined}
        strokeWidth={isGhost ? Math.max(1.2, width - 1.6) : isDouble ? width + 2.2 : width}
        strokeDasharray={isGhost ? GHOST.dash : state === 'cut' ? CUT_DASH : undefined}
        strokeLinecap="round"
      />
      {isDouble && <Outline {...{ shape, scale }} stroke="#fff" strokeWidth={1.5} />}
    </>
  );
}

/**
 * SVG has a `scale` attribute of its own, whose type would conflict with `Scale`.
 */
interface OutlineProps extends Omit<SVGProps<SVGPathElement>, 'scale'> {
  shape: Shape;
  scale: Scale;
}

/** Along the lines of a shape. */
export function Outline({ shape, scale, ...rest }: OutlineProps) {
  return <path d={outlineOf(shape, scale)} fill="none" {...rest} />;
}

export function outlineOf(shape: Shape, scale: Scale): string {
  if (shape.form === 'boxes')
    return shape.boxes
      .map(({ x, y, w, h }) => {
        // A path's box starts at its upper edge, which is y + h where y runs up. With top 3000, y
        // 1000, h 1500 and k = 0.1 it starts at 50 px and is 150 high.
        const at = toPx(scale, { x, y: scale.top === undefined ? y : y + h });
        // At least half a pixel, or a thin seam would vanish when zoomed out.
        const [width, height] = [w, h].map((side) => tenth(Math.max(0.5, side * scale.k)));
        return `M${tenth(at.x)} ${tenth(at.y)}h${width}v${height}h-${width}z`;
      })
      .join('');
  if ('points' in shape) {
    const path = pathOf(shape.points.map((point) => toPx(scale, point)));
    return shape.form === 'area' ? `${path}z` : path;
  }
  const { cx, cy, r } = shape.circle;
  const { x, y } = toPx(scale, { x: cx, y: cy });
  const radius = tenth(Math.max(2, r * scale.k));
  // Two half circles, because an arc that ends where it starts is not drawn.
  const half = `a${radius} ${radius} 0 1 1`;
  return `M${tenth(x - radius)} ${tenth(y)}${half} ${2 * radius} 0${half} ${-2 * radius} 0z`;
}
