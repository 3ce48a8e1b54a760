import { useState } from 'react';
import { flushSync } from 'react-dom';

/** How somebody has come to an entry. */
type Way = 'pointer' | 'keyboard' | 'press';

/**
 * An entry with a list takes many times as long to draw as a plain one, and a table has hundreds of them. In a cell it only
 * looks like itself until somebody reaches it. `way` is undefined until then; `watch` goes to what stands in its place.
 */
export function useReached() {
  const [way, setWay] = useState<Way>();
  const watch = {
    // At once, so that the press that may follow meets the real one.
    onPointerEnter: () => flushSync(() => setWay('pointer')),
    onFocus: () => setWay('keyboard'),
    onClick: () => setWay('press'),
  };
  return { way, watch };
}
