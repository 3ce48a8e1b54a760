import { type RefObject, startTransition, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { wheelFactor } from '#ui/stage/wheelFactor.ts';
import { type Content, type Frame, ZoomPan } from './ZoomPan.ts';

interface Shown {
  pan: ZoomPan;
  /** What is to be drawn; none before the area is laid out. */
  frame: Frame | undefined;
  area: RefObject<HTMLDivElement | null>;
  layer: RefObject<HTMLDivElement | null>;
  /** It takes the wheel. */
  sheet: RefObject<HTMLDivElement | null>;
}

/**
 * Keeps the layer where the viewport has it, and fits new content into the area. In a mere picture the wheel zooms with Ctrl
 * only: alone it scrolls what the picture stands in.
 */
export function useFrame({ box, margin, fitKey }: Content, isPicture: boolean): Shown {
  const area = useRef<HTMLDivElement>(null);
  const layer = useRef<HTMLDivElement>(null);
  const sheet = useRef<HTMLDivElement>(null);
  const [frame, setFrame] = useState<Frame>();
  const [pan] = useState(
    () =>
      new ZoomPan((next, isCalm) => {
        // The next turn of the wheel needn't wait for it.
        if (isCalm) startTransition(() => setFrame(next));
        else setFrame(next);
      }),
  );
  useLayoutEffect(() => {
    const element = area.current;
    if (!element) return undefined;
    const measure = () => pan.resize({ w: element.clientWidth, h: element.clientHeight });
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => {
      observer.disconnect();
      pan.stage.stop();
    };
  }, [pan]);
  useLayoutEffect(() => pan.show({ box, margin, fitKey }), [pan, box, margin, fitKey]);
  useLayoutEffect(() => {
    const { region, k } = frame ?? {};
    if (layer.current && region && k)
      pan.stage.put(layer.current, { corner: { x: region.minX, y: region.minY }, scale: k });
  }, [pan, frame]);
  useEffect(() => {
    const element = sheet.current;
    const zoom = (event: WheelEvent) => {
      if (isPicture && !event.ctrlKey) return;
      event.preventDefault(); // the page doesn't scroll
      pan.zoomAt(wheelFactor(event), { x: event.offsetX, y: event.offsetY });
    };
    element?.addEventListener('wheel', zoom, { passive: false });
    return () => element?.removeEventListener('wheel', zoom);
  }, [pan, isPicture]);
  return { pan, frame, area, layer, sheet };
}
