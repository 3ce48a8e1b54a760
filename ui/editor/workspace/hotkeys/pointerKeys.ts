// The keyboard's way to place what a tool makes: the arrow keys lead its pointer over the drawing, Enter presses there.
import { findObject } from '#model/drawing/objectIndex.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { add, mul, newVec, type Vec } from '#model/geometry/geometry.ts';
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import type { Tool } from '#ui/drawing/state/tools.ts';
import { placingView } from '#ui/drawing/state/view.ts';
import { beyondSight } from '#ui/drawing/state/viewport.ts';
import { pointerWorld, useStore } from '#ui/drawing/store.ts';
import { TOOL_PRESSES } from '../../canvas/drags/toolPress.ts';
import { pxToMm, useCanvas } from '../../canvas/stage/canvasStore.ts';
import { ARROWS } from './nudge.ts';

const LED: readonly (Tool | null)[] = ['dimension', 'annotation', 'text', 'weld', 'autopass'];
const MADE: readonly (DrawingObject['type'] | undefined)[] = ['dimension', 'note', 'text', 'weld'];
/** Pixels for each press of an arrow key. */
const STEP = 8;

/** False when the key means something else: arrow keys also move what the tool has just made. */
export function pointerKey(key: string, state: EditorState): boolean {
  const { tool, viewport, view, auto } = state;
  if (tool === null || !LED.includes(tool) || auto?.closed) return false;
  const { pointer, isLed } = useCanvas.getState();
  const way = ARROWS[key];
  if (way && (isLed || !hasMade(state)))
    lead(add(pointer ?? newVec(viewport.cx, viewport.cy), mul(newVec(...way), pxToMm(STEP))), state);
  else if (key === 'Enter' && isLed && pointer) {
    const at = newVec(0, 0); // only pans and wheels ask for it
    const place = { p: pointer, at, ctrl: false, button: 0, shift: false, alt: false };
    TOOL_PRESSES[tool](place, placingView(view))?.end?.();
    if (tool === 'autopass') useCanvas.setState({ isLed: false }); // Enter in the same place closes the region
  } else return false;
  return true;
}

/** What was selected when the tool was taken up: it must not move while somebody looks for a place on it. */
let selectedBefore: EditorState['selection'] = [];
useStore.subscribe(({ tool, selection }, before) => {
  if (tool !== before.tool) selectedBefore = selection;
});

const hasMade = ({ doc, selection }: EditorState): boolean =>
  selection !== selectedBefore && selection.some((id) => MADE.includes(findObject(doc, id)?.type));

/** The drawing follows, so that the pointer stays in sight. */
function lead(pointer: Vec, { viewport, setViewport }: EditorState): void {
  const { x, y } = pointer;
  const by = beyondSight({ minX: x, maxX: x, minY: y, maxY: y }, viewport, useCanvas.getState());
  if (by.x !== 0 || by.y !== 0) setViewport({ ...viewport, cx: viewport.cx + by.x, cy: viewport.cy + by.y });
  pointerWorld.current = pointer;
  useCanvas.setState({ pointer, isLed: true });
}
