// Which panels are open.
import type { Slice } from './editorState.ts';

export interface PanelsState {
  layersCollapsed: boolean;
  settingsOpen: boolean;
  exportOpen: boolean;
  shortcutsOpen: boolean;
  toggleLayers(): void;
  /** Opens the settings, or closes them; with the export only one of the two is open. */
  setSettingsOpen(open: boolean): void;
  setExportOpen(open: boolean): void;
  setShortcutsOpen(open: boolean): void;
}

export const panelsSlice: Slice<PanelsState> = (set) => ({
  layersCollapsed: false,
  settingsOpen: false,
  exportOpen: false,
  shortcutsOpen: false,
  toggleLayers: () => set(({ layersCollapsed }) => ({ layersCollapsed: !layersCollapsed })),
  setSettingsOpen: (open) => set(open ? { settingsOpen: true, exportOpen: false } : { settingsOpen: false }),
  setExportOpen: (open) => set(open ? { exportOpen: true, settingsOpen: false } : { exportOpen: false }),
  setShortcutsOpen: (shortcutsOpen) => set({ shortcutsOpen }),
});
