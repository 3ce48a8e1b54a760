// The keys while a region is drawn out: Enter takes the whole drawing, Space moves the region.
import { type RefObject, useCallback, useEffect, useRef } from 'react';
import { usePrefs } from '#ui/drawing/state/preferencesStore.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useKeys } from '#ui/page/keys.ts';
import { exportToFile } from './exportImage.ts';

/** Answers whether Space is held. */
export function useSnapshotKeys(): RefObject<boolean> {
  const isHeld = useRef(false);
  const take = useCallback(({ key, ctrlKey, altKey }: KeyboardEvent) => {
    if (key === ' ') isHeld.current = true;
    else if (key === 'Enter' && !ctrlKey && !altKey) takeAll();
    else return false;
    return true;
  }, []);
  useKeys('snapshot', take);
  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const letGo = () => {
      isHeld.current = false;
    };
    addEventListener('keyup', ({ key }) => key === ' ' && letGo(), { signal });
    addEventListener('blur', letGo, { signal });
    return () => listening.abort();
  }, []);
  return isHeld;
}

function takeAll(): void {
  const { view, setExportOpen } = useStore.getState();
  if (!isEditView(view)) return; // the 3D view has no whole
  void exportToFile('png', usePrefs.getState().prefs);
  setExportOpen(false);
}
