// What is selected is drawn once more in the colour of the selection.
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { type DrawingObject, isAnnotation, isPart, isWeldPart, type ViewNumber } from '#model/drawing/objects.ts';
import { worldPolygon } from '#model/drawing/parts/outline.ts';
import { element } from '#model/markup.ts';
import { AnnotationShape } from '#ui/drawing/scene/annotation.ts';
import { DimensionShape } from '#ui/drawing/scene/dimension.ts';
import { newElements, rewrite } from '#ui/drawing/scene/liveElements.ts';
import { pointList } from '#ui/drawing/scene/svg.ts';
import { themeOf } from '#ui/drawing/scene/theme.ts';
import styles from './CanvasStage.module.css';
import type { ObjectLayer } from './MovePreview.ts';

export class Marks implements ObjectLayer {
  readonly #root: Element;
  /** The ids of the marks as they stand on the page. */
  #ids: readonly string[] = [];
  #markup: string[] = [];

  /** The root is for the marks alone. */
  constructor(root: Element) {
    this.#root = root;
  }

  draw(doc: DrawingDocument, selection: readonly string[], view: ViewNumber): void {
    const shown = selection.filter((id) => findObject(doc, id)?.visible[view]);
    if (shown.length === this.#ids.length && shown.every((id, i) => id === this.#ids[i])) {
      this.preview(doc, new Set(shown));
      return;
    }
    this.#ids = shown;
    this.#markup = shown.map((id) => markSvg(doc, id));
    this.#root.replaceChildren(...newElements(this.#markup.join('')).children);
  }

  elementOf(id: string): Element | undefined {
    return this.#root.children[this.#ids.indexOf(id)];
  }

  preview(doc: DrawingDocument, ids: ReadonlySet<string>): void {
    const elements = [...this.#root.children];
    for (const [i, id] of this.#ids.entries()) {
      const [element, before] = [elements[i], this.#markup[i]];
      if (!ids.has(id) || !element || before === undefined) continue;
      const markup = markSvg(doc, id);
      if (!rewrite(element, before, markup)) element.replaceWith(...newElements(markup).children);
      this.#markup[i] = markup;
    }
  }
}

/** One element: of a part only its outline. An empty one for an object that has no place in the drawing. */
function markSvg(doc: DrawingDocument, id: string): string {
  const object = findObject(doc, id);
  return (object && drawn(doc, object)) || '<g/>';
}

function drawn(doc: DrawingDocument, object: DrawingObject): string {
  const theme = themeOf(doc.settings.style);
  const stroke = theme.selection;
  try {
    if (isPart(object)) {
      const points = pointList(worldPolygon(object));
      const line = element('polygon', { class: styles.outline, points, stroke });
      // Blue alone is lost on the broad red lines of a weld.
      return isWeldPart(object) ? element('g', {}, element('polygon', { class: styles.halo, points }) + line) : line;
    }
    if (isAnnotation(object)) return AnnotationShape(doc, object, theme, stroke);
    const drawing = resolveDimension(doc, object);
    return drawing ? DimensionShape(drawing, theme, stroke) : '';
  } catch {
    return ''; // spoilt by a damaged file, and not in the picture either
  }
}
