// The overlay is drawn in pixels from the drawing's origin, so that panning moves it as a whole. Everything is given in
// drawing coordinates.
import { type SVGProps, useCallback } from 'react';
import { mul, type Vec } from '#model/geometry/geometry.ts';
import { pointList } from '#ui/drawing/scene/svg.ts';
import { PX_PER_MM, useStore } from '#ui/drawing/store.ts';
import styles from './Overlay.module.css';

/** Pixels for each mm of the drawing. */
export const useScale = (): number => useStore(({ viewport }) => PX_PER_MM * viewport.zoom);

export function useToScreen(): (p: Vec) => Vec {
  const scale = useScale();
  return useCallback((p) => mul(p, scale), [scale]);
}

interface PathProps extends Omit<SVGProps<SVGPolygonElement & SVGPolylineElement>, 'points'> {
  points: readonly Vec[];
  closed?: boolean;
}

export function Path({ points, closed, ...rest }: PathProps) {
  const Shape = closed ? 'polygon' : 'polyline';
  return <Shape points={pointList(points.map(useToScreen()))} {...rest} />;
}

/** A picked point: white, only its edge, or full. */
export function Dot({ at, r = 4, look = 'dot' }: { at: Vec; r?: number; look?: 'dot' | 'ring' | 'point' }) {
  const { x, y } = useToScreen()(at);
  return <circle className={styles[look]} cx={x} cy={y} r={r} />;
}
