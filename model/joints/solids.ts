// The 3D bodies of a part that a builder has placed.
import type { Part } from '#model/drawing/objects.ts';
import type { Solid3dSpec } from '#model/drawing/parts/solid3d.ts';
import { clean, cleanVec, dirToLocal, toLocal, type Vec } from '#model/geometry/geometry.ts';

/** Gives the part its bodies, which come in the builder's frame and are stored in the part's own: they follow it. */
export function setSolids(part: Part, specs: readonly Solid3dSpec[]): void {
  const point = (p: Vec) => cleanVec(toLocal(part, p));
  const direction = (d: Vec) => cleanVec(dirToLocal(part, d));
  part.solid3d = specs.map((spec): Solid3dSpec => {
    if (spec.kind === 'branch') return { ...spec, base: point(spec.base), u: direction(spec.u) };
    if (spec.kind === 'revolve') {
      return { ...spec, a: point(spec.a), b: point(spec.b), ...(spec.prof && { prof: spec.prof.map(point) }) };
    }
    const { rings, hole } = spec;
    return {
      ...spec,
      rings: rings.map(({ p, n, ro, ri }) => ({ p: point(p), n: direction(n), ro: clean(ro), ri: clean(ri) })),
      ...(hole && { hole: { c: point(hole.c), u: direction(hole.u), r: hole.r } }),
    };
  });
}
