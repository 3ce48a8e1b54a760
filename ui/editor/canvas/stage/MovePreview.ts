// Shows dragged objects where the pointer has them. What moves as it is gets a transform, which costs the browser least.
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { MovePlan } from './movePlan.ts';
import type { StillFills } from './StillFills.ts';

/** Objects drawn on the page. */
export interface ObjectLayer {
  elementOf(id: string): Element | undefined;
  /** Draws these objects as the document has them, until the layer is drawn again. */
  preview(doc: DrawingDocument, ids: ReadonlySet<string>): void;
}

export class MovePreview {
  readonly #fills: StillFills;
  readonly #layers: readonly ObjectLayer[];
  #plan: MovePlan | undefined;
  #shifted: readonly Element[] = [];

  /** The fills are those of the layers. */
  constructor(fills: StillFills, ...layers: ObjectLayer[]) {
    this.#fills = fills;
    this.#layers = layers;
  }

  show(plan: MovePlan, by: Vec): void {
    if (plan !== this.#plan) {
      this.end();
      this.#plan = plan;
      this.#shifted = this.#layers.flatMap((layer) =>
        together(plan.shifted.flatMap((id) => layer.elementOf(id) ?? [])),
      );
      this.#fills.hold(this.#shifted);
    }
    const transform = `translate(${by.x} ${by.y})`;
    for (const element of this.#shifted) element.setAttribute('transform', transform);
    this.#fills.shift(by);
    this.#drawChanged(by);
  }

  end(): void {
    for (const element of this.#shifted) element.removeAttribute('transform');
    this.#fills.release();
    this.#drawChanged({ x: 0, y: 0 });
    this.#plan = undefined;
    this.#shifted = [];
  }

  #drawChanged(by: Vec): void {
    if (!this.#plan || this.#plan.changed.size === 0) return;
    const doc = this.#plan.preview(by);
    for (const layer of this.#layers) layer.preview(doc, this.#plan.changed);
  }
}

/** Elements that are all that their group has are moved with it, at once. */
function together(elements: readonly Element[]): Element[] {
  const groups = [...Map.groupBy(elements, ({ parentElement }) => parentElement)];
  return groups.flatMap(([group, own]) => (group?.childElementCount === own.length ? [group] : own));
}
