// The keys without Ctrl that act on the drawing, in the views that are drawn in.
import { nudgeStep } from '#model/edit/drag/grid.ts';
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import type { Tool } from '#ui/drawing/state/tools.ts';
import { pointerWorld } from '#ui/drawing/store.ts';
import { nudge } from './nudge.ts';
import { backspaceBuffer, typeKey } from './typeAhead.ts';

type Keys = Partial<Record<string, (state: EditorState) => void>>;

const REGION: Keys = {
  Backspace: ({ autoPopPoint }) => autoPopPoint(),
  Enter: ({ auto, applyAuto, autoClose }) => (auto?.closed ? applyAuto() : autoClose()),
};
const BRUSH: Keys = {
  Backspace: ({ removeLastPass }) => removeLastPass(),
  Enter: ({ setTool }) => setTool(null),
};
const DIMENSION: Keys = {
  Tab: ({ toggleDimLabels }) => toggleDimLabels(),
  Backspace: ({ popDimDraft }) => popDimDraft(),
  Enter: ({ placeDimension }) => pointerWorld.current && placeDimension(pointerWorld.current),
};
const SELECTION: Keys = {
  d: ({ cloneSelection }) => cloneSelection(),
  m: ({ mirrorSelection }) => mirrorSelection(),
  h: ({ flipSelection }) => flipSelection('x'),
  v: ({ flipSelection }) => flipSelection('y'),
  r: ({ rotateSelection }) => rotateSelection(),
};
/** In these tools Backspace takes back what the tool did last. */
const KEEPS_BACKSPACE: readonly (Tool | null)[] = ['dimension', 'pass', 'autopass'];

/** The keys of the active tool and of the selection. Text comes first: in two tools letters are text, not commands. */
export function drawingKey(key: string, state: EditorState): boolean {
  const { tool, selection, auto } = state;
  if (typeText(key, state) || nudge(key, state, nudgeStep(state.doc, false))) return true;
  const isSelected = selection.length > 0;
  const deletes = key === 'Delete' || (key === 'Backspace' && !KEEPS_BACKSPACE.includes(tool));
  const act =
    (tool === 'autopass' && auto ? REGION[key] : undefined) ??
    (tool === 'pass' ? BRUSH[key] : undefined) ??
    (deletes && isSelected ? state.deleteSelection : undefined) ??
    (tool === 'dimension' ? DIMENSION[key] : undefined) ??
    (isSelected ? SELECTION[key.toLowerCase()] : undefined);
  act?.(state);
  return act !== undefined;
}

/** False unless the active tool takes text. */
export function typeText(key: string, { tool, balloonMode, typed, setTyped }: EditorState): boolean {
  if (tool !== 'dimension' && (tool !== 'annotation' || balloonMode)) return false;
  const text = key === 'Backspace' ? backspaceBuffer(typed) : typeKey(typed, key);
  if (text !== null) setTyped(text);
  return text !== null;
}

const TOOL_KEYS: Partial<Record<string, Tool>> = { a: 'dimension', n: 'annotation', t: 'text', w: 'weld' };

export function toolKey(key: string, { toggleTool }: EditorState): boolean {
  const tool = TOOL_KEYS[key.toLowerCase()];
  if (tool) toggleTool(tool);
  return tool !== undefined;
}
