// The layers of a canvas: the dots of its grid, and pictures that are written in mm.
import { type BBox, inflate, newVec, type Vec } from '#model/geometry/geometry.ts';
import { PX_PER_MM, type Viewport } from '#ui/drawing/state/viewport.ts';
import layers from '#ui/stage/Stage.module.css';
import { Stage, shift } from '#ui/stage/Stage.ts';
import styles from './CanvasStage.module.css';

/** How far pictures reach when they are told nothing else (mm). What is empty of them costs nothing. */
const FIELD: BBox = inflate({ minX: 0, minY: 0, maxX: 0, maxY: 0 }, 10_000);
const MIN_DOT_STEP = 6; // px

export class CanvasStage {
  readonly #host: Element;
  readonly #dots: HTMLElement;
  readonly #stage = new Stage((scale) => this.#settle(scale));
  #lines: readonly SVGElement[] = [];
  #step = 0;
  /** Until then, what is shown as large as it was written is painted sharp by itself. */
  #isShown = false;

  constructor(host: Element) {
    this.#host = host;
    this.#dots = this.#newLayer(styles.dots);
  }

  /** An SVG in mm of the drawing, above those before. Nothing of it shows outside the box. */
  newPicture({ minX, minY, maxX, maxY } = FIELD): SVGSVGElement {
    const picture = this.#newLayer(layers.layer);
    const [width, height] = [maxX - minX, maxY - minY];
    picture.style.width = `${width * PX_PER_MM}px`;
    picture.style.height = `${height * PX_PER_MM}px`;
    const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
    svg.setAttribute('viewBox', [minX, minY, width, height].join(' '));
    picture.append(svg);
    this.#stage.put(picture, { corner: newVec(minX, minY), scale: PX_PER_MM });
    return svg;
  }

  /** One more SVG of the picture, above the others of it. */
  newPlane(picture: SVGSVGElement): SVGSVGElement {
    const plane = picture.cloneNode() as SVGSVGElement;
    picture.parentElement?.append(plane);
    return plane;
  }

  /** Gives the elements the variable `--px`: a pixel in mm, for lines that are as wide at every zoom. */
  keepLines(...elements: SVGElement[]): void {
    this.#lines = elements; // not the whole picture, whose every shape would be styled anew
  }

  #newLayer(className: string | undefined): HTMLElement {
    const layer = document.createElement('div');
    layer.className = className ?? '';
    this.#host.append(layer);
    return layer;
  }

  /** The canvas has the given size (px), its dots stand the given step of the drawing's grid apart (mm). None without it. */
  place(viewport: Viewport, size: Vec, gridStep?: number): void {
    const origin = originOf(viewport, size);
    if (gridStep !== undefined) this.#placeDots(origin, dotStep(gridStep, viewport.zoom));
    this.#stage.place(origin, PX_PER_MM * viewport.zoom);
  }

  #placeDots(origin: Vec, step: number): void {
    this.#dots.style.transform = shift(newVec(origin.x % step, origin.y % step));
    if (step !== this.#step) for (const [name, value] of dotVariables(step)) this.#dots.style.setProperty(name, value);
    this.#step = step;
  }

  remove(): void {
    this.#stage.stop();
    this.#host.replaceChildren();
  }

  #settle(scale: number): void {
    for (const { style } of this.#lines) style.setProperty('--px', `${1 / scale}px`);
    if (this.#isShown || scale !== PX_PER_MM) this.#stage.sharpen();
    this.#isShown = true;
  }
}

/** Where the canvas shows the drawing's origin. */
export function originOf({ zoom, cx, cy }: Viewport, size: Vec): Vec {
  const scale = PX_PER_MM * zoom;
  return newVec(size.x / 2 - cx * scale, size.y / 2 - cy * scale);
}

/** The pixels between two dots: as the grid, but neither too dense nor, far zoomed in, too wide. */
export function dotStep(gridStep: number, zoom: number): number {
  let step = gridStep * PX_PER_MM * (zoom >= 2 ? zoom / 2 : zoom);
  while (step < MIN_DOT_STEP) step *= 2;
  return step;
}

/** The variables for the layer of dots. How far it reaches past the canvas changes seldom: that costs a layout. */
export const dotVariables = (step: number): [name: string, value: string][] => [
  ['--step', `${step}px`],
  ['--reach', `${2 ** Math.ceil(Math.log2(step))}px`],
];
