// What a weld symbol says of how its weld is repeated along the joint: n × l (e), in line or staggered.
import { anchorObject } from '#model/drawing/annotations/anchor.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { listedObjects } from '#model/drawing/objectList.ts';
import { isPart, type WeldAnnotation } from '#model/drawing/objects.ts';
import { extentSymbolFields, type ZExtent } from '#model/drawing/parts/extent.ts';
import { changeSides } from '#model/drawing/symbolUnits.ts';
import { withoutMissing } from '#model/read.ts';
import type { SymbolStandard, WeldSymbol } from '#model/symbol/weldSymbol.ts';

export interface SymbolSuggestion {
  n?: number;
  /** Millimetres. */
  l?: number;
  e?: number;
  staggered: boolean;
}

/** The extent of the weld to which the symbol is attached. */
export function attachedExtent(doc: DrawingDocument, { anchor }: WeldAnnotation): ZExtent | undefined {
  const part = findObject(doc, anchorObject(anchor) ?? '');
  return part && isPart(part) ? part.extent : undefined;
}

/** None for a weld over the whole length. */
export function symbolPatchFromExtent(
  extent: ZExtent | undefined,
  standard: SymbolStandard,
): SymbolSuggestion | undefined {
  const fields = extentSymbolFields(extent);
  if (!fields) return undefined;
  const { n, l, e, staggered = false } = fields;
  // ISO 2553 gives the gap between two elements, the others the distance of their centres.
  const isPitch = standard !== 'ISO2553' && l !== undefined && e !== undefined;
  return withoutMissing({ n, l, e: isPitch ? l + e : e, staggered });
}

/** Says so on both sides of the line at the arrow, in place of what stood there. */
export function withSuggestion(symbol: WeldSymbol, { n, l, e, staggered }: SymbolSuggestion): WeldSymbol {
  const modifiers = withoutMissing({ ...symbol.modifiers, staggered: staggered || undefined });
  return withoutMissing({
    ...changeSides(symbol, (side) => withoutMissing({ ...side, n, l, e })),
    modifiers: Object.keys(modifiers).length > 0 ? modifiers : undefined,
  });
}

export function writeSuggestion(
  doc: DrawingDocument,
  symbols: readonly WeldAnnotation[],
  suggestion: SymbolSuggestion,
): void {
  const ids = new Set(symbols.map(({ id }) => id));
  for (const object of listedObjects(doc, ids))
    if (object.type === 'weld') object.symbol = withSuggestion(object.symbol, suggestion);
}
