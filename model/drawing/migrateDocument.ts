// Brings a document of an earlier revision to the current content rules.
import { cross, dist, isVec, sub } from '#model/geometry/geometry.ts';
import { isInch, MM_PER_INCH, withoutFractions } from '#model/lengths.ts';
import { isFiniteNumber, isRecord } from '#model/read.ts';
import { scaleNumbersInText } from '#model/wps/typedNumbers.ts';
import { DOC_REV, type DrawingDocument } from './document.ts';
import type { DrawingObject } from './objects.ts';
import { scaleSymbol } from './symbolUnits.ts';

/** Changes the document in place. One of a later revision keeps its number. */
export function migrateDocument(doc: DrawingDocument): void {
  const rev = isFiniteNumber(doc.rev) ? doc.rev : 1;
  // Revision 1 stored the lengths of AWS symbols in inches.
  if (rev < 2 && doc.settings.standard === 'AWSA2.4')
    for (const object of doc.objects)
      if (object.type === 'weld' && isRecord(object.symbol)) object.symbol = scaleSymbol(object.symbol, MM_PER_INCH);
  // Until revision 2 the pass lengths of an inch drawing were inches.
  if (rev < 3 && isInch(doc.settings.units))
    for (const row of doc.wps.rows)
      if (row.lengthMm?.trim()) row.lengthMm = scaleText(withoutFractions(row.lengthMm), MM_PER_INCH);
  for (const object of doc.objects) markCrossingAxis(object);
  doc.rev = Math.max(rev, DOC_REV);
}

/** Multiplies every number in a typed text: with 25.4, "1,5-2" becomes "38.1-50.8". */
export const scaleText = (text: string, k: number): string => scaleNumbersInText(text, k, 2);

/**
 * Marks a shape whose outline lies on both sides of its axis: revolved about it, the body would run through itself.
 * Tells whether it did.
 */
export function markCrossingAxis(object: DrawingObject): boolean {
  if (object.type !== 'shape' || object.axisNoRevolve !== undefined || !Array.isArray(object.pts)) return false;
  const { a, b } = object.axis ?? {};
  const pts = object.pts.filter(isVec);
  if (!isVec(a) || !isVec(b) || pts.length < 3) return false;
  const length = dist(a, b);
  if (length < 1e-9) return false;
  let [low, high] = [0, 0];
  for (const p of pts) {
    const distance = cross(sub(p, a), sub(b, a)) / length;
    low = Math.min(low, distance);
    high = Math.max(high, distance);
  }
  const tolerance = Math.max(0.5, 0.05 * (high - low));
  if (low >= -tolerance || high <= tolerance) return false;
  object.axisNoRevolve = true;
  return true;
}
