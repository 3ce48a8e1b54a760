import { useEffect, useEffectEvent } from 'react';
import type { Place } from './tableKeys.ts';

/** Only the table scrolls, not the page around it. */
const WITHIN = { block: 'nearest', inline: 'nearest', container: 'nearest' } as const;

interface Heights {
  height: number;
  headHeight: number;
}

/**
 * Scrolls a cell into sight, drawn or not. The one that the keyboard is at stays there when the table gets lower; under the
 * pointer nothing moves. Heights are in px.
 */
export function useReveal(grid: HTMLElement | null, at: Place, { height, headHeight }: Heights) {
  function reveal({ row, column }: Place) {
    if (!grid) return;
    const cell = grid.querySelector('tr')?.children[column];
    // A pinned one is always in sight. The browser takes it for covered, and would move the others.
    if (!cell?.matches('[data-pinned]')) cell?.scrollIntoView(WITHIN);
    const top = row * height;
    if (row >= 0)
      grid.scrollTop = Math.min(top, Math.max(grid.scrollTop, top + height + headHeight - grid.clientHeight));
  }
  const stay = useEffectEvent(() => grid?.matches(':focus-visible') && reveal(at));
  useEffect(() => {
    if (!grid) return;
    const size = new ResizeObserver(() => void stay());
    size.observe(grid);
    return () => size.disconnect();
  }, [grid]);
  return reveal;
}
