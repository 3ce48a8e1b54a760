// What is selected is drawn once more in the colour of the selection.
import { resolveDimension } from '../../../model/drawing/dimension.ts';
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import { findObject } from '../../../model/drawing/objectIndex.ts';
import { type DrawingObject, isAnnotation, isPart, type ViewNumber } from '../../../model/drawing/objects.ts';
import { worldPolygon } from '../../../model/drawing/outline.ts';
import { element } from '../../../model/markup.ts';
import { AnnotationShape } from '../scene/annotation.ts';
import { DimensionShape } from '../scene/dimension.ts';
import { adapt, newElements } from '../scene/liveElements.ts';
import { pointList } from '../scene/svg.ts';
import { themeOf } from '../scene/theme.ts';
import type { ObjectLayer } from './MovePreview.ts';
import styles from './Stage.module.css';

export class Marks implements ObjectLayer {
  readonly #root: Element;
  /** As they stand on the page. */
  #ids: readonly string[] = [];

  constructor(root: Element) {
    this.#root = root;
  }

  draw(doc: DrawingDocument, selection: readonly string[], view: ViewNumber): void {
    const selected = selection.flatMap((id) => findObject(doc, id) ?? []).filter(({ visible }) => visible[view]);
    const marks = newElements(selected.map((object) => this.markup(doc, object) || '<g/>').join(''));
    if (!adapt(this.#root, marks)) this.#root.replaceChildren(...marks.childNodes);
    this.#ids = selected.map(({ id }) => id);
  }

  elementOf(id: string): Element | undefined {
    return this.#root.children[this.#ids.indexOf(id)];
  }

  /** Of a part only its outline. Empty for an object that has no place in the drawing. */
  markup(doc: DrawingDocument, object: DrawingObject): string {
    const theme = themeOf(doc.settings.style);
    const stroke = theme.selection;
    try {
      if (isPart(object))
        return element('polygon', { class: styles.outline, points: pointList(worldPolygon(object)), stroke });
      if (isAnnotation(object)) return AnnotationShape(doc, object, theme, stroke);
      const drawing = resolveDimension(doc, object);
      return drawing ? DimensionShape(drawing, theme, stroke) : '';
    } catch {
      return ''; // spoilt by a damaged file, and not in the picture either
    }
  }
}
