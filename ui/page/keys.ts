// The editor's keys: who is asked in which order, and which keys are none of the editor's.
import { useEffect } from 'react';
import { flushSync } from 'react-dom';

/** Whoever stands first is asked first. */
const ORDER = ['text', 'snapshot', 'mask', 'freeform', 'canvas', 'page', 'editor', 'beside', 'view'] as const;

/** True when it took the key: then nobody after it is asked, and the key's default action does not happen. */
export type KeyHandler = (event: KeyboardEvent) => boolean;

const handlers = new Map<string, KeyHandler>();

/**
 * Takes keys for as long as the component is shown. The handler is the same function every time. While a field is written
 * in, only that of the place "field" is asked, and before the field.
 */
export function useKeys(place: (typeof ORDER)[number] | 'field', handler: KeyHandler): void {
  useEffect(() => {
    handlers.set(place, handler);
    return () => void handlers.delete(place);
  }, [place, handler]);
}

/** Where letters are text, or choose from a list. */
const FIELDS = 'input, textarea, [role=combobox], [role=listbox], [contenteditable="true"], [contenteditable=""]';

/** Whether keys pressed there write into a field. */
export const isTyping = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest(FIELDS) !== null;

/** A closed list, and a field that shows what is stored: nothing is being typed there that the browser could take back. */
const SETTLED = 'button, [data-stored]';

const isUndo = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  (ctrlKey || metaKey) && !altKey && /^[zy]$/i.test(key);

/** A page that keeps no steps. The keys for undo are the browser's there, and never reach the drawing behind it. */
const STEPLESS = '[data-stepless]';

/**
 * Makes the field that is being written in take its value, as if it was left. The keyboard stays there, or with what is
 * around a field that closes.
 */
export function takeTyped(): void {
  const field = document.activeElement;
  if (!isTyping(field) || !(field instanceof HTMLElement)) return;
  const around = field.parentElement?.closest<HTMLElement>('[tabindex]');
  flushSync(() => field.blur());
  (field.isConnected ? field : around)?.focus({ preventScroll: true });
}

/** Whether the keyboard moves the focus now, or the pointer. A script that moves it continues what the user has begun. */
let byKeyboard = false;
/** The keyboard brought the focus to where it is. */
let reached = false;

/** What is worked in apart from the drawing. A popover that goes with work in the drawing says so. */
const CONTROLS = '[role=dialog]:not([data-drawing-keys]), [role=alertdialog], [role=menu], [role=listbox]';

/** Space and Enter press the focused control when the keyboard reached it. After a click on it they are the editor's. */
function isOfControl({ key, target }: KeyboardEvent): boolean {
  if (key !== ' ' && key !== 'Enter') return false;
  if (!(target instanceof Element) || target === document.body) return false;
  return reached || target.closest(CONTROLS) !== null;
}

/** A button that is off prevents what every key does, and has no use for any. */
const isOff = (target: EventTarget | null): boolean => target instanceof Element && target.ariaDisabled === 'true';

function keyDownInField(event: KeyboardEvent): void {
  if (!isTyping(event.target) || !handlers.get('field')?.(event)) return;
  event.preventDefault();
  event.stopPropagation();
}

function keyDown(event: KeyboardEvent): void {
  // Of keys with Ctrl the window has prevented the browser's own action long before.
  const isUsed = event.defaultPrevented && !event.ctrlKey && !event.metaKey && !isOff(event.target);
  const undoneIn = isUndo(event) && event.target instanceof Element ? event.target : null;
  const isText = (isTyping(event.target) || isTyping(document.activeElement)) && !undoneIn?.matches(SETTLED);
  if (isUsed || isText || undoneIn?.closest(STEPLESS) || isOfControl(event)) return;
  if (ORDER.some((place) => handlers.get(place)?.(event))) event.preventDefault();
}

if (globalThis.document) {
  addEventListener('beforeunload', takeTyped, true); // before those who send what is not saved yet
  addEventListener('keydown', keyDownInField, true);
  addEventListener('keydown', keyDown);
  addEventListener(
    'pointerdown',
    () => {
      byKeyboard = false;
      reached = false;
    },
    true,
  );
  addEventListener(
    'keydown',
    ({ key }) => {
      if (/^(Tab|Arrow|Home|End)/.test(key)) byKeyboard = true;
    },
    true,
  );
  addEventListener(
    'focusin',
    () => {
      reached = byKeyboard;
    },
    true,
  );
}
