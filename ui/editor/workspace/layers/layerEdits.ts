// What the layers panel changes in the drawing. Each is one undoable step.
import { findObject } from '#model/drawing/objectIndex.ts';
import type { DrawingObject, Visibility } from '#model/drawing/objects.ts';
import { reorderGroup, reorderObject } from '#model/edit/order.ts';
import { changeDrawing } from '#ui/drawing/changeDrawing.ts';
import { useStore } from '#ui/drawing/store.ts';
import { groupOf } from './layerRows.ts';

/** Locks all of them; when they all are locked, unlocks them. */
export function toggleLock(objects: readonly DrawingObject[]): void {
  const locked = !objects.every((object) => object.locked);
  change('Kilit', objects, (object) => {
    object.locked = locked;
  });
}

/** Shows all of them in the view; when it shows them all, hides them. */
export function toggleVisible(objects: readonly DrawingObject[], view: keyof Visibility): void {
  const visible = !objects.every((object) => object.visible[view]);
  change('Görünürlük', objects, (object) => {
    object.visible[view] = visible;
  });
}

function change(label: string, objects: readonly DrawingObject[], edit: (object: DrawingObject) => void): void {
  useStore.getState().exec(label, (draft) => {
    for (const { id } of objects) {
      const object = findObject(draft, id);
      if (object) edit(object);
    }
  });
}

/**
 * Moves the row with the dragged key to an object: a group comes to stand before it, a single object takes its place.
 * Nothing happens when the key names nothing in the drawing, the object itself or its own group.
 */
export function dropOn(target: DrawingObject, dragged: string): void {
  const { doc } = useStore.getState();
  const group = groupOf(dragged);
  if (group !== undefined) {
    const isThere = doc.objects.some((object) => object.group === group);
    if (isThere && target.group !== group) changeDrawing('Sırala', (draft) => reorderGroup(draft, group, target.id));
  } else if (dragged !== target.id && findObject(doc, dragged)) {
    const index = doc.objects.findIndex(({ id }) => id === target.id);
    changeDrawing('Sırala', (draft) => reorderObject(draft, dragged, index));
  }
}

/** Selects the objects that are not locked, if there are any. */
export function selectUnlocked(objects: readonly DrawingObject[]): void {
  const ids = unlocked(objects);
  if (ids.length > 0) useStore.getState().select(ids);
}

/** Adds them to the selection; when they all are in it, takes them out. */
export function toggleSelected(objects: readonly DrawingObject[]): void {
  const { selection, select } = useStore.getState();
  const ids = unlocked(objects);
  const others = selection.filter((id) => !ids.includes(id));
  select(ids.every((id) => selection.includes(id)) ? others : [...others, ...ids]);
}

const unlocked = (objects: readonly DrawingObject[]): string[] => [
  ...new Set(objects.filter(({ locked }) => !locked).map(({ id }) => id)),
];
