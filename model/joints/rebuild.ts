// Builds something anew in its place, and keeps what the user has made of it.
import { deepEqual } from '#model/deepEqual.ts';
import { type DimensionObject, type DrawingObject, isPart, type Part } from '#model/drawing/objects.ts';
import { followsAny, followsOnly } from '#model/edit/edgeReferences.ts';
import { reflectLength } from '#model/edit/turn.ts';
import { clean } from '#model/geometry/geometry.ts';
import { composePlacement } from './placement.ts';
import type { BuiltObjects } from './placing.ts';
import { frameOf, type StandingBuild, type TagReader } from './standingBuilds.ts';

/** What the builder makes of the old numbers and of the new ones, in its own frame. */
export interface Rebuild {
  before: BuiltObjects;
  after: BuiltObjects;
}

/**
 * The objects of a drawing after a build was made anew, where the old one stands. A part whose role lives on stays the
 * same part, with all that is attached to it; what was attached to a part that is gone goes too. A dimension stays as the
 * user has changed it, for as long as the builder measures the same edges.
 */
export function rebuildInPlace(
  objects: readonly DrawingObject[],
  old: StandingBuild,
  { before, after }: Rebuild,
  tagOf: TagReader,
): BuiltObjects {
  const oldIds = new Set(old.map(({ part }) => part.id));
  const inGroup = ({ group }: DrawingObject) => Number(group === partOf(old).group);
  const drawn = dimensionsOf(objects)
    .filter((o) => followsOnly(o, oldIds))
    .sort((a, b) => inGroup(b) - inGroup(a));
  const made = dimensionsOf(inDrawing(before, old, tagOf));
  const replaced = made.flatMap((dimension) => drawn.find(ofSameEdges(dimension)) ?? []);
  const built = inDrawing(after, old, tagOf).map((object) => {
    if (object.type !== 'dimension') return object;
    const was = drawn.find(ofSameEdges(object));
    const origin = made.find(ofSameEdges(object));
    if (!was) return { ...object, visible: { ...(replaced[0] ?? object).visible } };
    return origin ? asChanged(object, origin, was) : was;
  });

  const renewed = new Map(built.map((object) => [object.id, object]));
  const gone = new Set([...oldIds, ...replaced.map(({ id }) => id)].filter((id) => !renewed.has(id)));
  const stays = (o: DrawingObject) => !gone.has(o.id) && !followsAny(o, gone);
  const list = objects.filter(stays).map((o) => renewed.get(o.id) ?? o);
  // What is new stands behind what the builder has made before it.
  const start = objects.findIndex(({ id }) => oldIds.has(id));
  let place = objects.slice(0, start).filter(stays).length;
  for (const object of built) {
    const at = list.indexOf(object);
    if (at < 0) list.splice(place, 0, object);
    place = at < 0 ? place + 1 : at + 1;
  }
  return { objects: list, selectIds: built.filter(isPart).map(({ id }) => id) };
}

const dimensionsOf = (objects: readonly DrawingObject[]): DimensionObject[] =>
  objects.filter((o) => o.type === 'dimension');

const ofSameEdges =
  ({ refs }: DimensionObject) =>
  (other: DimensionObject): boolean =>
    deepEqual(other.refs, refs);

/** The part with whose group all go, and like which new ones are shown. */
const partOf = (old: StandingBuild): Part => (old.find(({ part }) => part.group) ?? old[0]).part;

/** What users set of a part and builders don't. */
const OWN = 'id locked visible name mask zStart length extent number role side'.split(' ');

/** What a builder has made, where the old build stands and with the ids of its parts. */
function inDrawing({ objects }: BuiltObjects, old: StandingBuild, tagOf: TagReader): DrawingObject[] {
  const frame = frameOf(old);
  const { group, visible } = partOf(old);
  const ids = new Map<string, string>();
  return objects.map((object) => {
    if (isPart(object)) {
      const tag = tagOf(object);
      const same = old.find((member) => member.tag.role === tag?.role)?.part;
      if (same) ids.set(object.id, same.id);
      return {
        ...object,
        ...(tag && composePlacement(frame, tag.home)),
        ...(frame.flipX && { hatch: object.hatch === 'up' ? 'down' : 'up' }),
        group,
        visible: { ...visible },
        ...(same && Object.fromEntries(Object.entries(same).filter(([name]) => OWN.includes(name)))),
      };
    }
    const copy = { ...object, group, visible: { ...visible, '3d': false } };
    if (copy.type === 'dimension') copy.refs = copy.refs.map(({ obj, edge }) => ({ obj: ids.get(obj) ?? obj, edge }));
    if (frame.flipX) reflectLength(copy);
    return copy;
  });
}

/** The dimension of the new build, with what the user has changed of the old one since it was made. */
function asChanged(next: DimensionObject, made: DimensionObject, was: DimensionObject): DimensionObject {
  const either = <Name extends 'kind' | 'label' | 'signs'>(name: Name) =>
    deepEqual(was[name], made[name]) ? next[name] : was[name];
  return {
    ...was,
    kind: either('kind'),
    label: either('label'),
    signs: either('signs'),
    offset: clean(next.offset + was.offset - made.offset),
  };
}
