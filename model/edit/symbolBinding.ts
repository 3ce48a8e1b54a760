// Which weld symbols belong to a weld, and how one is attached to it.
import { current, isDraft } from 'immer';
import {
  type AnnotationAnchor,
  anchorFromPoint,
  anchorObject,
  resolveAnchor,
} from '#model/drawing/annotations/anchor.ts';
import { clampWeldOffset } from '#model/drawing/annotations/annotationWeld.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isPart, isWeldPart, type ViewNumber, type WeldAnnotation } from '#model/drawing/objects.ts';
import { worldPolygon } from '#model/drawing/parts/outline.ts';
import {
  add,
  type BBox,
  bboxOf,
  closestOnSegment,
  dist,
  inflate,
  pointInPolygon,
  sub,
  toLocal,
  type Vec,
} from '#model/geometry/geometry.ts';
import { distToPolygon, sidesOf } from '#model/geometry/polygon.ts';

/** Within this distance (mm) a symbol counts as being at a weld, an arrow tip or another part. */
export const NEAR_SYMBOL_MM = 6;
/** How far from the weld a symbol may point at a part that touches it. */
const NEIGHBOUR_REACH = 4 * NEAR_SYMBOL_MM;

interface Weld {
  id: string;
  group?: string;
  outline: readonly Vec[];
  /** All that is in reach lies in it. */
  box: BBox;
}

function weldsOf({ objects }: Pick<DrawingDocument, 'objects'>, ids: ReadonlySet<string>): Weld[] {
  return objects
    .filter((object) => ids.has(object.id))
    .filter(isPart)
    .map((part) => {
      const outline = worldPolygon(part);
      return { id: part.id, group: part.group, outline, box: inflate(bboxOf(outline), NEIGHBOUR_REACH) };
    });
}

const isWithin = (p: Vec, { box, outline }: Weld, reach: number): boolean =>
  p.x >= box.minX && p.x <= box.maxX && p.y >= box.minY && p.y <= box.maxY && distToPolygon(p, outline) <= reach;

/** The symbol points at one of the welds or at a part beside it, or is grouped with one. */
function isNear(doc: DrawingDocument, { anchor, group }: WeldAnnotation, welds: readonly Weld[]): boolean {
  if (group && welds.some((weld) => weld.group === group)) return true;
  const tip = resolveAnchor(doc, anchor);
  const around = tip ? welds.filter((weld) => isWithin(tip, weld, NEIGHBOUR_REACH)) : [];
  if (!tip || around.length === 0) return false;
  if (around.some((weld) => isWithin(tip, weld, NEAR_SYMBOL_MM))) return true;
  const part = findObject(doc, anchorObject(anchor) ?? '');
  const corners = part && isPart(part) ? worldPolygon(part) : [];
  return corners.some((corner) => welds.some((weld) => isWithin(corner, weld, NEAR_SYMBOL_MM)));
}

/** The symbols that are attached to one of the parts, and those that merely stand at one. */
export function symbolsForWelds(
  doc: DrawingDocument,
  ids: readonly string[],
): { attached: WeldAnnotation[]; nearby: WeldAnnotation[] } {
  const wanted = new Set(ids);
  const symbols = doc.objects.filter((object) => object.type === 'weld');
  const isAttached = ({ anchor }: WeldAnnotation) => wanted.has(anchorObject(anchor) ?? '');
  const others = symbols.filter((symbol) => !isAttached(symbol));
  const welds = others.length > 0 ? weldsOf(doc, wanted) : [];
  return { attached: symbols.filter(isAttached), nearby: others.filter((symbol) => isNear(doc, symbol, welds)) };
}

/** The attached symbols, and those to attach: the selected ones, then the others that stand at the welds. */
export function symbolsToBind(
  doc: DrawingDocument,
  welds: readonly string[],
  selection: readonly string[],
): { attached: WeldAnnotation[]; candidates: WeldAnnotation[] } {
  const { attached, nearby } = symbolsForWelds(doc, welds);
  const selected = new Set(selection);
  const chosen = doc.objects
    .filter((object) => object.type === 'weld')
    .filter((symbol) => selected.has(symbol.id) && !attached.includes(symbol));
  const candidates = new Set([...chosen, ...nearby]);
  return { attached, candidates: [...candidates].filter(({ anchor }) => resolveAnchor(doc, anchor)) };
}

/** The arrow ends on the part from now on and follows it; the reference line stays where it is. */
export function bindSymbolToWeld(doc: DrawingDocument, symbolId: string, partId: string): boolean {
  const symbol = findObject(doc, symbolId);
  const part = findObject(doc, partId);
  if (symbol?.type !== 'weld' || !part || !isPart(part)) return false;
  const tip = resolveAnchor(doc, symbol.anchor);
  const target = tip && nearestIn(worldPolygon(part), tip);
  if (!target) return false;
  symbol.offset = add(symbol.offset, sub(tip, target));
  symbol.anchor = { kind: 'obj', obj: partId, local: toLocal(part, target) };
  return true;
}

/**
 * The symbol once its arrow tip was dragged there: it points at the weld in which that lies, else at what a press of its
 * tool picks there. The reference line stays where it is.
 */
export function redirectedSymbol(
  doc: DrawingDocument,
  view: ViewNumber,
  symbol: WeldAnnotation,
  p: Vec,
  tol: number,
): Pick<WeldAnnotation, 'anchor' | 'offset'> | undefined {
  const weld = doc.objects
    .filter(isPart)
    .find((part) => part.visible[view] && isWeldPart(part) && pointInPolygon(p, worldPolygon(part)));
  const anchor: AnnotationAnchor = weld
    ? { kind: 'obj', obj: weld.id, local: toLocal(weld, p) }
    : anchorFromPoint(doc, view, p, tol);
  const [from, to] = [resolveAnchor(doc, symbol.anchor), resolveAnchor(doc, anchor)];
  if (!from || !to) return undefined;
  return { anchor, offset: clampWeldOffset(add(clampWeldOffset(symbol.offset), sub(from, to))) };
}

/** The point itself when it lies inside. */
function nearestIn(outline: readonly Vec[], p: Vec): Vec | undefined {
  if (distToPolygon(p, outline) === 0) return p;
  let nearest: Vec | undefined;
  for (const [a, b] of sidesOf(outline)) {
    const foot = closestOnSegment(p, a, b);
    if (!nearest || dist(p, foot) < dist(p, nearest)) nearest = foot;
  }
  return nearest;
}

/** Attaches each symbol to the first of the welds at which it stands, else to the first one. The result is their number. */
export function bindSymbols(doc: DrawingDocument, symbols: readonly WeldAnnotation[], ids: readonly string[]): number {
  const now = isDraft(doc) ? current(doc) : doc;
  const welds = weldsOf(now, new Set(ids));
  const targets = symbols.map((symbol) => welds.find((weld) => isNear(now, symbol, [weld])) ?? welds[0]);
  return symbols.filter(({ id }, i) => bindSymbolToWeld(doc, id, targets[i]?.id ?? '')).length;
}
