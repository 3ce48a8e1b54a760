// Values that others may change, too, while somebody is typing over them.
import { createContext, useContext, useEffect, useEffectEvent } from 'react';

/** A value that somebody else has changed while another one was typed over it. */
export interface Contested {
  /** What its box or cell is called. */
  name?: string | undefined;
  /** The right that a change needs. */
  right?: string | undefined;
  mine: string;
  theirs: string;
}

/** A typed text that can't be stored now, and why. Its box or table keeps it until it can. */
export interface Unstored {
  text: string;
  why: string;
  /** The user is asked about it, also once its screen has gone. Only with the window it is lost. */
  isContested?: boolean;
}

export interface Sharing {
  /** Why nothing can be stored now. `right`: what the field says in its data-access. */
  refusal(right?: string): string | undefined;
  /** Why a typed text is still not stored: somebody else has changed the value meanwhile. */
  changed: string;
  /** Asks whether the typed text takes the place of theirs. Undefined: no answer, or it can't be stored by then. */
  overwrites(value: Contested): Promise<boolean | undefined>;
  /** Tells that these are gone: their screen was left before they could be stored. */
  lost(texts: readonly Unstored[]): void;
}

/** Null where nobody else changes anything. */
export const SharedValues = createContext<Sharing | null>(null);

const keepers = new Set<() => readonly Unstored[]>();

/** All that would go with the window. */
export const unstoredTexts = (): Unstored[] => [...keepers].flatMap((texts) => texts());

/** Tells what is left of unstored texts when the screen that keeps them goes. */
export function useUnstored(texts: () => readonly Unstored[]): void {
  const sharing = useContext(SharedValues);
  const now = useEffectEvent(texts);
  const tell = useEffectEvent(() => {
    const lost = texts().filter(({ isContested }) => !isContested);
    if (lost.length > 0) sharing?.lost(lost);
  });
  useEffect(() => {
    const keeper = () => now();
    keepers.add(keeper);
    return () => {
      keepers.delete(keeper);
      queueMicrotask(() => tell()); // a cell that is being typed in is taken away after its table, and hands its text over
    };
  }, []);
}

/** What is being typed, and the value that it is to replace. */
export interface Draft {
  text: string;
  over: string;
}

export const isTypedOver = ({ text, over }: Draft): boolean => text !== over && text.trim() !== over;
