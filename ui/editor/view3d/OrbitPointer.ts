interface OrbitMoves {
  /** By so many pixels. */
  turn(dx: number, dy: number): void;
  move(dx: number, dy: number): void;
  /** Away with a positive number. */
  zoom(deltaY: number): void;
  /** The pointer lets go of the model. */
  release(): void;
}

/** Lets the pointer on the picture move the camera. */
export class OrbitPointer {
  readonly #stop = new AbortController();
  #drag: { pointer: number; x: number; y: number; move: OrbitMoves['move'] } | undefined;

  constructor(picture: HTMLElement, moves: OrbitMoves) {
    const on = <Type extends keyof HTMLElementEventMap>(type: Type, take: (event: HTMLElementEventMap[Type]) => void) =>
      picture.addEventListener(type, take, { signal: this.#stop.signal, passive: false });
    on('pointerdown', ({ pointerId: pointer, button, shiftKey, clientX: x, clientY: y }) => {
      if (this.#drag) return;
      this.#drag = { pointer, x, y, move: button !== 0 || shiftKey ? moves.move : moves.turn };
      picture.setPointerCapture(pointer);
    });
    on('pointermove', ({ pointerId, clientX: x, clientY: y }) => {
      const drag = this.#drag;
      if (drag?.pointer !== pointerId) return;
      drag.move(x - drag.x, y - drag.y);
      this.#drag = { ...drag, x, y };
    });
    // Also comes when the pointer is taken away, as by a window of the system.
    on('lostpointercapture', ({ pointerId }) => {
      if (this.#drag?.pointer !== pointerId) return;
      this.#drag = undefined;
      moves.release();
    });
    on('wheel', (event) => {
      event.preventDefault();
      moves.zoom(event.deltaY);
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
