import { useDeferredValue, useState } from 'react';

/**
 * What is checked while somebody types: a large tank is laid out anew after the digit, not before it is seen. Undefined
 * while a number can't be read; then what was found of the last one stays.
 */
export function useLastRead<Part>(part: Part | undefined): Part | undefined {
  const [last, setLast] = useState(part);
  if (part && part !== last) setLast(part);
  return useDeferredValue(last);
}
