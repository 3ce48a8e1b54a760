// The dimensions and weld symbols of a drawing as short labels that float over its 3D picture.
import { anchorObject, resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import { resolveDimension } from '#model/drawing/annotations/dimension.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isPart, type ViewNumber, type WeldAnnotation } from '#model/drawing/objects.ts';
import { extentLabel } from '#model/drawing/parts/extent.ts';
import { symbolDisplayUnits } from '#model/drawing/symbolUnits.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { formatLength, type Units } from '#model/lengths.ts';
import { shortNumber } from '#model/rounding.ts';
import { isoLengthText, marked, type NumberFormat } from '#model/symbol/symbolTexts.ts';
import type { WeldSide } from '#model/symbol/weldSymbol.ts';

export interface OverlayItem {
  id: string;
  kind: 'dim' | 'weld';
  /** In drawing coordinates. */
  p: Vec;
  text: string;
}

const mmFmt: NumberFormat = (mm) => shortNumber(mm, 3);
const lengthFmt = (units: Units, den: number): NumberFormat =>
  units === 'mm' ? mmFmt : (mm) => formatLength(mm, units, den);

/** The dimensions that the given view shows, and the weld symbols of both views. */
export function overlayItems(doc: DrawingDocument, view: ViewNumber): OverlayItem[] {
  return doc.objects.flatMap((object): OverlayItem[] => {
    const { id, visible } = object;
    if (object.type === 'dimension') {
      const drawn = visible[view] && resolveDimension(doc, object);
      if (!drawn) return [];
      const { at, base, sub = '' } = drawn.text;
      return [{ id, kind: 'dim', p: at, text: base + sub }];
    }
    const p = object.type === 'weld' && (visible[1] || visible[2]) && resolveAnchor(doc, object.anchor);
    return p ? [{ id, kind: 'weld', p, text: weldText(doc, object) }] : [];
  });
}

/** "a5 / z3 · 3 × 50 (100)": both sides, and how the weld under the symbol runs unless they say it already. */
function weldText(doc: DrawingDocument, { anchor, symbol }: WeldAnnotation): string {
  const { standard, units, inchFraction } = doc.settings;
  const shown = symbolDisplayUnits(standard, units);
  const format = lengthFmt(shown, inchFraction);
  const sides = [symbol?.arrowSide, symbol?.otherSide].map((side) => sideText(side, format));
  const text = sides.filter(Boolean).join(' / ');
  const part = findObject(doc, anchorObject(anchor) ?? '');
  const extent = part && isPart(part) && !text.includes('×') ? part.extent : undefined;
  return [text, extentLabel(extent, shown === 'mm' ? undefined : format)].filter(Boolean).join(' · ') || '⊿';
}

/** "a5 3×50(100)" */
export function sideText(side: WeldSide | null | undefined, format = mmFmt): string {
  if (!side) return '';
  const { size, n, l } = side;
  const sizes = marked('a', size?.a, format) || marked('z', size?.z, format) || marked('s', size?.s, format);
  const length = n && l ? isoLengthText(side, format) : marked('', l || undefined, format);
  return [sizes, length].filter(Boolean).join(' ');
}
