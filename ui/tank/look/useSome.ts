import { type UIEvent, useState } from 'react';

/** So many come whenever the end is near: a slip of the unit gives hundreds of thousands. */
const SOME = 40;
/** In px. */
const NEAR = 200;

/** The head of a long list, which grows as somebody scrolls to its end. */
export function useSome<Entry>(all: readonly Entry[]) {
  const [count, setCount] = useState(SOME);
  return {
    some: all.slice(0, count),
    onScroll({ currentTarget: { scrollTop, scrollHeight, clientHeight } }: UIEvent) {
      if (count < all.length && scrollTop + clientHeight > scrollHeight - NEAR) setCount(count + SOME);
    },
  };
}
