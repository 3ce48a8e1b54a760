import { type RefObject, useCallback, useLayoutEffect, useState } from 'react';

/** How many children of a line that scrolls sideways can't be read whole: they go beyond its ends, or lack room for a text. */
export function useOutOfSight(line: RefObject<HTMLElement | null>): [count: number, look: () => void] {
  const [count, setCount] = useState(0);
  const look = useCallback(() => {
    const element = line.current;
    if (!element) return;
    const { left, right } = element.getBoundingClientRect();
    const isCut = (child: Element) => {
      const ends = child.getBoundingClientRect();
      const isWide = [...child.children].some(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth + 1);
      return isWide || ends.left < left - 1 || ends.right > right + 1;
    };
    setCount([...element.children].filter(isCut).length);
  }, [line]);
  // After every change: others may be there, and their texts grow when the font arrives.
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(look);
    for (const element of [line.current, ...(line.current?.children ?? [])]) if (element) sizes.observe(element);
    return () => sizes.disconnect();
  });
  return [count, look];
}
