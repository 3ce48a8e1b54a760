// What could not be saved yet. Who tells when the records were saved last must know of it.
import { create } from 'zustand';
import type { SyncKind } from '#model/sync/schema.ts';

/** The record files whose last save has failed. It is tried again. */
export const useUnsaved = create<{ kinds: readonly SyncKind[] }>()(() => ({ kinds: [] }));

export function setUnsaved(kind: SyncKind, isUnsaved: boolean): void {
  const { kinds } = useUnsaved.getState();
  if (kinds.includes(kind) === isUnsaved) return;
  useUnsaved.setState({ kinds: isUnsaved ? [...kinds, kind] : kinds.filter((one) => one !== kind) });
}
