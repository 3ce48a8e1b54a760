// The drawing as bodies in space: every part runs along the depth of the joint, what belongs to a pipe round its axis.
import { type Axis, partAxisWorld, passAxes, worldAxis } from '#model/drawing/axes.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { isPart, type Part, type PassPart, passSideOf, type RodPart } from '#model/drawing/objects.ts';
import { worldHole, worldOutline, worldPolygon } from '#model/drawing/parts/outline.ts';
import { allToWorld, dirToWorld, dot, newVec, toWorld, type Vec } from '#model/geometry/geometry.ts';
import { offsetPolygon } from '#model/geometry/polygonOffset.ts';
import { revolveKey, revolveOf } from '#model/geometry/revolve.ts';
import { clipGE } from '#model/geometry/slicing.ts';
import { branchExcluder, branchSceneMeshes } from '#model/joints/branch/branchScene.ts';
import { applyZ, type MeshSpec } from './meshSpec.ts';
import { solidSpecs } from './partSolids.ts';
import { DEFAULT_DEPTH, zLayout } from './zLayout.ts';

export interface ExtrudeOptions {
  /** The depth of the joint, in mm. */
  depth: number;
  /** Pipe walls and the welds on them are swept about the pipe's axis; parts bring their own bodies. */
  revolveTubes: boolean;
  tubeSweepDeg: number;
  /** How far passes are grown (mm), so that they stand out of what they lie in. */
  passInflate: number;
  /** Passes end where they say, instead of a little beyond. */
  exactZ: boolean;
}

const DEFAULT_EXTRUDE: ExtrudeOptions = {
  depth: DEFAULT_DEPTH,
  revolveTubes: true,
  tubeSweepDeg: 180,
  passInflate: 0.35,
  exactZ: false,
};
/** How far a pass runs past both ends of its range, and how much farther each next one: no two faces coincide. */
const PASS_OVERSHOOT = 0.4;
const PASS_Z_STAGGER = 0.01;

/**
 * In the order of the drawing, branch connections last. Parts that are hidden in 3D or have no geometry are left out.
 */
export function buildMeshes(
  { objects }: Pick<DrawingDocument, 'objects'>,
  options: Partial<ExtrudeOptions> = {},
): MeshSpec[] {
  const { revolveTubes, tubeSweepDeg, passInflate, exactZ, ...given } = { ...DEFAULT_EXTRUDE, ...options };
  const depth = given.depth > 0 ? given.depth : DEFAULT_DEPTH;
  const isReplaced = branchExcluder(objects);
  const parts = objects.filter(isPart).filter((part) => part.visible['3d'] !== false && !isReplaced(part));
  const layout = zLayout(parts, depth);
  const axisOfPass = revolveTubes ? passAxes(parts) : () => undefined;
  const sweptWalls = new Set<string>();
  let passes = 0;

  const swept = (outline: readonly Vec[], axis: Axis | undefined, sweepDeg = tubeSweepDeg) => {
    const revolve = axis && revolveOf(outline, axis.a, axis.b, sweepDeg);
    return revolve && { revolve };
  };

  function passSpec(pass: PassPart, base: MeshSpec): MeshSpec {
    const grown = passInflate > 0 ? offsetPolygon(base.outline, passInflate) : [];
    const outline = grown.length < 3 ? base.outline : grown;
    const beyond = exactZ ? 0 : PASS_OVERSHOOT + passes * PASS_Z_STAGGER;
    passes += 1;
    return {
      ...base,
      outline,
      z0: base.z0 - beyond,
      depth: base.depth + 2 * beyond,
      side: passSideOf(pass),
      ...swept(outline, axisOfPass(outline)),
    };
  }

  /** None for the second half of a pipe wall: swept, both halves are the same body. */
  function wallSpec(part: Part, base: MeshSpec): MeshSpec | undefined {
    const wall = swept(sideOfAxis(part, base.outline), revolveTubes ? partAxisWorld(part) : undefined);
    if (!wall) return base;
    const key = revolveKey(wall.revolve);
    if (sweptWalls.has(key)) return undefined;
    sweptWalls.add(key);
    return { ...base, ...wall };
  }

  function specOf(part: Part, base: MeshSpec): MeshSpec | undefined {
    if (part.type === 'pass') return passSpec(part, base);
    if (part.type === 'tube')
      return { ...base, ...swept(worldOutline(part), revolveTubes ? worldAxis(part) : undefined) };
    if (part.type === 'rod') return { ...base, ...swept(halfOf(part), worldAxis(part), 360) };
    if (part.type === 'section') return { ...base, hole: worldHole(part) };
    return wallSpec(part, base);
  }

  const bodies = parts.flatMap((part) => {
    const outline = worldPolygon(part);
    if (outline.length < 3) return [];
    const base: MeshSpec = { id: part.id, type: part.type, outline, z0: -depth / 2, depth };
    if (part.solid3d && part.type !== 'pass' && revolveTubes) return solidSpecs(part, base, tubeSweepDeg);
    const spec = specOf(part, part.seam ? { ...base, seam: true } : base);
    return spec ? applyZ(spec, layout.get(part.id), depth) : [];
  });
  const branches = branchSceneMeshes(objects).map(({ id, role, tri }): MeshSpec => {
    const surface = { id, outline: [], z0: 0, depth: 0, tri };
    return role === 'weld' ? { ...surface, type: 'pass', side: 'A' } : { ...surface, type: 'tube' };
  });
  return [...bodies, ...branches];
}

/** A plate with its axis inside is a bar: its upper half is swept, in which a groove from one side lies. */
function sideOfAxis(part: Part, outline: readonly Vec[]): readonly Vec[] {
  if (part.type !== 'plate' || part.axisY === undefined || Math.abs(part.axisY) >= part.t / 2) return outline;
  const up = dirToWorld(part, newVec(0, -1));
  return clipGE(outline, up, dot(up, toWorld(part, newVec(0, part.axisY))));
}

/** The half of a rod's outline on one side of its centre line. */
function halfOf(rod: RodPart): Vec[] {
  const [x, y] = [rod.l / 2, rod.d / 2];
  return allToWorld(rod, [newVec(-x, 0), newVec(-x, y), newVec(x, y), newVec(x, 0)]);
}
