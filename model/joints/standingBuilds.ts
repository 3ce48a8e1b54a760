// The builds that stand in a drawing, found by what their parts remember.
import { deepEqual } from '#model/deepEqual.ts';
import { type DrawingObject, isPart, type Part } from '#model/drawing/objects.ts';
import type { Placement } from '#model/geometry/geometry.ts';
import { composePlacement, isSamePlacement, solvePlacement } from './placement.ts';

/** What a part remembers of the build that made it. */
interface BuildTag {
  kind: string;
  /** The parameters of the whole build. */
  p: object;
  /** Tells the parts of one build apart. */
  role: string;
  /** Where the part lay in the builder's frame. */
  home: Placement;
}
/** Reads the tags of one family of builds; parts of others have none. */
export type TagReader = (part: Part) => BuildTag | undefined;

interface Member {
  part: Part;
  tag: BuildTag;
}
/** The parts of one build in a drawing. The first one tells where the whole stands. */
export type StandingBuild = [Member, ...Member[]];

/** Where the builder's frame lies in the drawing. */
export const frameOf = ([{ part, tag }]: StandingBuild): Placement => solvePlacement(part, tag.home);

/** The parts where they stood before any was moved by itself. */
export const asBuilt = (build: StandingBuild): Part[] =>
  build.map(({ part, tag }) => ({ ...part, ...composePlacement(frameOf(build), tag.home) }));

const isAlike = ([{ tag }]: StandingBuild, { kind, p }: BuildTag): boolean => tag.kind === kind && deepEqual(tag.p, p);
const isGrouped = ([{ part }]: StandingBuild, { group }: Part): boolean => part.group === group;
const isInPlace = (build: StandingBuild, { part, tag }: Member): boolean =>
  isSamePlacement(part, composePlacement(frameOf(build), tag.home));

/**
 * Every build of the family, in the drawing's order. A user may have grouped one with anything, also with copies of itself:
 * those stand in frames of their own. What was ungrouped or moved by itself is still a part of its build.
 */
export function standingBuilds(objects: readonly DrawingObject[], tagOf: TagReader): StandingBuild[] {
  const pieces: StandingBuild[] = [];
  for (const part of objects.filter(isPart)) {
    const tag = tagOf(part);
    if (!tag) continue;
    const member = { part, tag };
    const piece = pieces.find((one) => isGrouped(one, part) && isAlike(one, tag) && isInPlace(one, member));
    if (piece) piece.push(member);
    else pieces.push([member]);
  }
  // A copy has the same roles, so that a piece without any of them was taken off. The larger one tells the place.
  const builds = new Set<StandingBuild>();
  for (const piece of pieces.toSorted((a, b) => b.length - a.length)) {
    const [first] = piece;
    const roles = new Set(piece.map(({ tag }) => tag.role));
    const lacking = [...builds].filter(
      (build) => !build.some(({ tag }) => roles.has(tag.role)) && isAlike(build, first.tag),
    );
    const whole =
      lacking.find((build) => isInPlace(build, first)) ??
      lacking.find((build) => isGrouped(build, first.part)) ??
      lacking[0];
    if (whole) whole.push(...piece);
    else builds.add(piece);
  }
  return pieces.filter((piece) => builds.has(piece));
}

/** The build that a part belongs to, without what was moved away in another group. */
export function findBuild(objects: readonly DrawingObject[], part: Part, tagOf: TagReader): StandingBuild | undefined {
  const tag = tagOf(part);
  if (!tag) return undefined;
  const alike: TagReader = (other) => {
    const its = tagOf(other);
    return its && isAlike([{ part, tag }], its) ? its : undefined;
  };
  const whole = standingBuilds(objects, alike).find((build) => build.some((member) => member.part === part));
  const [first, ...others] =
    whole?.filter((member) => member.part.group === part.group || isInPlace(whole, member)) ?? [];
  return first && [first, ...others];
}
