// What is selected is drawn once more in the colour of the selection.
import { resolveDimension } from '../../../model/drawing/dimension.ts';
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import { findObject } from '../../../model/drawing/objectIndex.ts';
import { type DrawingObject, isAnnotation, isPart, type ViewNumber } from '../../../model/drawing/objects.ts';
import { worldPolygon } from '../../../model/drawing/outline.ts';
import { element } from '../../../model/markup.ts';
import { AnnotationShape } from '../scene/annotation.ts';
import { DimensionShape } from '../scene/dimension.ts';
import { newElements, rewrite } from '../scene/liveElements.ts';
import { pointList } from '../scene/svg.ts';
import { themeOf } from '../scene/theme.ts';
import type { ObjectLayer } from './MovePreview.ts';
import styles from './Stage.module.css';

export class Marks implements ObjectLayer {
  readonly #root: Element;
  #doc: DrawingDocument | undefined;
  #shown: readonly DrawingObject[] = [];
  #markup = '';

  /** The root is for the marks alone. */
  constructor(root: Element) {
    this.#root = root;
  }

  draw(doc: DrawingDocument, selection: readonly string[], view: ViewNumber): void {
    this.#doc = doc;
    this.#shown = selection.flatMap((id) => findObject(doc, id) ?? []).filter(({ visible }) => visible[view]);
    this.#write(this.#shown.map((object) => markSvg(doc, object)));
  }

  elementOf(id: string): Element | undefined {
    return this.#root.firstElementChild?.children[this.#shown.findIndex((object) => object.id === id)];
  }

  preview(doc: DrawingDocument, ids: readonly string[]): void {
    const own = this.#doc;
    if (!own || !this.#shown.some(({ id }) => ids.includes(id))) return;
    const markOf = (object: DrawingObject) =>
      ids.includes(object.id) ? markSvg(doc, findObject(doc, object.id) ?? object) : markSvg(own, object);
    this.#write(this.#shown.map(markOf));
  }

  #write(marks: readonly string[]): void {
    const markup = `<g>${marks.map((mark) => mark || '<g/>').join('')}</g>`;
    const element = this.#root.firstElementChild;
    if (!element || !rewrite(element, this.#markup, markup))
      this.#root.replaceChildren(...newElements(markup).children);
    this.#markup = markup;
  }
}

/** Of a part only its outline. Empty for an object that has no place in the drawing. */
function markSvg(doc: DrawingDocument, object: DrawingObject): string {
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
