import { useEffect } from 'react';
import type { StoreApi, UseBoundStore } from 'zustand';
import type { RecordState } from './recordStore.ts';

export interface Loading extends RecordState {
  load(): Promise<boolean>;
}

/** Whether the records of a store are there. The first screen that asks has them read. */
export function useLoaded(store: UseBoundStore<StoreApi<Loading>>): boolean {
  const load = store((state) => state.load);
  useEffect(() => void load(), [load]);
  return store((state) => state.loaded);
}
