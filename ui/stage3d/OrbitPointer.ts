import { DRAG_PX } from '#ui/stage/dragGesture.ts';

export interface OrbitMoves {
  /** Turns by so many pixels. */
  turn(dx: number, dy: number): void;
  move(dx: number, dy: number): void;
  /** Away when the wheel's way is positive. */
  zoom(event: WheelEvent): void;
  /** The pointer lets go of the model. */
  release(): void;
  /** Pressed and released at one place. */
  click?(event: MouseEvent): void;
  doubleClick?(event: MouseEvent): void;
  /** Over the picture, without a button pressed; undefined when it has left, or begins to move the model. */
  hover?(event: PointerEvent | undefined): void;
}

/** Lets the pointer on the picture move the camera. Another button than the first one moves the model, and so does Shift. */
export class OrbitPointer {
  readonly #stop = new AbortController();
  #drag: { pointer: number; x: number; y: number; move: OrbitMoves['move'] } | undefined;
  /** The pointer has gone so far that its press is no click. */
  #isMoving = false;

  constructor(picture: HTMLElement, moves: OrbitMoves) {
    const on = <Type extends keyof HTMLElementEventMap>(type: Type, take: (event: HTMLElementEventMap[Type]) => void) =>
      picture.addEventListener(type, take, { signal: this.#stop.signal, passive: false });
    on('pointerdown', ({ pointerId: pointer, button, shiftKey, clientX: x, clientY: y }) => {
      if (this.#drag) return;
      this.#drag = { pointer, x, y, move: button !== 0 || shiftKey ? moves.move : moves.turn };
      this.#isMoving = false;
      picture.setPointerCapture(pointer);
    });
    on('pointermove', (event) => {
      const drag = this.#drag;
      if (!drag) return moves.hover?.(event);
      if (drag.pointer !== event.pointerId) return undefined;
      const { clientX: x, clientY: y } = event;
      if (!this.#isMoving) {
        if (Math.hypot(x - drag.x, y - drag.y) < DRAG_PX) return undefined;
        this.#isMoving = true;
        moves.hover?.(undefined);
      }
      drag.move(x - drag.x, y - drag.y);
      this.#drag = { ...drag, x, y };
      return undefined;
    });
    on('pointerleave', () => moves.hover?.(undefined));
    // Also comes when the pointer is taken away, as by a window of the system.
    on('lostpointercapture', ({ pointerId }) => {
      if (this.#drag?.pointer !== pointerId) return;
      this.#drag = undefined;
      moves.release();
    });
    on('click', (event) => {
      if (!this.#isMoving) moves.click?.(event);
    });
    on('dblclick', (event) => moves.doubleClick?.(event));
    on('wheel', (event) => {
      event.preventDefault();
      moves.zoom(event);
    });
    on('mousedown', (event) => {
      if (event.button === 1) event.preventDefault(); // the browser would scroll
    });
    on('contextmenu', (event) => event.preventDefault());
  }

  get isHolding(): boolean {
    return this.#drag !== undefined;
  }

  leave(): void {
    this.#stop.abort();
  }
}
