import { replaceDrawing } from '#ui/drawing/files/drawingFiles.ts';
import { openedDocument } from '#ui/drawing/files/openedDocument.ts';
import type { LibraryProvider } from './provider.ts';

/** Answers false when the user keeps the drawing that is open. Nobody is asked for one that can't be had. */
export async function openLibraryDrawing(provider: Pick<LibraryProvider, 'get'>, id: string): Promise<boolean> {
  const file = await provider.get(id);
  return replaceDrawing(async () => openedDocument(file));
}
