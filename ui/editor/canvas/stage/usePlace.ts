// What moves with every frame above the drawing gets its place outside React.
import { useLayoutEffect, useRef } from 'react';
import type { SnapGuide } from '#model/edit/drag/snapMove.ts';
import { mul, newVec, type Vec } from '#model/geometry/geometry.ts';
import { useStore } from '#ui/drawing/store.ts';
import { shift } from '#ui/stage/Stage.ts';
import { originOf } from './CanvasStage.ts';
import { currentScale, useCanvas } from './canvasStore.ts';

/** The `ref` of an element that gets the transform that the stores ask for. */
export function usePlace<E extends SVGElement>(place: () => string) {
  const element = useRef<E>(null);
  useLayoutEffect(() => {
    let last = '';
    const follow = () => {
      const transform = place();
      if (element.current && transform !== last) element.current.style.transform = transform;
      last = transform;
    };
    follow();
    const stops = [useStore.subscribe(follow), useCanvas.subscribe(follow)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [place]);
  return element;
}

function origin(): Vec {
  const { w, h } = useCanvas.getState();
  return originOf(useStore.getState().viewport, newVec(w, h));
}

/** At the drawing's origin. */
export const atOrigin = (): string => shift(origin());

/** Along with the objects that are dragged. */
export function withDragged(): string {
  const { drag } = useCanvas.getState();
  const { x, y } = drag?.kind === 'move' ? mul(drag.by, currentScale()) : newVec(0, 0);
  return `translate(${x}px, ${y}px)`; // to the fraction, as it will stand then
}

/** The place of a line from the canvas's edge: where dragged parts have snapped, else nowhere. */
const onGuide = (axis: SnapGuide['axis']) => (): string => {
  const { drag } = useCanvas.getState();
  const guide = drag?.kind === 'move' && drag.guides.find((one) => one.axis === axis);
  if (!guide) return 'scale(0)';
  const [at, { x, y }] = [guide.value * currentScale(), origin()];
  return shift(axis === 'x' ? newVec(at, -y) : newVec(-x, at));
};
export const onGuideX = onGuide('x');
export const onGuideY = onGuide('y');
