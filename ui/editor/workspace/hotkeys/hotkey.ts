// What each key does while nothing lies above the drawing and nobody types.
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { ZOOM_IN, ZOOM_OUT } from '#ui/drawing/state/viewport.ts';
import { useStore } from '#ui/drawing/store.ts';
import { VIEWS } from '../views.ts';
import { commandKey } from './commandKeys.ts';
import { drawingKey, toolKey, typeText } from './drawingKeys.ts';
import { escapeOne } from './escape.ts';

export type KeyPress = Pick<KeyboardEvent, 'altKey' | 'ctrlKey' | 'key' | 'metaKey' | 'repeat' | 'shiftKey'>;

/** False when the key means nothing here, or the browser shall have it as well. */
export function hotkey(press: KeyPress): boolean {
  const state = useStore.getState();
  const { key } = press;
  const isDrawing = isEditView(state.view);
  // AltGr, which writes "½" and "[" on a Turkish keyboard, arrives as Ctrl and Alt.
  if (press.ctrlKey && press.altKey && isDrawing && typeText(key, state)) return true;
  if (press.ctrlKey || press.metaKey) return commandKey(press, state);
  if (press.altKey) return false;
  if (isDrawing && drawingKey(key, state)) return true;
  return viewKey(key, state) || (isDrawing && (zoomKey(key, state) || toolKey(key, state)));
}

function viewKey(key: string, state: EditorState): boolean {
  if (key === 'Escape') return escapeOne(state);
  const next = VIEWS.find((_, digit) => `${digit}` === key);
  if (key === '?') state.setShortcutsOpen(true);
  else if (next) state.setView(next.view);
  else return false;
  return true;
}

function zoomKey(key: string, { zoomBy }: EditorState): boolean {
  if (key === '+' || key === '=') zoomBy(ZOOM_IN);
  else if (key === '-' || key === '_') zoomBy(ZOOM_OUT);
  else return false;
  return true;
}
