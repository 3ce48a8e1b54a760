// Moves and scales a drawing outside React, and says when a piece of it is to be drawn anew. Points are mm, y downwards.
import { type BBox, inflate, newVec, type Vec } from '#model/geometry/geometry.ts';
import { Stage } from '#ui/stage/Stage.ts';
import {
  type AreaSize,
  centred,
  fitScale,
  fitted,
  type LastFit,
  LEAST,
  needsFit,
  type TankViewport,
  zoomed,
} from './viewport.ts';

/** The piece that is drawn, and how large. */
export interface Frame {
  k: number;
  region: BBox;
}

/** `isCalm`: the piece is in sight already, and only gets sharp. */
type Drawn = (frame: Frame, isCalm: boolean) => void;

export interface Content {
  box: BBox;
  /** Kept free at each side when the box is fitted (px). */
  margin: Vec;
  /** A new one is fitted again. */
  fitKey: string;
}

/** How far texts may stand beside the box (px). */
const BESIDE = 150;
/** What lies nearer to the edge of the area is out of sight (px). */
const EDGE = 8;

export class ZoomPan {
  readonly stage = new Stage(() => this.#draw(this.#frame !== undefined));
  readonly #drawn: Drawn;
  #viewport: TankViewport = { k: 0.01, ox: 0, oy: 0 };
  #size: AreaSize = { w: 0, h: 0 };
  #content: Content | undefined;
  #frame: Frame | undefined;
  #fit: LastFit | undefined;
  #sought: (() => void) | undefined;

  constructor(drawn: Drawn) {
    this.#drawn = drawn;
  }

  get viewport(): TankViewport {
    return this.#viewport;
  }

  get fitK(): number {
    return this.#content ? fitScale(this.#content.box, this.#size, this.#content.margin) : 0.01;
  }

  show(content: Content): void {
    this.#content = content;
    this.#settle();
  }

  resize(size: AreaSize): void {
    this.#size = { w: Math.max(1, size.w), h: Math.max(1, size.h) };
    this.#settle();
  }

  fit(): void {
    if (this.#content) this.#jump(fitted(this.#content.box, this.#size, this.fitK));
  }

  /** About the middle. */
  zoomBy(factor: number): void {
    this.#jump(zoomed(this.#viewport, factor, newVec(this.#size.w / 2, this.#size.h / 2), this.fitK));
  }

  /** About a point of the area (px), as one of many small steps. */
  zoomAt(factor: number, at: Vec): void {
    this.#place(zoomed(this.#viewport, factor, at, this.fitK));
  }

  panBy({ x, y }: Vec): void {
    const { k, ox, oy } = this.#viewport;
    this.#place({ k, ox: ox + x, oy: oy + y });
  }

  centerOn(point: Vec, k = this.#viewport.k): void {
    this.#jump(centred(point, k, this.#size, this.fitK));
  }

  /** Brings a point to the middle, at the given scale at least. A hidden drawing does so when it is shown. */
  seek(point: Vec, least: (fitK: number) => number): void {
    this.#sought = () => this.centerOn(point, Math.max(this.#viewport.k, least(this.fitK)));
    this.#settle();
  }

  /** Moves the drawing only when the point is out of sight. */
  reveal(point: Vec): void {
    if (!this.shows(point)) this.centerOn(point);
  }

  /**
   * Whether the point is in sight. For a drawing that is hidden, or was so a moment ago, that isn't known: there it
   * says yes.
   */
  shows(point: Vec): boolean {
    const { k, ox, oy } = this.#viewport;
    const [x, y] = [ox + point.x * k, oy + point.y * k];
    const { w, h } = this.#size;
    if (w < LEAST) return true;
    return x >= EDGE && y >= EDGE && x <= w - EDGE && y <= h - EDGE;
  }

  /** The drawing's point in the middle of the area. */
  get middle(): Vec {
    return this.pointAt(newVec(this.#size.w / 2, this.#size.h / 2));
  }

  /** Where the point of the area (px) lies in the drawing. */
  pointAt({ x, y }: Vec): Vec {
    const { k, ox, oy } = this.#viewport;
    return newVec((x - ox) / k, (y - oy) / k);
  }

  #settle(): void {
    if (!this.#content) return;
    const { fitK } = this;
    const now = { key: this.#content.fitKey, w: Math.round(this.#size.w), h: Math.round(this.#size.h), fitK };
    if (needsFit(this.#fit, now, this.#viewport.k)) this.fit();
    else if (this.#fit) this.#place(this.#viewport);
    if (now.w < LEAST) return;
    this.#fit = now;
    this.#sought?.();
    this.#sought = undefined;
  }

  #place(viewport: TankViewport): void {
    this.#viewport = viewport;
    this.stage.place(newVec(viewport.ox, viewport.oy), viewport.k);
    if (!this.#frame || !holds(this.#frame.region, this.#seen(0, this.#frame.k))) this.#draw();
  }

  #jump(viewport: TankViewport): void {
    this.#place(viewport);
    this.#draw();
  }

  /** What the area shows of the drawing and the texts beside it, with so many areas around. */
  #seen(around: number, k: number): BBox {
    const { w, h } = this.#size;
    const from = this.pointAt(newVec(-around * w, -around * h));
    const to = this.pointAt(newVec((1 + around) * w, (1 + around) * h));
    const whole = inflate(this.#content?.box ?? NOTHING, BESIDE / k);
    return {
      minX: Math.max(from.x, whole.minX),
      minY: Math.max(from.y, whole.minY),
      maxX: Math.min(to.x, whole.maxX),
      maxY: Math.min(to.y, whole.maxY),
    };
  }

  #draw(isCalm = false): void {
    const { k } = this.#viewport;
    const region = this.#seen(1, k);
    if (this.#frame?.k === k && holds(this.#frame.region, region)) return;
    this.#frame = { k, region };
    this.#drawn(this.#frame, isCalm);
  }
}

const NOTHING: BBox = { minX: 0, minY: 0, maxX: 1, maxY: 1 };

const holds = (outer: BBox, inner: BBox): boolean =>
  outer.minX <= inner.minX && outer.minY <= inner.minY && outer.maxX >= inner.maxX && outer.maxY >= inner.maxY;
