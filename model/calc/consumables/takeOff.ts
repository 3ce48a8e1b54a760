// Section and length of the welds of a drawing.
import { deepEqual } from '#model/deepEqual.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { pointInPolygon, type Vec } from '#model/geometry/geometry.ts';
import { polygonCentroid } from '#model/geometry/polygon.ts';
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import { branchGroups, branchLink } from '#model/joints/branch/standingBranches.ts';
import { summarize } from '#model/joints/branch/summary.ts';
import { grooveRegions } from '#model/passes/grooveSides.ts';
import { areaText, type ConsumablesToolState, lengthText } from './estimate.ts';
import { sectionFromRegions } from './sectionArea.ts';

type Taken = Partial<ConsumablesToolState> | undefined;

/** The section of the weld that is drawn in the view of the passes, else in that of the joint. */
export function takeGroove(doc: DrawingDocument, state: ConsumablesToolState): Taken {
  const drawn = weldIn(doc, 2) ?? weldIn(doc, 1);
  const section = sectionFromRegions(drawn?.regions ?? [], 0, 0);
  if (!drawn || !section) return undefined;
  return {
    areaSrc: 'drawing',
    drawGroove: areaText(state, section.groove),
    drawTop: drawn.isWhole ? '' : lengthText(state, section.topWidth),
  };
}

/**
 * The groove, or the passes where none of them lies in it. So it is with a fillet weld: the parts don't tell its size, and a
 * socket also has a gap at its bottom. `isWhole`: the outlines are those of the passes, which include the cap.
 */
function weldIn(doc: DrawingDocument, view: ViewNumber): { regions: (readonly Vec[])[]; isWhole: boolean } | undefined {
  const passes = doc.objects.flatMap((o) => (o.type === 'pass' && o.visible[view] ? [worldOutline(o)] : []));
  const grooves = Object.values(grooveRegions(doc, view, 'groove')).filter(Boolean);
  const isFilled = passes.some((pass) => grooves.some((groove) => pointInPolygon(polygonCentroid(pass), groove)));
  const isWhole = passes.length > 0 && !isFilled;
  const regions = isWhole ? passes : grooves;
  return regions.length > 0 ? { regions, isWhole } : undefined;
}

/** The mean seam and section of all branch connections. One that is drawn in two views counts once. */
export function takeBranches(doc: DrawingDocument, state: ConsumablesToolState): Taken {
  const kinds: BranchParams[] = [];
  for (const part of branchGroups(doc.objects)) {
    const p = branchLink(part)?.p;
    if (p && !kinds.some((known) => deepEqual({ ...known, fill: p.fill }, p))) kinds.push(p);
  }
  const sum = { count: 0, seam: 0, volume: 0 };
  for (const p of kinds) {
    const { seamOuter, volume } = summarize(p, 360);
    const count = Math.max(1, p.count);
    sum.count += count;
    sum.seam += seamOuter * count;
    sum.volume += volume * count;
  }
  if (!(sum.seam > 0)) return undefined;
  return {
    lenMode: 'branch',
    branchSeam: lengthText(state, sum.seam / sum.count, 1, 3),
    branchCount: String(sum.count),
    areaSrc: 'drawing',
    drawGroove: areaText(state, sum.volume / sum.seam),
    drawTop: '',
  };
}
