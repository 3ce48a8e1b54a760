// The editor's own clipboard. It belongs to the page: what was copied can be pasted into another drawing.
import { type DrawingObject, isPart } from '../../../model/drawing/objects.ts';
import { gridStepMm } from '../../../model/drawing/settings.ts';
import { copyObjects, pasteObjects } from '../../../model/edit/clipboard.ts';
import type { Slice } from './editorState.ts';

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
      const { doc, exec, select } = get();
      pasteCount += 1;
      const away = 2 * gridStepMm(doc.settings) * pasteCount;
      exec('Yapıştır', (draft) => void pasteObjects(draft, clipboard, { x: away, y: away }));
      const { objects } = get().doc;
      const pasted = objects.slice(0, objects.length - doc.objects.length);
      const parts = pasted.filter(isPart);
      // What is attached to the parts follows them. Texts and notes copied without any are selected themselves.
      if (pasted.length > 0) select((parts.length > 0 ? parts : pasted).map(({ id }) => id));
    },
  };
};
