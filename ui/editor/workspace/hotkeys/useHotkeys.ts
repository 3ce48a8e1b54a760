// The editor's own keys, and the presses that close its popovers.
import { useEffect } from 'react';
import { hotkeyScope, isForDrawing, readHotkeyEnv } from '#ui/drawing/scope.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { useStore } from '#ui/drawing/store.ts';
import { takeTyped, useKeys } from '#ui/page/keys.ts';
import { typeEarly } from './earlyText.ts';
import { closePopovers, closeSurface } from './escape.ts';
import { hotkey } from './hotkey.ts';

/** Installed once, for every view. */
export function useHotkeys(): void {
  useKeys('editor', takeKey);
  useKeys('field', saveTyped);
  useKeys('text', typeEarly);
  useKeys('view', leaveView);
  useEffect(() => {
    addEventListener('pointerdown', pressOutside);
    return () => removeEventListener('pointerdown', pressOutside);
  }, []);
}

function takeKey(event: KeyboardEvent): boolean {
  const scope = hotkeyScope(event.key, readHotkeyEnv(event, document));
  if (scope === 'skip') return marksPage(event);
  if (scope === 'escapeOnly') return closeSurface(useStore.getState());
  const { tool } = useStore.getState();
  const isTaken = hotkey(event);
  const next = useStore.getState().tool;
  // Arrow keys and Enter are the tool's now, not those of the button where the focus was.
  if (next && next !== tool && document.activeElement instanceof HTMLElement) document.activeElement.blur();
  return isTaken;
}

/** Outside of fields the browser would select every text of the page, behind the dialog too. */
const marksPage = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  (ctrlKey || metaKey) && !altKey && key.toLowerCase() === 'a';

/** What Escape does when it has nothing else to end. */
function leaveView(event: KeyboardEvent): boolean {
  const { view, leaveSpecialView } = useStore.getState();
  if (event.key !== 'Escape' || isEditView(view) || !isForDrawing(event)) return false;
  leaveSpecialView();
  return true;
}

/** Ctrl+S also saves what is just being typed, wherever that is. All other keys are the field's. */
function saveTyped(event: KeyboardEvent): boolean {
  const { key, ctrlKey, metaKey, altKey } = event;
  if (key.toLowerCase() !== 's' || !(ctrlKey || metaKey) || altKey) return false;
  takeTyped();
  return hotkey(event);
}

/** What shall stay open says so: the popovers themselves, and all that is used beside them. */
function pressOutside(event: PointerEvent): void {
  const keeps = (target: EventTarget) => target instanceof Element && target.matches('[data-popover-keep]');
  if (!event.composedPath().some(keeps)) closePopovers(useStore.getState());
}
