import { type RefObject, useLayoutEffect, useState } from 'react';

/**
 * What moves a 3D picture, as long as its host is shown. Null where it can't be made: too many 3D pictures at once, or a
 * driver that has given up. Undefined before that is known. `make` is the same function every time.
 */
export function useEngine<Engine extends { stop(): void }>(
  host: RefObject<HTMLElement | null>,
  make: (host: HTMLElement) => Engine,
): Engine | null | undefined {
  const [engine, setEngine] = useState<Engine | null>();
  useLayoutEffect(() => {
    if (!host.current) return undefined;
    try {
      const running = make(host.current);
      setEngine(running);
      return () => running.stop();
    } catch {
      return setEngine(null);
    }
  }, [host, make]);
  return engine;
}
