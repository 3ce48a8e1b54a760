interface OrbitPointer {
  /** By so many pixels. */
  turn(dx: number, dy: number): void;
  move(dx: number, dy: number): void;
  /** Away with a positive number. */
  zoom(deltaY: number): void;
}

/** Lets the pointer on the picture move the camera. The answer ends it. */
export function followPointer(picture: HTMLElement, orbit: OrbitPointer): () => void {
  const stop = new AbortController();
  const on = <Type extends keyof HTMLElementEventMap>(
    type: Type,
    listener: (event: HTMLElementEventMap[Type]) => void,
  ) => picture.addEventListener(type, listener, { signal: stop.signal, passive: false });
  let drag: { pointer: number; x: number; y: number; move: OrbitPointer['turn'] } | undefined;

  on('pointerdown', ({ pointerId: pointer, button, shiftKey, clientX: x, clientY: y }) => {
    if (drag) return;
    drag = { pointer, x, y, move: button !== 0 || shiftKey ? orbit.move : orbit.turn };
    picture.setPointerCapture(pointer);
  });
  on('pointermove', ({ pointerId, clientX: x, clientY: y }) => {
    if (drag?.pointer !== pointerId) return;
    drag.move(x - drag.x, y - drag.y);
    drag = { ...drag, x, y };
  });
  // Also comes when the pointer is taken away, as by a window of the system.
  on('lostpointercapture', ({ pointerId }) => {
    if (drag?.pointer === pointerId) drag = undefined;
  });
  on('wheel', (event) => {
    event.preventDefault();
    orbit.zoom(event.deltaY);
  });
  on('contextmenu', (event) => event.preventDefault());
  return () => stop.abort();
}
