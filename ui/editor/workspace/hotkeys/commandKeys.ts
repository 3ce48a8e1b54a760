// The keys with Ctrl or Cmd.
import { nudgeStep } from '#model/edit/drag/grid.ts';
import { copyDrawingRef } from '#ui/drawing/drawingRef.ts';
import { openFile, saveFile } from '#ui/drawing/files/drawingFiles.ts';
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { newDrawing } from '../newDrawing.ts';
import type { KeyPress } from './hotkey.ts';
import { nudge } from './nudge.ts';

type Commands = Partial<Record<string, (state: EditorState, shift: boolean) => void>>;

const FILE: Commands = {
  s: (_, shift) => void saveFile(shift),
  o: () => void openFile(),
  n: () => void newDrawing(),
};
const EVERYWHERE: Commands = {
  z: ({ undo, redo }, shift) => (shift ? redo() : undo()),
  y: ({ redo }) => redo(),
  ']': ({ orderSelection }, shift) => orderSelection(shift ? 'front' : 'forward'),
  '[': ({ orderSelection }, shift) => orderSelection(shift ? 'back' : 'backward'),
};
const DRAWING: Commands = {
  0: ({ resetZoom }) => resetZoom(),
  a: ({ selectAll }) => selectAll(),
  c: ({ copySelection }) => copySelection(),
  v: ({ pasteClipboard }) => pasteClipboard(),
  g: ({ groupSelection, ungroupSelection }, shift) => (shift ? ungroupSelection() : groupSelection()),
};
/** Also where they do nothing: the browser would zoom the page or select all of it. */
const TAKEN = ['0', 'a'];
/** What Shift makes of the brackets. */
const UNSHIFTED: Partial<Record<string, string>> = { '}': ']', '{': '[' };

export function commandKey(press: KeyPress, state: EditorState): boolean {
  const isDrawing = isEditView(state.view);
  if (isDrawing && nudge(press.key, state, nudgeStep(state.doc, true))) return true;
  const key = UNSHIFTED[press.key] ?? press.key.toLowerCase();
  const command = FILE[key] ?? EVERYWHERE[key] ?? (isDrawing ? DRAWING[key] : undefined);
  if (key === 'c' && press.shiftKey && state.libRef) {
    void copyDrawingRef(state.libRef.id);
    return true;
  }
  // A file command asks something: held down, the key would ask again and again.
  if (!(press.repeat && key in FILE)) command?.(state, press.shiftKey);
  return command !== undefined || TAKEN.includes(key);
}
