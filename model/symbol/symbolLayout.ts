// The layout of a whole weld symbol: the reference line at the arrow, and the further operations stacked above it.
import { type BBox, newVec, type Vec } from '#model/geometry/geometry.ts';
import { computeBounds, type SymbolItem, type SymbolRole, SymbolSheet, translateItem } from './symbolItems.ts';
import { layoutSingle } from './symbolLine.ts';
import { type SymbolLayoutOptions, symbolSetting } from './symbolSetting.ts';
import type { Approximation } from './symbolSide.ts';
import type { ReferenceLine, SymbolStandard, WeldSymbol } from './weldSymbol.ts';

export interface WeldSymbolLayout {
  standard: SymbolStandard;
  /** In drawing order. */
  items: readonly SymbolItem[];
  bounds: BBox;
  /** Also known when no arrow is drawn. */
  arrowTip: Vec;
  referenceLine: { x1: number; x2: number; y: number };
  symbolCenterX: number;
  warnings: readonly string[];
  approximations: readonly Approximation[];
}

const LINE_GAP = 1.5;
/** What stands at the ends of the first line leaves the room above it to the further lines. */
const BESIDE: SymbolRole[] = ['field', 'tail', 'tail-text', 'all-around'];

/** The symbol's lengths are in the units of the options. */
export function layoutWeldSymbol(
  symbol: WeldSymbol,
  standard: SymbolStandard,
  opts: SymbolLayoutOptions = {},
): WeldSymbolLayout {
  const stored = Array.isArray(symbol.extraRefs) ? symbol.extraRefs : [];
  const refs = stored.filter((ref) => ref?.arrowSide || ref?.otherSide);
  const first = layoutSingle(symbol, standard, opts);
  if (refs.length === 0) return first;

  const modifiers = { staggered: symbol.modifiers?.staggered };
  const layoutFurther = (minReferenceLength: number) =>
    refs.map(({ arrowSide, otherSide }: ReferenceLine) => {
      const bare = { ...opts, minReferenceLength, noArrow: true, noTail: true };
      return layoutSingle({ arrowSide, otherSide, modifiers }, standard, bare);
    });
  const further = layoutFurther(first.referenceLine.x2);
  const longest = Math.max(...further.map((line) => line.referenceLine.x2));
  if (longest <= first.referenceLine.x2 + 1e-9) return stack(first, further, opts);
  // All lines end at the same place.
  const widened = layoutSingle(symbol, standard, { ...opts, minReferenceLength: longest });
  return stack(widened, layoutFurther(longest), opts);
}

function stack(first: WeldSymbolLayout, further: WeldSymbolLayout[], options: SymbolLayoutOptions): WeldSymbolLayout {
  const { lineWidth, fontSize, arrowLeft } = symbolSetting(first.standard, options);
  const sheet = new SymbolSheet(lineWidth, fontSize);
  sheet.items.push(...first.items);
  const content = computeBounds(first.items.filter((item) => !BESIDE.includes(item.role)));
  let top = Math.min(-lineWidth, content.minY);
  let y = 0;
  for (const line of further) {
    y = top - LINE_GAP - Math.max(lineWidth, line.bounds.maxY);
    top = y + Math.min(-lineWidth, line.bounds.minY);
    for (const item of line.items) sheet.items.push(translateItem(item, y));
  }
  const x = arrowLeft ? 0 : first.referenceLine.x2;
  sheet.line('reference', newVec(x, 0), newVec(x, y));
  const lines = [first, ...further];
  return {
    ...first,
    items: sheet.items,
    bounds: computeBounds(sheet.items),
    warnings: lines.flatMap((line) => line.warnings),
    approximations: lines.flatMap((line) => line.approximations),
  };
}
