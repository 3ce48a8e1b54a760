import type { MouseEvent } from 'react';
import { leaveKeyboard } from '#ui/kit/actions/Bar.tsx';

/**
 * For a panel beside the drawing: after a press on one of its buttons the arrow keys still move what is selected, and
 * don't go on to the next button. A list keeps the focus for its own keys.
 */
export function leaveButton(event: MouseEvent): void {
  const isButton = event.target instanceof Element && event.target.closest('button:not([role=combobox])') !== null;
  if (isButton && !event.defaultPrevented) leaveKeyboard(event);
}
