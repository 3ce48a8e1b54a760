import { startTransition, useEffect, useEffectEvent, useState } from 'react';
import { unhurried } from './unhurried.ts';

/**
 * The value, a moment late: not before the page has drawn what has just changed. For what takes longer than a frame to
 * work out. React's own deferred values come as soon as nothing else is to be drawn, and the frame then waits for them.
 * `prepare` does beforehand what can be done in small steps. Undefined until the first value is there.
 */
export function useAfterFrame<Value>(value: Value, prepare?: (value: Value) => Iterable<void>): Value | undefined {
  const [settled, setSettled] = useState<Value>();
  const steps = useEffectEvent(() => prepare?.(value) ?? []);
  useEffect(() => {
    let isOver = false;
    function* work() {
      for (const _ of steps()) {
        if (isOver) return;
        yield;
      }
    }
    let timer: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(async () => {
        await unhurried(work());
        if (!isOver) startTransition(() => setSettled(() => value));
      });
    });
    return () => {
      isOver = true;
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [value]);
  return settled;
}
