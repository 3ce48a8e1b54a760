// A list that opens gets the focus with the next frame, and gives it back when it has faded out. Whoever types faster than a
// busy page draws is heard all the same: the key itself moves the focus, and goes where that belongs.
import { flushSync } from 'react-dom';

/** The lists on the page, open or not, and what had the focus before each. */
const lists = new Map<HTMLElement, HTMLElement | undefined>();

/** The `ref` of a list or menu that opens: it hears every key from the press on that opens it. */
export function hearsFastKeys(list: HTMLElement | null): (() => void) | undefined {
  if (!list) return undefined;
  lists.set(list, undefined);
  const noteOpener = ({ relatedTarget }: FocusEvent) => {
    if (relatedTarget instanceof HTMLElement && !list.contains(relatedTarget)) lists.set(list, relatedTarget);
  };
  list.addEventListener('focusin', noteOpener);
  return () => {
    list.removeEventListener('focusin', noteOpener);
    lists.delete(list);
  };
}

const isOpen = (list: HTMLElement) => list.matches('[data-open]');

/** What the focus is on its way to. Undefined when it is where it belongs. */
function nextFocus(): HTMLElement | undefined {
  const focused = document.activeElement;
  const list = [...lists.keys()].findLast(isOpen);
  if (!list) return [...lists].find(([closed]) => closed.contains(focused))?.[1];
  if (list.contains(focused)) return undefined;
  // A menu that the pointer has opened beside its parent marks nothing, and leaves the focus there.
  return (
    list.querySelector<HTMLElement>('input, [data-highlighted]') ?? (list.matches('[data-nested]') ? undefined : list)
  );
}

function keyDown(event: KeyboardEvent): void {
  const { isTrusted, ctrlKey, altKey, metaKey } = event;
  const next = isTrusted && ctrlKey === altKey && !metaKey ? nextFocus() : undefined;
  if (!next) return;
  event.stopImmediatePropagation();
  flushSync(() => next.focus({ preventScroll: true }));
  // What the browser does with a key, such as writing a letter, it does where the focus is by then.
  const isLeft = document.activeElement?.dispatchEvent(new KeyboardEvent(event.type, event));
  if (!isLeft) event.preventDefault();
}
globalThis.window?.addEventListener('keydown', keyDown, true);
