// Placing objects: dimensions, symbols, notes and texts where the pointer is, and what the palette builds.
import { addObject } from '#model/drawing/objectList.ts';
import { type DrawingObject, makeText, visibleOnlyIn } from '#model/drawing/objects.ts';
import { assignGroup } from '#model/edit/groups.ts';
import { placeClear } from '#model/edit/placeClear.ts';
import { placedBalloon, placedNote, placedWeld } from '#model/edit/placedAnnotations.ts';
import { placedDimension } from '#model/edit/placedDimension.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import { t } from '#ui/text/lookup.ts';
import type { EditorState, Slice } from './editorState.ts';
import { NO_TOOL } from './tools.ts';
import { placingView } from './view.ts';

/** Every action makes one step and selects what it placed; what can't be placed makes none. */
export interface PlacingState {
  /** Measures the picked edges or points. */
  placeDimension(at: Vec): void;
  /** The arrow points at the picked anchor. */
  placeWeld(at: Vec): void;
  /** A note or, in balloon mode, a balloon at the picked anchor. */
  placeNote(at: Vec): void;
  /** Without a width (mm) the text is one line. */
  addText(at: Vec, width?: number | null): void;
  addObjectAndSelect(object: DrawingObject): void;
  /** Adds what one builder made as a group, clear of the other parts unless it shall stay where it is. */
  addObjectsAndSelect(objects: DrawingObject[], selectIds: readonly string[], options?: { noClear?: boolean }): void;
}

export const placingSlice: Slice<PlacingState> = (set, get) => {
  const add = (label: string, objects: readonly DrawingObject[], changes: Partial<EditorState>) => {
    get().exec(label, (draft) => addObject(draft, ...objects));
    set({ selection: objects.map(({ id }) => id), ...changes });
  };

  return {
    placeDimension: (at) => {
      const { doc, view } = get();
      const dimension = placedDimension(doc, placingView(view), get(), at);
      if (dimension) add('Ölçü ekle', [dimension], { dimDraft: [], dimPts: [], typed: '' });
    },
    placeWeld: (at) => {
      const { doc, view, anchorDraft } = get();
      const weld = anchorDraft && placedWeld(doc, placingView(view), anchorDraft, at);
      if (weld) add('Kaynak sembolü', [weld], { anchorDraft: null });
    },
    placeNote: (at) => {
      const { doc, view, anchorDraft, balloonMode, typed } = get();
      if (!anchorDraft) return;
      const note = balloonMode
        ? placedBalloon(doc, placingView(view), anchorDraft, at)
        : placedNote(doc, placingView(view), anchorDraft, at, typed, t('annotation.defaultNote'));
      if (note) add(balloonMode ? 'Balon' : 'Not', [note], { anchorDraft: null, typed: '' });
    },
    addText: ({ x, y }, width = null) => {
      const visible = visibleOnlyIn(placingView(get().view));
      add('Metin', [makeText({ x, y, width, text: t('annotation.defaultText'), visible })], NO_TOOL);
    },
    addObjectAndSelect: (object) => add('Nesne ekle', [object], NO_TOOL),
    addObjectsAndSelect: (objects, selection, { noClear = false } = {}) => {
      const group = assignGroup(objects);
      const placed = noClear ? group : placeClear(get().doc.objects, group);
      add('Birleştirme ekle', placed, { ...NO_TOOL, selection });
    },
  };
};
