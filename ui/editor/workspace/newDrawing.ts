import { confirmDiscard } from '#ui/drawing/files/drawingFiles.ts';
import { useStore } from '#ui/drawing/store.ts';

/** Begins a new drawing, unless the user wants to keep the changes of the open one. */
export async function newDrawing(): Promise<void> {
  if (await confirmDiscard()) useStore.getState().newDocument();
}
