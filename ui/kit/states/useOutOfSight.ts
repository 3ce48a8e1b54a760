import { type RefObject, useCallback, useLayoutEffect, useState } from 'react';

/** How many children of a line that scrolls sideways are cut off or beyond its ends, and whether nothing more lies to the right. */
interface OutOfSight {
  count: number;
  atEnd: boolean;
}

/** The second answer looks again: call it while the line scrolls. */
export function useOutOfSight(line: RefObject<HTMLElement | null>): [OutOfSight, () => void] {
  const [out, setOut] = useState<OutOfSight>({ count: 0, atEnd: true });
  const look = useCallback(() => {
    const element = line.current;
    if (!element) return;
    const { left, right } = element.getBoundingClientRect();
    const ends = [...element.children].map((child) => child.getBoundingClientRect());
    const count = ends.filter((child) => child.left < left - 1 || child.right > right + 1).length;
    const atEnd = element.scrollLeft + element.clientWidth >= element.scrollWidth - 1;
    setOut((last) => (last.count === count && last.atEnd === atEnd ? last : { count, atEnd }));
  }, [line]);
  // After every change: others may be there, and their texts grow when the font arrives.
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(look);
    for (const element of [line.current, ...(line.current?.children ?? [])]) if (element) sizes.observe(element);
    return () => sizes.disconnect();
  });
  return [out, look];
}
