// A branch connection as a section along or across the main pipe.
import type { Part } from '#model/drawing/objects.ts';
import { assignGroup } from '#model/edit/groups.ts';
import { newVec, type Vec } from '#model/geometry/geometry.ts';
import { type BuiltObjects, builtObjects, centredOn } from '../placing.ts';
import { type BranchParams, normalizeBranch, type RawBranch } from './branchParams.ts';
import { buildLong } from './longView.ts';
import { buildSide } from './sideView.ts';

/** What every part remembers of its connection. */
export interface BranchLink {
  p: BranchParams;
  /** "side" is the section across the main pipe, any other text the one along it. */
  view: string;
  role: string;
  /** Where the part lay in the builder's frame. */
  o: Vec;
}

/** The connection in the builder's frame, as a group: the parts, then their dimensions. */
export function assemble(view: string, raw: RawBranch): BuiltObjects {
  const { p } = normalizeBranch(raw);
  const { parts, dims } = view === 'side' ? buildSide(p) : buildLong(p);
  const stored = { ...p };
  const tagged = Object.entries(parts).map(
    ([role, part]): Part => ({ ...part, branch: { p: stored, view, role, o: newVec(part.x, part.y) } }),
  );
  const { objects, selectIds } = builtObjects(tagged, dims);
  return { objects: assignGroup(objects), selectIds };
}

/** A new connection, centred on the point by the outlines of its parts. */
export const makeBranchJoint = (view: string, at: Vec = newVec(0, 0), raw: RawBranch = {}): BuiltObjects =>
  centredOn(at, assemble(view, raw));
