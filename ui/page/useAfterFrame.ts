import { startTransition, useEffect, useState } from 'react';

/**
 * The value, a moment late: not before the page has drawn what has just changed. For what takes longer than a frame to
 * work out. React's own deferred values come as soon as nothing else is to be drawn, and the frame then waits for them.
 */
export function useAfterFrame<Value extends object>(value: Value): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => startTransition(() => setSettled(value)));
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [value]);
  return settled;
}
