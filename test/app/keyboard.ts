import type { AppWindow } from '#backend/platform/window.ts';

const CODES: Record<string, number> = {
  Backspace: 8,
  Tab: 9,
  Enter: 13,
  Escape: 27,
  ' ': 32,
  PageUp: 33,
  PageDown: 34,
  End: 35,
  Home: 36,
  ArrowLeft: 37,
  ArrowUp: 38,
  ArrowRight: 39,
  ArrowDown: 40,
  Delete: 46,
};
const MODIFIERS = { Alt: 1, Control: 2, Meta: 4, Shift: 8 };

/** Presses keys one after the other, as "Tab", "a" or "Shift+Tab". */
export async function press(window: AppWindow, ...keys: string[]): Promise<void> {
  for (const combined of keys) {
    const parts = combined === '+' ? ['+'] : combined.split('+');
    const key = parts.pop() ?? '';
    const modifiers = parts.reduce((sum, name) => sum + MODIFIERS[name as keyof typeof MODIFIERS], 0);
    const text = key === 'Enter' ? '\r' : key.length === 1 ? key : undefined;
    const event = { key, modifiers, windowsVirtualKeyCode: CODES[key] ?? key.toUpperCase().charCodeAt(0) };
    await window.page('Input.dispatchKeyEvent', { type: text ? 'keyDown' : 'rawKeyDown', text, ...event });
    await window.page('Input.dispatchKeyEvent', { type: 'keyUp', ...event });
  }
}

export async function type(window: AppWindow, text: string): Promise<void> {
  await window.page('Input.insertText', { text });
}
