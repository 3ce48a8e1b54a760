import { changeDrawing } from '#ui/drawing/changeDrawing.ts';
import { refTo } from '#ui/drawing/files/openedDocument.ts';
import { isDirty, useStore } from '#ui/drawing/store.ts';
import type { SentDrawing } from './Saver.ts';

/** The open drawing goes on from what the server has made of its save that waited. */
export function followSave({ localId, from, meta, docId }: SentDrawing): void {
  const { libRef, setLibRef } = useStore.getState();
  if (libRef?.id !== localId || libRef.baseUpdatedAt !== from) return;
  setLibRef(refTo(meta));
  if (docId === undefined) return;
  const wasDirty = isDirty(useStore.getState());
  changeDrawing('Kütüphane', (draft) => {
    draft.id = docId;
  });
  if (!wasDirty) useStore.setState(({ revision }) => ({ savedRevision: revision }));
}
