// What a person is typing over a stored value, until it is taken or dropped.
import { type FocusEvent, type KeyboardEvent, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { type Draft, isTypedOver, SharedValues, useUnstored } from './sharing.ts';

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
  /** Gets a text that can't be taken, when somebody presses Enter or leaves the box all the same. */
  refused?(text: string): void;
}

/** The text of such a box, whether it has to be marked, and what the box does when it is left or a key is pressed. */
export function useDraft({ shown, right, leaves, stays, steady, valid, commit, refused }: DraftOptions) {
  const sharing = useContext(SharedValues);
  /** With the box, once that was left. */
  const [draft, setDraft] = useState<Draft & { left?: HTMLElement }>();
  const isHeld = sharing !== null && draft !== undefined && isTypedOver(draft);
  if (draft && draft.over !== shown && !isHeld) setDraft(undefined);
  const text = draft && (draft.over === shown || isHeld) ? draft.text : shown;
  const isTyped = text !== shown;
  const isContested = isTyped && isHeld && draft.over !== shown;
  const isRead = isTyped && valid(text);
  // Asked anew each time: it may have changed since the box was drawn.
  const refusal = () => (isTyped ? sharing?.refusal(right) : undefined);
  /** Why a text that can be read is not stored all the same. */
  const hindrance = () => refusal() ?? (isContested ? sharing?.changed : undefined);
  /** Left while nothing could be stored. Now something can. */
  const isDue = isRead && draft?.left !== undefined && !refusal();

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
    if (!isRead || hindrance() || !steady?.(text)) return;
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
  function take(box = draft?.left) {
    if (!isRead || refusal()) return;
    if (!isContested) {
      setDraft(undefined);
      commit(text);
      return;
    }
    if (isAsking.current) return;
    isAsking.current = true;
    const name = (box as HTMLInputElement | undefined)?.labels?.[0]?.textContent ?? box?.ariaLabel ?? undefined;
    void sharing?.overwrites({ name, right, mine: text, theirs: shown }).then((overwrites) => answered(overwrites));
  }
  const takeNow = useEffectEvent(() => take());
  useEffect(() => {
    if (isDue) takeNow();
  }, [isDue]);
  // The screen may go while the box still has the focus, and a box that is taken away is not left. In the drawing it may
  // show another object by then.
  useEffect(() => (leaves ? undefined : () => takeNow()), [leaves]);
  useUnstored(() => {
    const why = isRead ? hindrance() : undefined;
    return why ? [{ text, why, isContested: !refusal() }] : [];
  });

  return {
    text,
    invalid: isTyped && (!isRead || hindrance() !== undefined),
    hindrance: hindrance(),
    type: (next: string) => setDraft({ text: next, over: isContested ? draft.over : shown }),
    handlers: {
      onBlur({ currentTarget }: FocusEvent<HTMLElement>) {
        if (isTyped && !isRead) refused?.(text);
        take(currentTarget);
        if (draft && hindrance()) setDraft({ ...draft, left: currentTarget });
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
          else if (isTyped && !isRead) refused?.(text);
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
