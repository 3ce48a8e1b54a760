import { useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** In px. While a table scrolls sideways, what is in sight is worked out anew after so much. */
const STEP = 120;

/** The part of a table that is in sight: how many rows from which one on, and the px from left to right. */
export interface Sight {
  row: number;
  rows: number;
  left: number;
  right: number;
}

const NOTHING: Sight = { row: 0, rows: 0, left: 0, right: 0 };

function sightOf({ scrollTop, scrollLeft, clientHeight, clientWidth }: Element, rowHeight: number): Sight {
  const left = Math.floor(scrollLeft / STEP) * STEP;
  return {
    row: Math.max(0, Math.floor(scrollTop / rowHeight)),
    rows: Math.ceil(clientHeight / rowHeight) + 1,
    left,
    right: left + STEP + clientWidth,
  };
}

/** It follows the scrolling at once: what is drawn then is there before the next frame. */
export function useInSight(scroller: Element | null, rowHeight: number): Sight {
  const [sight, setSight] = useState(NOTHING);
  useLayoutEffect(() => {
    if (!scroller) return;
    let last = NOTHING;
    const look = () => {
      const next = sightOf(scroller, rowHeight);
      const isSame = next.row === last.row && next.rows === last.rows && next.left === last.left;
      if (isSame && next.right === last.right) return;
      last = next;
      setSight(next);
    };
    const follow = () => flushSync(look);
    look();
    const size = new ResizeObserver(look);
    size.observe(scroller);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      size.disconnect();
      scroller.removeEventListener('scroll', follow);
    };
  }, [scroller, rowHeight]);
  return sight;
}
