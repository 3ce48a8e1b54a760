// Where a small picture of a joint should look: at its weld, with the symbol.

import { resolveAnchor } from '../../../model/drawing/annotations/anchor.ts';
import { annotationBBox } from '../../../model/drawing/annotations/annotations.ts';
import type { DrawingDocument } from '../../../model/drawing/document.ts';
import { worldOutline } from '../../../model/drawing/parts/outline.ts';
import { type BBox, bboxOf, dist, inflate, unionBBox, type Vec } from '../../../model/geometry/geometry.ts';

/** Passes whose corners come this close belong to one weld (mm). */
const NEAR = 4;
/** Around the weld, at least (mm) and in its own size. */
const [ROOM, SHARE] = [18, 1.6];

type Outline = readonly Vec[];

/** In mm of the drawing; none without passes in view 2. */
export function focusRegion(doc: DrawingDocument): BBox | undefined {
  const shown = doc.objects.filter(({ visible }) => visible[2]);
  const welds = clusters(shown.filter((o) => o.type === 'pass').map(worldOutline));
  const symbols = shown.filter((o) => o.type === 'weld');
  const arrow = symbols[0] && resolveAnchor(doc, symbols[0].anchor);
  const away = (outlines: Outline[]) => (arrow ? Math.min(...outlines.flat().map((p) => dist(p, arrow))) : 0);
  const weld = welds.reduce<Outline[] | undefined>(
    (best, next) => (best && away(best) <= away(next) ? best : next),
    undefined,
  );
  if (!weld) return undefined;

  const { minX, minY, maxX, maxY } = bboxOf(weld.flat());
  const room = Math.max(ROOM, SHARE * Math.max(maxX - minX, maxY - minY));
  const region = { minX: minX - 1.4 * room, minY: minY - room, maxX: maxX + 1.4 * room, maxY: maxY + room };
  const boxes = symbols.map((symbol) => annotationBBox(doc, symbol)).filter((box) => box !== null);
  return boxes.map((box) => inflate(box, 3)).reduce(unionBBox, region);
}

function clusters(outlines: readonly Outline[]): Outline[][] {
  let found: Outline[][] = [];
  for (const outline of outlines) {
    const joined = found.filter((cluster) => cluster.some((other) => areNear(outline, other)));
    found = [...found.filter((cluster) => !joined.includes(cluster)), [outline, ...joined.flat()]];
  }
  return found;
}

const areNear = (one: Outline, other: Outline): boolean =>
  one.some((p) => other.some((q) => Math.abs(p.x - q.x) < NEAR && Math.abs(p.y - q.y) < NEAR));
