// What a person is typing over a stored value, until it is taken or dropped.
import { type FocusEvent, type KeyboardEvent, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { type Draft, isTypedOver, SharedValues } from './sharing.ts';

/** Characters, a few seconds of typing. What is shorter is a number or a name, and means something else half typed. */
const LONG = 20;
export const isLong = (text: string) => text.length > LONG;

interface DraftOptions {
  /**
   * The stored value as the box shows it. Once it changes, by undo or from elsewhere, what was being typed is gone; among
   * `SharedValues` it stays, and leaving the box asks.
   */
  shown: string;
  /** The right that a change needs, there. */
  right?: string | undefined;
  /** Enter and Escape leave the box and give the keyboard back to the drawing. */
  leaves?: boolean;
  /** A text that can't be taken stays when the box is left, instead of giving way to the stored value. */
  stays?: boolean;
  /** Whether a text is taken while it is still being typed, too: a crash must not cost more than a few words. */
  steady?(text: string): boolean;
  valid(text: string): boolean;
  /** Gets valid texts only, and never the one that was shown: a box that was merely visited changes nothing. */
  commit(text: string): void;
}

/** The text of such a box, whether it has to be marked, and what the box does when it is left or a key is pressed. */
export function useDraft({ shown, right, leaves, stays, steady, valid, commit }: DraftOptions) {
  const shared = useContext(SharedValues);
  const sharing = leaves ? null : shared; // in the drawing the box may show another object by then
  const [draft, setDraft] = useState<Draft & { isLeft?: boolean }>();
  const isHeld = sharing !== null && draft !== undefined && isTypedOver(draft);
  if (draft && draft.over !== shown && !isHeld) setDraft(undefined);
  const text = draft && (draft.over === shown || isHeld) ? draft.text : shown;
  const isTyped = text !== shown;
  const isContested = isTyped && isHeld && draft.over !== shown;
  /** Why a text that can be read is not stored all the same. */
  const hindrance = isTyped ? (sharing?.refusal(right) ?? (isContested ? sharing?.changed : undefined)) : undefined;
  const isRefused = isTyped && (hindrance !== undefined || !valid(text));
  /** Left while nothing could be stored. Now something can. */
  const isDue = isTyped && !isRefused && draft?.isLeft === true;

  const typing = draft !== undefined;
  useEffect(() => {
    if (!leaves || !typing) return;
    // The drawing answers to the press itself, before the focus moves: by then the box may show another object.
    const press = ({ target }: PointerEvent) => {
      const box = document.activeElement;
      const isSuggestion = target instanceof Element && target.closest('[role=listbox]') !== null;
      if (box instanceof HTMLElement && !box.contains(target as Node) && !isSuggestion) box.blur();
    };
    addEventListener('pointerdown', press, true);
    return () => removeEventListener('pointerdown', press, true);
  }, [leaves, typing]);

  useTakenMeanwhile(text, steady !== undefined && text !== shown, () => {
    if (isRefused || !steady?.(text)) return;
    // The blank before the next word stays in the box, also where none is stored. Both changes are shown as one.
    flushSync(() => {
      setDraft({ text, over: text.trim() });
      commit(text);
    });
  });

  const isAsking = useRef(false);
  const answered = useEffectEvent((overwrites: boolean | undefined) => {
    isAsking.current = false;
    if (overwrites === undefined) return;
    setDraft(undefined);
    if (overwrites && valid(text)) commit(text);
  });
  function take(box?: HTMLElement) {
    if (isContested && valid(text) && !sharing?.refusal(right) && !isAsking.current) {
      isAsking.current = true;
      const name = (box as HTMLInputElement | undefined)?.labels?.[0]?.textContent ?? box?.ariaLabel ?? undefined;
      void sharing?.overwrites({ name, mine: text, theirs: shown }).then((overwrites) => answered(overwrites));
    }
    if (!isTyped || isRefused) return;
    setDraft(undefined);
    commit(text);
  }
  const store = useEffectEvent(() => take());
  useEffect(() => {
    if (isDue) store();
  }, [isDue]);
  const tellLost = useEffectEvent(() => {
    const refusal = isTyped && valid(text) ? sharing?.refusal(right) : undefined;
    if (refusal) sharing?.lost(text, refusal);
  });
  useEffect(() => () => tellLost(), []);

  return {
    text,
    invalid: isRefused,
    hindrance,
    type: (next: string) => setDraft({ text: next, over: isContested ? draft.over : shown }),
    handlers: {
      /** Without an event when the box is taken away. */
      onBlur(event?: FocusEvent<HTMLElement>) {
        take(event?.currentTarget);
        if (draft && hindrance) setDraft({ ...draft, isLeft: true });
        else if (!stays) setDraft(undefined);
      },
      onKeyDown(event: KeyboardEvent<HTMLElement>) {
        const box = event.currentTarget;
        if (event.nativeEvent.isComposing) return;
        // Escape closes an open list of suggestions, Enter takes the one that is marked, if any.
        const isMarked = box.hasAttribute('aria-activedescendant');
        if (box.ariaExpanded === 'true' && (event.key === 'Escape' || isMarked)) return;
        if (event.key === 'Enter') {
          if (leaves) box.blur();
          else take(box);
        }
        if (event.key === 'Escape' && (leaves || text !== shown)) {
          event.stopPropagation(); // closes one thing at a time: a dialog around the box waits for the next press
          flushSync(() => setDraft(undefined)); // leaving must find nothing to take
          if (leaves) box.blur();
        }
      },
    },
  };
}

/** Has a text taken while it is being typed: after a pause, and without one soon enough to be saved within 5 s (ms). */
export function useTakenMeanwhile(text: string, isOpen: boolean, take: () => void, pause = 1500, latest = 4000): void {
  const takeNow = useEffectEvent(take);
  useEffect(() => {
    if (!isOpen) return;
    const timer = setInterval(() => takeNow(), latest);
    return () => clearInterval(timer);
  }, [isOpen, latest]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: every key begins the pause anew
  useEffect(() => {
    if (!isOpen) return;
    const timer = setTimeout(() => takeNow(), pause);
    return () => clearTimeout(timer);
  }, [isOpen, text, pause]);
}
