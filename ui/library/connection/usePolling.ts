import { useEffect, useEffectEvent } from 'react';

/**
 * Asks a library again and again: at once, then every so many ms, and when the window comes back into sight. Out of
 * sight it asks less often, or not at all. What is not answered yet is not asked again. Another target begins anew, and
 * null ends it.
 */
export function usePolling(target: unknown, poll: () => unknown, every: number, outOfSight = Number.POSITIVE_INFINITY) {
  const ask = useEffectEvent(poll);
  useEffect(() => {
    if (!target) return;
    let isAsking = false;
    let last = Number.NEGATIVE_INFINITY;
    async function next() {
      // A timer may come a little early.
      if (isAsking || (document.hidden && performance.now() - last < outOfSight - every / 2)) return;
      last = performance.now();
      isAsking = true;
      try {
        await ask();
      } finally {
        isAsking = false;
      }
    }
    const comeBack = () => void (document.hidden || next());
    void next();
    const timer = setInterval(next, every);
    document.addEventListener('visibilitychange', comeBack);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', comeBack);
    };
  }, [target, every, outOfSight]);
}
