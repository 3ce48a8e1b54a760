import { useEffect } from 'react';
import { findObject } from '#model/drawing/objectIndex.ts';
import { isForDrawing } from '#ui/drawing/scope.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { type KeyHandler, useKeys } from '#ui/page/keys.ts';
import { t } from '#ui/text/lookup.ts';
import { pickedOf, useFreeform } from './freeformStore.ts';
import { finishFreeform, freeformEdit, freeformPop, LEAST_CORNERS } from './freeformTool.ts';

/** The keys of an outline: while it is drawn, and while a corner or segment of the selected one is picked. */
export function useFreeformKeys(): void {
  useKeys('freeform', takeKey);
  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const { setAlt } = useFreeform.getState();
    const altChanged = (event: KeyboardEvent) => {
      if (event.key !== 'Alt') return;
      setAlt(event.type === 'keydown');
      if (useStore.getState().tool === 'freeform') event.preventDefault(); // on Windows it leads to the browser's menu
    };
    addEventListener('keydown', altChanged, { signal, capture: true });
    addEventListener('keyup', altChanged, { signal, capture: true });
    addEventListener('blur', () => setAlt(false), { signal });
    return () => {
      listening.abort();
      setAlt(false);
    };
  }, []);
}

const takeKey: KeyHandler = (event) => {
  const { key, altKey, ctrlKey, metaKey } = event;
  const { tool, view } = useStore.getState();
  if (ctrlKey || metaKey || !isEditView(view) || !isForDrawing(event)) return false;
  if (tool === 'freeform') return drawingKey(key, altKey);
  return tool === null && pickedKey(key);
};

function drawingKey(key: string, alt: boolean): boolean {
  const { pts, arcMode, setArcMode, reset } = useFreeform.getState();
  if (key.toLowerCase() === 'a' && !alt) {
    setArcMode(!arcMode);
    return true;
  }
  if (pts.length === 0) return false;
  if (key === 'Enter') finishFreeform();
  else if (key === 'Backspace' || key === 'Delete') freeformPop();
  else if (key !== 'Escape') return false;
  else if (!finishFreeform()) reset();
  return true;
}

function pickedKey(key: string): boolean {
  const { doc } = useStore.getState();
  const { sel, setSel } = useFreeform.getState();
  const shape = sel ? findObject(doc, sel.obj) : undefined;
  const picked = shape?.type === 'shape' ? pickedOf(shape, sel) : null;
  if (shape?.type !== 'shape' || !picked) return false;
  if (key === 'Escape') setSel(null);
  else if (picked.kind !== 'v' || (key !== 'Delete' && key !== 'Backspace')) return false;
  else if (shape.pts.length <= LEAST_CORNERS) showToast(t('freeform.fewest'), true);
  else freeformEdit(shape.id, { op: 'deleteVertex', vertex: picked.i }, 'Köşe sil');
  return true;
}
