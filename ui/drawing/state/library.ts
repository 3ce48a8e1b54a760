// The open drawing's place in the drawing library, and the library's dialogs.
import type { Slice } from './editorState.ts';

/** The library item that the drawing was opened from or saved to. */
export interface LibraryRef {
  id: string;
  /** The item's time of change as the editor last saw it: a save tells by it whether someone else came first. */
  baseUpdatedAt: string;
  title: string;
  ownerId: string;
}

export interface LibraryState {
  libRef: LibraryRef | null;
  libraryOpen: boolean;
  librarySetupOpen: boolean;
  setLibRef(ref: LibraryRef | null): void;
  setLibraryOpen(open: boolean): void;
  setLibrarySetupOpen(open: boolean): void;
}

export const librarySlice: Slice<LibraryState> = (set) => ({
  libRef: null,
  libraryOpen: false,
  librarySetupOpen: false,
  setLibRef: (libRef) => set({ libRef }),
  setLibraryOpen: (libraryOpen) => set({ libraryOpen }),
  setLibrarySetupOpen: (librarySetupOpen) => set({ librarySetupOpen }),
});
