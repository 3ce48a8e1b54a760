import { type RefObject, useCallback, useLayoutEffect, useState } from 'react';

/** How many children of a line that scrolls sideways are cut off or beyond its ends. */
export function useOutOfSight(line: RefObject<HTMLElement | null>): [count: number, look: () => void] {
  const [count, setCount] = useState(0);
  const look = useCallback(() => {
    const element = line.current;
    if (!element) return;
    const { left, right } = element.getBoundingClientRect();
    const ends = [...element.children].map((child) => child.getBoundingClientRect());
    setCount(ends.filter((child) => child.left < left - 1 || child.right > right + 1).length);
  }, [line]);
  // After every change: others may be there, and their texts grow when the font arrives.
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(look);
    for (const element of [line.current, ...(line.current?.children ?? [])]) if (element) sizes.observe(element);
    return () => sizes.disconnect();
  });
  return [count, look];
}
