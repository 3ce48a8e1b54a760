import { Vector2, WebGLRenderer, type WebGLRendererParameters } from 'three';
import { releaseRenderer } from './release.ts';

/** A running 3D picture, as large as its host. It draws on request only, and at most once for each refresh of the screen. */
export class Stage3d {
  readonly renderer: WebGLRenderer;
  /** In px of the page. */
  size = new Vector2();
  readonly #host: HTMLElement;
  readonly #show: () => void;
  readonly #sizes = new ResizeObserver(() => this.#resize());
  #frame = 0;

  /** `show` renders the scene. Throws when there is nothing to draw with. */
  constructor(host: HTMLElement, show: () => void, look?: WebGLRendererParameters) {
    this.#host = host;
    this.#show = show;
    this.renderer = new WebGLRenderer({ antialias: true, ...look });
    const { domElement: picture } = this.renderer;
    picture.addEventListener('webglcontextrestored', () => this.request());
    host.append(picture);
    this.#fit();
    this.#sizes.observe(host);
  }

  /** Its width for each unit of its height. */
  get aspect(): number {
    return this.size.x / this.size.y;
  }

  request(): void {
    this.#frame ||= requestAnimationFrame(() => this.draw());
  }

  /** At once. */
  draw(): void {
    cancelAnimationFrame(this.#frame);
    this.#frame = 0;
    this.#show();
  }

  stop(): void {
    cancelAnimationFrame(this.#frame);
    this.#sizes.disconnect();
    releaseRenderer(this.renderer);
  }

  #resize(): void {
    if (this.#fit()) this.draw(); // at once: the new size has emptied the picture
  }

  /** Answers whether its size is another one. */
  #fit(): boolean {
    const size = new Vector2(Math.max(1, this.#host.clientWidth), Math.max(1, this.#host.clientHeight));
    if (size.equals(this.size)) return false;
    this.size = size;
    this.renderer.setPixelRatio(Math.min(devicePixelRatio || 1, 2));
    this.renderer.setSize(size.x, size.y);
    return true;
  }
}
