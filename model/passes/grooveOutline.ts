// The outline of a groove's cells, fitted to the parts: the steps of the raster would show in every pass.
import { bboxOf, dist, inflate, type Vec } from '#model/geometry/geometry.ts';
import { distinctPoints } from '#model/geometry/polygonOffset.ts';
import { type CellList, maskOf } from './cellSets.ts';
import { nearestOnObstacles, obstaclesIn, type Polygon } from './obstacles.ts';
import type { PartRaster } from './partRaster.ts';
import { simplifyClosed, traceOuter } from './rasterOutline.ts';

/** In cells: how far a corner of the parts lies from the raster's at most, and how far a face. */
const CORNER_REACH = 2;
const FACE_REACH = 0.8;
const TOLERANCE = 0.75;

export function outlineOf({ g, outlines }: PartRaster, cells: CellList): Polygon | undefined {
  const ring = traceOuter(g, maskOf(g, cells));
  if (!ring) return undefined;
  const [cornerReach, faceReach] = [CORNER_REACH * g.cell, FACE_REACH * g.cell];
  const around = obstaclesIn(outlines, inflate(bboxOf(ring), cornerReach));
  const corners = around.flat();
  const fitted = ring.map(
    (p) => nearestCorner(p, corners, cornerReach) ?? nearestOnObstacles(p, around, faceReach) ?? p,
  );
  return simplifyClosed(distinctPoints(fitted), TOLERANCE * g.cell);
}

function nearestCorner(p: Vec, corners: readonly Vec[], reach: number): Vec | undefined {
  let [nearest, least]: [Vec | undefined, number] = [undefined, reach];
  for (const corner of corners) {
    const distance = dist(p, corner);
    if (distance < least) [nearest, least] = [corner, distance];
  }
  return nearest;
}
