import type { EditorState } from '#ui/drawing/state/editorState.ts';

/** The drawing's y grows downwards. */
const ARROWS: Partial<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** An arrow key moves the selection by the step (mm). False for other keys, and without a selection. */
export function nudge(key: string, { selection, nudgeSelection }: EditorState, step: number): boolean {
  const way = ARROWS[key];
  if (!way || selection.length === 0) return false;
  nudgeSelection(way[0] * step, way[1] * step);
  return true;
}
