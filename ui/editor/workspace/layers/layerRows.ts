// The rows of the layers panel: every object, those of a group under a row for the whole group.
import { deepEqual } from '#model/deepEqual.ts';
import { type DrawingObject, isPart, type Visibility } from '#model/drawing/objects.ts';
import { layerEntries } from '#model/edit/groups.ts';
import { maskWorld } from '#model/edit/partMask.ts';
import { oncePerSources } from '#model/perRecord.ts';

export type LayerRow =
  | { kind: 'object'; key: string; object: DrawingObject; isMember: boolean }
  | { kind: 'group'; key: string; group: string; members: readonly DrawingObject[]; isOpen: boolean };

/** The rows of the list. A group has only the row of the whole, unless its id is among the open ones. */
export function layerRows(objects: readonly DrawingObject[], open: ReadonlySet<string>): LayerRow[] {
  return layerEntries(objects).flatMap((entry): LayerRow[] => {
    if (entry.kind === 'single') return [objectRow(entry.obj, false)];
    const { id: group } = entry;
    const members = membersOf(entry.members.map(({ obj }) => obj));
    const isOpen = open.has(group);
    const whole: LayerRow = { kind: 'group', key: GROUP + group, group, members, isOpen };
    return isOpen ? [whole, ...members.map((member) => objectRow(member, true))] : [whole];
  });
}

const known = oncePerSources<DrawingObject, readonly DrawingObject[]>();
/** The very same list as long as its members are: their row is not drawn anew then. */
const membersOf = (members: readonly DrawingObject[]): readonly DrawingObject[] =>
  members[0] ? known(members[0], members, () => members) : members;

const objectRow = (object: DrawingObject, isMember: boolean): LayerRow => ({
  kind: 'object',
  key: object.id,
  object,
  isMember,
});

/**
 * The objects as the rows need them: the very same list as long as parts only move. What a row does, it does by id.
 * Each list remembers the last answer.
 */
export function listedObjects(): (objects: readonly DrawingObject[]) => readonly DrawingObject[] {
  let listed: readonly DrawingObject[] = [];
  let seen = listed;
  return (objects) => {
    if (objects === seen) return listed;
    const isMove = objects.length === seen.length && objects.every((object, i) => isMoved(seen[i], object));
    seen = objects;
    if (!isMove) listed = objects;
    return listed;
  };
}

const isMoved = (before: DrawingObject | undefined, after: DrawingObject): boolean =>
  before === after || deepEqual({ ...before, x: 0, y: 0 }, { ...after, x: 0, y: 0 });

const GROUP = 'group:';
/** The group that a row's key names; none for the row of an object. */
export const groupOf = (key: string): string | undefined =>
  key.startsWith(GROUP) ? key.slice(GROUP.length) : undefined;

export const objectsOf = (row: LayerRow): readonly DrawingObject[] =>
  row.kind === 'group' ? row.members : [row.object];

/** The views that an object can be hidden in, as their columns are headed. */
export const VIEW_COLUMNS = [
  { view: 1, sign: '1' },
  { view: 2, sign: '2' },
  { view: '3d', sign: '3D' },
] as const satisfies { view: keyof Visibility; sign: string }[];

/** What can be pressed in a row, from left to right. */
export const CELLS = ['name', 'mask', 'menu', 'lock', '1', '2', '3d'] as const;
export type LayerCell = (typeof CELLS)[number];

export function hasCell(row: LayerRow, cell: LayerCell): boolean {
  const part = row.kind === 'object' && isPart(row.object) ? row.object : undefined;
  if (cell === 'menu') return part !== undefined;
  return cell !== 'mask' || (part !== undefined && maskWorld(part) !== undefined);
}
