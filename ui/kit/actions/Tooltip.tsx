import { useEffect, useLayoutEffect, useReducer, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import styles from './Tooltip.module.css';

/** How long the pointer rests on an element before its name shows (ms). */
const REST = 500;
const AWAY = 6;
const EDGE = 4;

/** The attribute that gives an element its tooltip. Without a label it has none. */
export const tooltip = (label: string | undefined) => ({ 'data-tip': label || undefined });

/** The one tooltip of the page: names the element on which the pointer or the keyboard's focus rests. */
export function TooltipHost() {
  const [element, setElement] = useState<HTMLElement | null>(null);
  useEffect(() => followRest(setElement), []);
  return element && <Tooltip element={element} onGone={() => setElement(null)} />;
}

function Tooltip({ element, onGone }: { element: HTMLElement; onGone(): void }) {
  const tip = useRef<HTMLDivElement>(null);
  const [, lookAgain] = useReducer((looks: number) => looks + 1, 0);
  useEffect(() => {
    const changes = new MutationObserver(() => {
      if (element.isConnected && element.dataset.tip) lookAgain();
      else onGone();
    });
    changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['data-tip'] });
    return () => changes.disconnect();
  }, [element, onGone]);
  useLayoutEffect(() => {
    if (!tip.current) return;
    const { x, y } = placeOf(element, tip.current);
    tip.current.style.translate = `${Math.round(x)}px ${Math.round(y)}px`;
  });
  return createPortal(
    <div ref={tip} role="tooltip" className={styles.tip}>
      {element.dataset.tip}
    </div>,
    document.body,
  );
}

/** Above the element, or else below it. On the right of a button in a column, whose neighbours it would cover. */
function placeOf(element: Element, { offsetWidth: width, offsetHeight: height }: HTMLElement) {
  const { left, top, bottom, width: across, height: down } = element.getBoundingClientRect();
  const column = element.closest('[role=toolbar][aria-orientation=vertical]')?.getBoundingClientRect();
  if (column) return { x: column.right + AWAY, y: top + (down - height) / 2 };
  const above = top - AWAY - height;
  const x = Math.max(EDGE, Math.min(innerWidth - EDGE - width, left + (across - width) / 2));
  return { x, y: above < EDGE ? bottom + AWAY : above };
}

/** Tells the element that is to be named, and null as soon as it is not, until the returned function is called. */
function followRest(show: (element: HTMLElement | null) => void): () => void {
  let under: HTMLElement | null = null;
  let resting: ReturnType<typeof setTimeout> | undefined;
  const named = ({ target }: Event) => (target instanceof Element ? target.closest<HTMLElement>('[data-tip]') : null);
  const hide = () => {
    clearTimeout(resting);
    show(null);
  };
  function point(element: HTMLElement | null, { pointerType }: PointerEvent) {
    if (element === under) return;
    under = element;
    hide();
    if (element && pointerType !== 'touch') resting = setTimeout(show, REST, element);
  }
  const listeners = {
    pointerover: (event: PointerEvent) => point(named(event), event),
    pointerout: (event: PointerEvent) => event.relatedTarget ?? point(null, event), // it leaves the window
    focusin(event: FocusEvent) {
      const element = named(event);
      if (element?.matches(':focus-visible') && !entersDialog(element, event)) show(element);
    },
    focusout: hide,
    pointerdown: hide,
    click: hide, // by the keyboard, too
    wheel: hide,
    keydown: hide, // the element that a key leads to shows its own
  };
  const stop = new AbortController();
  const options = { capture: true, passive: true, signal: stop.signal };
  for (const [name, listener] of Object.entries(listeners))
    document.addEventListener(name, listener as EventListener, options);
  return () => {
    clearTimeout(resting);
    stop.abort();
  };
}

/** A dialog that opens puts the focus on one of its buttons: nobody has asked for its name. */
function entersDialog(element: Element, { relatedTarget }: FocusEvent): boolean {
  const dialog = element.closest('[role=dialog], [role=alertdialog]');
  return dialog !== null && !(relatedTarget instanceof Node && dialog.contains(relatedTarget));
}
