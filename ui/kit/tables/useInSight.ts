import { useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** While a table scrolls, it is drawn anew after so many rows, or so many px sideways: each time has a price of its own. */
const STEP = { rows: 8, px: 120 };

/** The part of a table that is in sight: how many rows from which one on, and the px from left to right. */
export interface Sight {
  row: number;
  rows: number;
  left: number;
  right: number;
}

const NOTHING: Sight = { row: 0, rows: 0, left: 0, right: 0 };

/** It follows the scrolling at once: what is drawn then is there before the next frame. */
export function useInSight(scroller: Element | null, rowHeight: number): Sight {
  const [sight, setSight] = useState(NOTHING);
  useLayoutEffect(() => {
    if (!scroller) return;
    let last = NOTHING;
    let [width, height] = [0, 0];
    function look({ scrollTop, scrollLeft }: Element) {
      const row = Math.max(0, Math.floor(scrollTop / rowHeight / STEP.rows) * STEP.rows);
      const rows = Math.ceil(height / rowHeight) + STEP.rows;
      const left = Math.floor(scrollLeft / STEP.px) * STEP.px;
      const right = left + STEP.px + width;
      if (row === last.row && rows === last.rows && left === last.left && right === last.right) return;
      last = { row, rows, left, right };
      setSight(last);
    }
    function measure() {
      if (!scroller) return;
      [width, height] = [scroller.clientWidth, Math.min(scroller.clientHeight, innerHeight)]; // on paper it shows all
      look(scroller);
    }
    const follow = () => flushSync(() => look(scroller));
    measure();
    const size = new ResizeObserver(measure);
    size.observe(scroller);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      size.disconnect();
      scroller.removeEventListener('scroll', follow);
    };
  }, [scroller, rowHeight]);
  return sight;
}
