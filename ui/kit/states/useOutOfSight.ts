import { type RefObject, useCallback, useEffect, useLayoutEffect, useState } from 'react';

/** How many children of a line that scrolls sideways are cut off or beyond its ends, and whether it ends to the right. */
interface OutOfSight {
  count: number;
  atEnd: boolean;
}

const NONE: OutOfSight = { count: 0, atEnd: true };

export function useOutOfSight(line: RefObject<HTMLElement | null>): OutOfSight {
  const [out, setOut] = useState(NONE);
  const measure = useCallback(() => {
    const element = line.current;
    if (!element) return setOut(NONE);
    const { left, right } = element.getBoundingClientRect();
    const ends = [...element.children].map((child) => child.getBoundingClientRect());
    const count = ends.filter((child) => child.left < left - 1 || child.right > right + 1).length;
    const atEnd = element.scrollLeft + element.clientWidth >= element.scrollWidth - 1;
    setOut((last) => (last.count === count && last.atEnd === atEnd ? last : { count, atEnd }));
  }, [line]);
  useLayoutEffect(measure); // whatever is drawn anew may be as wide as it likes
  useEffect(() => {
    const element = line.current;
    if (!element) return;
    const size = new ResizeObserver(measure);
    size.observe(element);
    element.addEventListener('scroll', measure, { passive: true });
    return () => {
      size.disconnect();
      element.removeEventListener('scroll', measure);
    };
  }, [line, measure]);
  return out;
}
