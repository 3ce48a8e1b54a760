// Edits of where welds run along the joint.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { listedObjects } from '#model/drawing/objectList.ts';
import { isPart, isWeldPart } from '#model/drawing/objects.ts';
import type { ZExtent } from '#model/drawing/parts/extent.ts';
import { numberFromText } from '#model/typedNumber.ts';

/** Gives all listed welds the extent; other objects have none. */
export function writeExtent(doc: DrawingDocument, ids: readonly string[], extent: ZExtent): void {
  for (const part of listedObjects(doc, new Set(ids)).filter(isPart).filter(isWeldPart)) {
    if (extent.kind === 'full') delete part.extent;
    else part.extent = extent;
  }
}

export type SpotExtent = Extract<ZExtent, { kind: 'spot' }>;

/** Spots at the typed places, "10; 35 60" in mm. Without any they are counted again. */
export function withSpotPositions({ size, ...counted }: SpotExtent, text: string): SpotExtent {
  const places = text.split(/[,;\s]+/).map((place) => numberFromText(place) ?? -1);
  const points = places.filter((place) => place >= 0);
  if (points.length > 0) return { kind: 'spot', points, size };
  const { n, pitch, start } = counted.points === undefined ? counted : { n: 1, pitch: 0, start: 0 };
  return { kind: 'spot', n, pitch, start, size };
}
