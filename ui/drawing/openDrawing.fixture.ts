// For the tests of this folder: opens a new drawing with these objects.
import { createDocument } from '#model/drawing/document.ts';
import type { DrawingObject } from '#model/drawing/objects.ts';
import { useStore } from './store.ts';

export function openDrawing(...objects: DrawingObject[]): void {
  useStore.getState().loadDocument({ ...createDocument(), objects }, null);
}
