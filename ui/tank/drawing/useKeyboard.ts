/*
 * Makes the things of a drawing usable from the keyboard. Focus events bring up the card of the
 * focused thing, and key presses go to a neighbour, open a menu, press or edit. Elements and
 * things are matched by the id in data-thing, so each drawn element has to carry it. Going to a
 * thing first pans and renders, and then moves the focus, which in turn shows the card.
 */
import { type FocusEvent, type KeyboardEvent, type RefObject, useEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { dist } from '#model/geometry/geometry.ts';
import { type Scale, turned } from '../glyphs/scale.ts';
import { centreOf, type Thing } from '../glyphs/thing.ts';
import { isReached, isStep, nextThing } from '../glyphs/walk.ts';
import type { ZoomPan } from '../zoom/ZoomPan.ts';
import { cardSide, edit, openMenu, press } from './acts.ts';
import { focusAgain, useFocusBack } from './focusAgain.ts';
import type { TankHandlers } from './inputs.ts';

interface Surroundings {
  handlers: TankHandlers;
  things: readonly Thing[];
  scale: Scale | undefined;
  pan: ZoomPan;
  layer: RefObject<HTMLElement | null>;
  /** Makes it the one to which Tab goes. */
  setCurrent(id: string): void;
  pointAt(thing: Thing | undefined, anchor?: { x: number; y: number }): void;
}

/** The drawing is one stop of the Tab key. Inside, the arrow keys go from thing to thing. */
export function useKeyboard({ handlers, things, scale, pan, layer, setCurrent, pointAt }: Surroundings) {
  /** Its card shows because the keyboard is there. */
  const isShown = useRef(false);
  useFocusBack(layer);
  const focused = useRef<string>(undefined);
  useEffect(() => {
    // Compares ids, because the things may be new objects after a change.
    if (focused.current === undefined || things.some(({ id }) => id === focused.current)) return;
    // A film that was dismissed may be drawn no more.
    focused.current = undefined;
    // The focus falls to the body when its element is removed. If it is anywhere else, the user
    // has moved on and it isn't taken back.
    if (document.activeElement === document.body) focusAgain(layer.current?.querySelector('[tabindex="0"]'));
  }, [things, layer]);
  const thingOf = (target: EventTarget): Thing | undefined => {
    const id = (target as Element).closest('[data-thing]')?.getAttribute('data-thing');
    return things.find((thing) => thing.id === id);
  };
  const placeOf = ({ shape }: Thing) => turned(scale?.top, centreOf(shape));
  // Empty as long as there is no scale.
  const reached = () => things.filter((thing) => scale && isReached(thing, scale.lod));

  function goTo(thing: Thing): void {
    // It may have to be drawn first.
    flushSync(() => {
      setCurrent(thing.id);
      pan.reveal(placeOf(thing));
    });
    // The search comes after flushSync, since an ordinary update might not have drawn the element
    // yet.
    const element = layer.current?.querySelector<SVGElement>(`[data-thing="${CSS.escape(thing.id)}"]`);
    // The pan has brought the thing into view already; scrolling by the browser would shift the
    // page as well.
    element?.focus({ preventScroll: true });
  }

  return {
    onFocus: ({ target, currentTarget, relatedTarget }: FocusEvent) => {
      const thing = thingOf(target);
      // Noted before the check for visible focus, so that a thing focused by a click is also
      // missed when it disappears.
      focused.current = thing?.id;
      if (!thing || !target.matches(':focus-visible')) return;
      // Tab comes in where the user looks.
      const isEntered = !currentTarget.contains(relatedTarget as Node | null);
      if (isEntered && !pan.shows(placeOf(thing))) {
        const middle = pan.middle;
        const away = (one: Thing) => dist(placeOf(one), middle);
        // Starts from the thing itself, so an empty list is no problem. The focus then comes from
        // inside the drawing, and this branch isn't taken again.
        return goTo(reached().reduce((best, one) => (away(one) < away(best) ? one : best), thing));
      }
      isShown.current = true;
      pointAt(thing, edgeOf(target, cardSide(thing)));
    },
    onBlur: () => {
      focused.current = undefined;
      // A card that the pointer brought up is left alone.
      if (isShown.current) pointAt(undefined);
      isShown.current = false;
    },
    onKeyDown: (event: KeyboardEvent) => {
      const { key, shiftKey, ctrlKey, altKey, metaKey, target } = event;
      const thing = thingOf(target);
      // Shift is let through for Shift+F10. The other modifiers belong to shortcuts of the browser
      // or the system.
      if (!thing || ctrlKey || altKey || metaKey) return;
      const right = edgeOf(target as Element, 'right');
      if (isStep(key)) {
        // The last argument tells whether y runs upwards, which is so when the drawing has a top.
        const next = nextThing(reached(), thing, key, scale?.top !== undefined);
        if (next) goTo(next);
      } else if (key === 'ContextMenu' || (key === 'F10' && shiftKey)) openMenu(handlers, thing, right);
      else if (key === 'Enter' || key === ' ') press(handlers, thing, { ...right, byKey: true });
      else if (key === 'F2') edit(handlers, thing, edgeOf(target as Element, 'middle'));
      else return;
      // Reached by handled keys only, so Tab and the rest keep their usual effect. An arrow key is
      // held back even where there is no next thing.
      event.preventDefault();
      event.stopPropagation();
    },
    /** The keys have opened the thing's own menu already. */
    onContextMenu: (event: { preventDefault(): void }) => event.preventDefault(),
  };
}

/** The middle of an edge of the element (px of the window). */
function edgeOf(element: Element, edge: 'right' | 'below' | 'middle'): { x: number; y: number } {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  return edge === 'right' ? { x: right, y } : edge === 'below' ? { x, y: bottom } : { x, y };
}
