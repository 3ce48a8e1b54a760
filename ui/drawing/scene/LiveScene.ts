// A scene on the page that follows the drawing: what looks the same keeps its elements. They lie on planes, one above the
// other, because the browser paints a whole plane anew for every change on it.
import { noteGeometry } from '#model/drawing/annotations/annotationNote.ts';
import { textMetrics } from '#model/drawing/annotations/annotationText.ts';
import { weldGeometry } from '#model/drawing/annotations/annotationWeld.ts';
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import type { DrawingObject, ViewNumber } from '#model/drawing/objects.ts';
import { followsAny } from '#model/edit/edgeReferences.ts';
import { textGeneration } from '#model/geometry/textWidth.ts';
import { adapt, newElements, rewrite } from './liveElements.ts';
import { drawnObjects, objectSvg } from './scene.ts';
import type { Theme } from './theme.ts';

/** How many objects lie on one plane. */
const PLANE = 250;

interface Piece {
  /** An empty group for an object that has no place in the drawing. */
  element: Element;
  object: DrawingObject;
  geometry: unknown;
  markup: string;
}

export class LiveScene {
  readonly #newPlane: () => Element;
  readonly #planes: Element[] = [];
  readonly #prefix: string;
  #drawn: { doc?: DrawingDocument; view?: ViewNumber; theme?: Theme; text?: number } = {};
  #pieces = new Map<string, Piece>();
  /** The pieces as they stand on the page. */
  #order: readonly Piece[] = [];

  /** A new plane lies above those before, and is the scene's alone. The prefix is that of its definitions. */
  constructor(newPlane: () => Element, prefix: string) {
    this.#newPlane = newPlane;
    this.#prefix = prefix;
  }

  /** The element of one object that the view shows. */
  elementOf(id: string): Element | undefined {
    return this.#pieces.get(id)?.element;
  }

  draw(doc: DrawingDocument, view: ViewNumber, theme: Theme): void {
    const { doc: before, text, ...look } = this.#drawn;
    const isSameLook = look.view === view && look.theme === theme && before?.settings === doc.settings;
    this.#drawn = { doc, view, theme, text: textGeneration() };
    const isEdit = isSameLook && before && text === textGeneration();
    const touched = isEdit ? touchedObjects(before.objects, doc.objects) : undefined;
    const objects = drawnObjects(touched ?? doc.objects, view);
    this.#renew(doc, theme, isSameLook ? objects.filter((object) => this.#isOutdated(doc, object)) : objects);
    if (!touched) this.#arrange(objects.flatMap(({ id }) => this.#pieces.get(id) ?? []));
  }

  /** Draws some of the objects as another document has them, until the next draw. */
  preview(doc: DrawingDocument, ids: ReadonlySet<string>): void {
    const { theme } = this.#drawn;
    const shown = [...ids].filter((id) => this.#pieces.has(id)).flatMap((id) => findObject(doc, id) ?? []);
    if (theme) this.#renew(doc, theme, shown);
  }

  #isOutdated(doc: DrawingDocument, object: DrawingObject): boolean {
    const piece = this.#pieces.get(object.id);
    return piece?.object !== object || piece.geometry !== geometryOf(doc, object);
  }

  #renew(doc: DrawingDocument, theme: Theme, objects: readonly DrawingObject[]): void {
    const rebuilt: Omit<Piece, 'element'>[] = [];
    for (const object of objects) {
      const markup = objectSvg(doc, object, this.#prefix, theme) || '<g/>';
      const now = { object, geometry: geometryOf(doc, object), markup };
      const piece = this.#pieces.get(object.id);
      if (piece && rewrite(piece.element, piece.markup, markup)) Object.assign(piece, now);
      else rebuilt.push(now);
    }
    // All at once: the browser's parser takes longer to begin than for a whole drawing's element.
    const elements = [...newElements(rebuilt.map(({ markup }) => markup).join('')).children];
    for (const [i, element] of elements.entries()) {
      const now = rebuilt[i];
      const piece = now && this.#pieces.get(now.object.id);
      if (!piece) {
        if (now) this.#pieces.set(now.object.id, { ...now, element });
      } else if (adapt(piece.element, element)) Object.assign(piece, now);
      else {
        piece.element.replaceWith(element);
        Object.assign(piece, now, { element });
      }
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
    this.#order = order;
    for (let first = 0, i = 0; first < order.length; first += PLANE, i += 1) {
      const plane = this.#planes[i] ?? this.#newPlane();
      this.#planes[i] = plane;
      fill(plane, order.slice(first, first + PLANE));
    }
  }
}

/** Lays the pieces on the plane in their order. What else lies there belongs on the next ones. */
function fill(plane: Element, order: readonly Piece[]): void {
  if (!plane.firstElementChild) {
    plane.append(...order.map(({ element }) => element));
    return;
  }
  let place: Element | null = plane.firstElementChild;
  for (const { element } of order) {
    // One element has left its place here. It comes further on.
    if (place && place !== element && place.nextElementSibling === element) {
      place.remove();
      place = element;
    }
    if (place === element) place = element.nextElementSibling;
    else plane.insertBefore(element, place);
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

/** What else the object is drawn from: the very same as long as it looks the same. A part is drawn from its record alone. */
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
