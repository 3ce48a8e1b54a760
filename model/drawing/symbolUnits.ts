// Weld symbols between units and standards. Their lengths are stored in millimetres, whatever the standard.
import { isInch, MM_PER_INCH, type Units } from '#model/lengths.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';
import type { ReferenceLine, SymbolStandard, WeldSide, WeldSymbol } from '#model/symbol/weldSymbol.ts';
import type { DrawingDocument } from './document.ts';
import { applyUnits } from './drawingUnits.ts';
import { DEFAULT_SETTINGS } from './settings.ts';

/** The members that are lengths: of a side's size, and of the side itself. */
export const SIZE_KEYS = ['a', 'z', 's', 'leg1', 'leg2', 'throat', 'depth'] as const;
export const SIDE_KEYS = ['l', 'e', 'rootGap', 'rootFace'] as const;

function scaleMembers<Key extends string, Owner extends { [Name in Key]?: number }>(
  owner: Owner,
  keys: readonly Key[],
  k: number,
): Owner {
  const scaled = keys.flatMap((key) => (isFiniteNumber(owner[key]) ? [[key, owner[key] * k]] : []));
  return { ...owner, ...Object.fromEntries(scaled) };
}

/** A copy with every length multiplied; a side that is not there stays so. */
export function scaleSide<Side extends WeldSide | null | undefined>(side: Side, k: number): Side {
  if (!isRecord(side)) return side;
  const scaled = scaleMembers<(typeof SIDE_KEYS)[number], WeldSide>(side, SIDE_KEYS, k);
  return (isRecord(side.size) ? { ...scaled, size: scaleMembers(side.size, SIZE_KEYS, k) } : scaled) as Side;
}

type ChangeSide = (side: WeldSide) => WeldSide;

/** Changes the sides of one reference line. */
export function changeSides<Line extends ReferenceLine>(line: Line, change: ChangeSide): Line {
  let changed = line;
  for (const key of ['arrowSide', 'otherSide'] as const) {
    const side = line[key];
    const next = isRecord(side) ? change(side) : side;
    if (next !== side) changed = { ...changed, [key]: next };
  }
  return changed;
}

/** Changes the sides of every reference line. */
function changeSymbol(symbol: WeldSymbol, change: ChangeSide): WeldSymbol {
  const changed = changeSides(symbol, change);
  const lines = Array.isArray(symbol.extraRefs) ? symbol.extraRefs : [];
  const extraRefs = lines.map((line) => (isRecord(line) ? changeSides(line, change) : line));
  return extraRefs.some((line, i) => line !== lines[i]) ? { ...changed, extraRefs } : changed;
}

export function scaleSymbol(symbol: WeldSymbol, k: number): WeldSymbol {
  const scaled = changeSymbol(symbol, (side) => scaleSide(side, k));
  return isRecord(symbol.ndt) ? { ...scaled, ndt: scaleMembers(symbol.ndt, ['length'], k) } : scaled;
}

/** The units in which a symbol is written: the AS standard knows millimetres only. */
export const symbolDisplayUnits = (standard: SymbolStandard, units: Units): Units => (standard === 'AS' ? 'mm' : units);

export const symbolToDisplay = (symbol: WeldSymbol, units: Units): WeldSymbol =>
  isInch(units) ? scaleSymbol(symbol, 1 / MM_PER_INCH) : symbol;

/**
 * The same intermittent welds in another standard: ISO 2553 gives the gap between two elements, the others their pitch.
 * A spacing that would not be positive stays as it is.
 */
export function retargetSymbolStandard(symbol: WeldSymbol, from: SymbolStandard, to: SymbolStandard): WeldSymbol {
  if ((from === 'ISO2553') === (to === 'ISO2553')) return symbol;
  const sign = from === 'ISO2553' ? 1 : -1;
  return changeSymbol(symbol, (side) => {
    if (!isFiniteNumber(side.e) || !isFiniteNumber(side.l)) return side;
    const e = side.e + sign * side.l;
    return e > 0 ? { ...side, e } : side;
  });
}

/** Switches a draft to another symbol standard, with the units and the grid that are usual there. */
export function applyStandard(doc: DrawingDocument, standard: SymbolStandard): void {
  const { standard: oldStandard } = doc.settings;
  const { units, gridStep } = DEFAULT_SETTINGS[standard];
  applyUnits(doc, units);
  Object.assign(doc.settings, { standard, gridStep });
  if (standard === oldStandard) return;
  for (const object of doc.objects)
    if (object.type === 'weld' && isRecord(object.symbol))
      object.symbol = retargetSymbolStandard(object.symbol, oldStandard, standard);
}
