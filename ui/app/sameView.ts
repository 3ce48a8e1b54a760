// A page that is loaded anew under its user's hands, as after joining a server or restoring a backup, shows the same view as
// before. The window's own storage outlives that, but no restart. Starting or ending a demo leads to a drawing, and so does
// a page that has failed: it has kept nothing.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { EditorView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { isReloaded } from '#ui/page/isReloaded.ts';

const KEY = 'vnl.view';

/** The view of the page before this one. Answered once. */
export function takeView(): EditorView | undefined {
  // The window's storage is not ready when the window is new: the first screen would wait for it.
  const kept = isReloaded() && hasBridge() ? sessionStorage.getItem(KEY) : null;
  if (kept === null) return undefined;
  sessionStorage.removeItem(KEY);
  const [wasDemo, view] = JSON.parse(kept);
  return wasDemo === api.demo.initial.active ? view : undefined;
}

/** Until it is stopped, as when the screens fail. */
export function keepView(): () => void {
  const keep = () => sessionStorage.setItem(KEY, JSON.stringify([api.demo.initial.active, useStore.getState().view]));
  addEventListener('pagehide', keep);
  return () => removeEventListener('pagehide', keep);
}
