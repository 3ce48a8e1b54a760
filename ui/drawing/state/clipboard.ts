// The editor's own clipboard. It belongs to the page: what was copied can be pasted into another drawing.
import type { DrawingObject } from '#model/drawing/objects.ts';
import { gridStepMm } from '#model/drawing/settings.ts';
import { copyObjects, pasteObjects } from '#model/edit/clipboard.ts';
import type { Slice } from './editorState.ts';
import { type EditorView, isEditView } from './view.ts';

export interface ClipboardState {
  /** Takes locked objects as well. */
  copySelection(): void;
  /** Each paste of one copy lands a little further away. */
  pasteClipboard(): void;
}

export const clipboardSlice: Slice<ClipboardState> = (_, get) => {
  let clipboard: readonly DrawingObject[] = [];
  let pasteCount = 0;
  return {
    copySelection: () => {
      const { doc, selection } = get();
      const copied = copyObjects(doc, new Set(selection));
      if (copied.length === 0) return;
      clipboard = copied;
      pasteCount = 0;
    },
    pasteClipboard: () => {
      if (clipboard.length === 0) return;
      const { doc, view, exec, select } = get();
      pasteCount += 1;
      const away = 2 * gridStepMm(doc.settings) * pasteCount;
      let pasted: string[] = [];
      exec('Yapıştır', (draft) => {
        pasted = pasteObjects(draft, shownIn(view, clipboard), { x: away, y: away });
      });
      if (pasted.length > 0) select(pasted);
    },
  };
};

/** What was copied in one view and would not show at all in the other one changes over to it. */
function shownIn(view: EditorView, objects: readonly DrawingObject[]): readonly DrawingObject[] {
  if (!isEditView(view) || objects.some(({ visible }) => visible[view])) return objects;
  return objects.map((object) => ({
    ...object,
    visible: { ...object.visible, 1: object.visible[2], 2: object.visible[1] },
  }));
}
