// The numeric keypad moves the camera of the 3D view.
import { useEffect } from 'react';
import { hotkeyScope, readHotkeyEnv } from '#ui/drawing/scope.ts';
import { isTyping } from '#ui/page/keys.ts';
import type { CameraPoseName } from './orbit.ts';

/** The pose of each key, alone and with Ctrl. */
const NUMPAD: Record<string, [CameraPoseName, CameraPoseName]> = {
  Numpad1: ['front', 'back'],
  Numpad3: ['right', 'left'],
  Numpad7: ['top', 'bottom'],
  Numpad0: ['iso', 'iso'],
};

/**
 * Asked before everything else on the page: the same keys also choose views and move the focus. The camera gets them as
 * long as the component is shown.
 */
export function useCameraKeys(show: (pose?: CameraPoseName) => void, toggleOrtho: () => void): void {
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      const { code, key, target } = event;
      const poses = NUMPAD[code];
      if (!poses && code !== 'Numpad5' && code !== 'NumpadDecimal') return;
      if (isTyping(target) || hotkeyScope(key, readHotkeyEnv(event, document)) !== 'handle') return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (code === 'Numpad5') toggleOrtho();
      else show(poses?.[event.ctrlKey || event.metaKey ? 1 : 0]);
    };
    addEventListener('keydown', press, true);
    return () => removeEventListener('keydown', press, true);
  }, [show, toggleOrtho]);
}
