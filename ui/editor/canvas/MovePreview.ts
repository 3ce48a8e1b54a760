// Shows dragged objects where the pointer has them. What moves as it is gets a transform, which costs the browser least.
// The layers learn nothing of it: when the preview ends, they stand as before.
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import type { Vec } from '../../../model/drawing/geometry.ts';
import { findObject } from '../../../model/drawing/objectIndex.ts';
import type { DrawingObject } from '../../../model/drawing/objects.ts';
import { adapt, newElements } from '../scene/liveElements.ts';
import { shownDoc } from './canvasStore.ts';
import type { MovePlan } from './movePlan.ts';

export interface ObjectLayer {
  elementOf(id: string): Element | undefined;
  markup(doc: DrawingDocument, object: DrawingObject): string;
}

export class MovePreview {
  readonly #layers: readonly ObjectLayer[];
  #plan: MovePlan | undefined;
  #shifted: Element[] = [];

  constructor(layers: readonly ObjectLayer[]) {
    this.#layers = layers;
  }

  show(plan: MovePlan, by: Vec): void {
    if (plan !== this.#plan) {
      this.end();
      this.#plan = plan;
      this.#shifted = this.#layers.flatMap((layer) => plan.shifted.flatMap((id) => layer.elementOf(id) ?? []));
    }
    const transform = `translate(${by.x} ${by.y})`;
    for (const element of this.#shifted) element.setAttribute('transform', transform);
    if (plan.changed.length > 0) this.#redraw(plan.changed, plan.preview(by));
  }

  end(): void {
    for (const element of this.#shifted) element.removeAttribute('transform');
    if (this.#plan) this.#redraw(this.#plan.changed, shownDoc());
    this.#plan = undefined;
    this.#shifted = [];
  }

  /** Makes the elements look as the document has the objects, and leaves them where they are. */
  #redraw(ids: readonly string[], doc: DrawingDocument): void {
    const objects = ids.flatMap((id) => findObject(doc, id) ?? []);
    for (const layer of this.#layers) {
      const held = objects.flatMap((object) => {
        const element = layer.elementOf(object.id);
        return element ? [{ object, element }] : [];
      });
      const models = newElements(held.map(({ object }) => layer.markup(doc, object) || '<g/>').join(''));
      for (const [i, model] of [...models.children].entries()) {
        const element = held[i]?.element;
        if (element && !adapt(element, model)) element.replaceChildren(...model.childNodes);
      }
    }
  }
}
