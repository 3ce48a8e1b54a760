// A scene on the page that follows the drawing: what looks the same keeps its elements.
import { noteGeometry } from '../../../model/drawing/annotationNote.ts';
import { textMetrics } from '../../../model/drawing/annotationText.ts';
import { weldGeometry } from '../../../model/drawing/annotationWeld.ts';
import { resolveDimension } from '../../../model/drawing/dimension.ts';
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import type { DrawingObject, ViewNumber } from '../../../model/drawing/objects.ts';
import { followsAny } from '../../../model/edit/edgeReferences.ts';
import { adapt, newElements } from './liveElements.ts';
import { drawnObjects, objectSvg } from './scene.ts';
import type { Theme } from './theme.ts';

interface Piece {
  /** An empty group for an object that has no place in the drawing. */
  element: Element;
  object: DrawingObject;
  geometry: unknown;
}

export class LiveScene {
  readonly #root: SVGGElement;
  readonly #prefix: string;
  #drawn: { doc?: DrawingDocument; view?: ViewNumber; theme?: Theme } = {};
  #pieces = new Map<string, Piece>();
  /** As they stand on the page. */
  #order: readonly Piece[] = [];

  /** The root is the scene's alone. The prefix is that of its definitions. */
  constructor(root: SVGGElement, prefix: string) {
    this.#root = root;
    this.#prefix = prefix;
  }

  /** The element of one object that the view shows. */
  elementOf(id: string): Element | undefined {
    return this.#pieces.get(id)?.element;
  }

  draw(doc: DrawingDocument, view: ViewNumber, theme: Theme): void {
    const { doc: before, ...look } = this.#drawn;
    const isSameLook = look.view === view && look.theme === theme && before?.settings === doc.settings;
    this.#drawn = { doc, view, theme };
    const touched = isSameLook && before ? touchedObjects(before.objects, doc.objects) : undefined;
    const objects = drawnObjects(touched ?? doc.objects, view);
    const changed = objects.flatMap((object) => {
      const geometry = geometryOf(doc, object);
      const piece = this.#pieces.get(object.id);
      return isSameLook && piece?.object === object && piece.geometry === geometry ? [] : [{ object, geometry }];
    });
    const markup = changed.map(({ object }) => objectSvg(doc, object, this.#prefix, theme) || '<g/>');
    const elements = [...newElements(markup.join('')).children];
    for (const [i, element] of elements.entries()) {
      const now = changed[i];
      if (now) this.#renew({ ...now, element });
    }
    if (!touched) this.#arrange(objects.flatMap(({ id }) => this.#pieces.get(id) ?? []));
  }

  #renew(now: Piece): void {
    const piece = this.#pieces.get(now.object.id);
    if (!piece) {
      this.#pieces.set(now.object.id, now);
    } else if (adapt(piece.element, now.element)) {
      Object.assign(piece, { ...now, element: piece.element });
    } else {
      piece.element.replaceWith(now.element);
      Object.assign(piece, now);
    }
  }

  #arrange(order: readonly Piece[]): void {
    if (order.length === this.#order.length && order.every((piece, i) => piece === this.#order[i])) return;
    const staying = new Set(order);
    for (const piece of this.#order) {
      if (staying.has(piece)) continue;
      piece.element.remove();
      this.#pieces.delete(piece.object.id);
    }
    if (this.#order.length === 0) this.#root.append(...order.map(({ element }) => element));
    this.#order = order;
    let place = this.#root.firstElementChild;
    for (const { element } of order) {
      // One element has left its place here. It comes further on.
      if (place && place !== element && place.nextElementSibling === element) {
        place.remove();
        place = element;
      }
      if (place === element) place = element.nextElementSibling;
      else this.#root.insertBefore(element, place);
    }
  }
}

/**
 * What may look different after an edit that only replaced records: these objects, and what follows them. None when
 * objects came, went, changed places or were hidden or shown: then everything is looked through.
 */
function touchedObjects(
  before: readonly DrawingObject[],
  after: readonly DrawingObject[],
): DrawingObject[] | undefined {
  const edited = after.filter((object, i) => object !== before[i]);
  const old = before.filter((object, i) => object !== after[i]);
  const isAlike = (object: DrawingObject, i: number) => object.id === old[i]?.id && object.visible === old[i]?.visible;
  if (before.length !== after.length || !edited.every(isAlike)) return undefined;
  const ids = new Set(edited.map(({ id }) => id));
  return after.filter((object) => ids.has(object.id) || followsAny(object, ids));
}

/** What else the object is drawn from: the very same as long as it looks the same. Of a part, its record is all. */
function geometryOf(doc: DrawingDocument, object: DrawingObject): unknown {
  try {
    if (object.type === 'dimension') return resolveDimension(doc, object);
    if (object.type === 'weld') return weldGeometry(doc, object);
    if (object.type === 'note') return noteGeometry(doc, object);
    return object.type === 'text' ? textMetrics(object) : null;
  } catch {
    return null; // it can't be drawn either
  }
}
