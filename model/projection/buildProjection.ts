// The drawing seen from above, from below or from the left: its parts as the 3D view extrudes them, drawn flat.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, isWeldPart } from '#model/drawing/objects.ts';
import { worldOutline } from '#model/drawing/parts/outline.ts';
import { add, type BBox, bboxOf, inflate, newVec, type Vec } from '#model/geometry/geometry.ts';
import { formatLength } from '#model/lengths.ts';
import { buildMeshes } from '#model/scene3d/buildMeshes.ts';
import { DEFAULT_DEPTH } from '#model/scene3d/zLayout.ts';
import { lookUpAbove } from './above.ts';
import { type AxisSegments, consolidate, edgesAcross, edgesAlong } from './edgeLines.ts';
import { type Lanes, layLanes, type ProjectionDim, type ProjectionNote, type Shown } from './lanes.ts';
import { newPrism, type Prism, type ProjectionKind, projPoint, rectOf } from './prism.ts';
import { mergeWelds, type ProjectionWeld, type WeldArea, weldAreas, weldOutline } from './weldZone.ts';

export interface ProjectionLine {
  a: Vec;
  b: Vec;
  hidden: boolean;
  /** An edge of a part, or of all welds that touch. */
  kind: 'edge' | 'weld';
}

/** On paper, in mm: the top view keeps the section's x, the side view its y. */
export interface Projection {
  kind: ProjectionKind;
  lines: ProjectionLine[];
  welds: ProjectionWeld[];
  dims: ProjectionDim[];
  notes: ProjectionNote[];
  /** With some room around; null when there is nothing to see. */
  bbox: BBox | null;
  /** How many bodies are left out, because the 3D view doesn't make them by extruding. */
  skipped: number;
}

/** Around the view, and past each note (mm). */
const MARGIN = 4;

/** With lengths in the drawing's own units. */
export function projectionFor(doc: DrawingDocument, kind: ProjectionKind, hidden: boolean, wider = 1): Projection {
  const { units, inchFraction } = doc.settings;
  return buildProjection(doc, kind, { hidden, fmt: (mm) => formatLength(mm, units, inchFraction), wider });
}

interface ProjectionOptions {
  /** Also draw what lies behind something else. */
  hidden?: boolean;
  fmt?: (mm: number) => string;
  /** How many times more room than usual is left for what is written beside the view. */
  wider?: number;
}

export function buildProjection(
  doc: DrawingDocument,
  kind: ProjectionKind,
  { hidden = true, fmt = (mm) => formatLength(mm, 'mm'), wider = 1 }: ProjectionOptions = {},
): Projection {
  const { view3dDepth = 0 } = doc.settings;
  const depth = view3dDepth > 0 ? view3dDepth : DEFAULT_DEPTH;
  const { prisms, skipped } = prismsOf(doc, kind, depth);
  if (prisms.length === 0) return { kind, lines: [], welds: [], dims: [], notes: [], bbox: null, skipped };

  const reach = bboxOf(prisms.flatMap(({ uMin, uMax, s0, s1 }) => [newVec(uMin, s0), newVec(uMax, s1)]));
  const shown: Shown = { kind, prisms, across: [reach.minX, reach.maxX], along: [reach.minY, reach.maxY] };
  const { lines, welds } = picture(shown);
  const lanes = layLanes(doc, shown, depth, { fmt, wider });
  const isShown = (piece: { hidden: boolean }) => hidden || !piece.hidden;
  return {
    kind,
    lines: lines.filter(isShown),
    welds: welds.filter(isShown),
    ...lanes,
    bbox: boxAround(shown, lanes, wider * MARGIN),
    skipped,
  };
}

/** What the 3D view extrudes. Holes of hollow sections are not seen from the side. */
function prismsOf(doc: DrawingDocument, kind: ProjectionKind, depth: number) {
  const parts = new Map(doc.objects.filter(isPart).map((part) => [part.id, part]));
  const skipped = new Set<string>();
  const prisms: Prism[] = [];
  const meshes = buildMeshes(doc, { depth, exactZ: true, passInflate: 0 });
  for (const { id, revolve, tri, side = 'A', z0, depth: length } of meshes) {
    const part = parts.get(id);
    if (!part || revolve || tri || part.solid3d) {
      skipped.add(id);
      continue;
    }
    const outline = worldOutline(part); // without the zigzags of break lines
    const s0 = z0 + depth / 2;
    const source = { id, s0, s1: s0 + length, weld: isWeldPart(part), side };
    if (outline.length >= 3) prisms.push(newPrism(source, kind, outline));
  }
  return { prisms, skipped: skipped.size };
}

function picture({ kind, prisms }: Shown): Pick<Projection, 'lines' | 'welds'> {
  const aboveOf = lookUpAbove(prisms);
  const edges: AxisSegments = { along: [], across: [] };
  const areas: WeldArea[] = [];
  for (const prism of prisms) {
    const above = aboveOf(prism);
    if (prism.weld) areas.push(...weldAreas(prism, above));
    else {
      edges.along.push(...edgesAlong(prism, above));
      edges.across.push(...edgesAcross(prism, above));
    }
  }
  return {
    lines: [...linesOf(kind, 'edge', edges), ...linesOf(kind, 'weld', weldOutline(areas))],
    welds: mergeWelds(areas.map(({ u, s, ...weld }) => ({ ...weld, rect: rectOf(kind, u, s) }))),
  };
}

function linesOf(kind: ProjectionKind, of: ProjectionLine['kind'], { along, across }: AxisSegments): ProjectionLine[] {
  const line = (a: Vec, b: Vec, hidden: boolean) => ({ a, b, hidden, kind: of });
  return [
    ...consolidate(along).map(({ c: u, r, hidden }) =>
      line(projPoint(kind, u, r[0]), projPoint(kind, u, r[1]), hidden),
    ),
    ...consolidate(across).map(({ c: s, r, hidden }) =>
      line(projPoint(kind, r[0], s), projPoint(kind, r[1], s), hidden),
    ),
  ];
}

function boxAround({ kind, across, along }: Shown, { dims, notes }: Lanes, margin: number): BBox {
  const corners = [projPoint(kind, across[0], along[0]), projPoint(kind, across[1], along[1])];
  const texts = notes.map(({ at, vertical }) => add(at, vertical ? newVec(margin, 0) : newVec(0, margin)));
  return inflate(bboxOf([...corners, ...dims.flatMap(({ a, b }) => [a, b]), ...texts]), margin);
}
