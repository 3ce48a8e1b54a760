// Layers that show a drawing. They follow its viewport outside React: to pan or zoom draws none of them anew.
import { add, mul, newVec, type Vec } from '#model/geometry/geometry.ts';

/** How long after the last zoom the drawing is made sharp (ms). */
const SETTLE = 120;
/** How long it stays still to be painted (ms): while the page starts, the browser runs frames without painting them. */
const PAINT = 300;

export interface LayerPlace {
  /** The drawing's point in the layer's upper left corner. */
  corner: Vec;
  /** In how many pixels for each unit of the drawing the layer is written. */
  scale: number;
}

export class Stage {
  readonly #layers = new Map<HTMLElement, LayerPlace>();
  readonly #settled: (scale: number) => void;
  #origin = newVec(0, 0);
  #scale = 0;
  #settling: ReturnType<typeof setTimeout> | undefined;
  #painting: ReturnType<typeof setTimeout> | undefined;

  /** `settled` is called with the first scale, and whenever a zoom has come to rest. */
  constructor(settled: (scale: number) => void) {
    this.#settled = settled;
  }

  /** The element bears the class `layer` of `Stage.module.css` and has a size. Again when it was drawn for another place. */
  put(layer: HTMLElement, place: LayerPlace): void {
    this.#layers.set(layer, place);
    if (this.#scale > 0) this.#move(layer, place);
  }

  /** Shows the drawing's origin there (px of what holds the layers), at so many pixels for each of its units. */
  place(origin: Vec, scale: number): void {
    const before = this.#scale;
    if (this.#painting !== undefined) this.#expectMoves();
    this.#origin = origin;
    this.#scale = scale;
    for (const [layer, place] of this.#layers) this.#move(layer, place);
    if (scale === before) return;
    clearTimeout(this.#settling);
    if (before === 0) this.#settled(scale);
    else this.#settling = setTimeout(() => this.#settled(scale), SETTLE);
  }

  #move({ style }: HTMLElement, { corner, scale }: LayerPlace): void {
    const at = shift(add(this.#origin, mul(corner, this.#scale)));
    style.transform = `${at} scale(${this.#scale / scale})`;
  }

  /** Has the browser paint the layers anew at their scale. With `will-change` it would only stretch their old picture. */
  sharpen(): void {
    for (const { style } of this.#layers.keys()) style.willChange = 'auto';
    const painted = () => {
      clearTimeout(this.#painting);
      this.#painting = setTimeout(() => this.#expectMoves(), PAINT);
    };
    requestAnimationFrame(() => requestAnimationFrame(painted));
  }

  #expectMoves(): void {
    clearTimeout(this.#painting);
    this.#painting = undefined;
    for (const { style } of this.#layers.keys()) style.willChange = '';
  }

  stop(): void {
    clearTimeout(this.#settling);
    clearTimeout(this.#painting);
    this.#layers.clear();
  }
}

/** Moves a layer by whole pixels of the screen, where lines are sharp. */
export function shift({ x, y }: Vec): string {
  const [left, top] = [x, y].map((value) => Math.round(value * devicePixelRatio) / devicePixelRatio);
  return `translate(${left}px, ${top}px)`;
}
