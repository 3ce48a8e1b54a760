// What of a drawing is worth drawing: zoomed in, most of it is out of sight.
import { type BBox, bboxIntersects } from '#model/geometry/geometry.ts';
import { oncePerVersion } from '#model/perRecord.ts';
import type { LevelOfDetail } from '../look/lod.ts';
import { boxOfShape, type Thing } from './thing.ts';

const boxOf = oncePerVersion(({ shape }: Thing): BBox => boxOfShape(shape));

/** The things in the region (mm). `kept` is drawn wherever it lies. */
export const seenThings = (
  things: readonly Thing[],
  region: BBox,
  lod: LevelOfDetail,
  kept: string | undefined,
): readonly Thing[] =>
  things.filter((thing) => isShown(thing, lod) && (thing.id === kept || bboxIntersects(boxOf(thing), region)));

/** What was dismissed shows only from near. */
export const isShown = (thing: Thing, lod: LevelOfDetail): boolean =>
  thing.kind !== 'mark' || thing.status !== 'dismissed' || lod === 2;
