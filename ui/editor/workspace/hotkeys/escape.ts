// What Escape closes or cancels: one thing at a time, the first that is there.
import type { EditorState } from '#ui/drawing/state/editorState.ts';

type Step = [isThere: (state: EditorState) => boolean, end: (state: EditorState) => void];

const POPOVERS: readonly Step[] = [
  [({ settingsOpen }) => settingsOpen, ({ setSettingsOpen }) => setSettingsOpen(false)],
  [({ exportOpen }) => exportOpen, ({ setExportOpen }) => setExportOpen(false)],
  [({ flyout }) => flyout !== null, ({ setFlyout }) => setFlyout(null)],
];
const SURFACES: readonly Step[] = [
  [({ shortcutsOpen }) => shortcutsOpen, ({ setShortcutsOpen }) => setShortcutsOpen(false)],
  ...POPOVERS,
];
const WORK: readonly Step[] = [
  [({ typed }) => typed !== '', ({ setTyped }) => setTyped('')],
  [({ dimDraft, dimPts }) => dimDraft.length > 0 || dimPts.length > 0, ({ clearDimDraft }) => clearDimDraft()],
  [({ anchorDraft }) => anchorDraft !== null, ({ setAnchorDraft }) => setAnchorDraft(null)],
  [({ auto }) => auto !== null, ({ cancelAuto }) => cancelAuto()],
  [({ tool }) => tool !== null, ({ setTool }) => setTool(null)],
  [({ selection }) => selection.length > 0, ({ select }) => select([])],
];

function endFirst(steps: readonly Step[], state: EditorState): boolean {
  const step = steps.find(([isThere]) => isThere(state));
  step?.[1](state);
  return step !== undefined;
}

export const closeSurface = (state: EditorState): boolean => endFirst(SURFACES, state);
export const escapeOne = (state: EditorState): boolean => endFirst([...SURFACES, ...WORK], state);

/** All that a press beside them closes. */
export function closePopovers(state: EditorState): void {
  for (const [isThere, close] of POPOVERS) if (isThere(state)) close(state);
}
