// The selected objects and the edits that act on them. A locked object can be selected, but edits leave it alone.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { findObject } from '#model/drawing/objectIndex.ts';
import { type DrawingObject, isPart } from '#model/drawing/objects.ts';
import { gridStepMm } from '#model/drawing/settings.ts';
import { cloneObjects, mirrorObjects } from '#model/edit/copies.ts';
import { partRefs } from '#model/edit/edgeReferences.ts';
import { expandSelection, groupObjects, ungroupObjects } from '#model/edit/groups.ts';
import { withHiddenPasses } from '#model/edit/hiddenPasses.ts';
import { canBeMoved, moveObjects } from '#model/edit/move.ts';
import { type OrderMove, orderObjects } from '#model/edit/order.ts';
import { removeObjects } from '#model/edit/remove.ts';
import { flipObjects, rotateObjects } from '#model/edit/turn.ts';
import type { Slice } from './editorState.ts';
import { placingView } from './view.ts';

export interface SelectionState {
  /** Ids in the order in which they were selected. */
  selection: readonly string[];
  select(ids: readonly string[]): void;
  toggleSelect(id: string): void;
  /** All that the view shows and that is not locked. */
  selectAll(): void;
  /** With the other members of their groups. */
  selectGroup(ids: readonly string[]): void;
  deleteSelection(): void;
  cloneSelection(): void;
  mirrorSelection(): void;
  groupSelection(): void;
  ungroupSelection(): void;
  orderSelection(move: OrderMove): void;
  flipSelection(axis: 'x' | 'y'): void;
  rotateSelection(): void;
  /** Nudges that follow one another make one step. */
  nudgeSelection(dx: number, dy: number): void;
}

type Edit<Result> = (draft: DrawingDocument, ids: ReadonlySet<string>) => Result;

const isGrouped = ({ group }: DrawingObject): boolean => Boolean(group);

export const selectionSlice: Slice<SelectionState> = (set, get) => {
  /** What an edit changes of the selection. When that is nothing there is no step: it would only take the redo steps away. */
  const unlocked = (changes: (o: DrawingObject) => boolean = () => true): ReadonlySet<string> => {
    const { doc, selection } = get();
    const objects = selection.flatMap((id) => findObject(doc, id) ?? []);
    return new Set(objects.filter((o) => !o.locked && changes(o)).map(({ id }) => id));
  };
  /** What an edit of parts may change: the parts, and what is selected with them. */
  const withParts = () => {
    const parts = unlocked(isPart);
    return parts.size > 0 ? unlocked() : parts;
  };
  const edit = (label: string, change: Edit<unknown>, ids = unlocked()) => {
    if (ids.size > 0) get().exec(label, (draft) => void change(draft, ids));
  };
  /** The copies are selected in place of what they were made from. */
  const copy = (label: string, make: Edit<string[]>, originals?: ReadonlySet<string>) => {
    let copies: string[] = [];
    const change: Edit<void> = (draft, ids) => {
      copies = make(draft, ids);
    };
    edit(label, change, originals);
    if (copies.length > 0) get().select(copies);
  };

  return {
    selection: [],
    // The smoothing of a brushed pass is offered for as long as that pass alone is selected.
    select: (ids) =>
      set(({ passChip }) => ({ selection: ids, passChip: ids.length === 1 && ids[0] === passChip ? passChip : null })),
    toggleSelect: (id) => {
      const { selection, select } = get();
      select(selection.includes(id) ? selection.filter((other) => other !== id) : [...selection, id]);
    },
    selectAll: () => {
      const { doc, view, select } = get();
      const shown = doc.objects.filter(({ locked, visible }) => !locked && visible[placingView(view)]);
      select(shown.map(({ id }) => id));
    },
    selectGroup: (ids) => get().select(expandSelection(get().doc.objects, ids)),
    deleteSelection: () => edit('Sil', removeObjects),
    cloneSelection: () => {
      const away = 2 * gridStepMm(get().doc.settings);
      copy('Klonla', (draft, ids) => cloneObjects(draft, ids, { x: away, y: away }));
    },
    mirrorSelection: () => copy('Aynala', mirrorObjects, withParts()),
    groupSelection: () => {
      const members = unlocked();
      if (members.size > 1) edit('Grupla', groupObjects, members);
    },
    ungroupSelection: () => edit('Grubu çöz', ungroupObjects, unlocked(isGrouped)),
    orderSelection: (move) => {
      const { doc } = get();
      const after = { ...doc, objects: [...doc.objects] };
      orderObjects(after, unlocked(), move);
      const isOther = after.objects.some((object, place) => object !== doc.objects[place]);
      if (isOther) edit('Sırala', (draft, ids) => orderObjects(draft, ids, move));
    },
    flipSelection: (axis) =>
      edit(
        axis === 'x' ? 'Yatay çevir' : 'Dikey çevir',
        (draft, ids) => flipObjects(draft, ids, axis, placingView(get().view)),
        withParts(),
      ),
    rotateSelection: () =>
      edit('Döndür', (draft, ids) => rotateObjects(draft, ids, 90, placingView(get().view)), withParts()),
    nudgeSelection: (dx, dy) => {
      const ids = unlocked(canBeMoved);
      if (ids.size === 0) return;
      const mergeKey = `nudge:${[...ids].sort().join(',')}`;
      const moving = withHiddenPasses(get().doc, ids, placingView(get().view));
      get().exec('Taşı', (draft) => moveObjects(draft, moving, dx, dy), { mergeKey });
    },
  };
};

/**
 * What has joined groups that are selected as a whole, as a part does that an undo brings back. Left out of the selection,
 * it would stay behind when the others are moved. What follows parts joins only others of its kind.
 */
export function joinedMembers(before: DrawingObject[], after: DrawingObject[], selection: readonly string[]): string[] {
  if (selection.length === 0 || before === after) return [];
  const selected = new Set(selection);
  const follows = (o: DrawingObject) => partRefs(o).length > 0;
  const [whole, withFollowers] = [new Set<string>(), new Set<string>()];
  for (const o of before) if (o.group && selected.has(o.id)) (follows(o) ? withFollowers : whole).add(o.group);
  for (const o of before) if (o.group && !selected.has(o.id) && !follows(o)) whole.delete(o.group);
  if (whole.size === 0) return [];
  const joins = (o: DrawingObject) => (follows(o) ? withFollowers : whole).has(o.group ?? '');
  const isNew = ({ id }: DrawingObject) => !selected.has(id) && !findObject({ objects: before }, id);
  return after.filter((o) => whole.has(o.group ?? '') && joins(o) && isNew(o)).map(({ id }) => id);
}
