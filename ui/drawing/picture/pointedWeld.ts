// Which weld a picture of a joint is about.
import { resolveAnchor } from '#model/drawing/annotations/anchor.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { dist, type Vec } from '#model/geometry/geometry.ts';

/** Passes whose corners come this close belong to one weld (mm). */
const NEAR = 4;

type Outline = readonly Vec[];

/** The corners of the passes at which the first weld symbol points, else of the first weld. None without passes. */
export function pointedWeld(doc: DrawingDocument, objects: readonly DrawingObject[]): Vec[] | undefined {
  const passes = objects.filter((o) => o.type === 'pass').map(worldOutline);
  const welds = clusters(passes.filter((outline) => outline.length > 0));
  const symbol = objects.find((o) => o.type === 'weld');
  const arrow = symbol && resolveAnchor(doc, symbol.anchor);
  const away = (outlines: Outline[]) => (arrow ? Math.min(...outlines.flat().map((p) => dist(p, arrow))) : 0);
  const weld = welds.reduce<Outline[] | undefined>(
    (best, next) => (best && away(best) <= away(next) ? best : next),
    undefined,
  );
  return weld?.flat();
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
