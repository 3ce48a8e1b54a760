import { type RefObject, useCallback, useLayoutEffect, useState } from 'react';

interface OutOfSight {
  /** How many children stand in the lines that are not in sight. */
  count: number;
  /** Whether a child that is in sight lacks room for a text. */
  isCut: boolean;
}

/** What can't be read of an element that shows one line of its children. `look` is for when it has scrolled. */
export function useOutOfSight(line: RefObject<HTMLElement | null>): [now: OutOfSight, look: () => void] {
  const [now, setNow] = useState<OutOfSight>({ count: 0, isCut: false });
  const look = useCallback(() => {
    const element = line.current;
    if (!element) return;
    const { top, right } = element.getBoundingClientRect();
    const children = [...element.children];
    const isInSight = (child: Element) => Math.abs(child.getBoundingClientRect().top - top) < 2;
    const lacksRoom = (child: Element) =>
      child.getBoundingClientRect().right > right + 1 ||
      [...child.children].some(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth + 1);
    const shown = children.filter(isInSight);
    const [count, isCut] = [children.length - shown.length, shown.some(lacksRoom)];
    setNow((now) => (now.count === count && now.isCut === isCut ? now : { count, isCut }));
  }, [line]);
  // After every change: others may be there, and their texts grow when the font arrives.
  useLayoutEffect(() => {
    const sizes = new ResizeObserver(look);
    for (const element of [line.current, ...(line.current?.children ?? [])]) if (element) sizes.observe(element);
    return () => sizes.disconnect();
  });
  return [now, look];
}
