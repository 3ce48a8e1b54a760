// Groups of objects: those that carry the same group id. One that only a single object carries counts as none.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { listedObjects, plainObjects } from '#model/drawing/objectList.ts';
import { type DrawingObject, newObjectId } from '#model/drawing/objects.ts';

interface ListedObject {
  obj: DrawingObject;
  /** Its place in the object list. */
  index: number;
}
/** A row of the layers panel. A group stands where its first member does. */
export type LayerEntry =
  ({ kind: 'single' } & ListedObject) | { kind: 'group'; id: string; members: ListedObject[]; index: number };

export const newGroupId = (): string => newObjectId('gr');

/** How many objects carry each group id. */
function groupSizes(objects: readonly DrawingObject[]): Map<string, number> {
  const sizes = new Map<string, number>();
  for (const { group } of objects) if (group) sizes.set(group, (sizes.get(group) ?? 0) + 1);
  return sizes;
}

/** Copies of the objects in one new group; the very same list when there are fewer than two. */
export function assignGroup(objects: DrawingObject[]): DrawingObject[] {
  const group = newGroupId();
  return objects.length < 2 ? objects : objects.map((object) => ({ ...object, group }));
}

/** The new group's id; none below two objects. They leave their old groups. */
export function groupObjects(doc: DrawingDocument, ids: ReadonlySet<string>): string | undefined {
  const members = listedObjects(doc, ids);
  if (members.length < 2) return undefined;
  const group = newGroupId();
  for (const member of members) member.group = group;
  dissolveSingles(doc);
  return group;
}

/** Dissolves every group with a listed object and tells how many objects were in them. */
export function ungroupObjects(doc: DrawingDocument, ids: ReadonlySet<string>): number {
  const groups = groupsOf(plainObjects(doc), ids);
  const members = doc.objects.filter(({ group }) => group && groups.has(group));
  for (const member of members) delete member.group;
  return members.length;
}

export function dissolveSingles(doc: DrawingDocument): void {
  const sizes = groupSizes(plainObjects(doc));
  for (const single of doc.objects.filter(({ group }) => group && sizes.get(group) === 1)) delete single.group;
}

function groupsOf(objects: readonly DrawingObject[], ids: ReadonlySet<string>): Set<string> {
  return new Set(objects.flatMap(({ id, group }) => (group && ids.has(id) ? [group] : [])));
}

/** The ids, then those of all other members of their groups; the very same list when they are in none. */
export function expandSelection(objects: readonly DrawingObject[], ids: readonly string[]): readonly string[] {
  const listed = new Set(ids);
  const groups = groupsOf(objects, listed);
  const others = objects.filter(({ id, group }) => group && groups.has(group) && !listed.has(id));
  return others.length === 0 ? ids : [...ids, ...others.map(({ id }) => id)];
}

/** Copies of a group form a group of their own, and the copy of one member belongs to none. Changes the copies. */
export function renewGroups(copies: readonly DrawingObject[]): void {
  const renewed = new Map<string, string>();
  for (const [group, size] of groupSizes(copies)) if (size > 1) renewed.set(group, newGroupId());
  for (const copy of copies) {
    const group = renewed.get(copy.group ?? '');
    if (group) copy.group = group;
    else delete copy.group;
  }
}

export function layerEntries(objects: readonly DrawingObject[]): LayerEntry[] {
  const sizes = groupSizes(objects);
  const groups = new Map<string, ListedObject[]>();
  return objects.flatMap((obj, index): LayerEntry[] => {
    const id = obj.group;
    if (!id || sizes.get(id) === 1) return [{ kind: 'single', obj, index }];
    const known = groups.get(id);
    if (known) {
      known.push({ obj, index });
      return [];
    }
    const members = [{ obj, index }];
    groups.set(id, members);
    return [{ kind: 'group', id, members, index }];
  });
}
