// Takes objects out of the palette into the drawing.
import { isPart, type ViewNumber, visibleOnlyIn } from '#model/drawing/objects.ts';
import { partBBox } from '#model/drawing/parts/outline.ts';
import { snapPoint } from '#model/edit/drag/grid.ts';
import { bboxCenter, newVec, sub, unionBBox, type Vec } from '#model/geometry/geometry.ts';
import type { BuiltObjects } from '#model/joints/placing.ts';
import { showSection } from '#ui/drawing/scene/projectionStore.ts';
import { placingView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { reveal } from '../stage/reveal.ts';
import { TILES } from './paletteTiles.ts';

/** The tile's objects as they are placed in the view, in the drawing's standard. None for an unknown id. */
export function buildTile(id: string, at: Vec, view: ViewNumber): BuiltObjects | undefined {
  const tile = TILES.get(id);
  if (!tile) return undefined;
  const { objects, selectIds } = tile.build(at, useStore.getState().doc.settings.standard);
  const placed = objects.map((object) => {
    if (object.type !== 'dimension' && !tile.plain) return object;
    return { ...object, visible: visibleOnlyIn(view, object.type !== 'dimension' && object.visible['3d']) };
  });
  return { objects: placed, selectIds };
}

/** Adds the tile's objects in the middle of what the canvas shows, or clear of the parts there. */
export function placeTile(id: string): void {
  showSection();
  const { doc, view, viewport, addObjectAndSelect, addObjectsAndSelect } = useStore.getState();
  const middle = newVec(viewport.cx, viewport.cy);
  const built = buildTile(id, snapPoint(doc, middle), placingView(view));
  const [first] = built?.objects ?? [];
  if (!built || !first) return;
  if (TILES.get(id)?.plain) addObjectAndSelect(first);
  else addObjectsAndSelect(built.objects, built.selectIds);
  reveal(built.objects.map((object) => object.id));
}

/** Adds the tile's objects with their middle where it was dropped. False when there is no such tile. */
export function dropTile(id: string, at: Vec): boolean {
  const { doc, view, addObjectsAndSelect } = useStore.getState();
  const build = (place: Vec) => buildTile(id, place, placingView(view));
  const boxes = build(newVec(0, 0))?.objects.filter(isPart).map(partBBox);
  if (!boxes) return false;
  const middle = boxes.length > 0 ? bboxCenter(boxes.reduce(unionBBox)) : newVec(0, 0);
  const built = build(snapPoint(doc, sub(at, middle)));
  if (!built) return false;
  addObjectsAndSelect(built.objects, built.selectIds, { noClear: true });
  reveal(
    built.objects.map((object) => object.id),
    { pans: false },
  );
  return true;
}
