// Values that others may change, too, while somebody is typing over them.
import { createContext } from 'react';

/** A value that somebody else has changed while another one was typed over it. */
export interface Contested {
  /** What its box or cell is called. */
  name?: string | undefined;
  mine: string;
  theirs: string;
}

export interface Sharing {
  /** Why nothing can be stored now. `right`: what the field says in its data-access. */
  refusal(right?: string): string | undefined;
  /** Why a typed text is still not stored: somebody else has changed the value meanwhile. */
  changed: string;
  /** Asks whether the typed text takes the place of theirs. Undefined: no answer. */
  overwrites(value: Contested): Promise<boolean | undefined>;
  /** Tells that a typed text is gone: its screen was left before it could be stored. */
  lost(text: string, why: string): void;
}

/** Null where nobody else changes anything. */
export const SharedValues = createContext<Sharing | null>(null);

/** What is being typed, and the value that it is to replace. */
export interface Draft {
  text: string;
  over: string;
}

export const isTypedOver = ({ text, over }: Draft): boolean => text !== over && text.trim() !== over;
