// The whole state of the editor's store, put together from its subjects.
import type { StateCreator } from 'zustand';
import type { AutoPassesState } from './autoPasses.ts';
import type { ClipboardState } from './clipboard.ts';
import type { DocumentState } from './document.ts';
import type { FavoritesState } from './favorites.ts';
import type { LibraryState } from './library.ts';
import type { PanelsState } from './panels.ts';
import type { PassesState } from './passes.ts';
import type { PlacingState } from './placing.ts';
import type { SelectionState } from './selection.ts';
import type { ToastState } from './toast.ts';
import type { ToolsState } from './tools.ts';
import type { ViewState } from './view.ts';

export interface EditorState
  extends DocumentState,
    ViewState,
    PanelsState,
    ToolsState,
    SelectionState,
    ClipboardState,
    PlacingState,
    PassesState,
    AutoPassesState,
    FavoritesState,
    LibraryState,
    ToastState {}

/** Makes the fields and actions of one subject. The actions read and set the whole state. */
export type Slice<Subject> = StateCreator<EditorState, [], [], Subject>;
