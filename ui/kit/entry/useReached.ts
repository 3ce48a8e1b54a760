import { useState } from 'react';
import { flushSync } from 'react-dom';

/** How somebody has come to an entry. */
type Way = 'pointer' | 'keyboard' | 'press';

/**
 * An entry with a list takes many times as long to draw as its text, and a table has hundreds of them. So one in a cell
 * only looks like it until somebody reaches it. Undefined until then.
 */
export function useReached() {
  const [way, setWay] = useState<Way>();
  const watch = {
    onPointerEnter: () => flushSync(() => setWay('pointer')), // at once: the press that may follow has to meet the list itself
    onFocus: () => setWay('keyboard'),
    onClick: () => setWay('press'),
  };
  return { way, watch };
}
